using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Shapes;

/// <summary>Generous containment tests, axis by axis. Zones are authored for them, so they stay as they are.</summary>
public static class TopologyExtension
{
    /// <summary>Whether a point lies in the cube around the sphere.</summary>
    public static bool ContainsWorldPoint(this ISphere sphere, Transform transform, Vector3 value)
        => IsNear(transform.ToLocal(value), sphere.Center, new(sphere.Radius));

    /// <summary>Whether a point lies within the whole size, not half of it, on each side of the centre.</summary>
    public static bool ContainsWorldPoint(this IBox box, Transform transform, Vector3 value)
        => IsNear(transform.ToLocal(value), box.Center, box.Size);

    private static bool IsNear(Vector3 point, Vector3 center, Vector3 reach)
    {
        var way = Vector3.Abs(point - center);
        reach = Vector3.Abs(reach);
        return way.X < reach.X && way.Y < reach.Y && way.Z < reach.Z;
    }
}
