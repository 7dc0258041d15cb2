using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>
/// A one- or two-dimensional blend space with gradient-band weights. A clip loses weight along the line to each other one and has none left there, so
/// the weights are exact at the samples and continuous between them.
/// </summary>
internal sealed class BlendSpace
{
    private readonly Vector2[] places;

    /// <summary>For each pair of samples the vector between them, divided by its squared length, so that a dot product gives a fraction.</summary>
    private readonly Vector2[] ways;

    public BlendSpace(Vector2[] places)
    {
        this.places = places;
        ways = new Vector2[places.Length * places.Length];
        for (int i = 0; i < places.Length; i++)
        {
            for (int j = 0; j < places.Length; j++)
            {
                var way = places[j] - places[i];
                if (i != j) ways[i * places.Length + j] = way / way.LengthSquared();
            }
        }
    }

    public void Weigh(Vector2 point, Span<float> weights)
    {
        if (places.Length == 1)
        {
            weights[0] = 1;
            return;
        }
        float sum = 0;
        for (int i = 0; i < places.Length; i++)
        {
            var offset = point - places[i];
            float most = 0;
            foreach (var way in ways.AsSpan(i * places.Length, places.Length)) most = MathF.Max(most, Vector2.Dot(offset, way));
            weights[i] = MathF.Max(0, 1 - most);
            sum += weights[i];
        }
        for (int i = 0; i < places.Length; i++) weights[i] /= sum;
    }
}
