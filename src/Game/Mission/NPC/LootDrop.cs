using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.NPC;

/// <summary>One draw from 0 to 1 decides for all drops: this one falls where the draw lies in its part.</summary>
public readonly record struct LootDrop(Key<PickupInfo> LootType, RangedInt Amount, RangedFloat ChanceArea);
