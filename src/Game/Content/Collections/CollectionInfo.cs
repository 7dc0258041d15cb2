using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A collection of pieces hidden in the city, with its reward.</summary>
[Database("collections", "Collection")]
public class CollectionInfo : ContentInfo, ITitled
{
    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "gift";
    public int RewardExp { get; init; }
    public Reward[] Rewards { get; init; } = [];

    public string TitleKey => GetName();
    public string DescriptionKey => "";
}
