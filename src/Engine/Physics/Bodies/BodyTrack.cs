using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>Where a body is, and where it was before the step that last moved it. What is drawn lies between the two.</summary>
internal sealed class BodyTrack
{
    private Vector3 positionBefore;
    private Quaternion rotationBefore = Quaternion.Identity;
    private long movedAt = -1;
    private long shownAt = -1;
    private Matrix4x4 correction = Matrix4x4.Identity;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    /// <summary>Metres of the last step.</summary>
    public Vector3 Way => Position - positionBefore;

    public bool HasMovedIn(long step) => movedAt == step;

    public bool IsAt(Vector3 position, Quaternion rotation) => position == Position && rotation == Rotation;

    /// <summary>Goes on from the place before the step, also if the step has several reasons to move the body.</summary>
    public void Go(Vector3 position, Quaternion rotation, long step)
    {
        if (movedAt != step)
        {
            movedAt = step;
            (positionBefore, rotationBefore) = (Position, Rotation);
        }
        (Position, Rotation) = (position, rotation);
    }

    /// <summary>Is there at once, without having been anywhere between.</summary>
    public void Jump(Vector3 position, Quaternion rotation)
    {
        (Position, Rotation) = (position, rotation);
        movedAt = -1;
    }

    /// <summary>Brings the true place to the shown one.</summary>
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
