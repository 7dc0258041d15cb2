/*
 * Reads and writes the chosen way of steering straight through the preferences, with no copy held
 * here, so a getter call after a change asks the preferences again.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.StandIns;

/// <summary>How vehicles are steered on a touch screen.</summary>
[SavedAs("vehicle-controls")]
public enum UIVehicleControlType { Joystick = 0, Buttons = 1, Pad = 2 }

public interface IVehicleGlobalControlManager : IBean
{
    UIVehicleControlType GetCurrentControlType();

    void SetVehicleControlType(UIVehicleControlType type);
}

public sealed class RememberedVehicleControls : Component, IVehicleGlobalControlManager
{
    [Inject] private IPreferenceManager preferenceManager = null!;

    /// <summary>
    /// Buttons is the fallback, not the enum's zero value. The key must stay the same as in the
    /// setter.
    /// </summary>
    public UIVehicleControlType GetCurrentControlType() => preferenceManager.LoadValue("VehicleControlType", UIVehicleControlType.Buttons);

    public void SetVehicleControlType(UIVehicleControlType type) => preferenceManager.SaveValue("VehicleControlType", type);
}
