/*
 * Paints a named icon in the middle of the rectangle, sized by its shorter side.
 */
using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Draws a named icon as large as the rectangle allows.</summary>
public sealed class IconVisual : Visual
{
    public string Icon { get; set => Set(ref field, value); } = "";

    public float Hem { get; set => Set(ref field, value); }

    public Colour Colour { get; set => Set(ref field, value); } = Colour.White;

    public override void Paint(IPaper paper, Vector2 size)
    {
        // An empty name paints nothing; 40 by 24 gives size 24 around 20, 12.
        if (Icon.Length > 0) paper.Icon(Icon, size / 2, Math.Min(size.X, size.Y), Colour, Hem);
    }
}
