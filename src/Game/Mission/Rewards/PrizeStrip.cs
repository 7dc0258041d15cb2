/*
 * Paints the strip afresh from the view's state at each call and keeps none of its own. Position
 * counts in cells, so its fraction slides the banners smoothly.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Mission.Rewards;

/// <summary>Draws the street wheel's prizes as banners on a line, under the mark in the middle.</summary>
internal sealed class PrizeStrip(GameWheelOfFortuneView view) : Visual
{
    private const float CellWidth = 220, Spacing = 10, Step = CellWidth + Spacing;

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.X / 2;
        // Whole cells from the middle to the edge, and two more so that banners cut by the edge
        // are still drawn. A width of 1000 gives 500 / 230, so 2 + 2 = 4 cells to each side.
        int reach = (int)(middle / Step) + 2;
        paper.Line(new(-20, 0), new(size.X + 20, 0), Palette.Cloth, 4);
        for (int cell = (int)view.Position - reach; cell <= (int)view.Position + reach; cell++)
        {
            var item = view.ItemAt(cell);
            bool isWon = view.CurrentState == WheelState.Stopped && cell == view.LandingCell;
            // A cell's centre lies half a cell past its number: at position 7.5, cell 7 hangs
            // exactly under the mark.
            float x = middle + (cell + 0.5f - view.Position) * Step;
            paper.Banner(new(x - CellWidth / 2, 0), new(CellWidth, size.Y + (isWon ? 28 : 0)), isWon ? Palette.Amber : Palette.Cloth, tail: 30);
            paper.Prize(item.Icon, new(x, item.Count > 1 ? 116 : 140), 96, isOnCloth: true);
            if (item.Count > 1) paper.Text(VelmorUtils.FormatNumber(item.Count), Letters.Heading, new(x, 218), Palette.Ink, TextAlign.Centre);
        }

        paper.Fill([new(middle - 32, -62), new(middle + 32, -62), new(middle + 32, -26), new(middle, 36), new(middle - 32, -26)], Palette.Red, hem: 5);
    }
}
