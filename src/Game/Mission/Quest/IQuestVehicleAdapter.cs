using System.Numerics;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest;

public interface IQuestVehicleAdapter : IQuestReceiver
{
    /// <summary>Takes the hero's car away, so that a quest can start.</summary>
    void RemovePlayerCar();

    bool IsIDQuestVehicle(int id);

    /// <summary>Whether the quest has given the hero a vehicle to drive.</summary>
    bool IsLentVehicle(int id);

    /// <summary>Where the vehicle stands that the quest has lent the hero; null while he drives it, and without one.</summary>
    Standpoint? LentVehicle { get; }

    /// <summary>The route of a vehicle that the quest lets drive; empty for any other.</summary>
    IReadOnlyList<Vector3> GetQuestVehicleWayPoints(int id);
}
