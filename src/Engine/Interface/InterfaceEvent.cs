using System.Numerics;

namespace Halyard.Engine.Interface;

internal enum InterfaceEventKind { Move, Press, Release, Wheel, KeyDown, KeyUp, Text, Cancel }

/// <summary>News from a device that waits for the next frame.</summary>
internal readonly record struct InterfaceEvent(InterfaceEventKind Kind, int Pointer = 0, Vector2 At = default, InterfaceKey Key = default, string Text = "");
