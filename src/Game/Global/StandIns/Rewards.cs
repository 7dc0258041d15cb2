using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

/// <summary>Things that the player has done and not yet been paid for.</summary>
public interface ITaskContainer : IBean
{
    int GetCompleteTaskCount();
}

public interface IDailyTaskView : IView;

public interface IDailyRewardView : IView;

public interface IAchievementsView : IView;

public interface IGamblesView : IView;

public sealed class NoDailyTasks : AbsentView, IDailyTaskView;

public sealed class NoDailyRewards : AbsentView, IDailyRewardView;

public sealed class NoAchievements : AbsentView, IAchievementsView;

public sealed class NoCasino : AbsentView, IGamblesView;
