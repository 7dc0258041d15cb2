namespace Halyard.Game.Content;

/// <summary>Pieces hidden in the city, and what it pays to find them all.</summary>
[Database("collections", "Collection")]
public class CollectionInfo : ContentInfo, ITitled
{
    public string Icon { get; init; } = "gift";
    public int RewardExp { get; init; }
    public Reward[] Rewards { get; init; } = [];

    public string TitleKey => GetName();
    public string DescriptionKey => "";
}
