using Halyard.Engine;

namespace Halyard.Game.Global.Shop;

/// <summary>What the menus know of the Drydock.</summary>
public static class Arena
{
    /// <summary>The saved number of the most waves survived.</summary>
    public const string RecordKey = "ArenaRecord";

    private const string Location = "ArenaLocation1";

    /// <summary>No door may lead there while the game has no such scene.</summary>
    public static bool IsOpen(World world) => world.Scenes.Knows(Location);
}
