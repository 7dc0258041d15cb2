using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>Generates letters and digits that are painted on roads, each from straight strokes.</summary>
internal static class RoadLettering
{
    /// <summary>The strokes lie on a grid three points wide and five high. The gap between two letters is a share of their width.</summary>
    private const float Across = 2, Up = 4, Gap = 0.5f;

    /// <summary>The points of each stroke as pairs of digits, to the right and up; a space lifts the brush.</summary>
    private static readonly Dictionary<char, string> Strokes = new()
    {
        ['0'] = "0004242000", ['1'] = "1014", ['2'] = "042422020020", ['3'] = "04242000 0222", ['4'] = "040222 2420", ['5'] = "240402222000",
        ['6'] = "240400202202", ['7'] = "042410", ['8'] = "0004242000 0222", ['9'] = "2024040222",
        ['L'] = "040020", ['O'] = "0004242000", ['S'] = "240402222000", ['W'] = "0400122024",
    };

    /// <summary>The strokes of a text.</summary>
    /// <param name="foot">The middle of the text's lower edge.</param>
    /// <param name="up">The direction in which those look who read it.</param>
    /// <param name="brush">Width in metres of a stroke. Each goes on for half of it, so that corners are full.</param>
    public static IEnumerable<(Vector2 From, Vector2 To)> Write(string text, Vector2 foot, Vector2 up, float width, float height, float brush)
    {
        float advance = width * (1 + Gap), left = -(text.Length * advance - width * Gap) / 2;
        for (int i = 0; i < text.Length; i++)
            foreach (string stroke in Strokes[text[i]].Split(' '))
                for (int k = 2; k < stroke.Length; k += 2)
                {
                    Vector2 from = At(stroke, k - 2, i), to = At(stroke, k, i), end = Vector2.Normalize(to - from) * brush / 2;
                    yield return (from - end, to + end);
                }

        Vector2 At(string stroke, int point, int letter)
            => foot + Lines.Right(up) * (left + letter * advance + width * (stroke[point] - '0') / Across) + up * (height * (stroke[point + 1] - '0') / Up);
    }
}
