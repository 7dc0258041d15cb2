using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>Builds the model of a solid particle: a prism along z, which is a tube with many sides and a lump of rubble when it is crooked.</summary>
internal static class PieceShape
{
    private const int FewestSides = 3, MostSides = 12;

    /// <summary>Reads "sides", "size": [x, y, z] as fractions of the particle's size, "crooked" from 0 to 1, "roughness" and "metal".</summary>
    public static Model Read(DataValue data)
    {
        int sides = Math.Clamp((int)data.Get("sides").Number(), FewestSides, MostSides);
        var size = data.Find("size")?.Items is [var x, var y, var z] ? new Vector3(x.Number(), y.Number(), z.Number()) : Vector3.One;
        float crooked = data.Number("crooked", 0);
        var random = new RandomSource(sides);
        Vector3[] back = Ring(-0.5f), front = Ring(0.5f);
        List<Vector3[]> faces = [back, front];
        for (int i = 0; i < sides; i++) faces.Add([back[i], back[(i + 1) % sides], front[(i + 1) % sides], front[i]]);
        return Shapes.Convex("Piece", faces, new() { Name = "Piece", Roughness = data.Number("roughness", 0.9f), Metal = data.Number("metal", 0) });

        Vector3[] Ring(float along) => [.. Enumerable.Range(0, sides).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
            return (new Vector3(sin / 2, cos / 2, along) + random.InSphere() * (crooked * 0.3f)) * size;
        })];
    }
}
