using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle;

public interface IGoToCarPlayerActor : IPlayerActor
{
    /// <param name="vehicleId">Of a vehicle that nobody drives.</param>
    /// <param name="isForceTeleport">He sits in it at once, without the walk to its door.</param>
    void Play(int vehicleId, bool isForceTeleport);
}
