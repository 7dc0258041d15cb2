using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle.Actors;

public enum VehicleExitWay { GetOutIndependently = 0, ThrownOut = 1 }

public interface IGetOutFromCarPlayerActor : IPlayerActor
{
    /// <summary>Takes over a vehicle in which the hero sits.</summary>
    void Play(VehicleContainer vehicle, VehicleExitWay exitWay);
}
