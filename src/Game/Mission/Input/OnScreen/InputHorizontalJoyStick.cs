using System.Numerics;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>A stick that only goes left and right: for a wheel. Leave its other command at none.</summary>
public sealed class InputHorizontalJoyStick : InputJoyStick
{
    protected override Vector2 Limit(Vector2 way) => new(Math.Clamp(way.X, -MovementRange, MovementRange), 0);
}
