/*
 * Tells LightManager whether the menu light burns: only Menu enables it.
 */
namespace Halyard.Game.Global.Light;

public enum LightType { None = 0, Menu = 1, Location = 2 }
