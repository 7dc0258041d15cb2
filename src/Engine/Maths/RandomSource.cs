using System.Numerics;

namespace Halyard.Engine.Maths;

/// <summary>A random number generator, repeatable from a seed. The game takes its sources from the <see cref="World"/>.</summary>
public sealed class RandomSource(int firstSeed)
{
    private Random random = new(firstSeed);

    /// <summary>Creates one of many independent random streams of a seed.</summary>
    public static RandomSource Derive(int seed, string name)
    {
        // FNV-1a: a string's own hash code differs from run to run.
        uint hash = 2166136261 ^ (uint)seed * 2654435761;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return new((int)(hash >> 1));
    }

    public void Seed(int seed) => random = new(seed);

    /// <summary>A number from 0 up to, but never reaching, 1.</summary>
    public float Next() => random.NextSingle();

    public float Range(float least, float most) => least + (most - least) * random.NextSingle();

    /// <summary>An integer below the upper end, which is never drawn.</summary>
    public int Range(int least, int end) => end > least ? random.Next(least, end) : least;

    public bool Chance(float share) => random.NextSingle() < share;

    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    public Vector2 InDisc()
    {
        float angle = Range(0, 2 * MathF.PI);
        float distance = MathF.Sqrt(random.NextSingle());
        return new(MathF.Cos(angle) * distance, MathF.Sin(angle) * distance);
    }

    public Vector3 OnSphere()
    {
        float y = Range(-1f, 1f);
        float angle = Range(0, 2 * MathF.PI);
        float radius = MathF.Sqrt(1 - y * y);
        return new(MathF.Cos(angle) * radius, y, MathF.Sin(angle) * radius);
    }

    public Vector3 InSphere() => OnSphere() * MathF.Cbrt(random.NextSingle());
}
