using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a small square button with an icon; its name stands elsewhere while it is in focus.</summary>
public sealed class IconButtonLook : Visual
{
    private Control? control;

    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Whether what it leads to is open.</summary>
    public bool IsOpen { get; set => Set(ref field, value); }

    public int News { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        control ??= Object.Get<Control>();
        bool flies = control.State is ControlState.Focused or ControlState.Pressed;
        if (flies) paper.Flag(Vector2.Zero, size + new Vector2(size.Y * 0.2f * Moves.Arrive(control.Unfurled), 0), Palette.Amber, 0.2f);
        else paper.Plate(Vector2.Zero, size, IsOpen ? Palette.Cloth : Palette.InkRaised);
        paper.Icon(Icon, size / 2, size.Y * 0.54f, flies || IsOpen ? Palette.Ink : Palette.Cloth);
        if (News > 0) paper.Badge(new(size.X - 6, 6), News.ToString(), World.Interface.Letters);
    }
}
