using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Actor;

/// <summary>A control mode with a vehicle, which the hero drives or is himself.</summary>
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
