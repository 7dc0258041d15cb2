namespace Halyard.Engine.Models;

/// <summary>Replaces one cell of the palette by another. Cells count along the rows, from the top left.</summary>
public readonly record struct ColourSwap(int From, int To);

/// <summary>A colour variant of a person.</summary>
public sealed record Outfit(params ColourSwap[] Swaps)
{
    /// <summary>The largest number of swaps, for which the palette's texture has room.</summary>
    public const int MostSwaps = 12;

    public static Outfit AsModelled { get; } = new();
}
