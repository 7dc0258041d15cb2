using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Holds tanks, aircraft and ships that stand about.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    VehicleStatus? GetSpecialVehicleStatus(int id);
}

internal sealed partial class DialerNullWrapper : ISpecialVehicleManager
{
    public VehicleStatus? GetSpecialVehicleStatus(int id) => null;
}
