using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Draws batches of shapes. What has not reached the graphics card yet is left out until it has.</summary>
internal sealed class Painter(GpuDevice gpu, MeshStore meshes)
{
    public void Begin() => meshes.Bind();

    /// <summary>Only depth: the solid parts of a shape that lie next to each other go in one call.</summary>
    /// <param name="isExact">Leaves out what its shader cuts holes into.</param>
    public void DrawDepth(ReadOnlySpan<Batch> batches, bool isExact, bool isRigid)
    {
        foreach (var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || shape.IsRigid != isRigid || !shape.Stored.IsReady || isExact && batch.IsOdd) continue;
            int first = 0, count = 0;
            foreach (var part in shape.Parts)
            {
                bool counts = part.Kind == SurfaceKind.Solid || !isExact && part.Kind == SurfaceKind.Ragged;
                if (counts && part.FirstIndex == first + count) count += part.IndexCount;
                else
                {
                    if (count > 0) meshes.Draw(shape.Stored, first, count, batch.First, batch.Count);
                    (first, count) = (part.FirstIndex, counts ? part.IndexCount : 0);
                    // The next part may go on where this one, left out, ends.
                    if (!counts) first += part.IndexCount;
                }
            }
            if (count > 0) meshes.Draw(shape.Stored, first, count, batch.First, batch.Count);
        }
    }

    /// <summary>Draws the solid parts that a shader was made for.</summary>
    public void DrawSolid(SurfaceShader shader, ReadOnlySpan<Batch> batches, Func<ShapePart, bool, bool> fits)
    {
        foreach (var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || !shape.Stored.IsReady) continue;
            foreach (var part in shape.Parts)
                if (part.Kind is SurfaceKind.Solid or SurfaceKind.Ragged && fits(part, batch.IsOdd)) Draw(shader, batch, part);
        }
    }

    public void Draw(SurfaceShader shader, ReadOnlySpan<Batch> batches, SurfaceKind kind)
    {
        foreach (var batch in batches)
        {
            if (!batch.Shape.HasSeeThrough || !batch.Shape.Stored.IsReady) continue;
            foreach (var part in batch.Shape.Parts)
                if (part.Kind == kind) Draw(shader, batch, part);
        }
    }

    public static bool Shows(ReadOnlySpan<Batch> batches, SurfaceKind kind)
    {
        foreach (var batch in batches)
            if (batch.Shape.HasSeeThrough)
                foreach (var part in batch.Shape.Parts)
                    if (part.Kind == kind) return true;
        return false;
    }

    private void Draw(SurfaceShader shader, in Batch batch, ShapePart part)
    {
        if (!part.IsReady) return;
        shader.Set(part);
        // Water has a side for divers too.
        bool isTwoSided = part.Material.IsTwoSided || part.Kind == SurfaceKind.Water;
        if (isTwoSided) gpu.Gl.Disable(EnableCap.CullFace);
        meshes.Draw(batch.Shape.Stored, part.FirstIndex, part.IndexCount, batch.First, batch.Count);
        if (isTwoSided) gpu.Gl.Enable(EnableCap.CullFace);
    }
}
