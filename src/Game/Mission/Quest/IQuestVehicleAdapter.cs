using System.Numerics;

namespace Halyard.Game.Mission.Quest;

public interface IQuestVehicleAdapter : IQuestReceiver
{
    /// <summary>Takes the hero's car away, so that a quest can start.</summary>
    void RemovePlayerCar();

    bool IsIDQuestVehicle(int id);

    /// <summary>Whether the quest has given the hero a vehicle to drive.</summary>
    bool IsLentVehicle(int id);

    /// <summary>The route of a vehicle that the quest lets drive; empty for any other.</summary>
    IReadOnlyList<Vector3> GetQuestVehicleWayPoints(int id);
}
