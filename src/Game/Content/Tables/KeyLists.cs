using Halyard.Engine.Content;

namespace Halyard.Game.Content.Tables;

/// <summary>
/// Lists of valid keys: files in content/keys with one key a line, the names of all records, and icons. A file for a table lists the records that code
/// asks for.
/// </summary>
public sealed class KeyLists
{
    /// <summary>The interface's icons, and the pictures that may stand in their place.</summary>
    public const string Icons = nameof(Icons);

    private readonly Dictionary<string, List<string>> lists = [];

    public IReadOnlyList<string> this[string list] => lists.TryGetValue(list, out var keys) ? keys : [];

    public bool Has(string list, string key) => lists.TryGetValue(list, out var keys) && keys.Contains(key);

    internal void Add(string list, string key)
    {
        if (!lists.TryGetValue(list, out var keys)) lists.Add(list, keys = []);
        if (!keys.Contains(key)) keys.Add(key);
    }

    internal static string IconFile(ContentFolder content) => content.PathOf("interface/icons.txt");

    /// <summary>The interface's icons, each a name and its outline. What is wrong with their file is told by whoever draws them.</summary>
    internal static IEnumerable<string> IconLines(ContentFolder content)
        => AuthoredText.ReadLines(IconFile(content), new("icons")).Where(line => line.Length > 0 && line[0] != '#');

    /// <summary>Reads the names of the icons, none from an empty file.</summary>
    internal void ReadIcons(ContentFolder content)
    {
        foreach (string line in IconLines(content)) Add(Icons, line.Split(' ')[0]);
        if (this[Icons].Count == 0) return;
        foreach (string picture in content.NamesIn("pictures", "png")) Add(Icons, picture);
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
