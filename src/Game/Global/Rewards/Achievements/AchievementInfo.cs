using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Rewards.Achievements;

public enum AchievementCategory
{
    Moving = 0, Kills = 10, Vehicles = 20, FavoriteGuns = 30, Purchases = 40, Collections = 50, UseItems = 60, DestroyPDO = 70, Other = 80,
}

/// <param name="Rate">The value of the statistic that reaches the level.</param>
public readonly record struct AchievementLevel([MinMaxRange(0, Reward.Most)] int Rate, int Experience);

/// <summary>An achievement with several levels, based on one statistic. The record's name is the key of its title.</summary>
[Database("achievements", "Achievement")]
public sealed class AchievementInfo : ContentInfo, ITitled
{
    public required GameStatisticsType Type { get; init; }
    public required AchievementCategory Category { get; init; }

    /// <summary>Levels in ascending order.</summary>
    public required AchievementLevel[] Levels { get; init; }

    public string DescriptionKey { get; init; } = "";
    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    /// <summary>A collection whose icon replaces the achievement's own.</summary>
    public Key<CollectionInfo> Collection { get; init; }

    public string TitleKey => GetName();

    public string IconIn(IDatabaseManager content) => Collection.IsNone ? Icon : content.GetInfo(Collection).Icon;

    /// <summary>The definition of a level; the last one is used for all beyond it.</summary>
    public AchievementLevel GetLevel(int level) => Levels[Math.Min(level, Levels.Length - 1)];
}
