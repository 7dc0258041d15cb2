/*
 * Sends the hero to whatever a downward ray finds at the typed X and Z, so the player names no
 * height and lands on a roof where there is one.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Mission.Location;

namespace Halyard.Game.Mission.Player;

internal sealed class TeleportCheat() : Cheat("teleport", "X Z [YAW]: puts the hero on the ground or roof there")
{
    /// <summary>Higher than every roof that one can stand on.</summary>
    private const float VeryHighYValue = 300;

    protected override string Do(CommandWords words)
    {
        var player = Find<IPlayerManager>();
        var above = new Vector3(words.Number(0), VeryHighYValue, words.Number(1));
        World.Companion<LocationGround>().Arriving?.Fetch(above);
        // Starting at 300 and running 600 down, the ray covers heights from 300 to -300.
        var ground = World.Physics.Ray(above, -Vector3.UnitY, 2 * VeryHighYValue, new(player.GetGroundedLayerMask()));
        if (!ground.Found) throw new CommandException("There is nothing to stand on.");
        player.TeleportPlayer(ground.Point, Rotations.Yaw(words.Number(2, 0)), true, 0);
        return "";
    }
}
