using System.Globalization;

namespace Halyard.Game.Global.Shop;

/// <summary>An event item that is off sale, and the day on which it can no longer be used.</summary>
public sealed record EventItemContainer(string ItemName, DateTime EndEventDate);

/// <summary>Items that are sold between two days and can be used until a third.</summary>
public sealed record ItemsContainer(string[] ItemNames, string StartInterval, string EndInterval, string UsageEndInterval);

/// <summary>The calendar of items that are sold only during an event.</summary>
public sealed record PeriodicEventItemsInfo(params ItemsContainer[] Items)
{
    public const string DateFormat = "dd/MM/yyyy";

    /// <summary>The items that are off sale but still usable on a date, and those that are over. An invalid date restricts nothing.</summary>
    public (List<EventItemContainer> Overdue, List<string> Inaccessible) At(DateTime now)
    {
        (List<EventItemContainer> overdue, List<string> inaccessible) = ([], []);
        foreach (var items in Items)
        {
            if (Read(items.UsageEndInterval) is not { } usageEnd) continue;
            if (now >= usageEnd) inaccessible.AddRange(items.ItemNames);
            else if (Read(items.StartInterval) is { } start && Read(items.EndInterval) is { } end && (now < start || now > end))
                overdue.AddRange(items.ItemNames.Select(name => new EventItemContainer(name, usageEnd)));
        }
        return (overdue, inaccessible);
    }

    private static DateTime? Read(string text)
        => DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;
}
