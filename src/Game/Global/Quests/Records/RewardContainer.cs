using Halyard.Game.Content;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>The rewards of one completion.</summary>
public sealed record RewardContainer(int RewardExp, IReadOnlyList<Reward> Rewards)
{
    public static RewardContainer Empty { get; } = new(0, []);

    public static RewardContainer Read(QuestData? data) => data == null ? Empty : new(data.Amount("experience"), data.Rewards("items"));
}

/// <summary>The rewards of the first, the second and each further completion; the last one holds for all later ones.</summary>
public sealed record RewardContainers(IReadOnlyList<RewardContainer> All)
{
    public RewardContainer this[int repeatCount] => All.Count == 0 ? RewardContainer.Empty : All[Math.Clamp(repeatCount, 0, All.Count - 1)];
}
