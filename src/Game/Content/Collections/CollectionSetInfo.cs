namespace Halyard.Game.Content;

/// <summary>Several collections that pay once more when all are complete.</summary>
[Database("collection-sets", "CollectionSet")]
public sealed class CollectionSetInfo : ContentInfo
{
    public Key<CollectionInfo>[] CollectionSetNames { get; init; } = [];
    public int RewardExp { get; init; }
    public Reward[] Rewards { get; init; } = [];
}
