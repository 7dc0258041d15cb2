/*
 * Paints a mast over the full height of its area, and on it a flag whose height follows Share.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A progress indicator: a flag that climbs to the top of its mast.</summary>
public sealed class Mast : Visual
{
    public float Share { get; set => Set(ref field, Math.Clamp(value, 0, 1)); }

    /// <summary>Text on the flag.</summary>
    public string Figure { get; set => Set(ref field, value); } = "";

    public float FlagHeight { get; init; } = 56;

    public override void Paint(IPaper paper, Vector2 size)
    {
        float thick = FlagHeight / 16;
        // Painted first and 2.2 times as wide, the ink remains visible as a rim on both sides of
        // the cloth line.
        paper.Line(Vector2.Zero, new(0, size.Y), Palette.Ink, thick * 2.2f);
        paper.Line(Vector2.Zero, new(0, size.Y), Palette.Cloth, thick);
        var flag = new Vector2(FlagHeight * 1.62f, FlagHeight);
        // For a height of 200 and a FlagHeight of 56, the flag's top moves from 137 at Share 0 to
        // 7 at Share 1. It climbs only in areas higher than 1.25 times FlagHeight.
        var at = new Vector2(0, thick * 2 + (size.Y - FlagHeight - thick * 4) * (1 - Share));
        paper.Flag(at, flag, Palette.Amber, hem: FlagHeight > 100 ? 4 : 0);
        if (Figure.Length > 0)
            paper.Text(Figure, new("Signal", MathF.Round(FlagHeight * 0.55f)), at + new Vector2(flag.X * 0.39f, FlagHeight / 2), Palette.Ink, TextAlign.Centre);
    }
}
