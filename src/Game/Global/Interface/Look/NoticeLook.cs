/*
 * Paints a notice in layers from back to front, with colours that depend on whether the Control on
 * the same object is focused or pressed.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws an openable notice: a small sheet with a flag, an icon and the title.</summary>
public sealed class NoticeLook : Visual
{
    private const float Start = 128;

    private Control? control;

    public string Icon { get; set => Set(ref field, value); } = "";

    public Colour Colour { get; set => Set(ref field, value); } = Palette.Red;

    public override void Paint(IPaper paper, Vector2 size)
    {
        control ??= Object.Get<Control>();
        bool isFocused = control.State is ControlState.Focused or ControlState.Pressed;
        paper.Sheet(size);
        if (isFocused) paper.Plate(Vector2.Zero, size, Palette.Amber, Metrics.SheetCut);
        var flag = isFocused ? Palette.Ink : Colour;
        // The flag spans 24 to 92 in height, which centres it on the icon at 58. In focus its
        // width settles at 114, still short of the title at Start.
        paper.Flag(new(0, 24), new(104 + (isFocused ? 10 * Moves.Arrive(control.Unfurled) : 0), 68), flag);
        paper.Icon(Icon, new(44, 58), 42, Palette.On(flag));
        Write(paper, control.Caption, Letters.Label, new(Start, 54), Palette.Ink, room: size.X - Start - 24);
    }
}
