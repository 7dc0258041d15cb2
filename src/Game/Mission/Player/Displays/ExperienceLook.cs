/*
 * Paints one line from the right edge leftwards: the level, a bar filled by the share, and the
 * icon. Level and Share go through Set, and Paint reads them when it draws.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws the progress to the next level.</summary>
public sealed class ExperienceLook : Visual
{
    private const float BarLength = 132, IconSize = 28, Gap = 14;

    public string Level { get; set => Set(ref field, value); } = "";

    /// <summary>Progress within the level, from 0 to 1.</summary>
    public float Share { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // Must add up the same pieces that are drawn below, or the cloth no longer fits: 28 + 132
        // + 2 * 14 = 188, plus the width of the level.
        float middle = size.Y / 2, width = IconSize + BarLength + 2 * Gap + World.Interface.Letters.Width(Level, Letters.Label);
        paper.DarkClothBehind(new(size.X - width, 2), new(width, size.Y - 4));
        float end = size.X - Write(paper, Level, Letters.Label, new(size.X, middle), Palette.Cloth, TextAlign.End) - Gap;
        paper.Bar(new(end - BarLength, middle - 5), new(BarLength, 10), Share, Palette.Teal, Palette.Ink);
        paper.Icon("skill", new(end - BarLength - Gap - IconSize / 2, middle), IconSize, Palette.Teal);
    }
}
