namespace Halyard.Engine.Development;

/// <summary>A developer's command, run by name from the console or a script. It gets its services when it is created.</summary>
public abstract class Command(string name, string usage)
{
    public string Name { get; } = name;

    /// <summary>One line of help: the arguments, then what the command does.</summary>
    public string Usage { get; } = usage;

    /// <summary>
    /// Runs the command and returns what the developer shall read, if anything. Invalid arguments throw a <see cref="CommandException"/>.
    /// </summary>
    public abstract string Run(CommandWords words);
}
