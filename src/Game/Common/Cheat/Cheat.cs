using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Cheat;

/// <summary>A developer's order to services that may not be there: the hero and the police come and go with a mission.</summary>
internal abstract class Cheat(World world, string name, string usage) : Command(name, usage)
{
    protected World World => world;

    public sealed override string Run(CommandWords words)
    {
        using var visit = world.Enter();
        return Do(words);
    }

    protected abstract string Do(CommandWords words);

    protected T Find<T>() where T : class, IBean
    {
        var live = world.Companion<LiveContexts>();
        var found = live.Scene?.GetBeans<T>() ?? live.Global?.GetBeans<T>() ?? [];
        return found.Count > 0 ? found[0] : throw new CommandException("There is nobody here who could do that.");
    }

    protected static bool IsOn(CommandWords words, int index) => words[index] switch
    {
        "on" => true,
        "off" => false,
        var other => throw new CommandException($"\"{other}\" is neither on nor off."),
    };
}
