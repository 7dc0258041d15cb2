using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Dialing;

/// <summary>Owns vehicles without a driver.</summary>
public interface IVehicleManager : ICheckDistance, ICollisionEnterManager, IHitReceiverManager, IExplodableManager, IMeleeHitReceiverManager,
    IDynamicObjectHolder, IVoidZoneReactable, IForcedRemove, IStatusEffectReceiverManager
{
    /// <summary>Hands the vehicle over to the caller; none if the holder has no such vehicle.</summary>
    VehicleStatus? RemoveVehicleControl(int id);

    /// <summary>Takes a vehicle over.</summary>
    void AddVehicleControl(VehicleStatus vehStatus);

    bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot);

    /// <summary>Adds the places of all vehicles of a kind that have more than a share of their health left, in percent.</summary>
    void GetVehiclesPositionByName(string vehicleName, List<Vector3> positions, int percentHPCarFail);

    bool IsPlayerCanGetInVehicle(int id);

    /// <summary>Whether somebody sits at the wheel, whom the hero would have to pull out.</summary>
    bool HasDriver(int id);

    /// <summary>The record of a vehicle; none if the holder has no such vehicle.</summary>
    VehicleInfo? FindInfo(int id);
}

internal sealed partial class DialerNullWrapper : IVehicleManager
{
    public VehicleStatus? RemoveVehicleControl(int id) => null;

    public void AddVehicleControl(VehicleStatus vehStatus) { }

    public bool GetVehiclePositionAndRotation(int id, out Vector3 pos, out Quaternion rot)
    {
        pos = Vector3.Zero;
        rot = Quaternion.Identity;
        return false;
    }

    public void GetVehiclesPositionByName(string vehicleName, List<Vector3> positions, int percentHPCarFail) { }

    public bool IsPlayerCanGetInVehicle(int id) => false;

    public bool HasDriver(int id) => false;

    public VehicleInfo? FindInfo(int id) => null;
}
