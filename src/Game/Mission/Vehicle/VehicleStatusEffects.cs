using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Applies fire, frost, heat and dance to a vehicle, whoever owns it. Other effects do nothing to one.</summary>
internal sealed class VehicleStatusEffects(IVFXManager vfxManager, ISoundManager soundManager, Clock clock)
{
    private const float HeatParamValueToDie = 0.9f;

    /// <summary>The flames that are seen on burning vehicles.</summary>
    private readonly Dictionary<StatusEffectStuff, ParentedVFXParameters> fires = [];

    public void Update(StatusEffectStuff stuff, VehicleContainer vehicle)
    {
        switch (stuff)
        {
            case BurningStatusEffectStuff flame: Burn(flame, vehicle); break;
            case FreezeStatusEffectStuff frost: Freeze(vehicle, frost.FreezeAmount); break;
            case HeatStatusEffectStuff heat: Heat(vehicle, heat.HeatAmount); break;
            case DanceStatusEffectStuff dance: vehicle.Body.Push(Vector3.UnitY * dance.ForceForVehicle, ForceMode.Acceleration); break;
        }
    }

    public void Remove(StatusEffectStuff stuff, VehicleContainer vehicle)
    {
        if (fires.Remove(stuff, out var fire)) vfxManager.StopEffect(fire);
        if (stuff is FreezeStatusEffectStuff) Freeze(vehicle, 0);
        if (stuff is HeatStatusEffectStuff) Heat(vehicle, 0);
    }

    /// <summary>Takes the flames off a presenter that goes back to its pool. If the vehicle burns on, its next one gets new ones.</summary>
    public void PutOut(int vehicleId)
    {
        foreach (var (stuff, fire) in fires)
            if (stuff.TargetID == vehicleId && fires.Remove(stuff)) vfxManager.StopEffect(fire);
    }

    private void Burn(BurningStatusEffectStuff flame, VehicleContainer vehicle)
    {
        if (fires.ContainsKey(flame)) return;

        // It may have moved on from where it caught fire.
        var (root, size) = (vehicle.Transform, vehicle.Info.VehicleDimensions);
        var place = Vector3.Clamp(root.ToLocal(flame.EffectWorldPosition), (size / -2).WithY(size.Y / 2), (size / 2).WithY(size.Y));
        vfxManager.PlayEffect(fires[flame] = new(flame.Effect, root, place));
    }

    private void Freeze(VehicleContainer vehicle, float amount)
    {
        vehicle.Status.SetFreezeAmount(amount, clock.Now);
        vehicle.Model.SetFreezeAmount(amount);
        vehicle.Model.BeaconLights?.SpeedRatio = 1 - amount;
        soundManager.SetPitch(vehicle.Status.SpecificProcessSoundID, 1 - amount);
        vehicle.ProcessDamageEffect();
    }

    private static void Heat(VehicleContainer vehicle, float amount)
    {
        vehicle.Status.HeatAmount = amount;
        vehicle.Model.SetHeatAmount(amount);
        if (amount >= HeatParamValueToDie) vehicle.Damage(vehicle.Status.CurrentHealth);
    }
}
