/*
 * Keeps things with their weights and draws one in proportion. Add merges equal things, and sum
 * has to stay the total of the stored weights, since TryDraw scales its random number by it.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>A weighted random choice.</summary>
internal sealed class Chances<T> where T : struct, IEquatable<T>
{
    /// <summary>Things that most choices have room for.</summary>
    private const int UsualCount = 25;

    private readonly List<(T Thing, float Weight)> weights = new(UsualCount);
    private float sum;

    public void Clear()
    {
        weights.Clear();
        sum = 0;
    }

    public void Add(T thing, float weight)
    {
        if (weight <= 0) return;
        sum += weight;
        for (int i = 0; i < weights.Count; i++)
        {
            if (!weights[i].Thing.Equals(thing)) continue;
            weights[i] = (thing, weights[i].Weight + weight);
            return;
        }
        weights.Add((thing, weight));
    }

    public bool TryDraw(RandomSource random, [MaybeNullWhen(false)] out T thing)
    {
        // With weights 1 and 3, a random 0.5 gives 2, which passes the first and ends at the
        // second.
        float left = random.Next() * sum;
        for (int i = 0; i < weights.Count; i++)
        {
            var (candidate, weight) = weights[i];
            left -= weight;
            // The last entry takes whatever is left, so rounding in sum cannot make a draw fail.
            if (left >= 0 && i < weights.Count - 1) continue;
            thing = candidate;
            return true;
        }
        thing = default;
        return false;
    }
}
