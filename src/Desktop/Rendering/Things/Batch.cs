namespace Halyard.Desktop.Rendering.Things;

/// <summary>One shape, drawn as often as it is seen. <paramref name="First"/> counts in the frame's row of entries.</summary>
/// <param name="IsOdd">The things fade or have looks of their own, so the richest shader draws them.</param>
internal readonly record struct Batch(Shape Shape, int First, int Count, bool IsOdd)
{
    /// <summary>Above 0 where only the chosen <see cref="Cells"/> of a single thing are drawn.</summary>
    public int CellTriangles { get; init; }

    public CellChoice Cells { get; init; }

    public bool IsInCells => CellTriangles > 0;

    /// <summary>How many triangles are drawn, given so many of the whole shape.</summary>
    public int Triangles(int ofShape) => IsInCells ? Math.Min(CellTriangles, ofShape) : ofShape * Count;
}
