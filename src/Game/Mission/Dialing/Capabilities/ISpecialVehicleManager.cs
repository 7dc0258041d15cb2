using System.Numerics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Owns tanks, aircraft and ships without a driver.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    VehicleStatus? GetSpecialVehicleStatus(int id);

    /// <summary>Spawns a special vehicle and returns its id, or -1 where there is none of that name.</summary>
    int SpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation);
}

internal sealed partial class DialerNullWrapper : ISpecialVehicleManager
{
    public VehicleStatus? GetSpecialVehicleStatus(int id) => null;

    public int SpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation) => RuntimeIDUtils.UndefinedID;
}
