using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>Draws people and vehicles for a position.</summary>
public interface IDistrictManager : IBean
{
    bool TryGetPedestrianForPosition(Vector3 position, out Key<NPCInfo> pedestrianName);

    bool TryGetCarForPosition(Vector3 position, out Key<CarForSpawn> carForSpawn);

    /// <summary>How many people are out of doors there at this hour, as a share of a full crowd.</summary>
    float BustleAt(Vector3 position);

    /// <summary>Makes almost everybody this one while it is on. Sectors that are already mixed keep their people until it is off.</summary>
    void ChangeNPCSpawnChanceByName(bool needChangeSpawnChance, Key<NPCInfo> npcName, float npcSpawnChance);

    /// <summary>Changes the spawn chance of all pedestrians of a faction.</summary>
    void ChangeNPCSpawnChanceByFraction(bool needChangeSpawnChance, FractionType fraction, float fractionSpawnChance);
}
