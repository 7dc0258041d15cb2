using System.Numerics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Owns tanks, aircraft and ships without a driver.</summary>
public interface ISpecialVehicleManager : IVehicleManager
{
    VehicleStatus? GetSpecialVehicleStatus(int id);

    /// <summary>Answers the id of the new one, or -1 where there is no such special vehicle.</summary>
    int SpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation);
}

internal sealed partial class DialerNullWrapper : ISpecialVehicleManager
{
    public VehicleStatus? GetSpecialVehicleStatus(int id) => null;

    public int SpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation) => RuntimeIDUtils.UndefinedID;
}
