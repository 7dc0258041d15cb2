namespace Halyard.Engine.Interface;

/// <summary>What somebody wants to hear of a pointer; the rest goes on to the things above it.</summary>
[Flags]
public enum PointerUse { None = 0, Press = 1, Drag = 2, Wheel = 4 }
