using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Halyard.Engine.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Reads the interface's icons as polygons, for use outside of it.</summary>
public static partial class IconOutlines
{
    /// <summary>Width and height of an icon; y goes down.</summary>
    public const float Grid = 32;

    /// <summary>The closed rings of an icon, filled by the even-odd rule; none for an unknown name.</summary>
    public static List<List<Vector2>> Read(ContentFolder content, string name)
    {
        var rings = new List<List<Vector2>>();
        var pen = Vector2.Zero;
        string outline = KeyLists.IconLines(content).FirstOrDefault(line => line.StartsWith(name + ' ', StringComparison.Ordinal))?[name.Length..] ?? "";
        foreach (Match step in Step().Matches(outline))
        {
            string kind = step.Groups[1].Value;
            pen = kind switch { "H" => pen with { X = Figure(2) }, "V" => pen with { Y = Figure(2) }, _ => new(Figure(2), Figure(3)) };
            if (kind == "M") rings.Add([]);
            rings[^1].Add(pen);

            float Figure(int group) => float.Parse(step.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
        }
        return rings;
    }

    [GeneratedRegex(@"([MLHV])(-?[\d.]+)(?:,(-?[\d.]+))?")]
    private static partial Regex Step();
}
