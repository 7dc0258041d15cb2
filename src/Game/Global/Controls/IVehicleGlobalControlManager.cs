using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Controls;

/// <summary>Raised when the player chooses another steering control for touch screens.</summary>
public abstract class VehicleControlChangeEvent : BaseEvent;

public readonly record struct VehicleControlEventParameters(UIVehicleControlType NewType);

public interface IVehicleGlobalControlManager : IBean, IEventController<VehicleControlChangeEvent, VehicleControlEventParameters>
{
    UIVehicleControlType GetCurrentControlType();

    void SetVehicleControlType(UIVehicleControlType type);
}
