using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The blend of quarters in one sector.</summary>
internal sealed record RuntimeDistrict(Chances<Key<NPCInfo>> People, Chances<Key<CarForSpawn>> Cars);
