using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the crosshair: four strokes round the weapon's aim.</summary>
public sealed class Crosshair : Visual
{
    private const float Spread = 14, Length = 12;

    private static readonly Vector2[] Ways = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    /// <summary>The strokes stand 1 + this times as far from the middle.</summary>
    public float Scatter { get; set => Set(ref field, MathF.Round(value * 32) / 32); }

    public override void Paint(IPaper paper, Vector2 size) => PaintStrokes(paper, size / 2, Spread * (1 + Scatter));

    public static void PaintStrokes(IPaper paper, Vector2 middle, float spread)
    {
        foreach (var way in Ways) Stroke(Palette.Ink.Faded(0.8f), 9, way);
        foreach (var way in Ways) Stroke(Palette.Cloth, 4, way);

        void Stroke(Colour colour, float width, Vector2 way)
            => paper.Line(middle + way * spread, middle + way * (spread + Length), colour, width);
    }
}
