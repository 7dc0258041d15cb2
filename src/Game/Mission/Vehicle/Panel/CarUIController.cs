/*
 * Keeps the car panel in step with the player's choice of touch steering, and hands that panel to
 * the base class through View.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Controls;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>Applies the player's steering control to the car's panel.</summary>
[Singleton]
public sealed class CarUIController : VehicleUIController
{
    [Inject] private ICarView view = null!;
    [Inject] private IVehicleGlobalControlManager controlManager = null!;

    protected override IVehicleView View => view;

    public override void PostResolved()
    {
        base.PostResolved();
        // The listener only hears of later changes, so the present type is applied once by hand
        // first.
        view.SetControlType(controlManager.GetCurrentControlType());
        controlManager.AddListener<VehicleControlChangeEvent>(news => view.SetControlType(news.NewType), EventContextType.Scene);
    }
}
