using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Drives vehicles of one special kind.</summary>
public interface ISpecialVehiclePlayerActor : IPlayerActor
{
    bool CanDrive(VehicleStatus status);

    void Play(int vehicleId);
}
