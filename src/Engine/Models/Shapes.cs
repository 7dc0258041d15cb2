using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>Plain forms for which nobody needs to model anything.</summary>
public static class Shapes
{
    /// <summary>A box whose sides each show the whole picture of the material.</summary>
    public static Model Box(string name, Box box, Material material)
    {
        var mesh = MakeBox(name, box);
        return new()
        {
            Name = name,
            Nodes = [new(name, -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
            Parts = [new(name, 0, [mesh])],
            Materials = [material],
            Bounds = box,
        };
    }

    private static Mesh MakeBox(string name, Box box)
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var texcoords = new List<Vector2>();
        var indices = new List<int>();
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            int first = positions.Count;
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
            {
                positions.Add(box.Centre + (normal + side * (corner.X * 2 - 1) + up * (corner.Y * 2 - 1)) * box.Size / 2);
                normals.Add(normal);
                texcoords.Add(corner);
            }
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new()
        {
            Name = name,
            Positions = [.. positions],
            Normals = [.. normals],
            Texcoords = [.. texcoords],
            Indices = [.. indices],
            Parts = [new(0, indices.Count, 0)],
            Bounds = box,
        };
    }
}
