/*
 * Completes a daily task by feeding its statistic to the task manager, 100 at a time, until the
 * manager names no statistic for that index.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;

namespace Halyard.Game.Global.Rewards.DailyTasks;

internal sealed class TaskCheat() : Cheat("task", "NUMBER: completes a task of the day, counted from 0")
{
    private const int Feed = 100, MostFeeds = 10000;

    protected override string Do(CommandWords words)
    {
        int task = (int)words.Number(0);
        if (Find<IGameConditionManager>().IsTutorialActive()) return "";
        var tasks = Find<IDailyTaskManager>();
        // The statistic is asked for again before each feed, because it turns to None once the
        // task is done. The cap ends the loop after 1,000,000 counts at the latest.
        for (int i = 0; i < MostFeeds && tasks.GetTaskStatisticType(task) is var type and not GameStatisticsType.None; i++)
            tasks.OnStatisticsUpdate(type, Feed);
        return "";
    }
}
