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

    // PERF: a software rasteriser also runs the branches that no pixel takes, so weak machines have shaders without lamps and without water.
    private readonly SurfaceShaders surfaces, surfacesByDay, surfacesInWater;

    /// <param name="defines">"FILM" makes colours for a screen, else they stay light; "ALL_AROUND" takes the sun's map for other places.</param>
    public ForwardShaders(
        GpuDevice gpu, ImageStore images, ShaderFolder folder, PictureQuality quality, Log log, SurfaceVariant[] variants, params ReadOnlySpan<string> defines)
    {
        (this.folder, this.log) = (folder, log);
        string[] common = [.. PictureShaders.Defines(quality), .. defines];
        bool isForWindow = defines.Contains("FILM") && !defines.Contains("ALL_AROUND"), isMatt = isForWindow && !quality.Reflections;
        surfaces = isMatt ? MakeSurfaces("plain.frag", SurfaceShaders.Flat, "IN_WATER false") : MakeSurfaces("forward.frag", variants);
        surfacesByDay = isMatt ? MakeSurfaces("plain.frag", SurfaceShaders.Flat, "IN_WATER false", "BY_DAY") : surfaces;
        surfacesInWater = isMatt ? MakeSurfaces("plain.frag", SurfaceShaders.FewFlat) : surfaces;
        Worn = isForWindow ? new(gpu, images, Make("surface.vert", "worn.frag", common)) : null;
        LeafDepth = isMatt ? new(gpu, images, Make("surface.vert", "leaves.frag", [.. common, "HOLES", "LASTING"])) : null;
        Sky = Make("fill.vert", "sky.frag", common);
        Glass = new(gpu, images, Make("surface.vert", "glass.frag", [.. common, "JOINTS", "DENTS"]));
        Overlay = new(gpu, images, Make("surface.vert", "overlay.frag", common));
        Water = new(gpu, images, Make("surface.vert", "water.frag", common));
        Overlays = !defines.Contains("FILM") ? null : new(
            new(gpu, images, Make("particle.vert", "sprite.frag", common)),
            new(gpu, images, Make("particle.vert", "sprite.frag", [.. common, "LIT"])),
            new(gpu, images, Make("sprite.vert", "sprite.frag", common)),
            new(gpu, images, Make("strip.vert", "sprite.frag", common)));

        SurfaceShaders MakeSurfaces(string fragment, SurfaceVariant[] variants, params string[] shared)
            => new(variants, features => new(gpu, images, Make("surface.vert", fragment, [.. common, .. shared, .. features])));
    }

    /// <summary>Tyre tracks, blended with the ground; null for small pictures, which do without.</summary>
    public SurfaceShader? Worn { get; }

    /// <summary>Depth of leaves, which are shaded once it is known; null where they are shaded at once.</summary>
    public SurfaceShader? LeafDepth { get; }

    public ShaderProgram Sky { get; }
    public SurfaceShader Glass { get; }
    public SurfaceShader Overlay { get; }
    public SurfaceShader Water { get; }

    /// <summary>Particles and the like; null for what the world mirrors, which shows none.</summary>
    public OverlayShaders? Overlays { get; }

    /// <summary>The cheapest shaders that draw all of a view.</summary>
    public SurfaceShaders SurfacesFor(in ViewData view)
        => view.Water.W > 0 ? surfacesInWater : view.Lamps.Z > 0 || view.Sunlight.W > 0 ? surfaces : surfacesByDay;

    public void Delete()
    {
        foreach (var shader in all) shader.Release();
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
