using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Cheats;

/// <summary>The base of console commands that use services. These may be missing: hero and police come and go with a mission.</summary>
internal abstract class Cheat(string name, string usage) : Command(name, usage)
{
    /// <summary>Set by the <see cref="CheatManager"/>.</summary>
    internal World World { get; set; } = null!;

    public sealed override string Run(CommandWords words)
    {
        using var visit = World.Enter();
        return Do(words);
    }

    protected abstract string Do(CommandWords words);

    protected T Find<T>() where T : class, IBean
        => World.Companion<LiveContexts>().Find<T>() ?? throw new CommandException("There is nobody here who could do that.");

    protected static bool IsOn(CommandWords words, int index) => words[index] switch
    {
        "on" => true,
        "off" => false,
        var other => throw new CommandException($"\"{other}\" is neither on nor off."),
    };
}
