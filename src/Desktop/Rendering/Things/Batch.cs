namespace Halyard.Desktop.Rendering.Things;

/// <summary>One shape, drawn as often as it is seen. <paramref name="First"/> counts in the frame's row of entries.</summary>
/// <param name="IsOdd">The things fade or have looks of their own, so not all of their pixels may be there.</param>
internal readonly record struct Batch(Shape Shape, int First, int Count, bool IsOdd)
{
    /// <summary>One of the things has looks of its own, which only the richest shader draws.</summary>
    public bool IsSpecial { get; init; }

    /// <summary>It hides so much of the view that it goes into the depth pre-pass.</summary>
    public bool IsOccluder { get; init; }

    public CellChoice Cells { get; init; }

    /// <summary>Only the chosen <see cref="Cells"/> of a single thing are drawn.</summary>
    public bool IsInCells => Cells.Seen != 0;
}
