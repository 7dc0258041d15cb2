using System.Numerics;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Number of draw calls and triangles of a prepared frame, computed without drawing it. The calls are exact; for meshes in cells, a depth pass is
/// assumed to draw the transparent triangles too.
/// </summary>
internal struct DrawCount
{
    public int Calls;
    public int Triangles;

    /// <param name="hasTracks">Whether the picture shows tyre tracks.</param>
    public void AddSurfaces(View view, bool hasTracks)
    {
        foreach (ref readonly var batch in view.Batches)
        {
            foreach (var part in batch.Shape.Parts)
                if (hasTracks || part.VariantIn(batch) != SurfaceVariant.Worn) AddPart(batch, part);
            if (batch.IsInCells) Triangles += batch.Cells.TrianglesOf(batch.Shape.Cells!);
        }
    }

    /// <param name="onlyOccluders">For the depth pre-pass; else for a shadow map.</param>
    public void AddDepth(View view, bool onlyOccluders)
    {
        foreach (ref readonly var batch in view.Batches)
        {
            if (!batch.Shape.HasSolid || onlyOccluders && !batch.IsOccluder) continue;
            var cells = onlyOccluders ? batch.Cells.Occluders : batch.Cells;
            ulong drawn = 0;
            int end = -1;
            foreach (var part in batch.Shape.Parts)
            {
                if (!onlyOccluders && part.IsCutout) AddPart(batch, part);
                if (onlyOccluders ? part.Kind != SurfaceKind.Solid : !part.CastsWhole) continue;
                ulong sections = SectionsOf(batch, cells, part);
                if (sections == 0) continue;
                // The runs of a single thing go in one call.
                if (part.FirstIndex != end && batch.Count > 1) drawn = 0;
                end = part.FirstIndex + part.IndexCount;
                Calls += BitOperations.PopCount(sections & ~drawn);
                drawn |= sections;
                if (!batch.IsInCells) Triangles += part.IndexCount / 3 * batch.Count;
            }
            if (batch.IsInCells) Triangles += cells.TrianglesOf(batch.Shape.Cells!);
        }
    }

    /// <summary>For the occlusion tests of a forward picture.</summary>
    public void AddTests(View view)
    {
        foreach (ref readonly var batch in view.Batches)
        {
            if (batch.Test == 0) continue;
            Calls++;
            Triangles += OcclusionTests.TrianglesOfBox * BitOperations.PopCount(batch.Cells.Seen);
        }
    }

    /// <summary>For the depth of leaves, which is drawn before they are shaded.</summary>
    public void AddCutouts(View view)
    {
        foreach (ref readonly var batch in view.Batches)
            foreach (var part in batch.Shape.Parts)
                if (part.VariantIn(batch) == SurfaceVariant.Cutout) AddPart(batch, part);
    }

    private void AddPart(in Batch batch, ShapePart part)
    {
        Calls += BitOperations.PopCount(SectionsOf(batch, batch.Cells, part));
        if (!batch.IsInCells) Triangles += part.IndexCount / 3 * batch.Count;
    }

    /// <summary>A bit mask of the mesh's sections in which anything of a submesh is drawn: each takes a call. A small mesh counts as one.</summary>
    private static ulong SectionsOf(in Batch batch, in CellChoice chosen, ShapePart part)
    {
        var sections = batch.Shape.Stored.Mesh.Sections;
        if (batch.IsInCells ? !chosen.Shows(batch.Shape.Cells!, part.Number) : part.IndexCount == 0) return 0;
        if (sections.Length < 2) return 1;
        if (!batch.IsInCells) return Overlapped(sections, part.FirstIndex, part.FirstIndex + part.IndexCount);
        ulong found = 0;
        for (ulong left = chosen.Seen; left != 0; left &= left - 1)
        {
            int cell = BitOperations.TrailingZeroCount(left);
            var (first, end) = batch.Shape.Cells!.RunOf(part.Number, cell, chosen.GrainsOf(cell));
            found |= Overlapped(sections, first, end);
        }
        return found;
    }

    private static ulong Overlapped(MeshSection[] sections, int first, int end)
    {
        ulong found = 0;
        for (int i = 0; i < sections.Length && first < end; i++)
            if (sections[i].FirstIndex < end && sections[i].EndIndex > first) found |= 1ul << i;
        return found;
    }
}
