using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Controls;

/// <summary>The player chose another way to steer on a touch screen.</summary>
public abstract class VehicleControllChangeEvent : BaseEvent;

public readonly record struct VehicleControllEventParametrs(UIVehicleControlType NewType);

public interface IVehicleGlobalControlManager : IBean, IEventController<VehicleControllChangeEvent, VehicleControllEventParametrs>
{
    UIVehicleControlType GetCurrentControlType();

    void SetVehicleControlType(UIVehicleControlType type);
}
