using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>An achievement with translated texts.</summary>
/// <param name="CurrentLevel">Levels reached.</param>
/// <param name="RewardLevel">Levels claimed.</param>
public sealed record AchievementItemInfo(AchievementInfo Record, string Title, string Description, string Icon, int Rate, int CurrentLevel, int RewardLevel)
{
    public GameStatisticsType Type => Record.Type;
    public AchievementCategory Category => Record.Category;

    /// <summary>The value that fills its bar: that of the next level, or of a collection all its pieces, as wherever else they are counted.</summary>
    public int Goal => Record.Collection.IsNone ? Record.GetLevel(CurrentLevel).Rate : Record.Levels[^1].Rate;
    public bool HasReward => RewardLevel < CurrentLevel;

    public int MaxAchievementRate() => Math.Min(Rate, Record.Levels[^1].Rate);
}

public interface IAchievementsView : IProgressTabView
{
    /// <summary>Adds the button of a category, unless it exists.</summary>
    void CreateCategoryButton(AchievementCategory category);

    /// <summary>Updates the number of unclaimed rewards on each button.</summary>
    void SetCategoryButtons(IReadOnlyDictionary<AchievementCategory, int> completedAchievements);

    /// <summary>Selects an achievement of the shown category.</summary>
    void ViewAchievement(GameStatisticsType type);

    void ViewByCategory(AchievementCategory category);

    /// <summary>Selects the first achievement of the shown category with an unclaimed reward, else its first.</summary>
    void ViewCurrentAchievement();
}

public interface IAchievementUIController : IUIController, ITaskContainer
{
    /// <summary>Returns an achievement and makes it the one that <see cref="GetReward"/> claims.</summary>
    AchievementItemInfo? GetInfoByType(GameStatisticsType type);

    IReadOnlyList<AchievementItemInfo> GetInfosByCategory(AchievementCategory category);

    /// <summary>Selects an achievement when the screen is next opened, since something has just been found for it.</summary>
    void SelectNext(GameStatisticsType type);

    void GetReward();

    /// <summary>Rewards and experience, with the amounts of one item added up.</summary>
    /// <param name="checkLevel">True for all that can be claimed, false for a preview of the next level.</param>
    IReadOnlyList<RewardItem> GetUIRewardItems(GameStatisticsType type, bool checkLevel);
}
