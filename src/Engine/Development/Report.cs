using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Logging;

namespace Halyard.Engine.Development;

/// <summary>
/// The state of the game as values by name, for scripts, tests and developers. Each subject adds its own: "hero" with several
/// values, or "counts.people" beside what others count.
/// </summary>
public sealed class Report(Log log)
{
    private readonly List<(string Name, Func<JsonNode?> Read)> entries = [];

    /// <summary>Adds an entry, or replaces the one of the same name.</summary>
    public void Add(string name, Func<JsonNode?> read)
    {
        int index = entries.FindIndex(entry => entry.Name == name);
        if (index >= 0) entries[index] = (name, read);
        else entries.Add((name, read));
    }

    public void Remove(string name) => entries.RemoveAll(entry => entry.Name == name);

    /// <param name="only">A path such as "hero.health": entries that have nothing to do with it are not read.</param>
    public JsonObject Take(string only = "")
    {
        var all = new JsonObject();
        // A group comes before the values that others add to it.
        foreach (var (name, read) in entries.OrderBy(entry => entry.Name.Count('.')))
        {
            if (!name.StartsWith(only, StringComparison.Ordinal) && !only.StartsWith(name, StringComparison.Ordinal)) continue;
            var place = all;
            string[] path = name.Split('.');
            foreach (string step in path[..^1])
            {
                if (place[step] is not JsonObject inner) place[step] = inner = [];
                place = inner;
            }
            place[path[^1]] = Read(name, read);
        }
        return all;
    }

    /// <summary>A vector as JSON, rounded to centimetres.</summary>
    public static JsonArray Of(Vector3 vector) => [Round(vector.X), Round(vector.Y), Round(vector.Z)];

    public static double Round(double value, int digits = 2) => double.IsFinite(value) ? Math.Round(value, digits) : 0;

    private JsonNode? Read(string name, Func<JsonNode?> read)
    {
        try
        {
            return read();
        }
        catch (Exception error)
        {
            log.Error($"The state of \"{name}\" could not be read.", error);
            return null;
        }
    }
}
