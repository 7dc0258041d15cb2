using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Owns the cars with behaviour graphs: those that were disturbed in traffic, and the police who give chase.</summary>
public interface ISmartCarManager : IBean
{
    /// <summary>Whether it would take over this car now. It never takes one without a living driver.</summary>
    bool CanTake(VehicleStatus status);

    /// <summary>Takes over a car that its holder has put away. It keeps its id, pose and speed.</summary>
    void AddVehicleControl(VehicleStatus vehStatus);

    /// <summary>Brings a car, and answers its id, or -1 where none came.</summary>
    /// <param name="speedLimit">Metres a second that it never exceeds, also in a hurry; -1 leaves it at the usual.</param>
    int SpawnSmartCar(Key<VehicleInfo> carName, Key<NPCInfo>[] npcNames, Vector3 position, Quaternion rotation, float speedLimit = -1);

    /// <summary>Limits a car's speed anew, as <see cref="SpawnSmartCar"/> does.</summary>
    void LimitSpeed(int id, float metresASecond);

    /// <summary>Tells a driver how many times as fast as others he takes a bend: from more than 1 on he races.</summary>
    void SetNerve(int id, float nerve);

    /// <summary>Gives a car another behaviour. An id that it does not hold does nothing.</summary>
    void SetCarBehaviour(int id, CarBehaviourType behaviourType);

    /// <summary>Counts the police cars near a place.</summary>
    /// <param name="except">Id of one that doesn't count.</param>
    /// <param name="onlyOnCall">Whether only those count that drive with the siren on.</param>
    int CountPoliceCars(Vector3 place, float distance, int except = RuntimeIDUtils.UndefinedID, bool onlyOnCall = false);
}
