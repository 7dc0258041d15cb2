/*
 * Builds boxes, spheres and convex solids in code and wraps each mesh in a model with one node and
 * one material. Sphere only works out its faces and hands them to Convex, which cuts them into
 * triangles; boxes take their own way through MakeBox, which spreads texture coordinates over each
 * side. Both ways end in ModelOf. Corners are repeated wherever normals differ, so edges stay
 * sharp.
 */
using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>Creates primitive meshes.</summary>
public static class Shapes
{
    /// <summary>A box whose sides each show the whole texture.</summary>
    public static Model Box(string name, Box box, Material material) => ModelOf(MakeBox(name, box), material);

    /// <summary>A faceted sphere about the origin.</summary>
    public static Model Sphere(string name, float radius, Material material)
    {
        const int Sides = 16;
        // Eight rows of sixteen faces: i = 17 is row 1, side 1.
        return Convex(name, Enumerable.Range(0, Sides * Sides / 2).Select(i => Face(i / Sides, i % Sides)), material);

        // At a pole two corners are one.
        Vector3[] Face(int row, int side)
            => [.. ((Vector3[])[At(row, side), At(row, side + 1), At(row + 1, side + 1), At(row + 1, side)]).Distinct()];

        Vector3 At(int row, int side)
        {
            // Rows cover half a turn, from the top pole at row 0 to the bottom at row 8. SinCosPi
            // gives exactly 0 there, so the corners at a pole are equal and Distinct can merge
            // them.
            var ((across, up), (x, z)) = (float.SinCosPi(2f * row / Sides), float.SinCosPi(2f * side / Sides));
            return new Vector3(x * across, up, z * across) * radius;
        }
    }

    /// <summary>A convex solid around the origin with sharp edges. The corners of a face may go round either way.</summary>
    public static Model Convex(string name, IEnumerable<Vector3[]> faces, Material material)
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        foreach (var face in faces)
        {
            // A fan around the first corner: four corners give two triangles, fewer than three
            // give none.
            for (int i = 2; i < face.Length; i++)
            {
                // Three corners in a line have no normal and would give NaN.
                var normal = Vector3.Normalize(Vector3.Cross(face[i - 1] - face[0], face[i] - face[0]));
                // The origin lies inside, so an outward normal points the same way as any corner
                // of its face.
                bool looksOut = Vector3.Dot(normal, face[0]) > 0;
                // Swapping two corners turns the winding to match the outward normal.
                positions.AddRange([face[0], face[looksOut ? i - 1 : i], face[looksOut ? i : i - 1]]);
                normals.AddRange(Enumerable.Repeat(looksOut ? normal : -normal, 3));
            }
        }
        var mesh = new Mesh
        {
            Name = name,
            Positions = [.. positions],
            Normals = [.. normals],
            Texcoords = new Vector2[positions.Count],
            Indices = [.. Enumerable.Range(0, positions.Count)],
            Parts = [new(0, positions.Count, 0)],
            Bounds = Engine.Box.Around([.. positions]),
        };
        return ModelOf(mesh, material);
    }

    /// <summary>
    /// The node neither moves, turns nor scales the mesh, so the mesh's bounds also hold for the
    /// model.
    /// </summary>
    private static Model ModelOf(Mesh mesh, Material material) => new()
    {
        Name = mesh.Name,
        Nodes = [new(mesh.Name, -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
        Parts = [new(mesh.Name, 0, [mesh])],
        Materials = [material],
        Bounds = mesh.Bounds,
    };

    private static Mesh MakeBox(string name, Box box)
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var texcoords = new List<Vector2>();
        var indices = new List<int>();
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Rotating the components gives a perpendicular axis: Z gives side Y and up -X.
            var side = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, side);
            int first = positions.Count;
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
            {
                // Maps 0 and 1 to -1 and 1, then scales by half the size.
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
