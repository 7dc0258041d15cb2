using System.Diagnostics;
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
    private PictureQuality? planned;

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
    /// Compiles the next shaders for a quality setting while the pipelines of the present one go on. True once all are there, or where there are no pipelines yet.
    /// </summary>
    public bool PrepareFor(PictureQuality wanted, double milliseconds)
    {
        if (quality == null) return true;
        if (IsMadeFor(wanted))
        {
            // Somebody has changed his mind.
            if (planned != null) folder.DeleteSpare();
            planned = null;
            return true;
        }
        if (planned != wanted) folder.Plan(() => MakeShaders(planned = wanted));
        for (long start = Stopwatch.GetTimestamp(); folder.MakeNext();)
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return false;
        return true;
    }

    /// <summary>
    /// Rebuilds the pipelines if needed. False where the driver refuses even the simplest shaders; then the game goes on without a picture.
    /// </summary>
    public bool Follow(PictureQuality wanted)
    {
        if (IsMadeFor(wanted)) return isSound;
        Release();
        (quality, planned) = (wanted, null);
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
        if (Full == null) Plain = MakePicture(MakeForPlain(wanted), DepthOnly, tests = new(gpu, folder));
        Others = MakePicture(MakeForOthers(wanted));
        if (wanted.Reflections) Faces = MakePicture(MakeForFaces(wanted));
    }

    /// <summary>Makes the same shaders, and nothing else.</summary>
    private void MakeShaders(PictureQuality wanted)
    {
        _ = new DepthShaders(folder);
        folder.Make("fill.vert", "copy.frag");
        folder.Make("fill.vert", "edges.frag");
        if (wanted.IsPlain)
        {
            MakeForPlain(wanted);
            _ = new OcclusionTests(gpu, folder);
        }
        else _ = new PictureShaders(gpu, images, folder, wanted);
        MakeForOthers(wanted);
        if (wanted.Reflections) MakeForFaces(wanted);
    }

    private ForwardShaders MakeForPlain(PictureQuality wanted) => MakeForward(wanted, SurfaceShaders.All, "FILM");

    private ForwardShaders MakeForOthers(PictureQuality wanted) => MakeForward(wanted, SurfaceShaders.Few, "FILM", "ALL_AROUND");

    private ForwardShaders MakeForFaces(PictureQuality wanted) => MakeForward(wanted, SurfaceShaders.Mirrored, "ALL_AROUND");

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

    private ForwardShaders MakeForward(PictureQuality wanted, SurfaceVariant[] variants, params ReadOnlySpan<string> defines)
        => new(gpu, images, folder, wanted, log, variants, defines);

    private ForwardPicture MakePicture(ForwardShaders shaders, DepthShaders? depthOnly = null, OcclusionTests? tests = null)
    {
        forwardShaders.Add(shaders);
        return new(gpu, painter, shaders, depthOnly, tests);
    }
}
