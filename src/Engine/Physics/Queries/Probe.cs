using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Physics;

/// <summary>A query shape for sweeps and overlaps.</summary>
public readonly record struct Probe
{
    internal enum Kinds { Sphere, Capsule, Box }

    internal Kinds Kind { get; private init; }
    internal Vector3 Centre { get; private init; }
    internal Quaternion Rotation { get; private init; }

    /// <summary>Half extents of a box; radius and half the length between the round ends of the others.</summary>
    internal Vector3 Half { get; private init; }

    /// <summary>Whether the shape has a size and a finite position; else it finds nothing.</summary>
    internal bool IsSound => Half.X > 0 && (Kind == Kinds.Capsule || (Half.Y > 0 && Half.Z > 0)) && Centre.IsFinite() && Half.IsFinite();

    public static Probe Sphere(Vector3 centre, float radius)
        => new() { Kind = Kinds.Sphere, Centre = centre, Rotation = Quaternion.Identity, Half = new(radius) };

    /// <summary>A capsule between the centres of its round ends.</summary>
    public static Probe Capsule(Vector3 from, Vector3 to, float radius) => new()
    {
        Kind = Kinds.Capsule,
        Centre = (from + to) / 2,
        Rotation = Rotations.Between(Vector3.UnitY, to - from),
        Half = new(radius, Vector3.Distance(from, to) / 2, radius),
    };

    public static Probe Box(Vector3 centre, Vector3 size, Quaternion rotation)
        => new() { Kind = Kinds.Box, Centre = centre, Rotation = rotation, Half = size / 2 };
}
