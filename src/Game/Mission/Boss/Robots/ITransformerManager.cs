using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Boss;

/// <summary>The city's robots, which drive about as cars.</summary>
public interface ITransformerManager : IBean
{
    bool IsTransformer(int id);

    /// <summary>Wakes one up: nobody gets into it.</summary>
    void MakeSmart(int id);

    /// <summary>Whether one who stands has room to become a car. Those of a quest never do.</summary>
    bool CanTransformationToVehicle(int id);

    /// <summary>Whether one who is a car has room to stand up.</summary>
    bool CanTransformationToRobot(int id);

    /// <summary>From the next step on; asking again in the meantime does no harm.</summary>
    void BeginTransformationToVehicle(int id);

    void BeginTransformationToRobot(int id);

    /// <summary>Answers the id of a new one who stands there.</summary>
    /// <param name="behaviour">None for that of his record.</param>
    int SpawnTransformRobot(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot, NPCBehaviourType? behaviour = null);

    /// <summary>The same for one who comes as a car.</summary>
    int SpawnTransformVehicle(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot);

    /// <summary>A new one as the car of that record, whom nobody holds yet; none for the records of ordinary vehicles.</summary>
    TransformerVehicleStatus? MakeVehicle(VehicleInfo vehicle, Vector3 pos, Quaternion rot);

    /// <summary>Where others aim at him; none for an id that it does not hold.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>In any of his shapes. False once he is out of the world.</summary>
    bool TryGetPosition(int id, out Vector3 position);

    /// <summary>Takes him out of the world.</summary>
    void ForcedRemoveObjectById(int id);
}
