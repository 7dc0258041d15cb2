using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Checks;

/// <summary>Validates rules that hold for every city, however its plan is changed. Each returns the places where it is broken.</summary>
public sealed class CityChecks(BuiltCity city)
{
    /// <summary>Radius in metres of the area that the player may not leave.</summary>
    private const float PlayZone = 1230;

    /// <summary>Largest distance in metres from a place to a pavement, and to a lane.</summary>
    private const float ShortWalk = 30, ShortDrive = 80;

    /// <summary>Height of the sea bed below which a submarine can dive.</summary>
    private const float SubmarineFloor = -9;

    public IEnumerable<BrokenRule> Broken()
    {
        (string Rule, Func<IEnumerable<string>> Faults)[] rules =
        [
            ("no main road ends in nothing", DeadEnds),
            ("no building stands on a road, path or water", BuildingsOnRoads),
            ("no two lots overlap", () => Overlaps(city.Blocks.Built.Lots)),
            ("no two buildings overlap", OverlappingBuildings),
            ("every yard and every low roof has a way out", Traps),
            ("every lane leads on and can be reached", () => LoosePoints(city.Lanes)),
            ("every pavement is linked", () => LoosePoints(city.Walks)),
            ("every place is reached on foot, and by car unless it is a quiet corner", UnreachedPlaces),
            ("all guarded ground has its guards", UnguardedGround),
            ("no road is too steep for its kind", SteepRoads),
            ("cars stay on the ground between two points of a lane", HumpedRoads),
            ("no pavement or lawn lies over a lane", CoveredLanes),
            ("roads have room above them", LowBridges),
            ("a submarine gets from the docks to the open sea on both sides", ClosedChannels),
            ("a submarine has water enough on every fairway", ShallowFairways),
            ("an aeroplane gets through every eye that is there for it", ObstaclesOfFlight),
            ("no thing stands on a road, in a wall, across a way on foot or where a quest plays", ThingsInTheWay),
            ("every street has a sign of the trouble", StreetsWithoutSign),
            ("all land lies in the play zone", LandOutside),
        ];
        foreach (var (rule, faults) in rules)
        {
            var found = faults().ToList();
            if (found.Count > 0) yield return new(rule, found);
        }
    }

    private static string Spot(Vector2 at) => $"({at.X:F0}, {at.Y:F0})";

    private IEnumerable<string> DeadEnds() => city.Streets.Nodes
        .Where(node => node.IsDeadEnd && node.Arms[0].Edge.Kind.Lanes > 1)
        .Select(node => $"{node.Arms[0].Edge.Street.Name} {Spot(node.At)}");

    private IEnumerable<string> BuildingsOnRoads()
    {
        var taken = city.Surfaces.Taken.Grow(-0.05f);
        var land = city.Shores.Land.Grow(0.05f);
        foreach (var building in city.Blocks.Built.Buildings)
            if (taken.Overlaps(building.Outline) || !land.Contains(building.Outline)) yield return $"{building.Form} {Spot(building.Outline.Centre)}";
        foreach (var site in city.Blocks.Sites)
            if (taken.Overlaps(site.Area) && land.Contains(site.Area)) yield return $"{site.Plan.Name} {Spot(site.Area.Centre)}";
    }

    private IEnumerable<string> OverlappingBuildings() => Overlaps([
        .. city.Blocks.Built.Buildings.Where(building => building.Form is not (BuildingForm.Shaft or BuildingForm.Crown)).Select(building => building.Outline)]);

    private static IEnumerable<string> Overlaps(List<Area> areas)
    {
        var index = new AreaIndex<int>();
        for (int i = 0; i < areas.Count; i++) index.Add(areas[i], i);
        for (int i = 0; i < areas.Count; i++)
            foreach (int other in index.Near(areas[i]))
                if (other > i && areas[i].Overlaps(areas[other]) && areas[i].Shared(areas[other]).Size > 0.5f) yield return Spot(areas[i].Centre);
    }

    private IEnumerable<string> Traps()
    {
        var index = new AreaIndex<Building>();
        foreach (var building in city.Blocks.Built.Buildings) index.Add(building.Outline, building);
        foreach (var block in city.Blocks.Blocks)
        {
            Building[] houses = [.. index.Near(block.Area).Where(building => block.Area.Overlaps(building.Outline))];
            foreach (var yard in ClosedYards.Among(houses)) yield return $"{yard.Size:F0} m² {Spot(yard.InnerPoint)}";
            foreach (var house in houses.Where(house => ClosedYards.IsWell(house, houses))) yield return $"{house.Form} {Spot(house.Outline.InnerPoint)}";
        }
    }

    private static IEnumerable<string> LoosePoints(PathMap map)
    {
        var connected = map.Connected();
        return map.Points.Where(point => !point.IsParking && !connected.Contains(point.Id))
            .Select(point => $"{point.Edge?.Street.Name ?? "a turn"} {Spot(point.Ground)}");
    }

    private IEnumerable<string> UnreachedPlaces()
    {
        foreach (var place in city.Plan.Places)
        {
            if (place.Kind.EndsWith("/Boat")) continue;
            float walk = Vector2.Distance(place.At, city.Walks.Nearest(place.At).Ground);
            float drive = Vector2.Distance(place.At, city.Lanes.Nearest(place.At).Ground);
            if (walk > ShortWalk || drive > ShortDrive && place.Kind is not ("Quest" or "Turret"))
                yield return $"{place.Name} {Spot(place.At)}: {walk:F0} m to a pavement, {drive:F0} m to a lane";
        }
    }

    private IEnumerable<string> UnguardedGround()
        => city.Plan.Guarded.Where(ground => city.Walks.Points.Count(point => point.Guards == ground.Guards) < 3).Select(ground => ground.Name);

    private IEnumerable<string> SteepRoads()
    {
        foreach (var edge in city.Streets.Edges)
        {
            float step = edge.Length / (edge.Line.Length - 1);
            for (int i = 1; i < edge.Line.Length; i++)
            {
                float slope = MathF.Abs(edge.Heights[i] - edge.Heights[i - 1]) / step;
                if (slope <= edge.Kind.Slope * 1.05f) continue;
                yield return $"{edge.Street.Name} {Spot(edge.Line[i])}: {slope:P0}";
                break;
            }
        }
    }

    private IEnumerable<string> HumpedRoads()
    {
        foreach (var edge in city.Streets.Edges)
        {
            if (!edge.Kind.ForCars) continue;
            for (float along = 4; along < edge.Length - 4; along += 4)
            {
                float gap = MathF.Abs(edge.HeightAt(along) - (edge.HeightAt(along - 4) + edge.HeightAt(along + 4)) / 2);
                if (gap > 0.45f) yield return $"{edge.Street.Name} {Spot(edge.At(along).Point)}: {gap:F2} m";
            }
        }
    }

    private IEnumerable<string> LowBridges()
    {
        foreach (var (over, alongOver, under, alongUnder) in city.Streets.Crossovers)
        {
            float room = over.HeightAt(alongOver) - under.HeightAt(alongUnder);
            if (room < 4.8f) yield return $"{over.Street.Name} over {under.Street.Name} {Spot(over.At(alongOver).Point)}: {room:F1} m";
        }
    }

    private IEnumerable<string> ClosedChannels()
    {
        var channel = city.Plan.Waters.First(water => water.Kind == WaterKind.Channel).Points;
        var found = new HashSet<int> { HeightGrid.Nearest(channel[channel.Length / 2]) };
        var open = new Stack<int>(found);
        while (open.TryPop(out int at))
            foreach (int next in (int[])[at - 1, at + 1, at - HeightGrid.Side, at + HeightGrid.Side])
                if (next is >= 0 and < HeightGrid.Count && city.Ground.FloorOf(next) < SubmarineFloor && found.Add(next)) open.Push(next);
        var edge = new Vector2(CityPlan.HalfSide - 20);
        foreach (var end in (Vector2[])[channel[0], channel[^1]])
            if (!found.Contains(HeightGrid.Nearest(Vector2.Clamp(end, -edge, edge)))) yield return Spot(end);
    }

    private IEnumerable<string> ShallowFairways()
    {
        foreach (var fairway in city.Plan.Fairways)
            foreach (var place in Lines.Divide(fairway, HeightGrid.Cell))
                if (city.Ground.FloorOf(HeightGrid.Nearest(place)) > SubmarineFloor) yield return Spot(place);
    }

    private IEnumerable<string> ObstaclesOfFlight()
    {
        foreach (var needle in city.Blocks.Sites)
        {
            if (needle.Plan.Eye is not { } share) continue;
            var way = BlockMap.FlightPath(needle.Plan);
            float eye = needle.Plan.Height * share, low = city.Ground.At(needle.Plan.At) + eye;
            foreach (var building in city.Blocks.Built.Buildings)
                if (building.Top > low && way.Overlaps(building.Outline)) yield return $"{building.Form} {Spot(building.Outline.Centre)}";
            foreach (var site in city.Blocks.Sites)
                if (site != needle && site.Plan.Height > eye && way.Overlaps(site.Area)) yield return site.Plan.Name;
        }
    }

    private IEnumerable<string> ThingsInTheWay()
    {
        // The ends of hedges and fences may touch a wall.
        const float touch = 0.3f, halfWalker = 0.05f, halfStage = 2.5f;
        var kept = new AreaIndex<Area>();
        foreach (var wall in city.Blocks.Built.Buildings.Select(building => building.Outline.Grow(-touch, Corners.Mitred))) kept.Add(wall, wall);
        foreach (var point in city.Walks.Points)
            foreach (var way in point.Links.Where(link => link > point.Id).Select(link => Area.Strip([point.Ground, city.Walks.Points[link].Ground], halfWalker)))
                kept.Add(way, way);
        foreach (var stage in city.Plan.Stages.Select(line => Area.Strip(line, halfStage))) kept.Add(stage, stage);
        foreach (var thing in city.Things)
            if (thing.Obstacles(city.Plan.Things[thing.Kind]).Any(area => city.Surfaces.Roads.Overlaps(area) || kept.Near(area).Any(area.Overlaps)))
                yield return $"{thing.Kind} {Spot(thing.At)}";
    }

    private IEnumerable<string> CoveredLanes()
    {
        // Far below the ground a lane lies in a tunnel.
        const float tunnel = 1;
        var open = new AreaFinder(Area.Union(city.Surfaces.Roads, city.Surfaces.Cuttings));
        return city.Lanes.Points.Where(point => city.Ground.PavementAt(point.Ground) - point.At.Y is > 0 and < tunnel && !open.Has(point.Ground))
            .Select(point => Spot(point.Ground));
    }

    private IEnumerable<string> StreetsWithoutSign()
    {
        const float inSight = 10;
        var signs = city.Things.FindAll(thing => city.Plan.Signs.Contains(thing.Kind));
        return city.Streets.Edges.Where(edge => edge.Street.Level == 0 && !edge.IsOffGround.All(isOff => isOff)).GroupBy(edge => edge.Street.Name)
            .Where(street => !street.Any(edge => signs.Exists(sign => Lines.Nearest(edge.Line, sign.At).Away < edge.Kind.HalfCorridor + inSight)))
            .Select(street => street.Key);
    }

    private IEnumerable<string> LandOutside()
        => city.Shores.Land.Rings.SelectMany(ring => ring).Where(point => point.Length() > PlayZone).Select(Spot);
}
