using Halyard.Game.Content;

namespace Halyard.Game.Mission.Quest.Brawl;

/// <summary>What an act of violence is worth in a brawl.</summary>
[Database("brawl-actions", "BrawlActionsContainer")]
public sealed class BrawlAction : ContentInfo
{
    public int Score { get; init; }
}

/// <summary>What the city calls a brawl of more than so many points.</summary>
[Database("brawl-titles", "BrawlTitle")]
public sealed class BrawlTitleMessage : ContentInfo, ITitled
{
    public int ScoreBorder { get; init; }

    public string TitleKey => GetName();

    public string DescriptionKey => "";
}
