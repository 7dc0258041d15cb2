using System.Numerics;

namespace Halyard.Engine.Maths;

public static class Numbers
{
    public static bool Approximately(float a, float b)
        => MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    public static float Lerp(float a, float b, float share) => a + (b - a) * Math.Clamp(share, 0, 1);

    public static Vector3 Lerp(Vector3 a, Vector3 b, float share) => Vector3.Lerp(a, b, Math.Clamp(share, 0, 1));

    public static Quaternion Slerp(Quaternion a, Quaternion b, float share) => Quaternion.Slerp(a, b, Math.Clamp(share, 0, 1));

    /// <summary>The position of a value between two others, from 0 to 1.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Math.Clamp((value - a) / (b - a), 0, 1);

    public static float Toward(float from, float to, float most)
        => MathF.Abs(to - from) <= most ? to : from + MathF.CopySign(most, to - from);

    /// <summary>The shortest angle from one heading to another, -180 to 180 degrees.</summary>
    public static float TurnBetween(float from, float to)
    {
        float turn = (to - from) % 360;
        return turn > 180 ? turn - 360 : turn <= -180 ? turn + 360 : turn;
    }

    public static float SmoothStep(float from, float to, float share)
    {
        float t = Math.Clamp(share, 0, 1);
        return from + (to - from) * t * t * (3 - 2 * t);
    }

    /// <summary>Packs four values from 0 to 1 into a byte each, the first one lowest.</summary>
    public static uint PackShares(Vector4 shares)
    {
        static uint Part(float value) => (uint)MathF.Round(Math.Clamp(value, 0, 1) * 255);
        return Part(shares.X) | Part(shares.Y) << 8 | Part(shares.Z) << 16 | Part(shares.W) << 24;
    }

    /// <summary>The values of <see cref="PackShares"/>.</summary>
    public static Vector4 UnpackShares(uint packed) => new Vector4(packed & 255, packed >> 8 & 255, packed >> 16 & 255, packed >> 24) / 255;

    /// <summary>Runs up to a length and back again, forever.</summary>
    public static float PingPong(float time, float length)
    {
        float t = time % (2 * length);
        if (t < 0) t += 2 * length;
        return length - MathF.Abs(t - length);
    }

    /// <summary>The fraction of a gap that exponential decay closes in some seconds.</summary>
    public static float Approach(float timeConstant, float delta) => timeConstant <= 0 ? 1 : 1 - MathF.Exp(-delta / timeConstant);

    /// <summary>Follows a target like a critically damped spring, without overshoot. Keep the velocity between calls.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float delta, float mostSpeed = float.PositiveInfinity)
    {
        if (delta <= 0) return current;
        smoothTime = MathF.Max(0.0001f, smoothTime);
        float omega = 2 / smoothTime;
        float gap = Math.Clamp(current - target, -mostSpeed * smoothTime, mostSpeed * smoothTime);
        float decay = MathF.Exp(-omega * delta);
        float push = (velocity + omega * gap) * delta;
        float reached = current - gap + (gap + push) * decay;
        velocity = (velocity - omega * push) * decay;
        if (target > current != reached > target) return reached;
        velocity = 0;
        return target;
    }

    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float delta,
        float mostSpeed = float.PositiveInfinity)
    {
        if (delta <= 0) return current;
        smoothTime = MathF.Max(0.0001f, smoothTime);
        float omega = 2 / smoothTime;
        var gap = (current - target).ClampLength(mostSpeed * smoothTime);
        float decay = MathF.Exp(-omega * delta);
        var push = (velocity + omega * gap) * delta;
        var reached = current - gap + (gap + push) * decay;
        velocity = (velocity - omega * push) * decay;
        if (Vector3.Dot(target - current, reached - target) <= 0) return reached;
        velocity = Vector3.Zero;
        return target;
    }
}
