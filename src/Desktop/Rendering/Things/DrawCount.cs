namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Number of draw calls and triangles of a prepared frame, computed without drawing it. The calls are exact; for meshes in cells, a depth pass is
/// assumed to draw the transparent triangles too.
/// </summary>
internal struct DrawCount
{
    public int Calls;
    public int Triangles;

    public void AddSurfaces(View view)
    {
        foreach (ref readonly var batch in view.Batches)
        {
            foreach (var part in batch.Shape.Parts) AddPart(batch, part);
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
            int runs = 0, end = -1;
            foreach (var part in batch.Shape.Parts)
            {
                if (!onlyOccluders && part.IsCutout) AddPart(batch, part);
                if (onlyOccluders ? part.Kind != SurfaceKind.Solid : !part.CastsWhole) continue;
                if (batch.IsInCells ? !cells.Shows(batch.Shape.Cells!, part.Number) : part.IndexCount == 0) continue;
                if (part.FirstIndex != end) runs++;
                end = part.FirstIndex + part.IndexCount;
                if (!batch.IsInCells) Triangles += part.IndexCount / 3 * batch.Count;
            }
            // The runs of a single thing go in one call.
            Calls += batch.Count == 1 ? Math.Min(runs, 1) : runs;
            if (batch.IsInCells) Triangles += cells.TrianglesOf(batch.Shape.Cells!);
        }
    }

    private void AddPart(in Batch batch, ShapePart part)
    {
        if (batch.IsInCells ? batch.Cells.Shows(batch.Shape.Cells!, part.Number) : part.IndexCount > 0) Calls++;
        if (!batch.IsInCells) Triangles += part.IndexCount / 3 * batch.Count;
    }
}
