/*
 * Holds a camera's place and turn in one mutable object, which CameraManager keeps for good and
 * overwrites on each move.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Camera;

/// <summary>Position and rotation of a camera.</summary>
public sealed class CameraPosture(Vector3 position, Quaternion rotation)
{
    public CameraPosture(CameraPosture other) : this(other.Position, other.Rotation) { }

    public Vector3 Position { get; set; } = position;
    public Quaternion Rotation { get; set; } = rotation;

    public void Set(Vector3 position, Quaternion rotation) => (Position, Rotation) = (position, rotation);

    /// <summary>
    /// Copies both values, so later changes to the other posture don't reach this one.
    /// </summary>
    public void Set(CameraPosture other) => Set(other.Position, other.Rotation);
}
