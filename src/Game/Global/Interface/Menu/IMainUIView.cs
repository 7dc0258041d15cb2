using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Menu;

public interface IMainUIView : IView
{
    void EnableShopButton(bool isShown);

    void EnableMapButton(bool isShown);

    /// <summary>Shows the buttons for today's tasks and for the casino.</summary>
    void EnablePastimes(bool isShown);

    void SetRewardsCount(int count);

    void SetDiscountedItems(int count);

    void SetSkillPoints(int count);

    void SetDailyTaskCount(int count);

    /// <summary>Shows the buttons for restarting or aborting a quest, or else the one for the list of quests.</summary>
    void ViewQuestButtons(bool hasQuest, bool canGiveUp = true, bool canRestart = true);

    void ContinueGameButtonClick();

    void SetPropertyIconState(bool isShown);

    void SetAnnouncementsActive(bool isShown);

    void RefreshAnnouncements(IReadOnlyList<AnnouncementInfo> announcements);
}
