using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>An owner of vehicles that no one but its autopilot drives, so that they are never found parked.</summary>
public interface IAutopilotHolder : IVehicleManager
{
    bool Steers(VehicleInfo info);
}
