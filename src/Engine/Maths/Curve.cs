/*
 * Evaluates a value over time from keys that the constructor and Move keep sorted, since the
 * binary search in At relies on that order. Lines and Ease only choose tangents; At does all the
 * interpolation. A curve without keys gives 0 everywhere.
 */
namespace Halyard.Engine.Maths;

/// <summary>A key of a curve with its incoming and outgoing tangents. Infinite ones make a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A piecewise cubic curve: exact at each key, constant before the first and after the last.</summary>
public sealed class Curve
{
    private readonly List<CurveKey> keys;

    public Curve(params IEnumerable<CurveKey> keys)
    {
        this.keys = [.. keys];
        this.keys.Sort((a, b) => a.Time.CompareTo(b.Time));
    }

    public IReadOnlyList<CurveKey> Keys => keys;
    public float StartTime => keys.Count == 0 ? 0 : keys[0].Time;
    public float EndTime => keys.Count == 0 ? 0 : keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>A piecewise linear curve.</summary>
    public static Curve Lines(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            // Both ends of a segment get its slope as tangent, which makes the cubic between them
            // a straight line.
            float before = i > 0 ? Slope(points[i - 1], points[i]) : 0;
            float after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : 0;
            keys[i] = new(points[i].Time, points[i].Value, before, after);
        }
        return new(keys);
    }

    /// <summary>An ease-in, ease-out curve between two keys.</summary>
    public static Curve Ease(float startTime, float startValue, float endTime, float endValue)
        => new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    public void Move(int key, CurveKey to)
    {
        keys[key] = to;
        // Sorting may give the moved key, and others, a new index.
        keys.Sort((a, b) => a.Time.CompareTo(b.Time));
    }

    public float this[float time] => At(time);

    public float At(float time)
    {
        if (keys.Count == 0) return 0;
        // Negated so that a NaN time also ends here.
        if (!(time > keys[0].Time)) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int low = 0, high = keys.Count - 1;
        // Keeps keys[low].Time <= time < keys[high].Time, so the length below is above zero even
        // where keys share a time.
        while (high - low > 1)
        {
            int middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }
        var (from, to) = (keys[low], keys[high]);
        // A step holds the earlier value until the next key's time.
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent)) return from.Value;
        float length = to.Time - from.Time;
        float t = (time - from.Time) / length;
        float t2 = t * t, t3 = t2 * t;
        // Cubic Hermite form. Tangents are per unit of time, hence the factor length. With flat
        // tangents from 0 to 1, a quarter of the way gives 0.156.
        return from.Value * (2 * t3 - 3 * t2 + 1) + to.Value * (3 * t2 - 2 * t3)
            + length * (from.OutTangent * (t3 - 2 * t2 + t) + to.InTangent * (t3 - t2));
    }

    private static float Slope((float Time, float Value) from, (float Time, float Value) to)
        => to.Time == from.Time ? float.PositiveInfinity : (to.Value - from.Value) / (to.Time - from.Time);
}
