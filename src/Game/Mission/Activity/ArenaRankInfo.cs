/*
 * One arena rank as content: its threshold and its rewards, none unless set.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Activity;

[Database("arena-ranks", "ArenaRank")]
public sealed class ArenaRankInfo : ContentInfo
{
    public int RankThreshold { get; init; }
    public Reward[] RewardList { get; init; } = [];
}
