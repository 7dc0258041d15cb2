using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the crosshair: four strokes round the weapon's aim.</summary>
public sealed class Crosshair : Visual
{
    private const float Spread = 14, Length = 12, Widening = 14;

    private static readonly Vector2[] Ways = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    /// <summary>How wide the next shot may go. The strokes stand about where it would strike at worst.</summary>
    public float Scatter { get; set => Set(ref field, MathF.Round(value * 256) / 256); }

    /// <summary>Share of a slow gun's loading time that has passed, by which the strokes fill; 1 is ready.</summary>
    public float Loaded { get; set => Set(ref field, MathF.Ceiling(value * 24) / 24); } = 1;

    /// <summary>Whether it lies on an enemy, and not on his cover. It is red then.</summary>
    public bool IsOnEnemy { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float spread = Spread * (1 + Widening * Scatter);
        var colour = Loaded < 1 ? Palette.Ink : IsOnEnemy ? Palette.Red : Palette.Cloth;
        PaintStrokes(paper, size / 2, spread, Length, colour, 5, Palette.Ink, 12);
        if (Loaded == 1) return;
        foreach (var way in Ways) paper.Line(size / 2 + way * (spread + Length * (1 - Loaded)), size / 2 + way * (spread + Length), Palette.Amber, 4);
    }

    /// <summary>The strong one for the pale map, among whose signs it has to be found.</summary>
    public static void PaintOnMap(IPaper paper, Vector2 middle, float spread) => PaintStrokes(paper, middle, spread, 30, Palette.Red, 9, Palette.Cloth, 17);

    private static void PaintStrokes(IPaper paper, Vector2 middle, float spread, float length, Colour colour, float width, Colour rim, float rimWidth)
    {
        float over = (rimWidth - width) / 2;
        foreach (var way in Ways) paper.Line(middle + way * (spread - over), middle + way * (spread + length + over), rim, rimWidth);
        foreach (var way in Ways) paper.Line(middle + way * spread, middle + way * (spread + length), colour, width);
    }
}
