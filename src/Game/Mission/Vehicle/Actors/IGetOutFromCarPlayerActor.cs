using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle.Actors;

public interface IGetOutFromCarPlayerActor : IPlayerActor
{
    /// <summary>Whether the hero has left a vehicle only a moment ago, so that another press of the key still means getting out.</summary>
    bool HasJustLeft(int vehicleID);

    /// <summary>Takes over a vehicle in which the hero sits.</summary>
    /// <param name="isPulled">Others drag him out. From a tank nobody can.</param>
    void Play(VehicleContainer vehicle, bool isPulled);
}
