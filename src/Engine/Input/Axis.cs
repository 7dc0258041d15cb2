namespace Halyard.Engine.Input;

/// <summary>Analogue axes of a gamepad, from -1 to 1: right and up are positive. Triggers go from 0 to 1.</summary>
public enum Axis : byte { PadLeftX, PadLeftY, PadRightX, PadRightY, PadLeftTrigger, PadRightTrigger }
