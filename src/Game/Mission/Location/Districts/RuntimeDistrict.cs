using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The blend of quarters in one sector.</summary>
internal sealed class RuntimeDistrict
{
    public Chances<Key<NPCInfo>> People { get; } = new();
    public Chances<Key<CarForSpawn>> Cars { get; } = new();

    /// <summary>How many people are out of doors, as a share of a full crowd.</summary>
    public float Bustle { get; set; }
}
