using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Cheats;

/// <summary>Registers the game's cheats for developers, scripts and tests. For players no command does anything.</summary>
[Singleton]
public sealed class CheatManager : Component, IPostResolved
{
    internal List<Cheat> Cheats { get; } = [];

    public void PostResolved()
    {
        foreach (var cheat in Cheats)
        {
            cheat.World = World;
            World.Commands.Add(cheat);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var cheat in Cheats) World.Commands.Remove(cheat);
    }
}
