/*
 * Adds the mark of a claimed reward to the common goal row, which Init fills from the task's info.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.Window;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>The row of a task, with a tick once its reward is claimed.</summary>
public sealed class DailyTaskItemView : GoalRow
{
    public static readonly Template Template = TemplateOf<DailyTaskItemView>();

    private const float Tick = 30;

    private bool isPaid;

    public void Init(DailyTaskUIItemInfo info)
    {
        isPaid = info.Status == DailyTaskStatus.RewardTook;
        // The last argument is true while a reward waits to be claimed; once it is taken, the tick
        // replaces that state.
        Show(info.StatisticsType, info.Title, info.Icon, info.ProgressCount, info.RequiredCount, info.Status == DailyTaskStatus.Complete);
    }

    protected override float PaintMarks(IPaper paper, Vector2 end)
    {
        if (isPaid) paper.Icon("check", end - new Vector2(Tick / 2, 0), Tick, Palette.TealDeep);
        // The width is the same with or without a tick.
        return Tick;
    }
}
