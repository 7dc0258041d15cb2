namespace Halyard.Game.Content;

/// <summary>A group of collections with an extra reward when all are complete.</summary>
[Database("collection-sets", "CollectionSet")]
public sealed class CollectionSetInfo : ContentInfo
{
    public Key<CollectionInfo>[] CollectionSetNames { get; init; } = [];
    public int RewardExp { get; init; }
    public Reward[] Rewards { get; init; } = [];
}
