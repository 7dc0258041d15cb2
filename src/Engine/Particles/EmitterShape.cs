using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

public enum ShapeKind { Cone, Sphere, Box, Ring }

/// <summary>The volume in which particles start and the direction in which they fly, in the emitter's local space.</summary>
/// <param name="Kind">A cone opens ahead, a ring flat outward, a sphere to all sides; a box sends everything ahead.</param>
/// <param name="Radius">Metres of a cone's foot, a ring or a sphere.</param>
/// <param name="Angle">Degrees from the middle of a cone to its side, or by which a ring points up.</param>
/// <param name="Size">Metres of a box.</param>
/// <param name="Ahead">Metres from the object to the shape.</param>
public readonly record struct EmitterShape(ShapeKind Kind, float Radius = 0, float Angle = 0, Vector3 Size = default, float Ahead = 0)
{
    public (Vector3 Place, Vector3 Way) Draw(RandomSource random)
    {
        var (place, way) = DrawAtOrigin(random);
        return (place + Vector3.UnitZ * Ahead, way);
    }

    private (Vector3 Place, Vector3 Way) DrawAtOrigin(RandomSource random)
    {
        switch (Kind)
        {
            case ShapeKind.Sphere:
                var way = random.OnSphere();
                return (way * Radius * MathF.Cbrt(random.Next()), way);
            case ShapeKind.Box:
                return (new Vector3(random.Next() - 0.5f, random.Next() - 0.5f, random.Next() - 0.5f) * Size, Vector3.UnitZ);
            case ShapeKind.Ring:
                var (sin, cos) = MathF.SinCos(random.Next() * MathF.Tau);
                var (up, flat) = MathF.SinCos(Angle * MathF.PI / 180);
                var outward = new Vector3(sin, cos, 0);
                return (outward * Radius, outward * flat + Vector3.UnitZ * up);
            default:
                var disc = random.InDisc();
                float slope = MathF.Tan(Math.Min(Angle, 89) * MathF.PI / 180);
                return (new(disc * Radius, 0), Vector3.Normalize(new(disc * slope, 1)));
        }
    }
}
