using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>What is shown where something is missing: nobody can overlook it, and the game goes on.</summary>
internal static class StandIns
{
    private const int Squares = 8;

    public static Image Picture { get; } = MakePicture();

    /// <summary>A chequered box of one metre that stands on the ground.</summary>
    public static Model Model(string name)
    {
        var material = new Material { Name = "Missing", ColourImage = Picture };
        var mesh = MakeBox();
        return new()
        {
            Name = name,
            Nodes = [new("Missing", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
            Parts = [new("Missing", 0, [mesh])],
            Materials = [material],
            Bounds = mesh.Bounds,
        };
    }

    private static Image MakePicture()
    {
        var pixels = new byte[Squares * Squares * 4];
        for (int i = 0; i < Squares * Squares; i++)
        {
            bool isBright = (i / Squares + i % Squares) % 2 == 0;
            ReadOnlySpan<byte> colour = isBright ? [255, 0, 220, 255] : [20, 0, 20, 255];
            colour.CopyTo(pixels.AsSpan(i * 4));
        }
        return new() { Name = "Missing", Width = Squares, Height = Squares, Pixels = pixels, IsSmooth = false };
    }

    private static Mesh MakeBox()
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
                positions.Add((normal + side * (corner.X * 2 - 1) + up * (corner.Y * 2 - 1)) / 2 + new Vector3(0, 0.5f, 0));
                normals.Add(normal);
                texcoords.Add(corner);
            }
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new()
        {
            Name = "Missing",
            Positions = [.. positions],
            Normals = [.. normals],
            Texcoords = [.. texcoords],
            Indices = [.. indices],
            Parts = [new(0, indices.Count, 0)],
            Bounds = new(new(-0.5f, 0, -0.5f), new(0.5f, 1, 0.5f)),
        };
    }
}
