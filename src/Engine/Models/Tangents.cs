using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Models;

/// <summary>Computes vertex tangents for normal mapping.</summary>
public static class Tangents
{
    /// <summary>
    /// Tangents of a mesh along the texture's first axis; w is 1 or -1, so that <c>cross(normal, tangent) * w</c> is the second one.
    /// </summary>
    public static Vector4[] Of(Mesh mesh)
    {
        var rights = new Vector3[mesh.Positions.Length];
        var ups = new Vector3[mesh.Positions.Length];
        for (int i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            int a = mesh.Indices[i], b = mesh.Indices[i + 1], c = mesh.Indices[i + 2];
            Vector3 sideB = mesh.Positions[b] - mesh.Positions[a], sideC = mesh.Positions[c] - mesh.Positions[a];
            Vector2 pictureB = mesh.Texcoords[b] - mesh.Texcoords[a], pictureC = mesh.Texcoords[c] - mesh.Texcoords[a];
            float area = pictureB.X * pictureC.Y - pictureC.X * pictureB.Y;
            if (area == 0) continue;
            // The sign alone matters: large triangles count for more.
            float sign = MathF.Sign(area);
            var right = (sideB * pictureC.Y - sideC * pictureB.Y) * sign;
            var up = (sideB * pictureC.X - sideC * pictureB.X) * sign;
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c])
            {
                rights[corner] += right;
                ups[corner] += up;
            }
        }

        var tangents = new Vector4[rights.Length];
        for (int i = 0; i < tangents.Length; i++)
        {
            var normal = mesh.Normals[i];
            var right = rights[i].Along(normal).Unit();
            if (right == Vector3.Zero) right = Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX).Unit();
            float side = Vector3.Dot(Vector3.Cross(normal, right), ups[i]) < 0 ? -1 : 1;
            tangents[i] = new(right, side);
        }
        return tangents;
    }
}
