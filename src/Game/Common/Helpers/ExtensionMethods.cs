using System.Numerics;

namespace Halyard.Game.Common.Helpers;

public static class ExtensionMethods
{
    /// <summary>The horizontal components of a vector.</summary>
    public static Vector2 To2D(this Vector3 vector) => new(vector.X, vector.Z);

    /// <summary>Maps a value linearly from one range to another, without clamping.</summary>
    public static float Remap(this float value, float from1, float to1, float from2, float to2)
        => (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>Whether a text contains all of the words, ignoring case. False without any word.</summary>
    public static bool ContainsWords(this string text, IReadOnlyList<string> words)
        => words.Count > 0 && words.All(word => text.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>The entry so many places after another one, round the ends of the list. Without that one it counts from the first.</summary>
    public static T Neighbour<T>(this List<T> all, Predicate<T> isOther, int by) => all[(Math.Max(0, all.FindIndex(isOther)) + by + all.Count) % all.Count];
}
