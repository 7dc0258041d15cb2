using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>A body's transforms before and after the last step that moved it, for interpolation.</summary>
internal sealed class BodyTrack
{
    private Vector3 positionBefore;
    private Quaternion rotationBefore = Quaternion.Identity;
    private long movedAt = -1;
    private long shownAt = -1;
    private Matrix4x4 correction = Matrix4x4.Identity;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    /// <summary>Movement of the last step in metres.</summary>
    public Vector3 Way => Position - positionBefore;

    /// <summary>Position at the end of the step before this one, or after a teleport since then.</summary>
    public Vector3 PositionBefore(long step) => movedAt == step ? positionBefore : Position;

    public bool HasMovedIn(long step) => movedAt == step;

    public bool IsAt(Vector3 position, Quaternion rotation) => position == Position && rotation == Rotation;

    /// <summary>Moves from the position before the step, also if the step has several reasons to move the body.</summary>
    public void Go(Vector3 position, Quaternion rotation, long step)
    {
        if (movedAt != step)
        {
            movedAt = step;
            (positionBefore, rotationBefore) = (Position, Rotation);
        }
        (Position, Rotation) = (position, rotation);
    }

    /// <summary>Teleports without interpolation.</summary>
    public void Jump(Vector3 position, Quaternion rotation)
    {
        (Position, Rotation) = (position, rotation);
        movedAt = -1;
    }

    /// <summary>The matrix from the true to the interpolated transform.</summary>
    public Matrix4x4 Correction(PhysicsSpace physics)
    {
        if (shownAt == physics.Showings) return correction;
        shownAt = physics.Showings;
        var turn = Quaternion.Normalize(Quaternion.Slerp(rotationBefore, Rotation, physics.ShownShare) * Quaternion.Conjugate(Rotation));
        correction = Matrix4x4.CreateFromQuaternion(turn);
        correction.Translation = Vector3.Lerp(positionBefore, Position, physics.ShownShare) - Vector3.Transform(Position, turn);
        return correction;
    }
}
