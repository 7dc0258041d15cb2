/*
 * Builds the cheats once the component is resolved, adds them to the world's commands and takes
 * them out again on destruction. Each command looks up its services only when it runs, so
 * registering them needs no running mission.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Common.Cheat;

/// <summary>Gives developers, scripts and tests the game's cheats. For players no command does anything.</summary>
[Singleton]
public sealed class CheatManager : Component, IPostResolved
{
    private Cheat[] cheats = [];

    public void PostResolved()
    {
        cheats =
        [
            new GiveCheat(World, "money", CurrencyInfo.Money, 100_000), new GiveCheat(World, "gems", CurrencyInfo.Gems, 10_000),
            new GiveCheat(World, "coins", CurrencyInfo.VideoCoins, 50), new GiveCheat(World, "points", CurrencyInfo.SkillPoints, 25),
            new ResourcesCheat(World), new FreezeCheat(World), new TeleportCheat(World), new ArrestCheat(World),
            new QuestCheat(World), new StarsCheat(World), new TaskCheat(World), new ModeCheat(World),
        ];
        foreach (var cheat in cheats) World.Commands.Add(cheat);
    }

    protected override void OnDestroy()
    {
        // Removes the very instances that were added; before PostResolved the array is empty and
        // nothing happens.
        foreach (var cheat in cheats) World.Commands.Remove(cheat);
    }
}
