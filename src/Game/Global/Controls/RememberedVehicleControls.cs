/*
 * Reads and saves the steering control through the preference manager, with buttons as the
 * default. Unlike VehicleGlobalControlManager, its setter raises no event after a change.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Controls;

public sealed class RememberedVehicleControls : Component, IStandIn, IVehicleGlobalControlManager
{
    [Inject] private IPreferenceManager preferenceManager = null!;

    public UIVehicleControlType GetCurrentControlType() => preferenceManager.LoadValue("VehicleControlType", UIVehicleControlType.Buttons);

    public void SetVehicleControlType(UIVehicleControlType type) => preferenceManager.SaveValue("VehicleControlType", type);
}
