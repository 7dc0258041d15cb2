/*
 * Captures a body's drawn place, size and rotation once, then converts points and directions
 * between world and model space with them.
 */
using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Animation;

/// <summary>Interpolated transform of an upright body, as it is drawn.</summary>
internal readonly struct ShownBody
{
    private readonly Quaternion turn;

    public ShownBody(Transform transform)
    {
        var matrix = transform.ShownMatrix;
        Place = matrix.Translation;
        // Height alone sets the size; the lower bound keeps the divisions by it finite.
        Size = MathF.Max(transform.Scale.Y, 0.001f);
        // The matrix holds scale too, which must be divided out before a quaternion can be read
        // from it.
        turn = transform.Carrier is { IsMoving: true } ? Quaternion.CreateFromRotationMatrix(Matrix4x4.CreateScale(1 / Size) * matrix) : transform.Rotation;
    }

    public Vector3 Place { get; }

    public float Size { get; }

    public Vector3 Ahead => Vector3.Transform(Vector3.UnitZ, turn);

    public Vector3 ToWorld(Vector3 place) => Place + Vector3.Transform(place * Size, turn);

    public Vector3 ToModel(Vector3 place) => Vector3.Transform(place - Place, Quaternion.Conjugate(turn)) / Size;

    /// <summary>
    /// Leaves out place and size, so a direction keeps its length.
    /// </summary>
    public Vector3 DirectionToModel(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(turn));
}
