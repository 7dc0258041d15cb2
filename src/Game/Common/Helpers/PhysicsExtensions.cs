using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Common.Helpers;

public static class PhysicsExtensions
{
    /// <summary>A capsule in world space: the centres of its round ends, its centre and its radius, all scaled.</summary>
    public static (Vector3 Point0, Vector3 Point1, Vector3 Center, float Radius) ToWorldSpaceCapsule(this CapsuleCollider capsule, float scale = 1)
    {
        var center = capsule.Transform.ToWorld(capsule.Centre);
        float radius = capsule.Radius * scale;
        var axis = capsule.Direction switch
        {
            CapsuleDirection.X => capsule.Transform.Right,
            CapsuleDirection.Y => capsule.Transform.Up,
            _ => capsule.Transform.Forward,
        };
        // A capsule that is shorter than its ends is a ball.
        var reach = axis * MathF.Max(capsule.Height * scale / 2 - radius, 0);
        return (center + reach, center - reach, center, radius);
    }

    /// <summary>
    /// The velocity of a body along a surface that it ran into: doubled, so that it gets away from the wall, or limited to its old speed.
    /// </summary>
    public static Vector3 GetSlidingVelocity(this Body body, in Hit hit, bool clampByOldVelocity)
    {
        var sliding = 2 * body.Velocity.Along(hit.Normal);
        return clampByOldVelocity ? sliding.ClampLength(body.Velocity.Length()) : sliding;
    }
}
