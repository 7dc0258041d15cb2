using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Halyard.Desktop.Playing;

/// <summary>A line such as "hero.health > 0", held against the state of the game.</summary>
internal static class Expectation
{
    /// <summary>Throws with what was found if it does not hold.</summary>
    public static void Check(JsonObject state, string path, string comparison, string wanted)
    {
        var found = Find(state, path);
        if (!Holds(found, comparison, wanted)) throw new ScriptException($"{path} is {found?.ToJsonString() ?? "null"}.");
    }

    private static JsonNode? Find(JsonObject state, string path)
    {
        JsonNode? place = state;
        foreach (string step in path.Split('.'))
        {
            place = place switch
            {
                JsonObject group when group.ContainsKey(step) => group[step],
                JsonArray list when int.TryParse(step, out int index) && index >= 0 && index < list.Count => list[index],
                _ => throw new ScriptException($"The state has no \"{path}\"."),
            };
        }
        return place;
    }

    private static bool Holds(JsonNode? found, string comparison, string wanted)
    {
        bool isNumber = found?.GetValueKind() == JsonValueKind.Number;
        if (isNumber && double.TryParse(wanted, CultureInfo.InvariantCulture, out double right))
        {
            double left = found!.AsValue().TryGetValue(out double number) ? number : double.Parse(found.ToJsonString(), CultureInfo.InvariantCulture);
            return comparison switch
            {
                "=" or "==" => left == right,
                "!=" => left != right,
                ">" => left > right,
                ">=" => left >= right,
                "<" => left < right,
                "<=" => left <= right,
                _ => throw new ScriptException($"\"{comparison}\" is no comparison. There are == != > >= < and <=."),
            };
        }
        string text = found == null ? "null" : found.GetValueKind() == JsonValueKind.String ? found.GetValue<string>() : found.ToJsonString();
        return comparison switch
        {
            "=" or "==" => text == wanted,
            "!=" => text != wanted,
            _ => throw new ScriptException($"\"{text}\" and \"{wanted}\" can only be compared with == and !=."),
        };
    }
}
