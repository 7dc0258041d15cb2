using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The full render pipeline: geometry buffer, ambient occlusion, lighting, water, glass, anti-aliasing, bloom and tone mapping.</summary>
internal sealed class FullPicture
{
    private readonly GpuDevice gpu;
    private readonly Painter painter;
    private readonly DepthShaders depthOnly;
    private readonly PictureQuality quality;
    private readonly GpuTexture[] exposures;
    private readonly GpuTarget[] exposureTargets;
    private readonly int eyes;
    private int count;

    public FullPicture(GpuDevice gpu, Painter painter, PictureShaders shaders, DepthShaders depthOnly, PictureQuality quality)
    {
        (this.gpu, this.painter, Shaders, this.depthOnly, this.quality) = (gpu, painter, shaders, depthOnly, quality);
        eyes = shaders.Exposure.Place("eyes");
        exposures = [gpu.Texture(1, 1, InternalFormat.Rgba16f), gpu.Texture(1, 1, InternalFormat.Rgba16f)];
        exposureTargets = [gpu.Target(null, exposures[0]), gpu.Target(null, exposures[1])];
        foreach (var target in exposureTargets)
        {
            gpu.Begin(target);
            gpu.Gl.ClearColor(1, 0, 0, 1);
            gpu.Gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        gpu.Gl.ClearColor(0, 0, 0, 0);
    }

    public PictureShaders Shaders { get; }

    /// <summary>Which of two textures this frame fills; the other one holds the last frame.</summary>
    private int Now => count & 1;

    /// <summary>Number of full-screen passes.</summary>
    public static int FillsOf(PictureQuality quality)
        => 5 + (quality.Smoothing ? 1 : 0) + (quality.Bloom || quality.EyeAdapts ? Intermediates.BloomLevels : 0)
            + (quality.Bloom ? Intermediates.BloomLevels - 1 : 0) + (quality.EyeAdapts ? 1 : 0);

    /// <param name="adaption">Shares of the way that an eye goes in this picture toward more light and toward less.</param>
    public void Draw(EyePicture eye, Intermediates sheets, GpuTarget window, Decals decals, Covers covers, Vector2 adaption)
    {
        DrawScene(eye, sheets, decals, covers);
        var gl = gpu.Gl;
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        Finish(sheets, window, adaption, eye.Data.Sunlight.W);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>Draws the light that reaches the camera.</summary>
    public void DrawScene(EyePicture eye, Intermediates sheets, Decals decals, Covers covers)
    {
        var gl = gpu.Gl;
        var batches = eye.View.Batches;
        DrawGeometry(eye, batches, sheets);
        if (quality.Decals) decals.Draw(sheets, Shaders.Decal);

        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gpu.Bind(Units.Depth, sheets.Depth);
        gpu.Bind(Units.Normal, sheets.Normal);
        gpu.Fill(sheets.SoftTarget, Shaders.Soft);
        gpu.Bind(Units.Soft, sheets.SoftRaw);
        gpu.Fill(sheets.BlurTarget, Shaders.Blur);
        covers.Draw(sheets, Shaders.Cover);
        DrawLight(eye.Data, sheets);
        gl.Enable(EnableCap.CullFace);

        DrawSeeThrough(eye, batches, sheets);
    }

    public void Delete()
    {
        foreach (var target in exposureTargets) gpu.Delete(target);
        foreach (var texture in exposures) gpu.Delete(texture);
        Shaders.Delete();
    }

    private void DrawGeometry(EyePicture eye, ReadOnlySpan<Batch> batches, Intermediates sheets)
    {
        var gl = gpu.Gl;
        gpu.Begin(sheets.GeometryTarget);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
        painter.Begin();
        depthOnly.DrawOccluders(painter, eye.Data.View, batches);
        gl.DepthFunc(DepthFunction.Lequal);
        Shaders.Surfaces.Draw(painter, eye.Data.View, batches);
        DrawWorn(eye.Data.View, batches);
        gl.DepthFunc(DepthFunction.Less);
    }

    /// <summary>Blends tyre tracks with the colour of the ground, whose other values stay as they are.</summary>
    private void DrawWorn(in Matrix4x4 toScreen, ReadOnlySpan<Batch> batches)
    {
        var gl = gpu.Gl;
        gl.ColorMask(false, false, false, false);
        gl.ColorMask(0, true, true, true, false);
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Shaders.Worn.Begin(toScreen);
        painter.DrawSolid(Shaders.Worn, batches, SurfaceShaders.Worn);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>Lights what is there, and draws the sky where nothing is: the depth buffer tells them apart before a pixel is shaded.</summary>
    private void DrawLight(in ViewData view, Intermediates sheets)
    {
        var gl = gpu.Gl;
        // What is tested against a depth buffer can't be read from it.
        sheets.Copy(sheets.GeometryTarget, sheets.DepthCopyTarget, ClearBufferMask.DepthBufferBit);
        gpu.Bind(Units.Colour, sheets.Colour);
        gpu.Bind(Units.Surface, sheets.Surface);
        gpu.Bind(Units.Soft, sheets.Soft);
        gpu.Bind(Units.Glow, sheets.Glow);
        gpu.Bind(Units.Depth, sheets.DepthCopy);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(false);
        gl.DepthFunc(DepthFunction.Greater);
        bool hasLamps = view.Lamps.Z > 0 || view.Sunlight.W > 0;
        gpu.Fill(sheets.SeeThroughTarget, !hasLamps ? Shaders.LightByDay : view.Sun.W > 0 ? Shaders.Light : Shaders.LightByNight);
        gl.DepthFunc(DepthFunction.Equal);
        gpu.Fill(Shaders.Sky);
        gl.DepthFunc(DepthFunction.Less);
        gl.DepthMask(true);
    }

    private void DrawSeeThrough(EyePicture eye, ReadOnlySpan<Batch> batches, Intermediates sheets)
    {
        bool hasWater = Painter.Shows(batches, SurfaceKind.Water);
        if (hasWater)
        {
            // Water bends what lies behind it.
            sheets.Copy(sheets.LightTarget, sheets.PastTargets[Now], ClearBufferMask.ColorBufferBit);
            gpu.Bind(Units.Soft, sheets.Past[Now]);
        }
        gpu.Begin(sheets.SeeThroughTarget);
        if (hasWater) Draw(Shaders.Water, eye, batches, SurfaceKind.Water);
        var gl = gpu.Gl;
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        if (Painter.Shows(batches, SurfaceKind.Glass)) Draw(Shaders.Glass, eye, batches, SurfaceKind.Glass);
        if (Painter.Shows(batches, SurfaceKind.Overlay)) Draw(Shaders.Overlay, eye, batches, SurfaceKind.Overlay);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
        if (eye.Overlays.HasWork) eye.Overlays.Draw(Shaders.Overlays);
    }

    private void Draw(SurfaceShader shader, EyePicture eye, ReadOnlySpan<Batch> batches, SurfaceKind kind)
    {
        shader.Begin(eye.Data.View);
        painter.Begin();
        painter.Draw(shader, batches, kind);
    }

    private void Finish(Intermediates sheets, GpuTarget window, Vector2 adaption, float lamps)
    {
        var (now, before) = (Now, 1 - Now);
        var picture = sheets.Light;
        if (quality.Smoothing)
        {
            gpu.Bind(Units.Colour, picture);
            gpu.Bind(Units.Soft, sheets.Past[before]);
            gpu.Bind(Units.Normal, sheets.Motion);
            gpu.Bind(Units.Depth, sheets.Depth);
            gpu.Fill(sheets.PastTargets[now], Shaders.Smooth);
            picture = sheets.Past[now];
        }
        if (quality.Bloom || quality.EyeAdapts) Spread(sheets, picture);
        if (quality.EyeAdapts) Adapt(sheets, now, before, adaption, lamps);
        gpu.Bind(Units.Colour, picture);
        gpu.Bind(Units.Glow, sheets.Blooms[0]);
        gpu.Bind(Units.Exposure, exposures[now]);
        gpu.Bind(Units.Surface, sheets.Surface);
        gpu.Fill(window, Shaders.Final);
        count++;
    }

    /// <summary>Bloom: downsamples the picture step by step, then upsamples it again, which spreads the light of bright places.</summary>
    private void Spread(Intermediates sheets, GpuTexture picture)
    {
        var gl = gpu.Gl;
        for (int i = 0; i < Intermediates.BloomLevels; i++)
        {
            gpu.Bind(Units.Colour, i == 0 ? picture : sheets.Blooms[i - 1]);
            gpu.Fill(sheets.BloomTargets[i], Shaders.Down);
        }
        if (!quality.Bloom) return;
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        for (int i = Intermediates.BloomLevels - 1; i > 0; i--)
        {
            gpu.Bind(Units.Colour, sheets.Blooms[i]);
            gpu.Fill(sheets.BloomTargets[i - 1], Shaders.Up);
        }
        gl.Disable(EnableCap.Blend);
    }

    private void Adapt(Intermediates sheets, int now, int before, Vector2 adaption, float lamps)
    {
        gpu.Bind(Units.Glow, sheets.Blooms[^1]);
        gpu.Bind(Units.Exposure, exposures[before]);
        Shaders.Exposure.Use();
        // An ordinary street lies between these, as its hour's exposure was chosen for it. Pale fronts, sand and paving in the sun lie above, and must keep
        // their colour and relief. By night lamps are close in one street and far in the next, and neither may look like day or like nothing.
        Shaders.Exposure.Set(eyes, new Vector4(0.09f - 0.026f * lamps, MathF.Max(0.3f - 0.2f * lamps, 0.18f), adaption.X, adaption.Y));
        gpu.Fill(exposureTargets[now], Shaders.Exposure);
    }
}
