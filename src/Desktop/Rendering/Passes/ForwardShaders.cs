using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Logging;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Shaders for forward rendering, without screen-space effects.</summary>
internal sealed class ForwardShaders
{
    private readonly List<ShaderProgram> all = [];
    private readonly ShaderFolder folder;
    private readonly Log log;

    /// <param name="defines">"FILM" makes colours for a screen, else they stay light; "ALL_AROUND" takes the sun's map for other places.</param>
    public ForwardShaders(
        GpuDevice gpu, ImageStore images, ShaderFolder folder, PictureQuality quality, Log log, SurfaceVariant[] variants, params ReadOnlySpan<string> defines)
    {
        (this.folder, this.log) = (folder, log);
        string[] common = [.. PictureShaders.Defines(quality), .. defines];
        bool isMatt = defines.Contains("FILM") && !defines.Contains("ALL_AROUND") && !quality.Reflections;
        Surfaces = isMatt ? MakeSurfaces("plain.frag", [.. common, "LAMPS"]) : MakeSurfaces("forward.frag", common);
        SurfacesWithoutLamps = isMatt ? MakeSurfaces("plain.frag", common) : Surfaces;
        Worn = isMatt ? new(gpu, images, Make("surface.vert", "worn.frag", common)) : null;
        Sky = Make("fill.vert", "sky.frag", common);
        Glass = new(gpu, images, Make("surface.vert", "glass.frag", [.. common, "JOINTS"]));
        Overlay = new(gpu, images, Make("surface.vert", "overlay.frag", common));
        Water = new(gpu, images, Make("surface.vert", "water.frag", common));
        Overlays = new(
            new(gpu, images, Make("particle.vert", "sprite.frag", common)),
            new(gpu, images, Make("particle.vert", "sprite.frag", [.. common, "LIT"])),
            new(gpu, images, Make("sprite.vert", "sprite.frag", common)),
            new(gpu, images, Make("strip.vert", "sprite.frag", common)));

        SurfaceShaders MakeSurfaces(string fragment, string[] shared)
            => new(isMatt ? SurfaceShaders.Flat : variants, features => new(gpu, images, Make("surface.vert", fragment, [.. shared, .. features])));
    }

    public SurfaceShaders Surfaces { get; }

    /// <summary>Faster variants for frames without lit lamps.</summary>
    public SurfaceShaders SurfacesWithoutLamps { get; }

    /// <summary>Tyre tracks, blended with the ground; null where smoothing evens out their grains.</summary>
    public SurfaceShader? Worn { get; }

    public ShaderProgram Sky { get; }
    public SurfaceShader Glass { get; }
    public SurfaceShader Overlay { get; }
    public SurfaceShader Water { get; }
    public OverlayShaders Overlays { get; }

    public void Delete()
    {
        foreach (var shader in all) shader.Delete();
    }

    private ShaderProgram Make(string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        var shader = MakeOrReplace(vertex, fragment, defines);
        all.Add(shader);
        return shader;
    }

    private ShaderProgram MakeOrReplace(string vertex, string fragment, ReadOnlySpan<string> defines)
    {
        try
        {
            return folder.Make(vertex, fragment, defines);
        }
        catch (ShaderException error)
        {
            log.Error($"The graphics driver refuses {fragment}; plain colours stand in for it.", error);
            return folder.Make(vertex, "bare.frag", defines);
        }
    }
}
