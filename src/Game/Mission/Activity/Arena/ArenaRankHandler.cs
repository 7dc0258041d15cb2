using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>State of a rank.</summary>
/// <param name="rewards">What it brings, as it is shown.</param>
public sealed class RuntimeRankInfo(ArenaRankInfo info, IReadOnlyList<RewardItem> rewards)
{
    public ArenaRankInfo Info => info;
    public IReadOnlyList<RewardItem> Rewards => rewards;
    public bool RankObtained { get; set; }
    public bool ObtainedInLastBattle { get; set; }
}

/// <summary>Tracks the player's ranks. A new one is paid in the moment in which it is saved, so that neither can get lost.</summary>
internal sealed class ArenaRankHandler : ISubBean, IPostInject
{
    private const string RankRewardObtainedPrefix = "RankRewardObtained";

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private RuntimeRankInfo[] rewardInfos = [];

    /// <summary>Rewards of the last run, which the board shows.</summary>
    public List<RewardItem> LastRewards { get; } = [];

    public void PostInject() => rewardInfos = [.. databaseManager.GetAllInfoByType<ArenaRankInfo>().OrderBy(rank => rank.RankThreshold).Select(rank =>
    {
        List<RewardItem> shown = [];
        storageManager.GetUIRewardItems(rank.RewardList, shown);
        return new RuntimeRankInfo(rank, shown) { RankObtained = preferenceManager.LoadValue(KeyOf(rank), false) };
    })];

    public IReadOnlyList<RuntimeRankInfo> GetRankRewardInfoList() => rewardInfos;

    public void UpdateRewardInfos(int rating)
    {
        LastRewards.Clear();
        foreach (var rank in rewardInfos)
        {
            rank.ObtainedInLastBattle = !rank.RankObtained && rating >= rank.Info.RankThreshold;
            if (!rank.ObtainedInLastBattle) continue;
            rank.RankObtained = true;
            preferenceManager.SaveValue(KeyOf(rank.Info), true);
            LastRewards.AddRange(storageManager.GiveRewards(rank.Info.RewardList));
        }
    }

    private static string KeyOf(ArenaRankInfo rank) => RankRewardObtainedPrefix + rank.GetName();
}
