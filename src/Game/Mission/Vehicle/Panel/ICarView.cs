using Halyard.Game.Content;
using Halyard.Game.Global.Controls;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>The control panel of everything that is steered like a car.</summary>
public interface ICarView : IVehicleView
{
    void SetControlType(UIVehicleControlType type);

    /// <summary>Shows the controls that this vehicle has.</summary>
    void SetVehicleControlPanel(VehicleInfo info);

    /// <summary>Shows the station that plays, or that none does.</summary>
    void TuneRadio();

    void NextStation();
}
