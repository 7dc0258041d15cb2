using System.Numerics;
using SharpGLTF.Transforms;

namespace Halyard.Engine.Models;

/// <summary>
/// Brings what glTF files say into our left-handed space. There a figure looks along z with x to its left; turning the sign of x
/// makes x its right. A mirrored triangle also shows its back, so the order of its corners turns round.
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
