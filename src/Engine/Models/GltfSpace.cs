using System.Numerics;
using SharpGLTF.Transforms;

namespace Halyard.Engine.Models;

/// <summary>
/// Converts glTF data into our left-handed space. There a figure looks along z with x to its left; negating x makes x its right. That mirrors
/// triangles too, so their winding order is reversed.
/// </summary>
internal static class GltfSpace
{
    public static Vector3 Convert(Vector3 v) => v with { X = -v.X };

    public static Quaternion Convert(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    public static Matrix4x4 Convert(Matrix4x4 m)
    {
        (m.M12, m.M13, m.M21, m.M31, m.M41) = (-m.M12, -m.M13, -m.M21, -m.M31, -m.M41);
        return m;
    }

    public static ModelNode Convert(string name, int parent, AffineTransform place)
    {
        place = place.GetDecomposed();
        return new(name, parent, Convert(place.Translation), Quaternion.Normalize(Convert(place.Rotation)), place.Scale);
    }
}
