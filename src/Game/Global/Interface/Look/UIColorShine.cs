using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a slanted band of light over its element, unless that is a disabled control.</summary>
public sealed class UIColorShine : Visual
{
    /// <summary>Offset of the band's upper end from its middle as a fraction of the height.</summary>
    private const float Slant = 0.35f;

    /// <summary>Middle of the band as a fraction of the element's width. Beyond either end it is not seen.</summary>
    public float ShinePosition { get; set => Set(ref field, value); } = -1;

    /// <summary>Width of the band as a fraction of the element's.</summary>
    public float ShineWidth { get; init; } = 0.12f;

    /// <summary>Opacity of the light.</summary>
    public float ShineEmission { get; init; } = 0.3f;

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = ShinePosition * size.X, half = ShineWidth * size.X / 2, slant = Slant * size.Y;
        if (middle + half + slant <= 0 || middle - half - slant >= size.X || Object.Find<Control>() is { State: ControlState.Disabled }) return;
        paper.Fill([At(middle - half + slant, 0), At(middle + half + slant, 0), At(middle + half - slant, size.Y), At(middle - half - slant, size.Y)],
            Colour.White.Faded(ShineEmission));

        Vector2 At(float x, float y) => new(Math.Clamp(x, 0, size.X), y);
    }
}
