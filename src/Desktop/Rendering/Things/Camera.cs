using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Position and projection of a view. Width and height are half the view at a distance of one metre; for an orthographic one, in metres.
/// </summary>
internal readonly record struct Camera(
    Vector3 Place, Vector3 Forward, Vector3 Right, Vector3 Up, float Width, float Height, float Near, float Far, bool IsFlat = false)
{
    public static Camera Of(Eye eye, float aspect)
    {
        var transform = eye.Transform;
        var matrix = transform.ShownMatrix;
        var forward = Vector3.Normalize(new Vector3(matrix.M31, matrix.M32, matrix.M33));
        var right = Vector3.Normalize(new Vector3(matrix.M11, matrix.M12, matrix.M13));
        float height = eye.HalfView.Y;
        return new(matrix.Translation, forward, right, Vector3.Cross(forward, right), height * aspect, height, eye.Near, eye.Far, eye.FlatHeight > 0);
    }

    /// <summary>A camera for a face of a cube map. OpenGL's axes are mirrored against the game's, so front and back faces change places.</summary>
    public static Camera CubeFace(Vector3 place, int face, float near, float far)
    {
        Vector3 x = Vector3.UnitX, y = Vector3.UnitY, z = Vector3.UnitZ;
        var (ahead, right, up) = face switch
        {
            0 => (x, -z, -y),
            1 => (-x, z, -y),
            2 => (y, x, z),
            3 => (-y, x, -z),
            4 => (z, x, -y),
            _ => (-z, -x, -y),
        };
        return new(place, ahead, right, up, 1, 1, near, far);
    }

    /// <summary>The view-projection matrix with OpenGL's depth of -1 to 1, shifted by a fraction of the view.</summary>
    public Matrix4x4 Matrix(Vector2 shift = default)
    {
        var view = new Matrix4x4(
            Right.X, Up.X, Forward.X, 0,
            Right.Y, Up.Y, Forward.Y, 0,
            Right.Z, Up.Z, Forward.Z, 0,
            -Vector3.Dot(Place, Right), -Vector3.Dot(Place, Up), -Vector3.Dot(Place, Forward), 1);
        float deep = Far - Near;
        var lens = IsFlat
            ? new Matrix4x4(1 / Width, 0, 0, 0, 0, 1 / Height, 0, 0, 0, 0, 2 / deep, 0, shift.X, shift.Y, -(Far + Near) / deep, 1)
            : new Matrix4x4(1 / Width, 0, 0, 0, 0, 1 / Height, 0, 0, shift.X, shift.Y, (Far + Near) / deep, 1, 0, 0, -2 * Far * Near / deep, 0);
        return view * lens;
    }
}
