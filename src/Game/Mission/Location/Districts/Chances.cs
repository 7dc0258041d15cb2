using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>A weighted random choice.</summary>
internal sealed class Chances<T> where T : notnull
{
    /// <summary>Things that most choices have room for.</summary>
    private const int UsualCount = 17;

    private readonly OrderedDictionary<T, float> weights = new(UsualCount);
    private float sum;

    public void Add(T thing, float weight)
    {
        if (weight <= 0) return;
        weights[thing] = weights.GetValueOrDefault(thing) + weight;
        sum += weight;
    }

    public bool TryDraw(RandomSource random, [MaybeNullWhen(false)] out T thing)
    {
        float left = random.Next() * sum;
        for (int i = 0; i < weights.Count; i++)
        {
            var (candidate, weight) = weights.GetAt(i);
            left -= weight;
            if (left >= 0 && i < weights.Count - 1) continue;
            thing = candidate;
            return true;
        }
        thing = default;
        return false;
    }
}
