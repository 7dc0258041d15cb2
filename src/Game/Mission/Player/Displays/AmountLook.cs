/*
 * Paints one line from the right edge leftwards: the amount, then the icon, then the last change,
 * pale teal for a gain and pale red otherwise. Show stores the new texts and asks for a repaint.
 * Paint measures the texts before it writes them, because the cloth behind has to be drawn first
 * and must be as wide as all the pieces together.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws an amount, and beside it the last change.</summary>
public sealed class AmountLook : Visual
{
    private const float Gap = 6;

    private bool isGain;

    public required string Icon { get; init; }
    public required Colour Colour { get; init; }

    public float IconSize { get; init; } = 32;

    public string Amount { get; private set; } = "";

    public string Change { get; private set; } = "";

    public void Show(string newAmount, string newChange = "", bool isMore = false)
    {
        (Amount, Change, isGain) = (newAmount, newChange, isMore);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var letters = World.Interface.Letters;
        // An empty change takes no room, not even its two gaps, so the cloth then ends at the
        // icon.
        float changeRoom = Change.Length > 0 ? letters.Width(Change, Letters.Label) + 2 * Gap : 0;
        float width = changeRoom + IconSize + Gap + letters.Width(Amount, Letters.Label);
        float middle = size.Y / 2, end = size.X;
        paper.DarkClothBehind(new(end - width, 2), new(width, size.Y - 4));
        end -= Write(paper, Amount, Letters.Label, new(end, middle), Palette.Cloth, TextAlign.End) + Gap;
        paper.Icon(Icon, new(end - IconSize / 2, middle), IconSize, Colour);
        end -= IconSize + 2 * Gap;
        Write(paper, Change, Letters.Label, new(end, middle), isGain ? Palette.TealPale : Palette.RedPale, TextAlign.End);
    }
}
