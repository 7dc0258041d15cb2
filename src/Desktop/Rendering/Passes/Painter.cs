using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Issues the instanced draw calls of batches. Meshes that are not uploaded yet are left out.</summary>
internal sealed class Painter(GpuDevice gpu, MeshStore meshes)
{
    private readonly IndexRuns runs = new();

    /// <summary>Finds out what is hidden; null where everything is drawn.</summary>
    public OcclusionTests? Tests { get; set; }

    public bool WritesColour
    {
        set => gpu.Gl.ColorMask(value, value, value, value);
    }

    public void Begin() => meshes.Bind();

    /// <summary>Depth only: the solid parts of a mesh with adjacent indices go in one call.</summary>
    /// <param name="onlyOccluders">Leaves out what hides little, and what its shader cuts holes into.</param>
    public void DrawDepth(ReadOnlySpan<Batch> batches, bool onlyOccluders, bool isRigid)
    {
        foreach (ref readonly var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || shape.IsRigid != isRigid || !shape.Stored.IsReady || onlyOccluders && !batch.IsOccluder) continue;
            var cells = onlyOccluders ? batch.Cells.Occluders : batch.Cells;
            // A part that still lacks a picture is not drawn, and its depth alone would be a black hole.
            foreach (var part in shape.Parts)
                if (onlyOccluders ? part is { Kind: SurfaceKind.Solid, IsReady: true } : part.CastsWhole) Collect(batch, cells, part);
            DrawCollected(batch);
        }
    }

    /// <summary>Depth only, of alpha-tested parts. They are thin sheets, which cast a shadow from either side.</summary>
    public void DrawCutouts(ReadOnlySpan<Batch> batches)
    {
        gpu.Gl.Disable(EnableCap.CullFace);
        foreach (ref readonly var batch in batches)
            foreach (var part in batch.Shape.Parts)
            {
                if (!part.IsCutout || !batch.Shape.Stored.IsReady || part.Colour?.Texture is not { } picture) continue;
                gpu.Bind(Units.Colour, picture);
                Collect(batch, batch.Cells, part);
                DrawCollected(batch);
            }
        gpu.Gl.Enable(EnableCap.CullFace);
    }

    /// <summary>Draws the solid parts for which a shader variant was made.</summary>
    /// <param name="variants">One bit for each <see cref="SurfaceVariant"/>.</param>
    public void DrawSolid(SurfaceShader shader, ReadOnlySpan<Batch> batches, int variants)
    {
        foreach (ref readonly var batch in batches)
        {
            var shape = batch.Shape;
            if (!shape.HasSolid || !shape.Stored.IsReady) continue;
            foreach (var part in shape.Parts)
                if (part.Kind is SurfaceKind.Solid or SurfaceKind.Ragged && (variants >> (int)part.VariantIn(batch) & 1) != 0) Draw(shader, batch, part);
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
        Collect(batch, batch.Cells, part);
        if (runs.Count == 0) return;
        shader.Set(part);
        // Water has a side for divers too.
        bool isTwoSided = part.Material.IsTwoSided || part.Kind == SurfaceKind.Water;
        if (isTwoSided) gpu.Gl.Disable(EnableCap.CullFace);
        // Where only the shaders count, everything is hidden.
        bool isTested = batch.Test > 0 && Tests != null && !gpu.IsInPart;
        if (isTested) Tests!.Begin(batch);
        DrawCollected(batch);
        if (isTested) Tests!.End();
        if (isTwoSided) gpu.Gl.Enable(EnableCap.CullFace);
    }

    private void Collect(in Batch batch, in CellChoice chosen, ShapePart part)
    {
        if (!batch.IsInCells)
        {
            runs.Add(part.FirstIndex, part.FirstIndex + part.IndexCount);
            return;
        }
        var cells = batch.Shape.Cells!;
        if (!chosen.Shows(cells, part.Number)) return;
        for (ulong left = chosen.Seen; left != 0; left &= left - 1)
        {
            int cell = BitOperations.TrailingZeroCount(left);
            var (first, end) = cells.RunOf(part.Number, cell, chosen.GrainsOf(cell));
            runs.Add(first, end);
        }
    }

    private void DrawCollected(in Batch batch)
    {
        meshes.Draw(batch.Shape.Stored, runs, batch.First, batch.Count);
        runs.Clear();
    }
}
