using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Police;

/// <summary>Holds the cars whose drivers think for themselves.</summary>
public interface ISmartCarManager : IBean
{
    /// <summary>Answers the id of the new car, or -1 where none came.</summary>
    /// <param name="speedLimit">Metres a second.</param>
    int SpawnSmartCar(Key<VehicleInfo> carName, Key<NPCInfo>[] npcNames, Vector3 position, Quaternion rotation, float speedLimit);
}

/// <summary>No car gives chase.</summary>
public sealed class NoSmartCars : Component, IStandIn, ISmartCarManager
{
    public int SpawnSmartCar(Key<VehicleInfo> carName, Key<NPCInfo>[] npcNames, Vector3 position, Quaternion rotation, float speedLimit)
        => RuntimeIDUtils.UndefinedID;
}
