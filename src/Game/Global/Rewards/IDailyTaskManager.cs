using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

public interface IDailyTaskManager : IBean
{
    void OnStatisticsUpdate(GameStatisticsType type, int count);

    /// <summary>What has to be done for a task of the day; none where nothing is left to do.</summary>
    GameStatisticsType GetTaskStatisticType(int taskNumber);
}
