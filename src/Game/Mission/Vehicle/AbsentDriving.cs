using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle;

public sealed class AbsentDriving : AbsentActor, IGoToCarPlayerActor
{
    public bool CanWalkTo(VehicleStatus status) => false;

    public void Play(int vehicleId, bool isForceTeleport) => Play();
}
