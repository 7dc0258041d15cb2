namespace Halyard.Engine.Development;

/// <summary>Something that a developer orders by name, in the console or in a script. It gets what it needs when it is made.</summary>
public abstract class Command(string name, string usage)
{
    public string Name { get; } = name;

    /// <summary>One line: the words that follow the name, then what happens.</summary>
    public string Usage { get; } = usage;

    /// <summary>Does it and answers what the developer wants to read, if anything. A wrong order throws a <see cref="CommandException"/>.</summary>
    public abstract string Run(CommandWords words);
}
