/*
 * Renders a view straight into the bound target, without a geometry buffer. Depth of large things
 * comes first, then occlusion tests against it, solid surfaces, tyre tracks, sky, and at last
 * water, glass and overlays, which blend with what lies behind them. The steps hand GL state to
 * each other, above all the depth function and depth mask, so moving one means checking what its
 * neighbours leave set.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Forward rendering in one pass: for weak machines, secondary cameras and reflection probes.</summary>
/// <param name="depthOnly">For a depth pre-pass; a small picture is cheaper without.</param>
/// <param name="tests">They need that pre-pass.</param>
internal sealed class ForwardPicture(GpuDevice gpu, Painter painter, ForwardShaders shaders, DepthShaders? depthOnly, OcclusionTests? tests)
{
    public ForwardShaders Shaders { get; } = shaders;

    /// <summary>Draws the view. The target and the textures that the shaders need must be bound.</summary>
    /// <param name="hasDepthOnly">Draws over what is there, seeing only its own depth.</param>
    public void Draw(EyePicture eye, Vector4? background, bool isMirrored = false, bool hasDepthOnly = false)
    {
        var gl = gpu.Gl;
        var batches = eye.View.Batches;
        gl.FrontFace(isMirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        if (background is { } colour) gl.ClearColor(colour.X, colour.Y, colour.Z, colour.W);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        // Colour survives only when drawing over a picture without a background. With neither, it
        // is cleared to the zeros that the next line restores after each use.
        if (!hasDepthOnly || background != null) gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.ClearColor(0, 0, 0, 0);

        painter.Begin();
        depthOnly?.DrawOccluders(painter, eye.Data.View, batches);
        if (tests != null)
        {
            tests.Run(eye.Data.View, batches);
            painter.Tests = tests;
            painter.Begin();
        }
        // Worn surfaces are held back to be blended over the finished ground; cutouts leave the
        // mask too once their depth has a pass of its own.
        int left = ~SurfaceShaders.Worn;
        if (Shaders.LeafDepth is { } leafDepth)
        {
            painter.WritesColour = false;
            leafDepth.Begin(eye.Data.View);
            painter.DrawSolid(leafDepth, batches, SurfaceShaders.Cutout);
            painter.WritesColour = true;
            left &= ~SurfaceShaders.Cutout;
        }
        // The pre-pass has already written the depth of large things, and Less would reject their
        // own surfaces at that same depth.
        gl.DepthFunc(DepthFunction.Lequal);
        var surfaces = Shaders.SurfacesFor(eye.Data);
        surfaces.Draw(painter, eye.Data.View, batches, left);
        if (Shaders.LeafDepth != null)
        {
            // PERF: of a crown's many layers only the front one is shaded.
            gl.DepthFunc(DepthFunction.Equal);
            surfaces.DrawSimply(painter, eye.Data.View, batches, SurfaceShaders.Cutout);
            gl.DepthFunc(DepthFunction.Lequal);
        }
        if (Shaders.Worn is { } worn)
        {
            Blend(isCovering: false);
            worn.Begin(eye.Data.View);
            painter.DrawSolid(worn, batches, SurfaceShaders.Worn);
            EndBlending();
        }
        gl.DepthFunc(DepthFunction.Less);
        if (background == null && !hasDepthOnly) DrawSky();
        if (Painter.Shows(batches, SurfaceKind.Water)) Draw(Shaders.Water, eye, SurfaceKind.Water, isCovering: true);
        if (Painter.Shows(batches, SurfaceKind.Glass)) Draw(Shaders.Glass, eye, SurfaceKind.Glass, isCovering: false);
        if (Painter.Shows(batches, SurfaceKind.Overlay)) Draw(Shaders.Overlay, eye, SurfaceKind.Overlay, isCovering: false);
        // The tests hold for this view only, so the painter must not carry them into the next.
        painter.Tests = null;
        if (Shaders.Overlays is { } overlays && eye.Overlays.HasWork) eye.Overlays.Draw(overlays);
        gl.FrontFace(FrontFaceDirection.CW);
    }

    /// <summary>Draws the sky where no geometry covers it.</summary>
    private void DrawSky()
    {
        var gl = gpu.Gl;
        gl.DepthFunc(DepthFunction.Lequal);
        // Culling is off so that the fill shows under either winding, as a mirrored view has
        // reversed it.
        gl.Disable(EnableCap.CullFace);
        gpu.Fill(Shaders.Sky);
        gl.Enable(EnableCap.CullFace);
        gl.DepthFunc(DepthFunction.Less);
        painter.Begin();
    }

    private void Draw(SurfaceShader shader, EyePicture eye, SurfaceKind kind, bool isCovering)
    {
        Blend(isCovering);
        shader.Begin(eye.Data.View);
        painter.Begin();
        painter.Draw(shader, eye.View.Batches, kind);
        EndBlending();
    }

    /// <summary>
    /// Colours come already multiplied by their alpha: 0.3 with alpha 0.5 over 0.8 gives 0.3 + 0.8
    /// * 0.5 = 0.7. Covering surfaces also write depth, so glass behind water is rejected later.
    /// </summary>
    private void Blend(bool isCovering)
    {
        gpu.Gl.DepthMask(isCovering);
        gpu.Gl.Enable(EnableCap.Blend);
        gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void EndBlending()
    {
        gpu.Gl.Disable(EnableCap.Blend);
        // A depth clear obeys this mask too; left off, the next picture would start with old
        // depths.
        gpu.Gl.DepthMask(true);
    }
}
