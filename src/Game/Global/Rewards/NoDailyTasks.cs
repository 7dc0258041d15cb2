/*
 * Fills the roles of the daily task view and manager without any tasks: progress is dropped, and
 * None tells callers that nothing is left to do.
 */
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards;

public sealed class NoDailyTasks : AbsentView, IDailyTaskView, IDailyTaskManager
{
    public void OnStatisticsUpdate(GameStatisticsType type, int count) { }

    public GameStatisticsType GetTaskStatisticType(int taskNumber) => GameStatisticsType.None;
}
