using System.Collections;

namespace Halyard.Engine.Development;

/// <summary>
/// An action of play scripts that takes many frames, such as "go". Unlike a cheat it only presses keys and moves the mouse: what it can
/// finish, a player can.
/// </summary>
public abstract class ScriptAction(string name, string usage)
{
    public string Name { get; } = name;

    /// <summary>One line of help: the arguments, then what the action does.</summary>
    public string Usage { get; } = usage;

    /// <summary>
    /// Yields once for each frame that is to pass, and releases its keys in a <c>finally</c>. Giving up throws a <see cref="CommandException"/>.
    /// </summary>
    public abstract IEnumerable Play(CommandWords words);
}
