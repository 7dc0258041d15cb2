/*
 * Paints a button from the state of the Control on the same object. Paint asks Colours for the
 * ground and the letters, draws a plate or, in focus or pressed, a flag, and leaves price, icon
 * and caption to PaintWords. The words are laid out in the button's own size, so the flag's extra
 * length doesn't move them.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a button as a plate; in focus it becomes a flag that extends by the depth of its tail.</summary>
public sealed class ButtonLook : Visual, IContent
{
    private Weight weight;
    private Control? control;

    public Weight Weight { get => weight; set => Set(ref weight, value); }

    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Colour of the icon out of focus; by default that of the letters.</summary>
    public Colour? IconColour { get; set; }

    /// <summary>A price after the caption, with a coin.</summary>
    public string Price { get; set => Set(ref field, value); } = "";

    public string PriceIcon { get; set; } = "money";

    /// <summary>Whether the player can't pay the price.</summary>
    public bool IsTooDear { get; set => Set(ref field, value); }

    /// <summary>Whether the button lies on a sheet, or on ink.</summary>
    public bool IsOnCloth { get; init; }

    /// <summary>Whether it takes less room than others where its area fits it: for what is not to be chosen by mistake.</summary>
    public bool IsSmall { get; set => Set(ref field, value); }

    /// <summary>
    /// Adds 44 for an icon and 56 for the space around: a caption 120 wide with an icon asks for
    /// 220. The room offered has no influence.
    /// </summary>
    public Vector2 Measure(float room) => new(World.Interface.Letters.Width(Control.Caption, IsSmall ? Letters.Small : Letters.Label)
        + (Icon.Length > 0 ? 44 : 0) + 56, IsSmall ? Metrics.SmallButtonHeight : Metrics.ButtonHeight);

    /// <summary>
    /// Looked up on first use and then kept.
    /// </summary>
    private Control Control => control ??= Object.Get<Control>();

    public override void Paint(IPaper paper, Vector2 size)
    {
        var state = Control.State;
        var (ground, letters) = Colours(weight, state, IsOnCloth);
        var at = Vector2.Zero;
        if (state == ControlState.Pressed)
        {
            // A pressed button is darkened and drawn 3 lower. The channels shrink by different
            // amounts, so 200 in each becomes 176, 172 and 180.
            ground = new((byte)(ground.Red * 0.88f), (byte)(ground.Green * 0.86f), (byte)(ground.Blue * 0.9f), ground.Opacity);
            at.Y = 3;
        }
        // The flag grows by exactly the depth of its tail, so once it is fully out its notch lies
        // at the plate's right edge and doesn't cut into the words.
        if (state is ControlState.Focused or ControlState.Pressed)
            paper.Flag(at, size + new Vector2(size.Y * Metrics.Tail * Moves.Arrive(Control.Unfurled), 0), ground);
        else paper.Plate(at, size, ground);
        PaintWords(paper, size, at.Y + size.Y / 2, letters);
    }

    /// <summary>
    /// The first match wins, so the order counts: disabled comes before any weight, and danger in
    /// focus before the general focus colours.
    /// </summary>
    private static (Colour Ground, Colour Letters) Colours(Weight weight, ControlState state, bool onCloth) => (weight, state, onCloth) switch
    {
        (_, ControlState.Disabled, false) => (Palette.InkRaised.Faded(0.43f), Palette.InkQuiet.Faded(0.6f)),
        (_, ControlState.Disabled, true) => (Palette.ClothFolded.Faded(0.43f), Palette.ClothQuiet),
        (Weight.Danger, ControlState.Focused or ControlState.Pressed, _) => (Palette.Red, Palette.Cloth),
        (_, ControlState.Focused or ControlState.Pressed, _) => (Palette.Amber, Palette.Ink),
        (Weight.Main, _, false) => (Palette.Cloth, Palette.Ink),
        (Weight.Main, _, true) => (Palette.Ink, Palette.Cloth),
        (Weight.Danger, _, false) => (Palette.InkRaised, Palette.RedLight),
        (Weight.Danger, _, true) => (Palette.ClothFolded, Palette.RedDeep),
        (_, _, false) => (Palette.InkRaised, Palette.Cloth),
        _ => (Palette.ClothFolded, Palette.Ink),
    };

    private void PaintWords(IPaper paper, Vector2 size, float middle, Colour letters)
    {
        var measure = World.Interface.Letters;
        // The actual height decides the letters here, not IsSmall, which only affects Measure.
        var style = size.Y < 56 ? Letters.Small : Letters.Label;
        float pad = size.Y * 0.36f, iconSize = size.Y * 0.5f;
        float start = pad, end = size.X - pad;
        if (Price.Length > 0)
        {
            // Dark letters mean a bright ground, which gets the deep red; light letters get the
            // light one.
            var red = letters == Palette.Ink || letters == Palette.ClothQuiet ? Palette.RedDeep : Palette.RedLight;
            paper.Text(Price, Letters.Label, new(end, middle), IsTooDear ? red : letters, TextAlign.End);
            // The price is laid out from the right: first the text, then the coin, 32 wide with 12
            // after it. What is left up to end belongs to the caption.
            end -= measure.Width(Price, Letters.Label) + 8;
            paper.Icon(PriceIcon, new(end - 16, middle), 32, letters);
            end -= 44;
        }
        float iconRoom = Icon.Length == 0 ? 0 : iconSize + 12;
        // Icon and caption are centred together only without a price, and never start before the
        // pad. At a width of 300, with 120 of caption and 42 of icon room, they start at 69.
        if (Price.Length == 0) start = Math.Max(start, (size.X - measure.Width(Control.Caption, style) - iconRoom) / 2);
        if (Icon.Length > 0)
        {
            // Without a caption the icon stands in the very middle, because its share of iconRoom
            // includes a gap that would push it aside.
            bool isAlone = Control.Caption.Length == 0;
            var colour = Control.State == ControlState.Rest ? IconColour ?? letters : letters;
            paper.Icon(Icon, new(isAlone ? size.X / 2 : start + iconSize / 2, middle), iconSize, colour);
            start += iconRoom;
        }
        Write(paper, Control.Caption, style, new(start, middle), letters, room: end - start);
    }
}
