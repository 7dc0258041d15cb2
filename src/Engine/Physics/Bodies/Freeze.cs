namespace Halyard.Engine.Physics;

/// <summary>Ways in which a body can't move, along and about the world's axes.</summary>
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
