using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws an entry of a menu column: plain text at rest, a flag in focus.</summary>
public sealed class ItemLook : Visual
{
    /// <summary>Distance from the column's line to the text.</summary>
    public const float Indent = 28;

    private Control? control;

    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Number shown as a badge.</summary>
    public int News { get; set => Set(ref field, value); }

    /// <summary>Whether its page is open: the flag then stays, in a quieter colour, when the focus moves into the page.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            Set(ref field, value);
            Control.IsEntry = value;
        }
    }

    public TextStyle Style { get; init; } = Letters.Figure;

    private Control Control => control ??= Object.Get<Control>();

    public override void Paint(IPaper paper, Vector2 size)
    {
        float iconSize = Style.Size * 1.05f, flagHeight = Style.Size * 0.9f + 34, middle = size.Y / 2;
        float words = Indent + (Icon.Length == 0 ? 0 : iconSize + 16);
        string caption = Control.Caption;
        var style = Style;
        Fit(ref caption, ref style, size.X - words);
        float width = World.Interface.Letters.Width(caption, style);
        float end = caption.Length == 0 ? Indent + iconSize : words + width;

        var state = Control.State;
        bool flies = state is ControlState.Focused or ControlState.Pressed;
        var letters = state == ControlState.Disabled ? Palette.InkQuiet.Faded(0.6f) : flies ? Palette.Ink : Palette.Cloth;
        if (flies || IsOpen)
        {
            float full = end + 24 + flagHeight * Metrics.Tail;
            float flown = flies && !IsOpen ? float.Lerp(0.45f, 1, Moves.Arrive(Control.Unfurled)) : 1;
            paper.Flag(new(0, middle - flagHeight / 2), new(full * flown, flagHeight), flies ? Palette.Amber : Palette.InkRaised);
        }
        if (Icon.Length > 0) paper.Icon(Icon, new(Indent + iconSize / 2, middle), iconSize, letters);
        if (caption.Length > 0) paper.Text(caption, style, new(words, middle), letters);
        if (News > 0) paper.Badge(new(end + (flies ? 64 : 40), middle), News.ToString(), World.Interface.Letters);
    }
}
