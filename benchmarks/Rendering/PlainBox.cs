/*
 * Builds a unit cube face by face, to be scaled by whoever places it. Each face has four corners
 * of its own, 24 in all, because a shared corner could hold only one normal and the edges would
 * not be sharp.
 */
using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Benchmarks.Rendering;

/// <summary>A box of one metre around its own middle.</summary>
internal static class PlainBox
{
    public static Mesh Make()
    {
        var (positions, normals, indices) = (new List<Vector3>(), new List<Vector3>(), new List<int>());
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Shifting the components round gives a direction at right angles to an axis. Side
            // cross up then equals the normal, so the triangles run counter-clockwise seen from
            // outside, on negative faces too.
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            int first = positions.Count;
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)])
            {
                positions.Add((normal + side * corner.X + up * corner.Y) / 2);
                normals.Add(normal);
            }
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new()
        {
            Name = "Box",
            Positions = [.. positions],
            Normals = [.. normals],
            Texcoords = new Vector2[positions.Count],
            Indices = [.. indices],
            Parts = [new(0, indices.Count, 0)],
            Bounds = new(new(-0.5f), new(0.5f)),
        };
    }
}
