using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Controls;

public interface IVehicleGlobalControlManager : IBean
{
    UIVehicleControlType GetCurrentControlType();

    void SetVehicleControlType(UIVehicleControlType type);
}
