using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Controls;

/// <summary>The player chose another way to steer on a touch screen.</summary>
public abstract class VehicleControlChangeEvent : BaseEvent;

public readonly record struct VehicleControlEventParameters(UIVehicleControlType NewType);

public interface IVehicleGlobalControlManager : IBean, IEventController<VehicleControlChangeEvent, VehicleControlEventParameters>
{
    UIVehicleControlType GetCurrentControlType();

    void SetVehicleControlType(UIVehicleControlType type);
}
