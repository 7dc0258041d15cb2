using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>
/// The clear sky as a small texture that follows the sun. Small changes are rendered on a worker while the old texture is still shown; a jump to
/// another hour is rendered at once, unless a loading screen hides it.
/// </summary>
internal sealed class Sky : IThreadPoolWorkItem
{
    public const int Width = 96;
    public const int Height = 64;

    /// <summary>Cosine of the sun's movement after which the sky is rendered anew: a seventh of a degree.</summary>
    private const float SameSun = 0.999997f;

    /// <summary>Cosine of a movement that the sun never makes between two frames: two degrees.</summary>
    private const float OtherHour = 0.9994f;

    /// <summary>Intensity of the sunlight above the atmosphere.</summary>
    private static readonly Vector3 Strength = new(10, 9.8f, 9.5f);

    /// <summary>Share by which a low sun shines brighter than it would through clean air.</summary>
    private const float LowSun = 0.9f;

    /// <summary>What moon and stars add at the horizon and above, once the sun is well below it. A third of that is always there.</summary>
    private static readonly Vector3 NightLow = new(0.028f, 0.048f, 0.090f);
    private static readonly Vector3 NightHigh = new(0.004f, 0.011f, 0.036f);

    private readonly float[] next = new float[Width * Height * 4];
    private Vector3 paintedSun;
    private Vector3 nextSun;
    private float paintedHaze = -1;
    private float nextHaze;
    private volatile Painting painting;

    /// <summary>RGBA pixels. Horizontally the compass; vertically the square root of the elevation, since the horizon changes fastest.</summary>
    public float[] Picture { get; } = new float[Width * Height * 4];

    public int Version { get; private set; }

    /// <summary>Average light from above and from the horizon, for shaders that can't afford more.</summary>
    public Vector3 Above { get; private set; }

    public Vector3 Horizon { get; private set; }

    /// <summary>Light of a white wall that faces the sun.</summary>
    public static Vector3 Sunlight(Vector3 sun, float haze)
    {
        // It fades before it turns as red as its disc, or the ground and all leaves would be the colour of bricks.
        const float reddest = 0.05f;
        float disc = Math.Clamp(sun.Y / 0.08f + 0.25f, 0, 1);
        // Most streets lie in the shade of a low sun, so what it still reaches has to shine.
        float gold = 1 + LowSun * Numbers.SmoothStep(1, 0, (sun.Y - 0.15f) / 0.35f);
        return disc == 0 ? Vector3.Zero : new Atmosphere(haze).Sunlight(0, MathF.Max(sun.Y, reddest)) * Strength * (disc * gold);
    }

    /// <summary>
    /// Where the light of the sun comes from. While that stands low its light falls more steeply than it would, or whole squares would lie in the shade of
    /// the houses round them, and nothing on them would throw a shadow.
    /// </summary>
    public static Vector3 LightFrom(Vector3 sun)
    {
        const float most = 0.3f, high = 0.6f;
        float up = sun.Y + most * Numbers.SmoothStep(1, 0, sun.Y / high);
        float flat = MathF.Sqrt((1 - up * up) / MathF.Max(sun.X * sun.X + sun.Z * sun.Z, 1e-6f));
        return sun.Y >= high ? sun : new(sun.X * flat, up, sun.Z * flat);
    }

    /// <summary>Updates the sky. True where the hour has jumped, so that nothing of the last picture is valid any more.</summary>
    public bool Follow(Vector3 sun, float haze, bool isCovered)
    {
        if (painting == Painting.IsDone) TakeOver();
        bool isJump = (Version == 0 || !isCovered) && (Vector3.Dot(sun, paintedSun) < OtherHour || MathF.Abs(haze - paintedHaze) > 0.5f);
        if (isJump)
        {
            // Workers that build a city may be busy for seconds: what still waits for one is called off, and none is asked to help.
            while (Interlocked.CompareExchange(ref painting, Painting.None, Painting.Waits) == Painting.Runs) Thread.Yield();
            (nextSun, nextHaze) = (sun, haze);
            Paint();
            TakeOver();
        }
        else if (painting == Painting.None && (Vector3.Dot(sun, paintedSun) < SameSun || MathF.Abs(haze - paintedHaze) > 0.01f))
        {
            (nextSun, nextHaze) = (sun, haze);
            painting = Painting.Waits;
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
        return isJump;
    }

    void IThreadPoolWorkItem.Execute()
    {
        if (Interlocked.CompareExchange(ref painting, Painting.Runs, Painting.Waits) == Painting.Waits) Paint();
    }

    private void Paint()
    {
        try
        {
            for (int y = 0; y < Height; y++) PaintRow(y);
        }
        finally
        {
            // If it fails, what there is of it stays until the sun has moved on.
            painting = Painting.IsDone;
        }
    }

    private void TakeOver()
    {
        painting = Painting.None;
        (paintedSun, paintedHaze) = (nextSun, nextHaze);
        next.CopyTo(Picture, 0);
        Above = Mean(Height / 2, Height);
        Horizon = Mean(0, Height / 2);
        Version++;
    }

    private void PaintRow(int y)
    {
        var atmosphere = new Atmosphere(nextHaze);
        float night = Math.Clamp(0.33f - 3 * nextSun.Y, 0.33f, 1);
        float v = (y + 0.5f) / Height, up = MathF.Sin(v * v * MathF.PI / 2), flat = MathF.Sqrt(1 - up * up);
        Span<Atmosphere.Piece> sight = stackalloc Atmosphere.Piece[Atmosphere.Steps];
        atmosphere.Cut(MathF.Max(up, 0.002f), sight);
        var dark = Vector3.Lerp(NightLow, NightHigh, MathF.Sqrt(up)) * night;
        for (int x = 0; x < Width; x++)
        {
            var (sin, cos) = MathF.SinCos((x + 0.5f) / Width * MathF.Tau);
            var colour = atmosphere.Radiance(sight, Vector3.Dot(new(sin * flat, up, cos * flat), nextSun), nextSun.Y) * Strength + dark;
            new Vector4(colour, 1).CopyTo(next, (y * Width + x) * 4);
        }
    }

    private Vector3 Mean(int from, int until)
    {
        Vector3 sum = default;
        for (int i = from * Width; i < until * Width; i++) sum += new Vector3(Picture[i * 4], Picture[i * 4 + 1], Picture[i * 4 + 2]);
        return sum / ((until - from) * Width);
    }

    private enum Painting { None, Waits, Runs, IsDone }
}
