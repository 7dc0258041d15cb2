using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Things;

/// <summary>A kind of pickup. What it grants depends on its class, which the table names.</summary>
[Database("pickups", "PickupName")]
public class PickupInfo : ContentInfo
{
    /// <summary>Path of its model below content/models.</summary>
    public required string Model { get; init; }

    [SelectiveString("SoundTypes")] public string SoundType { get; init; } = "None";

    public override IEnumerable<string> GetModels() => [Model];
}

public sealed class AmmoPickup : PickupInfo
{
    public required Key<AmmoInfo> AmmoName { get; init; }
}

/// <summary>A box of rounds, which is opened in the shop.</summary>
public sealed class AmmunitionBoxPickup : PickupInfo
{
    public required Key<AmmunitionBoxInfo> AmmunitionType { get; init; }
}

public sealed class CurrencyPickup : PickupInfo
{
    public required Key<CurrencyInfo> CurrencyName { get; init; }
}

public sealed class WeaponPickup : PickupInfo
{
    public required Key<WeaponInfo> WeaponName { get; init; }
}

/// <summary>A pickup that is reported to the running quest.</summary>
public sealed class QuestPickup : PickupInfo
{
    public required string TitleKey { get; init; }
    [SelectiveString(KeyLists.Icons)]
    public required string Icon { get; init; }
}

/// <summary>A pickup that a statistic counts.</summary>
public sealed class SeasonPickup : PickupInfo
{
    public required string TitleKey { get; init; }
    [SelectiveString(KeyLists.Icons)]
    public required string Icon { get; init; }
    public required GameStatisticsType GameStatisticsType { get; init; }
}

/// <summary>A piece of a collection. The owner of the collections grants it, on <see cref="PickupCollectedEvent"/>.</summary>
public sealed class CollectionPickup : PickupInfo
{
    public required Key<CollectionInfo> CollectionName { get; init; }
}
