/*
 * Gives one reward a day from a period, which is a list of days with rewards, and picks another
 * period at random after the last day. Progress lives in the preferences: the period's id, the
 * index of the current day and the time of the last claim. GiveCurrentDayReward checks the server
 * time, pays the day and moves the index on, while OnFrame posts or removes the notice to match.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class DailyRewardManager : Component, IDailyRewardManager, IPostResolved
{
    public const string DailyRewardKey = "DAILY REWARD";

    private const string DailyRewardDescKey = "DailyRewardTitleKey";

    private static readonly TimeSpan OneDayTimeSpan = TimeSpan.FromDays(1);

    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private BindoraContext context = null!;

    private int rewardNotificationId = GameNotification.NoId;

    /// <summary>Id of the first period, which never repeats.</summary>
    public required string StaticPeriodId { get; init; }

    /// <summary>
    /// Falls back to the first period if the table has none with the saved id.
    /// </summary>
    private RewardPeriod Period => databaseManager.FindInfo<RewardPeriod>(preferenceManager.LoadValue(DailyRewardKeysContainer.LastWeekId, StaticPeriodId))
        ?? databaseManager.GetInfo<RewardPeriod>(StaticPeriodId);

    public void PostResolved()
    {
        // The presence of this key triggers a fresh start, and deleting it keeps that to one time.
        // The earliest possible date then puts the last claim so far back that a reward is due.
        if (!World.Preferences.Has(DailyRewardKeysContainer.LastWeekIndex)) return;
        World.Preferences.Delete(DailyRewardKeysContainer.LastWeekIndex);
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDate, DateTime.MinValue);
        StartNewPeriod();
    }

    public bool DoesAnyDailyRewardAvailable(out TimeSpan timer)
    {
        timer = default;
        // Without server time the answer is no and the timer zero, so a zero timer alone doesn't
        // mean that a reward is due. After 20 hours the timer shows 4 and the answer is no; from
        // 24 hours on it is yes.
        if (!timeManager.GetServerTime(out var now)) return false;
        var passed = preferenceManager.TimeSince(DailyRewardKeysContainer.LastRewardDate, now);
        if (passed < OneDayTimeSpan) timer = OneDayTimeSpan - passed;
        return timer == TimeSpan.Zero;
    }

    public bool AvailableDailyReward() => DoesAnyDailyRewardAvailable(out _) && !gameConditionManager.IsTutorialActive();

    public IReadOnlyList<RewardDay> GetCurrentWeekRewards(out int currentDay)
    {
        var days = Array.ConvertAll(Period.DaysWithRewards, databaseManager.GetInfo);
        // A missing index becomes day 0, and one beyond the period its last day: 9 in a period of
        // seven gives 6. A period needs at least one day, as Clamp throws if the upper bound is
        // -1.
        currentDay = Math.Clamp(preferenceManager.LoadValue(DailyRewardKeysContainer.LastRewardDayIndex, -1), 0, days.Length - 1);
        return days;
    }

    public IReadOnlyList<RewardItem> GiveCurrentDayReward()
    {
        if (!DoesAnyDailyRewardAvailable(out _) || !timeManager.GetServerTime(out var now)) return [];
        var days = GetCurrentWeekRewards(out int day);
        RemoveNotification();
        var given = storageManager.GiveRewards(days[day].Rewards, AutoEquip.Nothing);
        // The wait for the next reward counts from the moment of the claim, not from midnight.
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDate, now);
        if (day + 1 < days.Count) preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDayIndex, day + 1);
        else StartNewPeriod();
        return given;
    }

    protected override void OnFrame()
    {
        if (!AvailableDailyReward()) RemoveNotification();
        else if (rewardNotificationId == GameNotification.NoId) Notify();
    }

    private void StartNewPeriod()
    {
        var current = Period;
        // Neither the current period nor the first one can be picked. If no other is left, nothing
        // is saved and the day index stays as it is.
        var others = databaseManager.GetAllInfoByType<RewardPeriod>().Where(period => period != current && period.GetName() != StaticPeriodId).ToList();
        if (others.Count == 0) return;
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastWeekId, World.RandomFor("LoginRewards").Pick(others).GetName());
        preferenceManager.SaveValue(DailyRewardKeysContainer.LastRewardDayIndex, 0);
    }

    private void Notify()
    {
        // The notice shows the icon of the day's first reward, so a day needs at least one.
        var first = GetCurrentWeekRewards(out int day)[day].Rewards[0];
        string icon = context.InjectDependenciesTo<RewardConvertor>().ToRewardItemAlwaysPlural(first).Icon;
        rewardNotificationId = gameNotificationsManager.PostClaim(GameNotification.NoId, icon, DailyRewardKey, DailyRewardDescKey,
            () => canvasManager.OpenGlobalView(GlobalView.DailyRewards));
    }

    private void RemoveNotification()
    {
        if (rewardNotificationId != GameNotification.NoId) gameNotificationsManager.RemoveGameNotification(rewardNotificationId);
        rewardNotificationId = GameNotification.NoId;
    }
}
