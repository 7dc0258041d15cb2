/*
 * Paints the plate, text and caret of the TextInput on the same object, working out the scroll
 * anew from the caret at each paint.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a text field on cloth. A long line is scrolled so that the caret stays visible.</summary>
public sealed class TextInputLook : Visual
{
    private const float Pad = 20;

    public override void Paint(IPaper paper, Vector2 size)
    {
        var input = Object.Get<TextInput>();
        paper.Plate(Vector2.Zero, size, Palette.ClothFolded, hem: input.IsFocused ? Metrics.Hem : 0);
        // In a field 300 wide, a caret 400 into the text gives a start of 20 - 140 = -120, which
        // puts the caret at 280, one Pad before the edge.
        float caret = World.Interface.Letters.Width(input.Text.AsSpan(0, input.Caret), Letters.Body), start = Pad - Math.Max(0, caret - size.X + 2 * Pad);
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([new(Pad / 2, 0), new(size.X - Pad / 2, 0), new(size.X - Pad / 2, size.Y), new(Pad / 2, size.Y)]);
        paper.Text(input.Text, Letters.Body, new(start, size.Y / 2), Palette.Ink);
        if (input.IsFocused) paper.Line(new(start + caret + 2, size.Y * 0.22f), new(start + caret + 2, size.Y * 0.78f), Palette.Ink, 2);
        paper.Leave();
    }
}
