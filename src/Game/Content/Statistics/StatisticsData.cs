namespace Halyard.Game.Content;

/// <summary>A line of the statistics screen. The record's name is the key of the line's text.</summary>
[Database("statistics", "Statistics")]
public sealed class StatisticsData : ContentInfo, ITitled
{
    public required GameStatisticsType Type { get; init; }
    public string Icon { get; init; } = "";

    /// <summary>Counted in metres.</summary>
    public bool IsWay { get; init; }

    /// <summary>Counted once a physics step, and shown as minutes and seconds.</summary>
    public bool IsTime { get; init; }

    /// <summary>Shows which item leads, such as the favourite car.</summary>
    public bool MultiValue { get; init; }

    /// <summary>Its size is shown as the total.</summary>
    public Key<CollectionInfo> Collection { get; init; }

    /// <summary>The total that can be reached; 0 where there is none.</summary>
    public int MaxCount { get; init; }

    public string StatisticsName => GetName();
    public string TitleKey => GetName();
    public string DescriptionKey => "";
}
