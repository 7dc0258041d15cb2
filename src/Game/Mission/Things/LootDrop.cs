using Halyard.Game.Common.Values;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things;

/// <summary>An entry of a loot table: it drops if the table's one roll, from 0 to 1, lies in its range.</summary>
public readonly record struct LootDrop(Key<PickupInfo> LootType, RangedInt Amount, RangedFloat ChanceArea);

/// <summary>A dropped item.</summary>
public readonly record struct Drop(string LootType, int Amount);
