using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The blend of quarters in one sector.</summary>
/// <param name="Bustle">How many people are out of doors, as a share of a full crowd.</param>
internal sealed record RuntimeDistrict(Chances<Key<NPCInfo>> People, Chances<Key<CarForSpawn>> Cars, float Bustle);
