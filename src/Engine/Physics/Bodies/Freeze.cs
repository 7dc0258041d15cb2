namespace Halyard.Engine.Physics;

/// <summary>Flags for the axes along and about which a body can't move, in world space.</summary>
[Flags]
public enum Freeze
{
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    Position = PositionX | PositionY | PositionZ,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
    Rotation = RotationX | RotationY | RotationZ,
    Everything = Position | Rotation,
}
