using Halyard.Game.Common.Values;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things;

/// <summary>One row of a loot table: it drops where the table's one roll, from 0 to 1, lies in its chance area.</summary>
public readonly record struct LootDrop(Key<PickupInfo> LootType, RangedInt Amount, RangedFloat ChanceArea);

/// <summary>What a roll has given.</summary>
public readonly record struct Drop(string LootType, int Amount);
