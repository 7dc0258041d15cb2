/*
 * Moves the player to the collection pickup spawner closest in a straight line, telling collection
 * pieces from other pickups by looking up each spawner's pickup name in the database.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;

namespace Halyard.Game.Mission.Activity.Collections;

internal sealed class PieceCheat() : Cheat("piece", "puts the hero where the nearest piece of a collection was hidden")
{
    protected override string Do(CommandWords words)
    {
        // Without a spawner helper in the scenes, the null-conditional skips the whole query, so
        // the command ends in the exception and the player stays put.
        var (player, database) = (Find<IPlayerManager>(), Find<IDatabaseManager>());
        var nearest = World.Scenes.FindComponent<PickupSpawnerHelper>()?.PickupSpawners
            .Where(spawner => database.GetInfo<PickupInfo>(spawner.PickupName) is CollectionPickup)
            .MinBy(spawner => Vector3.Distance(spawner.Position, player.GetPlayerPosition()))
            ?? throw new CommandException("No pieces are hidden here.");
        player.TeleportPlayer(nearest.Position, Rotations.Yaw(0), true, 0);
        return "";
    }
}
