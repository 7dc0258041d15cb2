using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Things.Properties;

/// <summary>A house that can be bought, and pays an income.</summary>
[Database("properties", "Property")]
public sealed class PropertyRecord : ContentInfo, ITitled
{
    [MinMaxRange(0, 100_000_000)] public required int Price { get; init; }
    [MinMaxRange(0, 100_000_000)] public required int Income { get; init; }

    /// <summary>Hours from the purchase or the last collection until the income is ready.</summary>
    public required float Period { get; init; }

    /// <summary>The picture on its panel: its own, or a sign.</summary>
    public string PreviewSprite { get; init; } = "property";

    public bool IsOwnedFromStart { get; init; }
    public string TitleKey => GetName();
    public string DescriptionKey => "About " + GetName();
}
