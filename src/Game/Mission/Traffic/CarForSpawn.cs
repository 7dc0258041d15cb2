using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Traffic;

/// <summary>A vehicle of the traffic with its possible drivers.</summary>
[Database("car-spawns", "CarForSpawn")]
public sealed class CarForSpawn : ContentInfo
{
    /// <summary>How often another name is drawn when one has just taken the seat before.</summary>
    private const int MostRedraws = 10;

    public required Key<VehicleInfo> VehicleName { get; init; }
    public Key<NPCInfo>[] NPCName { get; init; } = [];

    /// <summary>Draws those who sit in it: as many as the range says, both its ends included.</summary>
    public Key<NPCInfo>[] GetRandomNpcNames(RangedInt maxNpcInCar, RandomSource random)
    {
        if (NPCName.Length == 0) return [];
        var crew = new Key<NPCInfo>[maxNpcInCar.RandomPlus(random)];
        for (int i = 0; i < crew.Length; i++)
        {
            crew[i] = random.Pick(NPCName);
            for (int redraws = 0; i > 0 && crew[i] == crew[i - 1] && redraws < MostRedraws; redraws++) crew[i] = random.Pick(NPCName);
        }
        return crew;
    }
}
