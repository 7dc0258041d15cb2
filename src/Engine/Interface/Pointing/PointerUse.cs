namespace Halyard.Engine.Interface;

/// <summary>The pointer events that a target handles; the others go on to its ancestors.</summary>
[Flags]
public enum PointerUse { None = 0, Press = 1, Drag = 2, Wheel = 4 }
