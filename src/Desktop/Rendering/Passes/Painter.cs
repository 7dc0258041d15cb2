using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Draws batches of shapes. What has not reached the graphics card yet is left out until it has.</summary>
internal sealed class Painter(GpuDevice gpu, MeshStore meshes)
{
    private readonly IndexRuns runs = new();

    public void Begin() => meshes.Bind();

    /// <summary>Only depth: the solid parts of a shape that lie next to each other go in one call.</summary>
    /// <param name="isExact">Leaves out what its shader cuts holes into.</param>
    public void DrawDepth(ReadOnlySpan<Batch> batches, bool isExact, bool isRigid)
    {
        foreach (ref readonly var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || shape.IsRigid != isRigid || !shape.Stored.IsReady || isExact && batch.IsOdd) continue;
            foreach (var part in shape.Parts)
                if (part.Kind == SurfaceKind.Solid || !isExact && part is { Kind: SurfaceKind.Ragged, IsCutout: false }) Collect(batch, part);
            DrawCollected(batch);
        }
    }

    /// <summary>Only depth, of the parts whose picture has holes. They are thin sheets, which cast a shadow from either side.</summary>
    public void DrawCutouts(ReadOnlySpan<Batch> batches)
    {
        gpu.Gl.Disable(EnableCap.CullFace);
        foreach (ref readonly var batch in batches)
            foreach (var part in batch.Shape.Parts)
            {
                if (!part.IsCutout || !batch.Shape.Stored.IsReady || part.Colour?.Texture is not { } picture) continue;
                gpu.Bind(Units.Colour, picture);
                Collect(batch, part);
                DrawCollected(batch);
            }
        gpu.Gl.Enable(EnableCap.CullFace);
    }

    /// <summary>Draws the solid parts that a shader was made for.</summary>
    public void DrawSolid(SurfaceShader shader, ReadOnlySpan<Batch> batches, Func<ShapePart, bool, bool> fits)
    {
        foreach (ref readonly var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || !shape.Stored.IsReady) continue;
            foreach (var part in shape.Parts)
                if (part.Kind is SurfaceKind.Solid or SurfaceKind.Ragged && fits(part, batch.IsOdd)) Draw(shader, batch, part);
        }
    }

    public void Draw(SurfaceShader shader, ReadOnlySpan<Batch> batches, SurfaceKind kind)
    {
        foreach (ref readonly var batch in batches)
        {
            if (!batch.Shape.HasSeeThrough || !batch.Shape.Stored.IsReady) continue;
            foreach (var part in batch.Shape.Parts)
                if (part.Kind == kind) Draw(shader, batch, part);
        }
    }

    public static bool Shows(ReadOnlySpan<Batch> batches, SurfaceKind kind)
    {
        foreach (ref readonly var batch in batches)
            if (batch.Shape.HasSeeThrough)
                foreach (var part in batch.Shape.Parts)
                    if (part.Kind == kind) return true;
        return false;
    }

    private void Draw(SurfaceShader shader, in Batch batch, ShapePart part)
    {
        if (!part.IsReady) return;
        Collect(batch, part);
        if (runs.Count == 0) return;
        shader.Set(part);
        // Water has a side for divers too.
        bool isTwoSided = part.Material.IsTwoSided || part.Kind == SurfaceKind.Water;
        if (isTwoSided) gpu.Gl.Disable(EnableCap.CullFace);
        DrawCollected(batch);
        if (isTwoSided) gpu.Gl.Enable(EnableCap.CullFace);
    }

    private void Collect(in Batch batch, ShapePart part)
    {
        if (!batch.IsInCells)
        {
            runs.Add(part.FirstIndex, part.FirstIndex + part.IndexCount);
            return;
        }
        var (cells, chosen) = (batch.Shape.Stored.Mesh.Cells!, batch.Cells);
        for (int cell = 0; cell < cells.Bounds.Length; cell++)
        {
            var (first, end) = cells.RunOf(part.Number, cell, chosen[cell]);
            runs.Add(first, end);
        }
    }

    private void DrawCollected(in Batch batch)
    {
        meshes.Draw(batch.Shape.Stored, runs, batch.First, batch.Count);
        runs.Clear();
    }
}
