namespace Halyard.Game.Content;

/// <summary>Its pieces are taken from those who carry them.</summary>
public sealed class DroppableCollectionInfo : CollectionInfo
{
    /// <summary>How many make it complete.</summary>
    public int CollectionCount { get; init; }
}
