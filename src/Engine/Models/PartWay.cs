using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>A keyframe of a part's path in model space. <paramref name="Share"/> is 0 at the start and would be 1 on the robot.</summary>
public readonly record struct PartStop(float Share, Vector3 Position, Quaternion Rotation, float Size);

/// <summary>
/// The path of one part of a robot from its place on the vehicle to its node. <paramref name="Leaves"/> and <paramref name="Lands"/> are fractions of
/// the whole transformation.
/// </summary>
public sealed record PartWay(int Node, float Leaves, float Lands, PartStop[] Stops);
