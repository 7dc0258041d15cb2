using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Map;

/// <summary>Information about a map marker, from its owner. Texts are translated already.</summary>
public interface IBaseMapInfo
{
    string Name { get; }

    /// <summary>Name of an icon.</summary>
    string IconSprite { get; }

    string Description { get; }
}

/// <summary>A quest with what it pays.</summary>
public interface IQuestMapInfo : IBaseMapInfo
{
    /// <summary>For one that is rated, what its next stars bring together.</summary>
    IReadOnlyList<RewardItem> Rewards { get; }

    /// <summary>What the player has to buy before he can start it, and from which level on he can; empty where he can start it now.</summary>
    string Missing { get; }
}

/// <summary>What earns stars: seconds that it took, seconds that were left at the end, points, or the seconds of whoever comes first.</summary>
public enum StarMeasure { TimeTaken, TimeLeft, Points, TimeOfWinner }

/// <summary>A quest that is rated with stars.</summary>
public interface IRatedMapInfo : IQuestMapInfo
{
    /// <summary>What one, two and three stars need.</summary>
    int[] Scores { get; }

    /// <summary>What the scores count.</summary>
    StarMeasure Measure { get; }

    /// <summary>The best rating so far.</summary>
    int Stars { get; }
}

public sealed record QuestRewardMapInfo(string Name, string IconSprite, string Description, IReadOnlyList<RewardItem> Rewards, string Missing = "")
    : IQuestMapInfo;

/// <param name="Period">Hours from one income to the next.</param>
/// <param name="LastCollectTime">Or of the purchase; universal time.</param>
public sealed record PropertyMapInfo(string Name, string IconSprite, string Description, int Income, float Period, bool IsBought, int Price,
    DateTime LastCollectTime) : IBaseMapInfo;

/// <param name="WeaponTier">What is recommended.</param>
public sealed record FarmQuestInfo(string Name, string IconSprite, string Description, IReadOnlyList<RewardItem> Rewards, int[] Scores, int Stars,
    WeaponTier WeaponTier, StarMeasure Measure = default, string Missing = "") : IRatedMapInfo;

public sealed record RaceQuestInfo(string Name, string IconSprite, string Description, IReadOnlyList<RewardItem> Rewards, int[] Scores, int Stars,
    StarMeasure Measure = default, string Missing = "") : IRatedMapInfo;
