using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Actor;

/// <summary>The hero drives, or is, a vehicle.</summary>
public interface IPlayerActorWithVehicle : IStatusEffectReceiverManager
{
    VehiclePrototype GetVehiclePrototype();

    bool IsVehicleInited();

    bool IsVehicleAlive();

    float GetVehicleHP();

    float GetVehicleMaxHP();

    void LeaveVehicle();

    bool CanRepairVehicle();

    void RepairVehicle(float health);

    bool TryGetVehicleId(out int id);

    void ResetVelocity();

    void ForceInteract(int id);
}
