/*
 * Selects how a ParachuteSupportInfo is controlled; a record that sets nothing has None.
 */
namespace Halyard.Game.Content;

public enum ParachuteControlType { None = 0, Infantry = 10, Controllable = 20, Glider = 30 }
