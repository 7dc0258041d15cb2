/*
 * Builds the meshes the physics tests collide with: a closed box and square land centred on the
 * origin, whose height comes from a function. Triangles are wound so that their normals point
 * outward or up.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

internal static class Meshes
{
    public static SolidMesh Box(Vector3 centre, Vector3 size)
    {
        var corners = new Vector3[8];
        // The bits of the index choose the side on x, y and z: corner 6 has bits 2 and 4, so it is
        // at (-1, 1, 1) times half the size. The list of triangles relies on this numbering.
        for (int i = 0; i < 8; i++) corners[i] = centre + size / 2 * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
        return new(corners,
        [
            2, 6, 7, 2, 7, 3, 0, 1, 5, 0, 5, 4, 0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5,
        ]);
    }

    public static SolidMesh Flat(float size, int cells) => Land(size, cells, (_, _) => 0);

    /// <summary>A square of land with gentle hills.</summary>
    public static SolidMesh Land(float size, int cells) => Land(size, cells, (east, north) => MathF.Sin(east * 0.2f) + MathF.Cos(north * 0.15f));

    private static SolidMesh Land(float size, int cells, Func<float, float, float> height)
    {
        var corners = new Vector3[(cells + 1) * (cells + 1)];
        var indices = new List<int>();
        for (int z = 0; z <= cells; z++)
        for (int x = 0; x <= cells; x++)
        {
            float east = size * x / cells - size / 2, north = size * z / cells - size / 2;
            int corner = z * (cells + 1) + x;
            corners[corner] = new(east, height(east, north), north);
            // The last row and column have corners but begin no cell.
            if (x < cells && z < cells)
                indices.AddRange([corner, corner + cells + 1, corner + cells + 2, corner, corner + cells + 2, corner + 1]);
        }
        return new(corners, [.. indices]);
    }
}
