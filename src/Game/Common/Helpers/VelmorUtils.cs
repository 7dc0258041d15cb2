using System.Globalization;
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Common.Helpers;

/// <summary>Helpers that are used by the whole game.</summary>
public static class VelmorUtils
{
    /// <summary>Abbreviates prices and scores: 9999, 12.34K, 1.23M.</summary>
    public static string FormatNumber(int num) => num switch
    {
        >= 100_000_000 => (num / 1e6).ToString("0.#M", CultureInfo.CurrentCulture),
        >= 1_000_000 => (num / 1e6).ToString("0.##M", CultureInfo.CurrentCulture),
        >= 100_000 => (num / 1e3).ToString("0.#K", CultureInfo.CurrentCulture),
        >= 10_000 => (num / 1e3).ToString("0.##K", CultureInfo.CurrentCulture),
        _ => num.ToString("#0", CultureInfo.CurrentCulture),
    };

    public static string GetTail(string value, int length) => value.Length <= length ? value : value[^length..];

    /// <summary>Sets the value of a key; null removes the key.</summary>
    public static void Set<K, V>(this Dictionary<K, V> dictionary, K key, V? value) where K : notnull
    {
        if (value == null) dictionary.Remove(key);
        else dictionary[key] = value;
    }

    public static void Swap<T>(this IList<T> list, int firstIndex, int secondIndex)
        => (list[firstIndex], list[secondIndex]) = (list[secondIndex], list[firstIndex]);

    /// <summary>A random element; the default of an empty list.</summary>
    public static T? Random<T>(this IReadOnlyList<T> list, RandomSource random) => list.Count == 0 ? default : random.Pick(list);

    /// <summary>A random point on a horizontal circle around the origin.</summary>
    public static Vector3 RandomPointOnCircleEdge(float radius, RandomSource random)
        => Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(random.Range(0f, 360))) * radius;

    /// <summary>The point of a line segment that is nearest to another one.</summary>
    public static Vector3 ProjectPointLine(Vector3 point, Vector3 lineStart, Vector3 lineEnd)
    {
        var way = lineEnd - lineStart;
        float length = way.LengthSquared();
        return length == 0 ? lineStart : lineStart + way * Math.Clamp(Vector3.Dot(point - lineStart, way) / length, 0, 1);
    }

    public static float DistancePointLine(Vector3 point, Vector3 lineStart, Vector3 lineEnd)
        => Vector3.Distance(point, ProjectPointLine(point, lineStart, lineEnd));
}
