using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle.Actors;

public interface IGetOutFromCarPlayerActor : IPlayerActor
{
    /// <summary>Takes over a vehicle in which the hero sits.</summary>
    /// <param name="isPulled">Others drag him out. From a tank nobody can.</param>
    void Play(VehicleContainer vehicle, bool isPulled);
}
