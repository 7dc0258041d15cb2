/*
 * Tells whether a zone's Radius or its Size and Rotation apply.
 */
namespace Halyard.Game.Global.Effects.Kinds;

public enum VoidZonePlacementType { Round = 0, Box = 1 }
