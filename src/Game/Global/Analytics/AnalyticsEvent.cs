using Halyard.Game.Content;

namespace Halyard.Game.Global.Analytics;

/// <summary>The names under which one kind of event is sent. They keep letters, digits and underscores only, up to a length.</summary>
[Database("analytics-events", "AnalyticsEvent")]
public sealed class AnalyticsEvent : ContentInfo
{
    public const int EventNameMaxLength = 2, ValueNameMaxLength = 10, ValueMaxLength = 10;

    public required AnalyticsEventType Type { get; init; }
    public string EventName { get; init => field = Fix(value, EventNameMaxLength); } = "";

    /// <summary>Name of the value. Without one, a plain event is sent as its bare name.</summary>
    public string ValueName { get; init => field = Fix(value, ValueNameMaxLength); } = "";

    /// <summary>Prefix of the sender's own value.</summary>
    public string Value { get; init => field = Fix(value, ValueMaxLength); } = "";

    private static string Fix(string text, int limit) => new([.. text.Where(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_').Take(limit)]);
}
