using System.Numerics;

namespace Halyard.Engine.Input;

/// <summary>A finger on the screen, in pixels from the upper left corner.</summary>
public readonly record struct Touch(long Finger, Vector2 Position, Vector2 Moved);
