using Halyard.Engine.Content;

namespace Halyard.Game.Content.Tables;

/// <summary>Lists of valid keys: files in content/keys with one key a line, and the names of all records.</summary>
public sealed class KeyLists
{
    private readonly Dictionary<string, List<string>> lists = [];

    public IReadOnlyList<string> this[string list] => lists.TryGetValue(list, out var keys) ? keys : [];

    public bool Has(string list, string key) => lists.TryGetValue(list, out var keys) && keys.Contains(key);

    internal void Add(string list, string key)
    {
        if (!lists.TryGetValue(list, out var keys)) lists.Add(list, keys = []);
        if (!keys.Contains(key)) keys.Add(key);
    }

    internal void Read(string path, string list, Faults faults)
    {
        string[] lines = AuthoredText.ReadLines(path, faults);
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i] == "" || lines[i] != lines[i].Trim()) faults.Add(i + 1, "A line is a key, without blanks around it.");
            if (Has(list, lines[i])) faults.Add(i + 1, $"\"{lines[i]}\" stands here twice.");
            Add(list, lines[i]);
        }
    }
}
