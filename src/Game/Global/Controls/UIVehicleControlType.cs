using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Controls;

/// <summary>Steering controls of vehicles on a touch screen.</summary>
[SavedAs("vehicle-controls")]
public enum UIVehicleControlType { Joystick = 0, Buttons = 1, Pad = 2 }
