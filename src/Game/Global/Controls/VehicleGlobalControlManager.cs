/*
 * Holds the choice of steering control in the preferences and tells listeners when it is set. The
 * value is not cached: each read goes to the preference manager, which falls back to buttons if
 * nothing was saved.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Controls;

/// <summary>Saves the player's steering control for touch screens.</summary>
[Singleton]
public sealed class VehicleGlobalControlManager : Component, IVehicleGlobalControlManager
{
    private readonly EventController<VehicleControlChangeEvent, VehicleControlEventParameters> eventController = new();

    [Inject] private IPreferenceManager preferenceManager = null!;

    EventController<VehicleControlChangeEvent, VehicleControlEventParameters>
        IEventController<VehicleControlChangeEvent, VehicleControlEventParameters>.Events => eventController;

    public UIVehicleControlType GetCurrentControlType() => preferenceManager.LoadValue(OptionsKeysContainer.VehicleControlType, UIVehicleControlType.Buttons);

    public void SetVehicleControlType(UIVehicleControlType type)
    {
        // Saved before the event, so a listener that asks for the current type gets the new one.
        // The event is raised even if the same type is chosen again.
        preferenceManager.SaveValue(OptionsKeysContainer.VehicleControlType, type);
        eventController.RaiseEvent<VehicleControlChangeEvent>(new(type));
    }
}
