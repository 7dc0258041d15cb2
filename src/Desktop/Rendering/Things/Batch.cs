namespace Halyard.Desktop.Rendering.Things;

/// <summary>Instances of one mesh in a draw list. <paramref name="First"/> is an index into the frame's entries.</summary>
/// <param name="IsOdd">The things fade or have looks of their own, so not all of their pixels may be there.</param>
internal readonly record struct Batch(Shape Shape, int First, int Count, bool IsOdd)
{
    /// <summary>Whether an instance has effects that only the richest shader draws.</summary>
    public bool IsSpecial { get; init; }

    /// <summary>Whether it covers so much of the view that it goes into the depth pre-pass.</summary>
    public bool IsOccluder { get; init; }

    public CellChoice Cells { get; init; }

    /// <summary>Number of the occlusion test that decides whether it is drawn; 0 for none.</summary>
    public int Test { get; init; }

    /// <summary>Whether only the chosen <see cref="Cells"/> of a single instance are drawn.</summary>
    public bool IsInCells => Cells.Seen != 0;
}
