using System.Numerics;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>A horizontal on-screen stick, for steering. Leave its other channel at none.</summary>
public sealed class InputHorizontalJoyStick : InputJoyStick
{
    protected override Vector2 Limit(Vector2 way) => new(Math.Clamp(way.X, -MovementRange, MovementRange), 0);
}
