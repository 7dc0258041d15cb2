using System.Numerics;

namespace Halyard.Engine.Maths;

/// <summary>Quaternion helpers for a left-handed space: a positive angle about y turns right, about x looks down.</summary>
public static class Rotations
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>The rotation of Euler angles in degrees, applied about z first, then x, then y.</summary>
    public static Quaternion Euler(Vector3 degrees)
        => Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion Euler(float x, float y, float z) => Euler(new(x, y, z));

    public static Quaternion Yaw(float degrees) => About(Vector3.UnitY, degrees);

    public static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis.Unit(), degrees * ToRadians);

    /// <summary>Euler angles of 0 to 360 degrees that <see cref="Euler(Vector3)"/> turns back into the same rotation.</summary>
    public static Vector3 ToEuler(this Quaternion q)
    {
        float sinX = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x, y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Straight up or down: heading and roll turn about the same axis, so all of it is called heading.
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new(Positive(x), Positive(y), Positive(z));
    }

    /// <summary>The rotation that looks along a direction, with the top toward <paramref name="up"/>. The identity for a zero direction.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        forward = forward.Unit();
        if (forward == Vector3.Zero) return Quaternion.Identity;
        var right = Vector3.Cross(up, forward).Unit();
        if (right == Vector3.Zero) right = Vector3.Cross(MathF.Abs(forward.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ, forward).Unit();
        var top = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0,
            top.X, top.Y, top.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>The shortest rotation from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (from.Unit(), to.Unit());
        if (from == Vector3.Zero || to == Vector3.Zero) return Quaternion.Identity;
        float cosine = Vector3.Dot(from, to);
        if (cosine < -0.99999f) return About(Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY), 180);
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + cosine));
    }

    /// <summary>The angle between two rotations, 0 to 180 degrees.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        float cosine = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return cosine > 0.9999999f ? 0 : 2 * MathF.Acos(cosine) / ToRadians;
    }

    public static Quaternion Toward(Quaternion from, Quaternion to, float mostDegrees)
    {
        float angle = Angle(from, to);
        return angle <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / angle);
    }

    /// <summary>A transform matrix for row vectors: scale, then rotation, then translation.</summary>
    public static Matrix4x4 Compose(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        return new(
            matrix.M11 * scale.X, matrix.M12 * scale.X, matrix.M13 * scale.X, 0,
            matrix.M21 * scale.Y, matrix.M22 * scale.Y, matrix.M23 * scale.Y, 0,
            matrix.M31 * scale.Z, matrix.M32 * scale.Z, matrix.M33 * scale.Z, 0,
            position.X, position.Y, position.Z, 1);
    }

    private static float Positive(float radians)
    {
        float degrees = radians / ToRadians;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
