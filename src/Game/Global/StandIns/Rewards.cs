using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Global.StandIns;

/// <summary>Things that the player has done and not yet been paid for.</summary>
public interface ITaskContainer : IBean
{
    int GetCompleteTaskCount();
}

public interface IDailyTaskManager : IBean
{
    void OnStatisticsUpdate(GameStatisticsType type, int count);

    /// <summary>What has to be done for a task of the day; none where nothing is left to do.</summary>
    GameStatisticsType GetTaskStatisticType(int taskNumber);
}

public interface IAchievementManager : IBean
{
    void SetAchievementRate(GameStatisticsType type, float value);

    void SetAchievementRate(GameStatisticsType type, string id, float value);
}

public interface IDailyTaskView : IView;

public interface IDailyRewardView : IView;

public interface IAchievementsView : IView;

public interface IGamblesView : IView;

public sealed class NoDailyTasks : AbsentView, IDailyTaskView, IDailyTaskManager
{
    public void OnStatisticsUpdate(GameStatisticsType type, int count) { }

    public GameStatisticsType GetTaskStatisticType(int taskNumber) => GameStatisticsType.None;
}

public sealed class NoDailyRewards : AbsentView, IDailyRewardView;

public sealed class NoAchievements : AbsentView, IAchievementsView, IAchievementManager
{
    public void SetAchievementRate(GameStatisticsType type, float value) { }

    public void SetAchievementRate(GameStatisticsType type, string id, float value) { }
}

public sealed class NoCasino : AbsentView, IGamblesView;
