namespace Halyard.Game.Content;

/// <summary>A row of the statistics screen. The record's name is the key of its text.</summary>
[Database("statistics", "Statistics")]
public sealed class StatisticsData : ContentInfo, ITitled
{
    public required GameStatisticsType Type { get; init; }
    public string Icon { get; init; } = "";

    /// <summary>Whether it is a distance in metres.</summary>
    public bool IsWay { get; init; }

    /// <summary>Whether it is a time, counted in physics steps and shown as minutes and seconds.</summary>
    public bool IsTime { get; init; }

    /// <summary>Whether it shows the item with the highest count, such as the favourite car.</summary>
    public bool MultiValue { get; init; }

    /// <summary>The collection whose size is shown as the total.</summary>
    public Key<CollectionInfo> Collection { get; init; }

    /// <summary>The largest possible value; 0 where there is none.</summary>
    public int MaxCount { get; init; }

    public string StatisticsName => GetName();
    public string TitleKey => GetName();
    public string DescriptionKey => "";
}
