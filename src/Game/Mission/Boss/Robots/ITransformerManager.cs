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

    /// <summary>Gives one in traffic a behaviour graph: nobody gets into it.</summary>
    void MakeSmart(int id);

    /// <summary>Whether one who stands has room to become a car. Those of a quest never do.</summary>
    bool CanTransformationToVehicle(int id);

    /// <summary>Whether one who is a car has room to stand up.</summary>
    bool CanTransformationToRobot(int id);

    /// <summary>Starts the transformation in the next step; repeated calls do no harm.</summary>
    void BeginTransformationToVehicle(int id);

    void BeginTransformationToRobot(int id);

    /// <summary>Spawns one who stands there, and returns his id.</summary>
    /// <param name="behaviour">None for that of his record.</param>
    int SpawnTransformRobot(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot, NPCBehaviourType? behaviour = null);

    /// <summary>Spawns one as a car.</summary>
    int SpawnTransformVehicle(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot);

    /// <summary>Creates the state of one as a car, without an owner; null for the records of ordinary vehicles.</summary>
    TransformerVehicleStatus? MakeVehicle(VehicleInfo vehicle, Vector3 pos, Quaternion rot);

    /// <summary>Aim point of a robot; null for an id that it does not hold.</summary>
    Transform? GetTargetTransform(int id);

    /// <summary>Finds a transformer's position in any of his shapes. False once he is out of the world.</summary>
    bool TryGetPosition(int id, out Vector3 position);

    /// <summary>The share of his full health that a transformer has left, in any of his shapes.</summary>
    float GetHealthShare(int id);

    /// <summary>Takes him out of the world.</summary>
    void ForcedRemoveObjectById(int id);
}
