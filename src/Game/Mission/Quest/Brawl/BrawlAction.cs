using Halyard.Game.Content;

namespace Halyard.Game.Mission.Quest.Brawl;

/// <summary>Points for an act of violence in a brawl.</summary>
[Database("brawl-actions", "BrawlActionsContainer")]
public sealed class BrawlAction : ContentInfo
{
    public int Score { get; init; }
}

/// <summary>The title of a brawl from a number of points on.</summary>
[Database("brawl-titles", "BrawlTitle")]
public sealed class BrawlTitleMessage : ContentInfo, ITitled
{
    public int ScoreBorder { get; init; }

    public string TitleKey => GetName();

    public string DescriptionKey => "";
}
