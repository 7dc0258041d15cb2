/*
 * Draws the row of stars twice, first in the empty colour and then in amber through a clip that
 * ends at the rating.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A rating as a row of stars, which may be partly filled.</summary>
public sealed class StarRow : Visual
{
    private const int Count = 5;

    public float Rate { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // In a row 200 wide a star takes 40, so a rate of 3.5 fills 140, half of the fourth star.
        // Rates outside 0 to 5 are clamped.
        float step = size.X / Count, filled = Math.Clamp(Rate, 0, Count) * step;
        PaintAll(Palette.InkRaised);
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([Vector2.Zero, new(filled, 0), new(filled, size.Y), new(0, size.Y)]);
        PaintAll(Palette.Amber);
        paper.Leave();

        void PaintAll(Colour colour)
        {
            for (int i = 0; i < Count; i++) paper.Icon("star", new((i + 0.5f) * step, size.Y / 2), size.Y, colour);
        }
    }
}
