using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>The base of the controllers of vehicles' panels, with the cooldown of the guns.</summary>
public abstract class VehicleUIController : VehicleInteractUIController
{
    protected abstract IVehicleView View { get; }

    public sealed override IVehicleInteractView GetView() => View;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsOpened) return;
        View.MainShootCooldownToggle(GetSlotCooldown(ShotSlot.Shoot));
        View.SecondShootCooldownToggle(GetSlotCooldown(ShotSlot.Fire));
    }
}
