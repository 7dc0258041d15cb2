using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>A place on the way of a part, in the model's space. <paramref name="Share"/> is 0 where the way begins and would be 1 on the robot.</summary>
public readonly record struct PartStop(float Share, Vector3 Position, Quaternion Rotation, float Size);

/// <summary>
/// The path of one part of a robot from its place on the vehicle to its node. <paramref name="Leaves"/> and <paramref name="Lands"/> are shares of
/// the whole change, which takes 0 to 1 from the vehicle to the robot.
/// </summary>
public sealed record PartWay(int Node, float Leaves, float Lands, PartStop[] Stops);
