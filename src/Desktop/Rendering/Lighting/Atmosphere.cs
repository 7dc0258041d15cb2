using System.Numerics;
using System.Runtime.Intrinsics;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>Atmospheric scattering: the colours of a clear sky for any position of the sun, from the way air, haze and ozone scatter light.</summary>
internal readonly struct Atmosphere(float haze)
{
    // Kilometres from the middle of the earth.
    private const float Ground = 6360;
    private const float Top = 6460;

    // Kilometres over which each of them thins out to a third; ozone is a layer at its height.
    private const float AirHeight = 8;
    private const float HazeHeight = 1.2f;
    private const float OzoneHeight = 25;

    /// <summary>Pieces into which a line of sight is cut.</summary>
    public const int Steps = 20;

    private static readonly Vector3 Air = new(0.0058f, 0.01356f, 0.0331f);
    private static readonly Vector3 Ozone = new(0.00065f, 0.00188f, 0.000085f);

    private readonly float hazeScatter = 0.004f * haze;
    private readonly float hazeLoss = 0.0084f * haze;

    /// <summary>Transmitted sunlight at a height, for the cosine between the sun and the zenith.</summary>
    public Vector3 Sunlight(float height, float up) => Sunlight(new Level(height), up);

    /// <summary>Cuts a line of sight from the ground to space into pieces. A whole ring of the sky shares them, since only the sun is elsewhere.</summary>
    /// <param name="up">Sine of the elevation, above zero.</param>
    /// <param name="pieces">Takes them, as many as there are <see cref="Steps"/>.</param>
    public void Cut(float up, Span<Piece> pieces)
    {
        float length = -Ground * up + MathF.Sqrt(Ground * Ground * up * up + Top * Top - Ground * Ground);
        var left = Vector3.One;
        for (int i = 0; i < Steps; i++)
        {
            float from = length * i * i / (Steps * Steps), until = length * (i + 1) * (i + 1) / (Steps * Steps), distance = (from + until) / 2;
            float r = MathF.Sqrt(Ground * Ground + distance * (2 * Ground * up + distance)), height = r - Ground;
            float thin = MathF.Exp(-height / AirHeight), low = MathF.Exp(-height / HazeHeight);
            var loss = Air * thin + new Vector3(hazeLoss * low) + Ozone * MathF.Max(0, 1 - MathF.Abs(height - OzoneHeight) / 15);
            var kept = Exp(-loss * (until - from));
            var seen = left * (Vector3.One - kept) / loss;
            pieces[i] = new(distance / r, Ground / r, new(height), new(height + 4), Air * thin * seen, hazeScatter * low * seen);
            left *= kept;
        }
    }

    /// <summary>Radiance toward an observer on the ground; a white wall that faces the sun above the air has radiance 1.</summary>
    /// <param name="pieces">The line of sight.</param>
    /// <param name="cosine">That of the angle between it and the sun.</param>
    /// <param name="sunUp">Sine of the sun's elevation.</param>
    public Vector3 Radiance(ReadOnlySpan<Piece> pieces, float cosine, float sunUp)
    {
        // Both without 1/pi, because of the unit above.
        const float g = 0.76f;
        float airPhase = 3 / 16f * (1 + cosine * cosine);
        float hazePhase = 3 / 8f * (1 - g * g) * (1 + cosine * cosine) / ((2 + g * g) * MathF.Pow(1 + g * g - 2 * g * cosine, 1.5f));
        Vector3 light = default;
        foreach (ref readonly var piece in pieces)
        {
            float up = piece.OfHeight * sunUp + piece.OfAngle * cosine;
            // Light that was scattered more than once comes from everywhere and reaches a little round the earth.
            var again = Sunlight(piece.Above, MathF.Min(1, up + 0.12f)) * (0.25f * 0.38f);
            light += (piece.Air * airPhase + piece.Haze * hazePhase) * Sunlight(piece.Level, up) + (piece.Air + piece.Haze) * again;
        }
        return light;
    }

    private Vector3 Sunlight(in Level level, float up)
    {
        float side = MathF.Sqrt(MathF.Max(0, 1 - up * up));
        if (up < 0 && level.Radius * side < Ground) return Vector3.Zero;
        float slant = side * level.Radius / (Ground + OzoneHeight);
        float ozoneWay = level.Radius > Ground + OzoneHeight + 10 ? 0 : 20 / MathF.Sqrt(MathF.Max(0.02f, 1 - slant * slant));
        return Exp(-Air * level.Air.Way(up, side) - new Vector3(hazeLoss * level.Haze.Way(up, side)) - Ozone * ozoneWay);
    }

    /// <summary>All three at once: a sky takes a quarter of a million of them, and after a cut to another hour it is wanted within the frame.</summary>
    private static Vector3 Exp(Vector3 v) => Vector128.Exp(v.AsVector128()).AsVector3();

    /// <summary>A piece of a line of sight.</summary>
    /// <param name="OfAngle">Weight of the angle between the line and the sun in how high the sun stands there.</param>
    /// <param name="OfHeight">Weight of how high it stands for the observer.</param>
    /// <param name="Level">Where it lies.</param>
    /// <param name="Above">From where light comes that has been scattered before.</param>
    /// <param name="Air">Light that the air there scatters and that reaches the observer.</param>
    /// <param name="Haze">The same of the haze.</param>
    public readonly record struct Piece(float OfAngle, float OfHeight, Level Level, Level Above, Vector3 Air, Vector3 Haze);

    /// <summary>A height in kilometres, and what lies above it.</summary>
    public readonly struct Level(float height)
    {
        public readonly float Radius = Ground + height;
        public readonly Layer Air = new(AirHeight, Ground + height), Haze = new(HazeHeight, Ground + height);
    }

    /// <summary>Air or haze above a distance from the middle of the earth.</summary>
    public readonly struct Layer(float thickness, float r)
    {
        private readonly float x = r / thickness, density = thickness * MathF.Exp((Ground - r) / thickness);

        /// <summary>Optical depth of the way to space, relative to air as dense as at the ground. In closed form, so no tables are needed.</summary>
        public float Way(float up, float side)
        {
            if (up >= 0) return density * Bend(x, up);
            float lowest = x * side;
            return density * (2 * MathF.Exp(x - lowest) * Bend(lowest, 0) - Bend(x, -up));
        }

        private static float Bend(float x, float cosine)
        {
            float c = MathF.Sqrt(MathF.PI / 2 * x);
            return c / ((c - 1) * cosine + 1);
        }
    }
}
