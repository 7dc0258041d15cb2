using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode in which the hero drives vehicles of some kinds.</summary>
public interface IDrivingActor : IPlayerActor
{
    bool CanDrive(VehicleStatus status);

    /// <summary>Takes over a vehicle with its family's driven presenter. A hero who does not hang on it yet is put into its seat.</summary>
    void Play(VehicleContainer vehicle);
}
