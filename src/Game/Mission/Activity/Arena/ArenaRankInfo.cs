using Halyard.Game.Content;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>A rank of arena fighters.</summary>
[Database("arena-ranks", "RankName")]
public sealed class ArenaRankInfo : ContentInfo, ITitled
{
    /// <summary>The lifetime rating that is needed.</summary>
    public int RankThreshold { get; init; }

    public Reward[] RewardList { get; init; } = [];
    public string TitleKey => GetName();
    public string DescriptionKey => "";
}
