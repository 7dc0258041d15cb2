using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>The waves of all open water, shared by floating bodies and the renderer.</summary>
public sealed class Waves
{
    // Way over the water, length in metres and height as a share of the whole.
    private static readonly (float Heading, float Length, float Share)[] Trains =
        [(20, 23, 0.42f), (62, 13.5f, 0.28f), (-35, 7.7f, 0.18f), (105, 4.1f, 0.12f)];

    /// <summary>Amplitude in metres: from the mean to the highest crest.</summary>
    public float Height { get; set; } = 0.35f;

    /// <summary>Writes the parameters for shaders. For each wave train: direction times cycles per metre, cycles per second, height.</summary>
    public void Describe(Span<Vector4> into)
    {
        for (int i = 0; i < Trains.Length; i++)
        {
            var (heading, length, share) = Trains[i];
            var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
            float turns = MathF.Tau / length;
            // Long waves run faster than short ones: that alone makes water look like water.
            into[i] = new(sin * turns, cos * turns, MathF.Sqrt(9.81f * turns), share * Height);
        }
    }

    /// <summary>How far the surface stands above its resting level.</summary>
    public float HeightAt(float x, float z, double seconds)
    {
        Span<Vector4> described = stackalloc Vector4[Trains.Length];
        Describe(described);
        float sum = 0;
        foreach (var train in described) sum += train.W * MathF.Sin(train.X * x + train.Y * z - (float)(train.Z * seconds % MathF.Tau));
        return sum;
    }
}
