using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;

namespace Halyard.Desktop.Playing;

/// <summary>An assertion of a script about the state of the game, such as "hero.health > 0".</summary>
internal sealed class Expectation(string path, string comparison, string wanted)
{
    /// <summary>The actual value if the assertion fails, else null.</summary>
    public string? Objection(Report report)
    {
        JsonNode? found = report.Take(path);
        foreach (string step in path.Split('.'))
        {
            if (found is JsonObject group && group.ContainsKey(step)) found = group[step];
            else if (found is JsonArray list && int.TryParse(step, out int index) && index >= 0 && index < list.Count) found = list[index];
            else return $"The state has no \"{path}\".";
        }
        return Holds(found) ? null : $"{path} is {found?.ToJsonString() ?? "null"}.";
    }

    private bool Holds(JsonNode? found)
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
            ">" or ">=" or "<" or "<=" when found == null => false,
            _ => throw new ScriptException($"\"{text}\" and \"{wanted}\" can only be compared with == and !=."),
        };
    }
}
