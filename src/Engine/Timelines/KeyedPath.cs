using System.Numerics;

namespace Halyard.Engine.Timelines;

/// <summary>A keyframe of a <see cref="KeyedPath"/>. At a cut the value jumps; until then it stays at the keyframe before.</summary>
public readonly record struct PathKey(float At, Vector3 Value, bool IsCut = false);

/// <summary>A keyframed vector. It is constant before the first keyframe and after the last.</summary>
/// <param name="keys">At least one.</param>
/// <param name="isSmooth">A spline that eases out of every rest and into the next, instead of straight lines at even speed.</param>
public sealed class KeyedPath(PathKey[] keys, bool isSmooth)
{
    /// <summary>Whether it stays at the height 0 throughout.</summary>
    public bool IsLevel => Array.TrueForAll(keys, static key => key.Value.Y == 0);

    public Vector3 At(float time)
    {
        int next = 0;
        while (next < keys.Length && keys[next].At <= time) next++;
        if (next == 0) return keys[0].Value;
        var from = keys[next - 1];
        if (next == keys.Length || keys[next].IsCut) return from.Value;
        var to = keys[next];
        float length = to.At - from.At, t = (time - from.At) / length;
        if (!isSmooth) return Vector3.Lerp(from.Value, to.Value, t);
        float t2 = t * t, t3 = t2 * t;
        return Vector3.Lerp(from.Value, to.Value, 3 * t2 - 2 * t3) + length * (SpeedAt(next - 1) * (t3 - 2 * t2 + t) + SpeedAt(next) * (t3 - t2));
    }

    /// <summary>Where it is at the beginning and at the end of the piece between two cuts to which a time belongs.</summary>
    public (Vector3 From, Vector3 To) PieceAt(float time)
    {
        int first = 0, next = 1;
        for (; next < keys.Length && !(keys[next].IsCut && keys[next].At > time); next++)
            if (keys[next].IsCut) first = next;
        return (keys[first].Value, keys[next - 1].Value);
    }

    private Vector3 SpeedAt(int key)
    {
        if (key == 0 || key == keys.Length - 1 || keys[key].IsCut || keys[key + 1].IsCut) return Vector3.Zero;
        var (before, here, after) = (keys[key - 1], keys[key], keys[key + 1]);
        return before.Value == here.Value || after.Value == here.Value ? Vector3.Zero : (after.Value - before.Value) / (after.At - before.At);
    }
}
