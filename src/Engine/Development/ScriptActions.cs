namespace Halyard.Engine.Development;

/// <summary>The script actions that the running game offers, beside those that only press what the script names.</summary>
public sealed class ScriptActions(World world)
{
    private readonly SortedDictionary<string, ScriptAction> actions = [];

    public IEnumerable<string> Names => actions.Keys;

    public void Add(ScriptAction action) => actions.Add(action.Name, action);

    public void Remove(ScriptAction action) => actions.Remove(action.Name);

    /// <summary>Plays an action to its end.</summary>
    /// <param name="frame">Lets one frame pass.</param>
    public void Play(string name, CommandWords words, Action frame)
    {
        if (!actions.TryGetValue(name, out var action)) throw new CommandException($"Nobody can \"{name}\" here.");
        if (words.Count == 0) throw new CommandException($"A word is missing. Usage: {action.Name} {action.Usage}");
        using var visit = world.Enter();
        foreach (object? _ in action.Play(words))
        {
            frame();
            if (!actions.ContainsValue(action)) throw new CommandException($"The scene has ended before \"{name}\" was done.");
        }
    }
}
