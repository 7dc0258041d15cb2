namespace Halyard.Game.Content;

/// <summary>The modifications of a family of weapons, in lines that unlock one after the other as a weapon's level rises.</summary>
[Database("weapon-mod-lines", "ModsCompositions")]
public sealed class ModsComposition : ContentInfo
{
    public Key<BaseMod>[] FirstLine { get; init; } = [];

    public Key<BaseMod>[] SecondLine { get; init; } = [];

    public Key<BaseMod>[] ThirdLine { get; init; } = [];

    /// <summary>The lines that are not empty.</summary>
    public Key<BaseMod>[][] Lines => Array.FindAll([FirstLine, SecondLine, ThirdLine], line => line.Length > 0);

    public bool Empty => Lines.Length == 0;

    /// <summary>A new array of levels for all lines, all 0.</summary>
    public int[][] GetDefaultLevels() => Array.ConvertAll(Lines, line => new int[line.Length]);
}
