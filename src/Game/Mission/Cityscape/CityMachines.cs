using System.Numerics;
using Halyard.City;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Mission.Activity.MiniGames.Treadmill;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Finds the machines of mini-games, one for each place of their kind in the plan. Any thread may create it.</summary>
internal sealed class CityMachines(CityContent city)
{
    private const string CashMachine = "cash_machine";

    /// <summary>Distance within which a machine belongs to a place: that of one does not serve another.</summary>
    private const float FarthestMachine = 70;

    private readonly Dictionary<PlacePlan, (string Thing, Standpoint Stand)> machines = Find(city);

    /// <summary>Finds the spot before the machine of a place, with the face to it.</summary>
    public Standpoint? FindSpot(PlacePlan place)
        => !machines.TryGetValue(place, out var machine) ? null
            : new(machine.Thing == CashMachine ? AtmObject.Before(machine.Stand) : TreadmillObject.Beside(machine.Stand), machine.Stand.Rotation * Rotations.Yaw(180));

    public void AddTo(SceneObject root)
    {
        foreach (var (place, (thing, stand)) in machines)
        {
            var point = root.AddChild(place.Name);
            if (thing == CashMachine) AtmObject.AddTo(point, stand);
            else TreadmillObject.AddTo(point, stand);
        }
    }

    private static Dictionary<PlacePlan, (string, Standpoint)> Find(CityContent city)
    {
        var things = city.Tiles.SelectMany(tile => tile.Things).Where(thing => city.Plan.Things[thing.Kind].Serves != null).ToList();
        var found = new Dictionary<PlacePlan, (string, Standpoint)>();
        foreach (var place in city.Plan.Places)
        {
            var near = things.Where(thing => city.Plan.Things[thing.Kind].Serves == place.Kind && Vector2.Distance(thing.At, place.At) < FarthestMachine).ToList();
            if (near.Count == 0) continue;
            var machine = near.MinBy(thing => Vector2.Distance(thing.At, place.At));
            found[place] = (machine.Kind, new(CityCopies.PlaceOf(machine, city).Translation, Rotations.Yaw(machine.Turn)));
        }
        return found;
    }
}
