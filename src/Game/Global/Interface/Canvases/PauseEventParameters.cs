/*
 * Carries no data, since the type of the pause event tells everything.
 */
namespace Halyard.Game.Global.Interface.Canvases;

public readonly record struct PauseEventParameters;
