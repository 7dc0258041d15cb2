namespace Halyard.Game.Content;

/// <summary>A collection whose pieces are dropped by people who carry them.</summary>
public sealed class DroppableCollectionInfo : CollectionInfo
{
    /// <summary>Number of pieces that make it complete.</summary>
    public int CollectionCount { get; init; }
}
