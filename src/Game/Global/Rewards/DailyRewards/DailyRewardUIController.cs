/*
 * Stands between the login reward manager and its tab. Opening the tab and pressing the claim
 * button both run ShowWeek, which reads the week from the manager again and hands the view one
 * entry for each day, so the cards follow the manager's index. The other calls pass the manager's
 * answers on to the view.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

public sealed class DailyRewardUIController : BaseUIController, IDailyRewardUIController
{
    [Inject] private IDailyRewardManager dailyRewardManager = null!;
    [Inject] private IDailyRewardView view = null!;
    [Inject] private IMenuRewardView menuRewardView = null!;
    [Inject] private IStorageManager storageManager = null!;

    public override void OnOpen()
    {
        base.OnOpen();
        ShowWeek();
    }

    public bool AvailableDailyReward() => dailyRewardManager.AvailableDailyReward();

    public TimeSpan GetTimeLeft() => dailyRewardManager.DoesAnyDailyRewardAvailable(out var left) ? TimeSpan.Zero : left;

    public int GetCompleteTaskCount() => AvailableDailyReward() ? 1 : 0;

    public void GetRewardButtonPressed()
    {
        var given = dailyRewardManager.GiveCurrentDayReward();
        ShowWeek();
        menuRewardView.OpenBriefly(given);
    }

    private void ShowWeek()
    {
        var days = dailyRewardManager.GetCurrentWeekRewards(out int curDayIndex);
        view.ShowWeekRewards([.. days.Select((day, index) =>
        {
            var items = new List<RewardItem>();
            // Fills the list passed in, so each day needs one of its own. With curDayIndex 2, days
            // 0 and 1 count as claimed.
            storageManager.GetUIRewardItems(day.Rewards, items);
            return new DayRewards(index < curDayIndex, items);
        })], curDayIndex);
    }
}
