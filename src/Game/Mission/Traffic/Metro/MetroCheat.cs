/*
 * Finds a station by part of its name and teleports the hero outside its first entrance, turned
 * towards the door.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Traffic.Metro;

internal sealed class MetroCheat() : Cheat("metro", "STATION [METRES]: puts the hero before the entrance of the station with that word in its name")
{
    protected override string Do(CommandWords words)
    {
        string word = words[0];
        // Case matters, and the first match wins; with no stations loaded the search also ends in
        // this error.
        var station = Array.Find(World.Scenes.FindComponent<MetroStationsHelper>()?.MetroStations ?? [], station => station.Name.Contains(word))
            ?? throw new CommandException("There is no such station.");
        var entrance = station.Entrances[0];
        // Forward points out of the door, so a larger number puts him further away from it.
        var place = entrance.EnterPoint.Position + entrance.EnterPoint.Forward * words.Number(1, 2) + Vector3.UnitY * 0.3f;
        Find<IPlayerManager>().TeleportPlayer(place, entrance.AnimateToEnterPoint.Rotation, isForceTeleport: true, delay: 0);
        return "";
    }
}
