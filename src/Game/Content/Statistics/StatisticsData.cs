using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A row of the statistics screen. The record's name is the key of its text, unless it counts the pieces of a collection.</summary>
[Database("statistics", "Statistics")]
public sealed class StatisticsData : ContentInfo, ITitled
{
    public required GameStatisticsType Type { get; init; }
    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    /// <summary>Whether it is a distance in metres.</summary>
    public bool IsWay { get; init; }

    /// <summary>Whether it is a time, counted in physics steps and shown as minutes and seconds.</summary>
    public bool IsTime { get; init; }

    /// <summary>Whether it shows the item with the highest count, such as the favourite car.</summary>
    public bool MultiValue { get; init; }

    /// <summary>Key of a text that stands before the title, for several rows of one kind.</summary>
    public string Lead { get; init; } = "";

    /// <summary>The collection that gives it its title and, if pieces drop, its total.</summary>
    public Key<CollectionInfo> Collection { get; init; }

    /// <summary>The largest possible value; 0 where there is none.</summary>
    public int MaxCount { get; init; }

    public string StatisticsName => GetName();
    public string TitleKey => Collection.IsNone ? GetName() : Collection.Name;
    public string DescriptionKey => "";
}
