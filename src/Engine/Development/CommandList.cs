namespace Halyard.Engine.Development;

/// <summary>All cheats and developer's commands of a world. The console, scripts and tests use the same ones.</summary>
public sealed class CommandList
{
    private readonly SortedDictionary<string, Command> commands = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether commands run at all. False for players.</summary>
    public bool AreAllowed { get; set; }

    public IEnumerable<Command> All => commands.Values;

    public void Add(Command command) => commands.Add(command.Name, command);

    public void Remove(Command command) => commands.Remove(command.Name);

    public string Run(string line)
    {
        if (!AreAllowed) return "Commands work only for developers.";
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0) return "";
        if (!commands.TryGetValue(words[0], out var command)) throw new CommandException($"There is no command \"{words[0]}\".");
        try
        {
            return command.Run(new(words[1..]));
        }
        // What is looked up by a wrong name is a slip of whoever typed it, like a wrong word.
        catch (Exception error) when (error is CommandException or KeyNotFoundException or InvalidCastException or ArgumentException)
        {
            throw new CommandException($"{error.Message} Usage: {command.Name} {command.Usage}");
        }
    }
}
