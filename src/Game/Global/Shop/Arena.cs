using Halyard.Engine;

namespace Halyard.Game.Global.Shop;

/// <summary>Constants of the arena that menus need.</summary>
public static class Arena
{
    /// <summary>Saved key of the largest number of waves survived.</summary>
    public const string RecordKey = "ArenaRecord";

    private const string Location = "ArenaLocation1";

    /// <summary>Whether the arena's scene exists; without it no button may lead there.</summary>
    public static bool IsOpen(World world) => world.Scenes.Knows(Location);
}
