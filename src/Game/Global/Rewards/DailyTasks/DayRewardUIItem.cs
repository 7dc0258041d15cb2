/*
 * Draws one day of the week track and makes it clickable while its gems wait to be claimed. AddTo
 * creates the button and puts this visual on the same area; SetUpView then stores the status and
 * the gem count, and Paint reads both together with the button's state.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>A day of the week track with its gems, selectable only while they can be claimed.</summary>
public sealed class DayRewardUIItem(PushButton dayButton) : Visual
{
    private DayStatus status;
    private string amountText = "";

    public static DayRewardUIItem AddTo(SceneObject row, int day, Action click)
    {
        // Days count from 0, so day 0 is named FullDay1.
        var area = row.AddArea($"FullDay{day + 1}");
        area.Grow = 1;
        var button = area.Object.AddPushButton(click);
        return area.Object.Add(new DayRewardUIItem(button));
    }

    public void SetUpView(DayStatus dayStatus, int gems)
    {
        (status, amountText) = (dayStatus, gems == 0 ? "" : gems.ToString());
        // Only a completed day that is not yet paid can be clicked; days in progress or already
        // paid are still drawn.
        dayButton.IsInteractable = status == DayStatus.AllTasksCompleted;
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool waits = status == DayStatus.AllTasksCompleted, isPaid = status == DayStatus.RewardTook;
        if (dayButton.State is ControlState.Focused or ControlState.Pressed)
            paper.Flag(Vector2.Zero, size + new Vector2(14 * Moves.Arrive(dayButton.Unfurled), 0), Palette.Amber, 0.14f);
        else paper.Plate(Vector2.Zero, size, waits ? Palette.Teal : Palette.ClothFolded.Faded(isPaid ? 1 : 0.5f));
        // Zero gems give an empty text, and then the day is a bare plate without an icon.
        if (amountText == "") return;
        paper.Icon(isPaid ? "check" : waits ? "gift" : "gem", new(size.X / 2, 42), 46, waits ? Palette.Ink : Palette.TealDeep);
        paper.Text(amountText, Letters.Label, new(size.X / 2, 91), isPaid ? Palette.ClothQuiet : Palette.Ink, TextAlign.Centre);
    }
}
