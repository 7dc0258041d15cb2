using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle;

public interface IGoToCarPlayerActor : IPlayerActor
{
    /// <summary>Whether a special vehicle is one of those that he walks to, as to a car.</summary>
    bool CanWalkTo(VehicleStatus status);

    void Play(int vehicleId, bool isForceTeleport);
}
