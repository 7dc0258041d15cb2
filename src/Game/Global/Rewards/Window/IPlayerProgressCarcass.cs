using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards.Window;

public enum ProgressViewType { None = 0, Achievements = 1, DailyTask = 2, DailyReward = 3 }

/// <summary>The window with the tabs for achievements, daily tasks and login rewards.</summary>
public interface IPlayerProgressCarcass : IBean
{
    /// <summary>Opens the window at a tab. Does nothing while it is open.</summary>
    void Open(ProgressViewType type);

    void Close();

    bool IsOpened();

    /// <summary>Shows or hides the mark for unclaimed rewards on a tab.</summary>
    void ChangeNotification(ProgressViewType progressViewType, bool activate);
}

/// <summary>A tab of the progress window. Opening and closing it opens and closes the window too.</summary>
public interface IProgressTabView : IView
{
    /// <summary>Closes the tab and leaves the window open.</summary>
    void CloseTab();

    void ToggleRewardReadyIcon();
}
