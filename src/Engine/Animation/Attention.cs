using System.Numerics;
using Halyard.Engine.Time;

namespace Halyard.Engine.Animation;

/// <summary>Noises that make people turn their heads: shots, crashes, horns, shouts.</summary>
public sealed class Attention
{
    private const int Most = 16;

    private readonly Clock clock;
    private readonly List<(Vector3 Place, float Loudness, double Until)> noises = new(Most);

    internal Attention(Clock clock) => this.clock = clock;

    /// <summary>
    /// Adds a noise that can be heard for some seconds. A voice has loudness 1 and turns heads up to about five metres away; a shot has 100.
    /// </summary>
    public void Draw(Vector3 place, float loudness, float seconds = 2)
    {
        noises.RemoveAll(noise => noise.Until < clock.Now);
        if (noises.Count == Most) noises.RemoveAt(0);
        noises.Add((place, loudness, clock.Now + seconds));
    }

    /// <summary>The loudest noise at a position, and where it comes from. Silence is 0.</summary>
    internal float FindLoudest(Vector3 ear, out Vector3 place)
    {
        place = default;
        float most = 0;
        foreach (var noise in noises)
        {
            if (noise.Until < clock.Now) continue;
            float loudness = noise.Loudness / MathF.Max(1, Vector3.DistanceSquared(ear, noise.Place));
            if (loudness <= most) continue;
            most = loudness;
            place = noise.Place;
        }
        return most;
    }
}
