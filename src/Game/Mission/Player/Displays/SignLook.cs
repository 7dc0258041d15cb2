/*
 * Paints one icon in one of two ways, chosen by whether Flag is set: large and hemmed without it,
 * smaller on a coloured flag with it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws a small icon over the city; an urgent one on a flag.</summary>
public sealed class SignLook : Visual
{
    public required string Icon { get; init; }

    public Colour? Flag { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // Half the height on both axes keeps the icon in a square at the left end, however wide
        // the visual is.
        var middle = new Vector2(size.Y / 2);
        if (Flag is { } flag)
        {
            paper.Flag(Vector2.Zero, size, flag, hem: Metrics.Hem);
            paper.Icon(Icon, middle, size.Y * 0.75f, Palette.On(flag));
        }
        else paper.Icon(Icon, middle, size.Y, Palette.Cloth, Metrics.Hem);
    }
}
