using System.Numerics;

namespace Halyard.Game.Common.Helpers;

public static class ExtensionMethods
{
    /// <summary>Seen from above.</summary>
    public static Vector2 To2D(this Vector3 vector) => new(vector.X, vector.Z);

    /// <summary>Moves a value from one scale to another; it may lie outside of both.</summary>
    public static float Remap(this float value, float from1, float to1, float from2, float to2)
        => (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>Whether a text has all of the words, in capitals or not. Without any word there is nothing to find.</summary>
    public static bool ContainsWords(this string text, IReadOnlyList<string> words)
        => words.Count > 0 && words.All(word => text.Contains(word, StringComparison.OrdinalIgnoreCase));
}
