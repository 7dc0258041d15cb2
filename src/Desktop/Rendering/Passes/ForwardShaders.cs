using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Logging;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Shaders that draw a picture in one go, without what follows from the finished one.</summary>
internal sealed class ForwardShaders
{
    private readonly List<ShaderProgram> all = [];
    private readonly ShaderFolder folder;
    private readonly Log log;

    /// <param name="defines">"FILM" makes colours for a screen, else they stay light; "ALL_AROUND" takes the sun's map for other places.</param>
    public ForwardShaders(GpuDevice gpu, ImageStore images, ShaderFolder folder, PictureQuality quality, Log log, params ReadOnlySpan<string> defines)
    {
        (this.folder, this.log) = (folder, log);
        string[] common = [.. PictureShaders.Defines(quality), .. defines];
        Surface = new(gpu, images, Make("surface.vert", "forward.frag", common));
        SimpleSurface = new(gpu, images, Make("surface.vert", "forward.frag", [.. common, "SIMPLE"]));
        if (defines.Contains("FILM") && !quality.Reflections)
        {
            Matt = MakeMatt(gpu, images, common);
            MattByNight = MakeMatt(gpu, images, [.. common, "LAMPS"]);
        }
        Sky = Make("fill.vert", "sky.frag", common);
        Glass = new(gpu, images, Make("surface.vert", "glass.frag", common));
        Overlay = new(gpu, images, Make("surface.vert", "overlay.frag", common));
        Water = new(gpu, images, Make("surface.vert", "water.frag", common));
        Overlays = new(
            new(gpu, images, Make("sprite.vert", "sprite.frag", common)),
            new(gpu, images, Make("sprite.vert", "sprite.frag", [.. common, "LIT"])),
            new(gpu, images, Make("strip.vert", "sprite.frag", common)));
    }

    public SurfaceShader Surface { get; }
    public SurfaceShader SimpleSurface { get; }

    /// <summary>Only for pictures without reflections: the quickest way to draw matt surfaces, without and with a picture.</summary>
    public (SurfaceShader Plain, SurfaceShader Picture)? Matt { get; }

    /// <summary>The same where lamps burn.</summary>
    public (SurfaceShader Plain, SurfaceShader Picture)? MattByNight { get; }

    public ShaderProgram Sky { get; }
    public SurfaceShader Glass { get; }
    public SurfaceShader Overlay { get; }
    public SurfaceShader Water { get; }
    public OverlayShaders Overlays { get; }

    public void Delete()
    {
        foreach (var shader in all) shader.Delete();
    }

    private (SurfaceShader, SurfaceShader) MakeMatt(GpuDevice gpu, ImageStore images, ReadOnlySpan<string> defines) => (
        new(gpu, images, Make("surface.vert", "plain.frag", [.. defines, "SIMPLE"])),
        new(gpu, images, Make("surface.vert", "plain.frag", [.. defines, "SIMPLE", "PICTURE"])));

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
