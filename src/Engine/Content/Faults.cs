namespace Halyard.Engine.Content;

/// <summary>Collects all faults of one authored file with their lines, so that one look shows them all.</summary>
public sealed class Faults(string file)
{
    private readonly SortedSet<(int Line, string Text)> found = [];

    public string File => file;

    public bool Any => found.Count > 0;

    public IEnumerable<string> All => found.Select(fault => $"{file}({fault.Line}): {fault.Text}");

    public void Add(int line, string text) => found.Add((line, text));
}
