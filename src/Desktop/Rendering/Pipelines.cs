using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Logging;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering;

/// <summary>
/// The render pipelines of a quality setting with their intermediate pictures. What a driver refuses is replaced by something simpler.
/// </summary>
internal sealed class Pipelines(GpuDevice gpu, Painter painter, ImageStore images, ShaderFolder folder, Log log)
{
    private PictureQuality? quality;
    private PipelineShaders? shaders;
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
    public DepthShaders DepthOnly => shaders!.DepthOnly;
    public ShaderProgram Copy => shaders!.Copy;

    /// <summary>Smooths the edges of a plain picture.</summary>
    public ShaderProgram Edges => shaders!.Edges;

    /// <summary>The intermediate pictures of the full pipeline.</summary>
    public Intermediates? Sheets { get; private set; }

    /// <summary>Render target of the plain pipeline, which may have a lower resolution than the window.</summary>
    public DrawnTarget? Rough { get; private set; }

    /// <summary>The same picture with smooth edges; null where these are not wanted.</summary>
    public DrawnTarget? Smooth { get; private set; }

    public bool AreMade => quality != null;

    /// <summary>Whether the driver has taken at least the simplest shaders.</summary>
    public bool IsSound { get; private set; }

    /// <summary>Whether the pipelines match a quality setting.</summary>
    public bool IsMadeFor(PictureQuality wanted) => quality == wanted;

    /// <summary>Compiles the next shaders for a quality setting. True once all are there.</summary>
    /// <param name="isPlaying">Whether the game's pictures go on meanwhile, so that this thread leaves as much as it can to a worker.</param>
    public bool PrepareFor(PictureQuality wanted, double milliseconds, bool isPlaying)
    {
        if (IsMadeFor(wanted)) return true;
        if (planned != wanted) folder.Plan(() => MakeShaders(planned = wanted));
        return folder.MakePlanned(milliseconds, helps: !isPlaying);
    }

    /// <summary>
    /// Rebuilds the pipelines if needed. False where the driver refuses even the simplest shaders; then the game goes on without a picture.
    /// </summary>
    public bool Follow(PictureQuality wanted)
    {
        if (IsMadeFor(wanted)) return IsSound;
        Release();
        (quality, planned) = (wanted, null);
        try
        {
            Make(wanted);
            return IsSound = true;
        }
        catch (ShaderException error)
        {
            log.Error("The graphics driver refuses the simplest shaders, so nothing can be drawn.", error);
            return IsSound = false;
        }
        finally
        {
            folder.DeleteSpare();
        }
    }

    /// <summary>Fits the intermediate pictures to a window's size. True if they are new, and so without a last picture.</summary>
    public bool Fit(int width, int height)
    {
        float scale = quality!.ScaleFor(height);
        int ownWidth = Math.Max(1, (int)MathF.Round(width * scale)), ownHeight = Math.Max(1, (int)MathF.Round(height * scale));
        if (Full == null)
        {
            if (Rough != null && (Rough.Target.Width, Rough.Target.Height) == (ownWidth, ownHeight)) return false;
            DeletePictures();
            Rough = new(gpu, ownWidth, ownHeight);
            if (quality.Smoothing) Smooth = new(gpu, ownWidth, ownHeight, hasDepth: false);
            return false;
        }
        if (Sheets != null && (Sheets.Width, Sheets.Height) == (ownWidth, ownHeight)) return false;
        DeletePictures();
        Sheets = new(gpu, ownWidth, ownHeight);
        return true;
    }

    /// <summary>Discards everything. It is rebuilt before the next picture, from shader files that may have changed.</summary>
    public void Delete()
    {
        Release();
        planned = null;
        folder.DeleteSpare();
    }

    private void DeletePictures()
    {
        Sheets?.Delete();
        Rough?.Delete(gpu);
        Smooth?.Delete(gpu);
        (Sheets, Rough, Smooth) = (null, null, null);
    }

    private void Release()
    {
        if (quality == null) return;
        DeletePictures();
        quality = null;
        Full?.Delete();
        (Full, Plain, Faces) = (null, null, null);
        shaders?.Delete();
        shaders = null;
        Reflections?.Delete();
        Reflections = null;
        SunMaps.Delete();
        LampMaps?.Delete();
    }

    private void Make(PictureQuality wanted)
    {
        SunMaps = new(gpu, wanted.ShadowSize, Math.Clamp(wanted.ShadowMaps, 1, Lighting.SunShadows.Most) + 1);
        LampMaps = wanted.LampShadows > 0 ? new(gpu, wanted.ShadowSize * 2 / 3, wanted.LampShadows) : null;
        Reflections = wanted.Reflections ? new(gpu) : null;
        shaders = MakeShaders(wanted);
        if (shaders.Full is { } full) Full = new(gpu, painter, full, DepthOnly, wanted);
        if (shaders.Plain is { } plain) Plain = new(gpu, painter, plain, DepthOnly, shaders.Tests);
        Others = new(gpu, painter, shaders.Others, depthOnly: null, tests: null);
        if (shaders.Faces is { } faces) Faces = new(gpu, painter, faces, depthOnly: null, tests: null);
    }

    /// <summary>Makes all shaders of a quality setting, and nothing else: those that it lacks are compiled in play, before they are needed.</summary>
    private PipelineShaders MakeShaders(PictureQuality wanted)
    {
        var full = wanted.IsPlain ? null : MakeFull(wanted);
        return new(
            new(folder),
            folder.Make("fill.vert", "copy.frag"),
            folder.Make("fill.vert", "edges.frag"),
            full,
            full == null ? MakeForward(wanted, SurfaceShaders.All, "FILM") : null,
            full == null ? new(gpu, folder) : null,
            MakeForward(wanted, SurfaceShaders.Few, "FILM", "ALL_AROUND"),
            // In so small a picture nobody sees how soft a shadow is, and all qualities share these shaders.
            wanted.Reflections ? MakeForward(wanted with { SunTaps = 4, SunBlockers = 0 }, SurfaceShaders.Mirrored, "ALL_AROUND") : null);
    }

    private PictureShaders? MakeFull(PictureQuality wanted)
    {
        try
        {
            return new(gpu, images, folder, wanted);
        }
        catch (ShaderException error)
        {
            log.Error("The graphics driver refuses a shader, so the picture stays plain.", error);
            return null;
        }
    }

    private ForwardShaders MakeForward(PictureQuality wanted, SurfaceVariant[] variants, params ReadOnlySpan<string> defines)
        => new(gpu, images, folder, wanted, log, variants, defines);

    /// <summary>The shaders of one quality setting: those of the full pipeline, which deletes them itself, or those of the plain one.</summary>
    private sealed record PipelineShaders(
        DepthShaders DepthOnly, ShaderProgram Copy, ShaderProgram Edges, PictureShaders? Full, ForwardShaders? Plain, OcclusionTests? Tests,
        ForwardShaders Others, ForwardShaders? Faces)
    {
        public void Delete()
        {
            DepthOnly.Delete();
            Copy.Release();
            Edges.Release();
            Plain?.Delete();
            Tests?.Delete();
            Others.Delete();
            Faces?.Delete();
        }
    }
}
