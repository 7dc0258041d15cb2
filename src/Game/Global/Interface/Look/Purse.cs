using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the player's count of a currency, readable over the city.</summary>
public sealed class Purse : Visual, IContent
{
    /// <summary>How far its plate reaches beyond it on either side.</summary>
    private const float Pad = 8;

    public required string Icon { get; init; }
    public required Colour Colour { get; init; }

    public string Amount
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsAlive) Object.Get<Rectangle>().Changed();
        }
    } = "";

    public Vector2 Measure(float room) => new(World.Interface.Letters.Width(Amount, Letters.Figure) + 48, 48);

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Plate(new(-Pad, 0), size + new Vector2(2 * Pad, 0), Palette.Ink);
        paper.Icon(Icon, new(19, size.Y / 2), 38, Colour, Metrics.Hem);
        paper.Text(Amount, Letters.Figure, new(size.X, size.Y / 2), Palette.Cloth, TextAlign.End, Metrics.Hem);
    }
}
