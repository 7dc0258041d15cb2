using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Controls;

/// <summary>Saves the player's steering control for touch screens.</summary>
[Singleton]
public sealed class VehicleGlobalControlManager : Component, IVehicleGlobalControlManager
{
    private const string PreferenceKey = "VehicleControlType";

    private readonly EventController<VehicleControlChangeEvent, VehicleControlEventParameters> eventController = new();

    [Inject] private IPreferenceManager preferenceManager = null!;

    EventController<VehicleControlChangeEvent, VehicleControlEventParameters>
        IEventController<VehicleControlChangeEvent, VehicleControlEventParameters>.Events => eventController;

    public UIVehicleControlType GetCurrentControlType() => preferenceManager.LoadValue(PreferenceKey, UIVehicleControlType.Buttons);

    public void SetVehicleControlType(UIVehicleControlType type)
    {
        preferenceManager.SaveValue(PreferenceKey, type);
        eventController.RaiseEvent<VehicleControlChangeEvent>(new(type));
    }
}
