using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>What the hero has of something, and beside it how much has come or gone.</summary>
public sealed class AmountLook : Visual
{
    private string amount = "", change = "";
    private bool isGain;

    public required string Icon { get; init; }
    public required Colour Colour { get; init; }

    public void Show(string newAmount, string newChange, bool isMore)
    {
        (amount, change, isGain) = (newAmount, newChange, isMore);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2, end = size.X;
        end -= Write(paper, amount, Letters.Label, new(end, middle), Palette.Cloth, TextAlign.End, hem: Metrics.Hem) + 22;
        paper.Icon(Icon, new(end, middle), 32, Colour, Metrics.Hem);
        Write(paper, change, Letters.Label, new(end - 28, middle), isGain ? Palette.Teal : Palette.RedLight, TextAlign.End, hem: Metrics.Hem);
    }
}
