using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Controls;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>Gives the car's panel the player's way of steering and the state of its guns.</summary>
[Singleton]
public sealed class CarUIController : VehicleInteractUIController
{
    [Inject] private ICarView view = null!;
    [Inject] private IVehicleGlobalControlManager controlManager = null!;

    public override IVehicleInteractView GetView() => view;

    public override void PostResolved()
    {
        base.PostResolved();
        view.SetControllType(controlManager.GetCurrentControlType());
        controlManager.AddListener<VehicleControllChangeEvent>(news => view.SetControllType(news.NewType), EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsOpened) return;
        view.MainShootCooldownToggle(GetSlotCooldown(ShotSlot.Shoot));
        view.SecondShootCooldownToggle(GetSlotCooldown(ShotSlot.Fire));
    }
}
