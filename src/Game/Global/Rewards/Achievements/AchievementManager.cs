/*
 * Turns the running values of statistics into achievement levels, announces new levels and pays
 * their rewards. A reported value raises CurrentLevel; IncreaseLevel copies it to SavedLevel,
 * saves it, raises the event and posts a notice; GetReward then moves RewardLevel up to
 * SavedLevel. During the tutorial the announcement waits for OnFrame. Claimed experience gathers
 * in experienceForSaving until HandOverExperience finds a receiver. PostResolved must run first,
 * since it loads the saved counts and fills the dictionary in which the other methods look.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.Achievements;

[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class AchievementManager : Component, IAchievementManager, IPostResolved
{
    private const string NotificationKey = "AchievmentNotificationKey", ExperienceKey = "AchievementExperience";

    private readonly EventController<AchievementEvent, AchievementEventParameters> eventController = new();
    /// <summary>
    /// Holds one achievement per statistic; a second record with the same Type would make Add throw
    /// in PostResolved.
    /// </summary>
    private readonly Dictionary<GameStatisticsType, BaseAchievement> achievementsByType = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IAchievementsView achievementsView = null!;

    private IReadOnlyList<AchievementInfo> achievementsList = [];
    private IReadOnlyList<LevelReward> levelRewards = [];
    /// <summary>
    /// Claimed but not yet given to the hero. It is also saved under ExperienceKey, so it outlasts
    /// a session without a hero.
    /// </summary>
    private int experienceForSaving;
    private bool hasUnannounced;

    EventController<AchievementEvent, AchievementEventParameters> IEventController<AchievementEvent, AchievementEventParameters>.Events => eventController;

    public void PostResolved()
    {
        experienceForSaving = preferenceManager.LoadValue(ExperienceKey, 0);
        achievementsList = databaseManager.GetAllInfoByType<AchievementInfo>();
        levelRewards = databaseManager.GetAllInfoByType<LevelReward>();
        foreach (var info in achievementsList)
        {
            var achievement = new BaseAchievement(info);
            // Both counts start from the saved one. A level that was reached but not saved is
            // found again when the statistic next reports its running value.
            achievement.CurrentLevel = achievement.SavedLevel = preferenceManager.LoadValue(achievement.LevelKey, 0);
            achievement.RewardLevel = preferenceManager.LoadValue(achievement.RewardKey, 0);
            achievementsByType.Add(info.Type, achievement);
        }

        // NotificationId starts as NoId, so rewards left unclaimed in an earlier session get their
        // notice in the first pass of OnFrame.
        hasUnannounced = true;
    }

    public void SetAchievementRate(GameStatisticsType type, float count)
    {
        if (!achievementsByType.TryGetValue(type, out var achievement) || !achievement.SetRate(count)) return;
        // SavedLevel stays behind during the tutorial, so the new level can't be claimed until
        // OnFrame announces it.
        if (gameConditionManager.IsTutorialActive()) hasUnannounced = true;
        else IncreaseLevel(achievement);
    }

    public void SetAchievementRate(GameStatisticsType type, string id, float count)
    {
        // The count only rules out negative values; the level follows from the sum in GetRate, so
        // the statistics must hold the item's new value before this call.
        if (count >= 0 && achievementsByType.ContainsKey(type)) SetAchievementRate(type, GetRate(type));
    }

    public IReadOnlyList<AchievementInfo> GetAchievements() => achievementsList;

    public float GetRate(GameStatisticsType type)
        => gameStatisticsManager.IsCollectionStatisticsType(type) ? gameStatisticsManager.GetRates(type).Values.Sum() : gameStatisticsManager.GetRate(type);

    public void GetReward(GameStatisticsType type, out IReadOnlyList<Reward>? collectedRewards)
    {
        collectedRewards = null;
        if (!achievementsByType.TryGetValue(type, out var achievement)) return;
        var collected = new List<Reward>();
        collectedRewards = collected;
        if (!achievement.IsRewardAvailable()) return;

        for (; achievement.IsRewardAvailable(); achievement.RewardLevel++)
        {
            // GiveReward runs inside the filter, once per reward as AddRange walks it, and a
            // reward for which it returns false is not listed. With RewardLevel 1 and SavedLevel 3
            // the loop pays levels 1 and 2 and ends at 3.
            collected.AddRange(GetRewardByLevel(achievement.RewardLevel).Where(reward => storageManager.GiveReward(reward)));
            experienceForSaving += achievement.Info.GetLevel(achievement.RewardLevel).Experience;
        }

        preferenceManager.SaveValue(achievement.RewardKey, achievement.RewardLevel);
        preferenceManager.SaveValue(ExperienceKey, experienceForSaving);
        gameNotificationsManager.RemoveGameNotification(achievement.NotificationId);
        achievement.NotificationId = GameNotification.NoId;
        // Last, since a new level of the hero is itself a statistic.
        HandOverExperience();
    }

    public int GetRewardLevelByType(GameStatisticsType type) => achievementsByType.GetValueOrDefault(type)?.RewardLevel ?? 0;

    /// <summary>
    /// Reports SavedLevel, so a level reached during the tutorial stays hidden from callers until
    /// it is announced.
    /// </summary>
    public int GetCurrentLevelByType(GameStatisticsType type) => achievementsByType.GetValueOrDefault(type)?.SavedLevel ?? 0;

    public IReadOnlyList<Reward> GetRewardByLevel(int level) => level >= 0 && level < levelRewards.Count ? levelRewards[level].Rewards : [];

    protected override void OnFrame()
    {
        // What was claimed in the menu before any mission reaches the hero as soon as he plays.
        if (experienceForSaving > 0 && !timeScaleManager.IsPause() && gameConditionManager.IsPlayerAlive()) HandOverExperience();
        if (!hasUnannounced || gameConditionManager.IsTutorialActive()) return;
        hasUnannounced = false;
        foreach (var achievement in achievementsByType.Values)
        {
            if (achievement.CurrentLevel > achievement.SavedLevel) IncreaseLevel(achievement);
            else if (achievement.IsRewardAvailable() && achievement.NotificationId == GameNotification.NoId) Notify(achievement);
        }
    }

    private void IncreaseLevel(BaseAchievement achievement)
    {
        // Saved before the event, so handlers already read the new level. Several levels passed at
        // once share one event and one notice.
        preferenceManager.SaveValue(achievement.LevelKey, achievement.SavedLevel = achievement.CurrentLevel);
        eventController.RaiseEvent<AchievementUpgradeEvent>(new(achievement.Info.Type, achievement.Info.IconIn(databaseManager)));
        Notify(achievement);
    }

    private void Notify(BaseAchievement achievement)
    {
        var info = achievement.Info;
        // Passing the present id updates an existing notice instead of adding another. On a click
        // the category comes first, since ViewAchievement finds only achievements of the shown
        // category.
        achievement.NotificationId = gameNotificationsManager.PostClaim(achievement.NotificationId, info.IconIn(databaseManager),
            info.TitleKey, NotificationKey, () =>
        {
            canvasManager.OpenGlobalView(GlobalView.Achievements);
            achievementsView.ViewByCategory(info.Category);
            achievementsView.ViewAchievement(info.Type);
        });
    }

    private void HandOverExperience()
    {
        if (World.Companion<LiveContexts>().Find<IExperienceReceiver>() is not { } hero) return;
        int experience = experienceForSaving;
        // Cleared before AddExperience, so that whatever this sets off can't hand over the same
        // amount again.
        preferenceManager.SaveValue(ExperienceKey, experienceForSaving = 0);
        hero.AddExperience(experience);
    }
}
