using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Logging;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering;

/// <summary>
/// The render pipelines of the present quality setting, rebuilt when it changes. What a driver refuses is replaced by something simpler.
/// </summary>
internal sealed class Pipelines(GpuDevice gpu, Painter painter, ImageStore images, ShaderFolder folder, Log log)
{
    private PictureQuality? quality;
    private bool isSound;
    private PictureShaders? pictureShaders;
    private OcclusionTests? tests;
    private readonly List<ForwardShaders> forwardShaders = [];

    /// <summary>The full pipeline; null where the quality asks for forward rendering, or where its shaders failed.</summary>
    public FullPicture? Full { get; private set; }

    /// <summary>The forward pipeline for the window, used where there is no full one.</summary>
    public ForwardPicture? Plain { get; private set; }

    public ForwardPicture Others { get; private set; } = null!;

    /// <summary>Draws the faces of reflection probes, in linear light; null without reflections.</summary>
    public ForwardPicture? Faces { get; private set; }

    public Reflections? Reflections { get; private set; }
    public ShadowMaps SunMaps { get; private set; } = null!;
    public ShadowMaps? LampMaps { get; private set; }
    public DepthShaders DepthOnly { get; private set; } = null!;
    public ShaderProgram Copy { get; private set; } = null!;

    /// <summary>Scales a plain picture to the window and smooths its edges.</summary>
    public ShaderProgram Edges { get; private set; } = null!;

    /// <summary>Whether the pipelines match a quality setting.</summary>
    public bool IsMadeFor(PictureQuality wanted) => quality == wanted;

    /// <summary>
    /// Rebuilds the pipelines if needed. False where the driver refuses even the simplest shaders; then the game goes on without a picture.
    /// </summary>
    public bool Follow(PictureQuality wanted)
    {
        if (IsMadeFor(wanted)) return isSound;
        Release();
        quality = wanted;
        try
        {
            Make(wanted);
            return isSound = true;
        }
        catch (ShaderException error)
        {
            log.Error("The graphics driver refuses the simplest shaders, so nothing can be drawn.", error);
            return isSound = false;
        }
        finally
        {
            folder.DeleteSpare();
        }
    }

    /// <summary>Discards everything. It is rebuilt before the next picture, from shader files that may have changed.</summary>
    public void Delete()
    {
        Release();
        folder.DeleteSpare();
    }

    private void Release()
    {
        if (quality == null) return;
        quality = null;
        Full?.Delete();
        if (Full == null) pictureShaders?.Delete();
        foreach (var shaders in forwardShaders) shaders.Delete();
        forwardShaders.Clear();
        tests?.Delete();
        (Full, Plain, Faces, pictureShaders, tests) = (null, null, null, null, null);
        Reflections?.Delete();
        Reflections = null;
        SunMaps.Delete();
        LampMaps?.Delete();
        DepthOnly.Delete();
        Copy.Release();
        Edges.Release();
    }

    private void Make(PictureQuality wanted)
    {
        DepthOnly = new(folder);
        Copy = folder.Make("fill.vert", "copy.frag");
        Edges = folder.Make("fill.vert", "edges.frag");
        SunMaps = new(gpu, wanted.ShadowSize, Math.Clamp(wanted.ShadowMaps, 1, Lighting.SunShadows.Most) + 1);
        LampMaps = wanted.LampShadows > 0 ? new(gpu, wanted.ShadowSize * 2 / 3, wanted.LampShadows) : null;
        Reflections = wanted.Reflections ? new(gpu) : null;
        if (!wanted.IsPlain) MakeFull(wanted);
        if (Full == null) Plain = MakeForward(wanted, SurfaceShaders.All, DepthOnly, tests = new(gpu, folder), "FILM");
        Others = MakeForward(wanted, SurfaceShaders.Few, null, null, "FILM", "ALL_AROUND");
        if (wanted.Reflections) Faces = MakeForward(wanted, SurfaceShaders.Mirrored, null, null, "ALL_AROUND");
    }

    private void MakeFull(PictureQuality wanted)
    {
        try
        {
            pictureShaders = new(gpu, images, folder, wanted);
            Full = new(gpu, painter, pictureShaders, DepthOnly, wanted);
        }
        catch (ShaderException error)
        {
            log.Error("The graphics driver refuses a shader, so the picture stays plain.", error);
        }
    }

    private ForwardPicture MakeForward(
        PictureQuality wanted, SurfaceVariant[] variants, DepthShaders? depthOnly, OcclusionTests? tests, params ReadOnlySpan<string> defines)
    {
        var shaders = new ForwardShaders(gpu, images, folder, wanted, log, variants, defines);
        forwardShaders.Add(shaders);
        return new(gpu, painter, shaders, depthOnly, tests);
    }
}
