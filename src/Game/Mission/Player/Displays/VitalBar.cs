/*
 * Paints a gauge as an icon with a straight bar to its right, from the share, loss and colours
 * that VitalGauge keeps.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

public sealed class VitalBar : VitalGauge
{
    private const float Start = 34;

    public float Thickness { get; init; } = 14;

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2;
        // Length scales only the room right of the icon: a width of 134 and a Length of 0.5 give a
        // bar 50 wide.
        var (at, extent) = (new Vector2(Start, middle - Thickness / 2), new Vector2((size.X - Start) * Length, Thickness));
        paper.Icon(Icon, new(11, middle), 21, Lost > 0 ? LossColour : Palette.Cloth, Hem);
        paper.Bar(at - new Vector2(Hem), extent + new Vector2(2 * Hem), 0, Palette.Ink, Palette.Ink);
        paper.Bar(at, extent, Share, Colour, Palette.Ink, Lost, LossColour);
    }
}
