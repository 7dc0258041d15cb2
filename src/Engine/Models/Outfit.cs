namespace Halyard.Engine.Models;

/// <summary>Shows one cell of the palette in place of another. Cells count along the rows, from the top left.</summary>
public readonly record struct ColourSwap(int From, int To);

/// <summary>Other colours for the same person.</summary>
public sealed record Outfit(params ColourSwap[] Swaps)
{
    /// <summary>The picture has room for so many.</summary>
    public const int MostSwaps = 12;

    public static Outfit AsModelled { get; } = new();
}
