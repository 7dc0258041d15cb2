using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Look.Landmarks.Bunks;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things.Properties;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>The named places of the plan: where one arrives there, what the map shows of them, and which of them are for sale.</summary>
internal sealed class CityPlaces(CityContent city)
{
    /// <summary>The kinds of places that the map shows; of "Shop/Cars" the first word counts.</summary>
    private static readonly Dictionary<string, MapIconType> MapIcons = new()
    {
        ["Home"] = MapIconType.PlayerHome, ["Hospital"] = MapIconType.HospitalPlace, ["Police"] = MapIconType.PolicePlace, ["Port"] = MapIconType.PortPlace,
        ["CashMachine"] = MapIconType.CashMachine, ["Gym"] = MapIconType.Gym, ["Casino"] = MapIconType.Casino, ["Arena"] = MapIconType.ArenaExit,
        ["Bar"] = MapIconType.Bar,
    };

    /// <summary>The vehicles whose places the map shows.</summary>
    private static readonly Dictionary<string, MapIconType> VehicleIcons = new()
    {
        ["Vehicle/Special/Helicopter"] = MapIconType.HelicopterPlace, ["Vehicle/Special/Tank"] = MapIconType.TankPlace,
        ["Vehicle/Special/Speedboat"] = MapIconType.BoatPlace,
    };

    /// <summary>Spot on a pavement from which one enters each place.</summary>
    private readonly Dictionary<PlacePlan, RoadPoint> doors = city.Plan.Places.Distinct().ToDictionary(place => place, place => DoorOf(place, city.People));

    /// <summary>The kinds of places that the map marks.</summary>
    public static IEnumerable<string> MarkedKinds => MapIcons.Keys;

    public void AddProperties(SceneObject root) => root.Add(new PropertyHelper { PropertyList = [.. FindProperties()] });

    /// <param name="isAloft">Whether the mission plays on the stolen hill: there one arrives, and the map shows no vehicles.</param>
    public void AddTo(SceneObject root, CityMachines machines, CityVenues venues, bool isAloft)
    {
        var marked = city.Plan.Places.Where(place => place.Name != "").Select(place => Mark(root, place, machines, venues, isAloft));
        root.Add(new MapPlacesHelper { Places = [.. marked, .. AddCell(root), .. isAloft ? [] : MarkVehicles(root)], GroundAt = city.Ground.Heights.At });
    }

    private Vector3 OnGround(Vector2 place) => new(place.X, city.Ground.Heights.At(place), place.Y);

    /// <summary>The roof of the landmark there, or the ground.</summary>
    private Vector3 OnTop(Vector2 place)
    {
        var house = Array.Find(city.Landmarks, landmark => PlacedSite.At(landmark.Plan).Area.Contains(place));
        return house == null ? OnGround(place) : new(place.X, house.Top.Y, place.Y);
    }

    private IEnumerable<Property> FindProperties()
    {
        foreach (var place in city.Plan.Places)
            if (place.Property is { } key)
                yield return new(new(key), OnGround(place.At), doors[place].Point + Vector3.UnitY * 0.1f, doors[place].Rotation);
    }

    private MapPlace Mark(SceneObject root, PlacePlan plan, CityMachines machines, CityVenues venues, bool isAloft)
    {
        var point = root.AddChild(plan.Name);
        var type = TypeOf(plan);
        var (spot, rotation) = machines.FindSpot(plan) ?? venues.FindSpot(plan) ?? new(doors[plan].Point, doors[plan].Rotation);
        if (isAloft && type != PlaceType.None) (spot, rotation) = (FindArrivalAloft(), Quaternion.Identity);
        point.Transform.Place(spot + Vector3.UnitY * 0.1f, rotation);
        if (plan.RoofView is { } view && Array.Find(RoofFloor.Find(city), roof => roof.Area.Contains(plan.At)) is { } roof)
            point.Transform.Place(new(plan.At.X, roof.Height + 0.1f, plan.At.Y), Rotations.Yaw(view));
        return new(type, plan.Name, point.Transform, MapIcons.GetValueOrDefault(plan.Kind.Split('/')[0])) { Spot = OnGround(plan.At) };
    }

    private Vector3 FindArrivalAloft()
    {
        var hill = city.Landmarks.First(landmark => landmark.Plan.Aloft != null);
        var way = hill.Plan.Aloft!.Arrival;
        return hill.Top + new Vector3(way.X, 0, way.Y);
    }

    private IEnumerable<MapPlace> AddCell(SceneObject root)
    {
        if (BrigCell.Find(city) is not { } cell) yield break;
        var floor = root.AddChild("Cell");
        floor.Transform.Place(cell.Place + Vector3.UnitY * 0.05f, cell.Rotation);
        JailEscapeObject.AddTo(root.AddChild("Bars"), Standpoint.Of(floor.Transform), BrigCell.ToBars, BrigCell.BarsSize);
        yield return new(PlaceType.Prison, "Cell", floor.Transform);
    }

    private IEnumerable<MapPlace> MarkVehicles(SceneObject root)
    {
        foreach (var plan in city.Plan.Vehicles)
        {
            if (!VehicleIcons.TryGetValue(plan.Key, out var icon)) continue;
            var stand = root.AddChild(plan.Key);
            stand.Transform.Place(OnTop(plan.At), Rotations.Yaw(plan.Turn));
            yield return new(PlaceType.None, plan.Key, stand.Transform, icon) { TitleKey = plan.Key };
        }
    }

    /// <summary>The type of a place. One who is sent to prison wakes up in a cell, and not where visitors arrive.</summary>
    private static PlaceType TypeOf(PlacePlan place) => Enum.TryParse(place.Kind, out PlaceType type) && type != PlaceType.Prison ? type : PlaceType.None;

    private static RoadPoint DoorOf(PlacePlan place, RoadMap pavements)
    {
        var nearest = pavements[0];
        for (int i = 1; i < pavements.Count; i++)
            if (DistanceTo(pavements[i]) < DistanceTo(nearest)) nearest = pavements[i];
        return nearest;

        float DistanceTo(RoadPoint point) => Vector2.DistanceSquared(place.At, new(point.Point.X, point.Point.Z));
    }
}
