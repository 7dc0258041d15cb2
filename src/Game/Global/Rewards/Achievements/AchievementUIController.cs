/*
 * Stands between the achievement manager and the tab: it keeps a list of translated achievements
 * for the view and passes claims on to the manager. The list is a snapshot that Refresh rebuilds
 * on opening and after a claim, and it is empty before the first OnOpen. Selection goes by way of
 * the view, which calls back GetInfoByType; that sets currentType, the achievement that GetReward
 * claims.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.Achievements;

public sealed class AchievementUIController : BaseUIController, IAchievementUIController
{
    [Inject] private IAchievementManager achievementManager = null!;
    [Inject] private IAchievementsView view = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private List<AchievementItemInfo> infos = [];
    private GameStatisticsType currentType = GameStatisticsType.KillPeople, nextType = GameStatisticsType.None;

    public override void OnOpen()
    {
        base.OnOpen();
        Refresh();
        // In order of preference: the one requested through SelectNext, the last in the list with
        // a reward to claim, the one viewed before, the first. The table must hold at least one
        // achievement.
        Select(Find(nextType) ?? infos.FindLast(info => info.HasReward) ?? Find(currentType) ?? infos[0]);
        nextType = GameStatisticsType.None;
    }

    public void SelectNext(GameStatisticsType type) => nextType = type;

    /// <summary>
    /// Counts achievements, not levels, and asks the manager directly, so it works before the list
    /// is filled.
    /// </summary>
    public int GetCompleteTaskCount() => achievementManager.GetAchievements()
        .Count(info => achievementManager.GetRewardLevelByType(info.Type) < achievementManager.GetCurrentLevelByType(info.Type));

    public AchievementItemInfo? GetInfoByType(GameStatisticsType type)
    {
        var info = Find(type);
        currentType = info?.Type ?? GameStatisticsType.None;
        return info;
    }

    public IReadOnlyList<AchievementItemInfo> GetInfosByCategory(AchievementCategory category) => infos.FindAll(info => info.Category == category);

    public void GetReward()
    {
        if (Find(currentType) is not { HasReward: true } claimed) return;
        achievementManager.GetReward(claimed.Type, out var rewards);
        Refresh();
        Select(claimed);
        // The claimed entry still has the levels from before the claim, from which ToItems adds up
        // the experience; the refreshed entry would give none. From RewardLevel 1 to CurrentLevel
        // 3 it adds levels 1 and 2.
        rewardView.OpenBriefly(ToItems(rewards ?? [], claimed, claimed.CurrentLevel));
    }

    public IReadOnlyList<RewardItem> GetUIRewardItems(GameStatisticsType type, bool checkLevel)
    {
        if (Find(type) is not { } info || info.RewardLevel >= info.Record.Levels.Length) return [];
        // The end is exclusive. With RewardLevel 1 and CurrentLevel 3, a claim covers levels 1 and
        // 2, the preview only level 1.
        int end = checkLevel ? info.CurrentLevel : info.RewardLevel + 1;
        return ToItems(Levels(info, end).SelectMany(achievementManager.GetRewardByLevel), info, end);
    }

    /// <summary>
    /// Range throws on a negative count, hence the lower bound of zero.
    /// </summary>
    private static IEnumerable<int> Levels(AchievementItemInfo info, int end) => Enumerable.Range(info.RewardLevel, Math.Max(0, end - info.RewardLevel));

    private AchievementItemInfo? Find(GameStatisticsType type) => infos.Find(info => info.Type == type);

    private void Select(AchievementItemInfo info)
    {
        view.ViewByCategory(info.Category);
        view.ViewAchievement(info.Type);
    }

    private void Refresh()
    {
        infos = [.. achievementManager.GetAchievements().Select(record => new AchievementItemInfo(record, localizationManager.Translate(record.TitleKey),
            Describe(record), record.IconIn(databaseManager), (int)achievementManager.GetRate(record.Type),
            achievementManager.GetCurrentLevelByType(record.Type), achievementManager.GetRewardLevelByType(record.Type)))];
        // Buttons come before the counts, since SetCategoryButtons updates only buttons that
        // exist.
        foreach (var info in infos) view.CreateCategoryButton(info.Category);
        view.SetCategoryButtons(infos.Where(info => info.HasReward).CountBy(info => info.Category).ToDictionary());
    }

    /// <summary>The description. Numbers on a row have no unit, so for a distance it includes the length of the next one.</summary>
    private string Describe(AchievementInfo record)
    {
        string words = localizationManager.Translate(record.DescriptionKey);
        if (!gameStatisticsManager.GetInfos().Any(statistic => statistic.Type == record.Type && statistic.IsWay)) return words;
        // Past the last level GetLevel keeps returning the last one, so the length stays that of
        // the final goal.
        int metres = record.GetLevel(achievementManager.GetCurrentLevelByType(record.Type)).Rate;
        return $"{words}\n{localizationManager.Translate(new LocalizationManager.String("Metres", [metres]))}";
    }

    private List<RewardItem> ToItems(IEnumerable<Reward> rewards, AchievementItemInfo info, int endLevel)
    {
        var items = new List<RewardItem>();
        // Rewards of the same name from several levels become one item: 100 and 150 show as 250.
        storageManager.GetUIRewardItems([.. rewards.GroupBy(reward => reward.RewardName, (name, same) => new Reward(name, same.Sum(reward => reward.Count)))], items);
        int experience = Levels(info, endLevel).Sum(level => info.Record.GetLevel(level).Experience);
        if (experience > 0)
            items.Add(new() { Icon = "star", Amount = experience, IsPlural = true, LocalizedTitle = localizationManager.Translate("Experience") });
        return items;
    }
}
