using System.Numerics;
using Halyard.City;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>
/// Finds a position in the city for each street scene, facing the street from which it is seen, and for supply drops. Any thread may create it.
/// </summary>
internal sealed class CityStreetScenes
{
    /// <summary>Distances between two scenes, between two of the same kind, and between the pavement and a scene, in metres.</summary>
    private const float Apart = 55, SameApart = 180, FromPavement = 1.2f;

    /// <summary>Distance between the spots that are tried along a street, in metres.</summary>
    private const float Step = 6;

    /// <summary>Distance from the place that its plan names at which a scene may stand.</summary>
    private const float Reach = 60;

    /// <summary>Distance between two places where supplies come down, and the room that they need there, in metres.</summary>
    private const float DropsApart = 110, DropRoom = 2.4f;

    /// <summary>Distance in metres between a scene and whoever steps out of a door.</summary>
    private const float FromDoor = 1;

    private readonly CityContent city;
    private readonly OpenGround open;
    private readonly List<(StreetScenePlan Plan, Vector3 Position, Quaternion Rotation)> scenes = [];

    /// <summary>The places where supplies come down: level ground below an open sky, all over the city.</summary>
    private readonly List<Vector3> drops = [];

    public CityStreetScenes(CityContent city, WalkableCity walkable, StreetScenePlan[] plans)
    {
        (this.city, open) = (city, new(city, walkable));
        foreach (var plan in plans)
            foreach (var place in plan.Near)
                if (OpenGround.Around(place, Reach, 1.5f).Where(spot => IsFree(spot, plan.Room)).Cast<Vector2?>().FirstOrDefault() is { } spot) Add(plan, spot);
        var roadsides = FindRoadsides();
        // Those that need the most room choose first.
        foreach (var plan in plans.OrderByDescending(plan => plan.Room))
        {
            var spots = roadsides.Where(side => plan.Quarters.Contains(side.Quarter)).Select(side => side.Edge + side.Away * plan.Room).ToList();
            spots.RemoveAll(spot => !IsApart(plan, spot));
            for (int i = 0; i < plan.Count && FindFarthest(plan, spots) is { } chosen; i++)
            {
                Add(plan, chosen);
                spots.RemoveAll(spot => Vector2.Distance(chosen, spot) <= SameApart);
            }
        }
        // Near a street if there is room, else a little way in.
        foreach (int depth in (ReadOnlySpan<int>)[1, 3, 5])
            foreach (var (edge, away, _) in roadsides)
                if (edge + away * (DropRoom * depth) is var spot && drops.TrueForAll(drop => Vector2.Distance(Flat(drop), spot) > DropsApart)
                    && IsFree(spot, DropRoom) && city.Roofs[HeightGrid.Nearest(spot)] < open.At(spot).Y + 1) drops.Add(open.At(spot));
    }

    /// <summary>Props of the scenes, which stand there also while no scene plays.</summary>
    public IEnumerable<PDOPlace> Props => scenes.SelectMany(scene => scene.Plan.PlaceProps(scene.Position, scene.Rotation));

    /// <summary>Whether a scene needs a place, also while it does not play.</summary>
    public bool Covers(Vector3 place, float room) => scenes.Exists(scene => Vector3.Distance(scene.Position, place) < scene.Plan.Room + room);

    /// <summary>Moves scenes aside that would stand in the way of people who come out of some doors.</summary>
    public void MakeWay(Vector3[] exits)
    {
        foreach (var scene in scenes.FindAll(scene => IsInTheWay(Flat(scene.Position), scene.Plan)))
        {
            scenes.Remove(scene);
            var spots = OpenGround.Around(Flat(scene.Position), Reach, 1.5f).Where(spot => !IsInTheWay(spot, scene.Plan) && IsFree(spot, scene.Plan.Room));
            if (spots.Cast<Vector2?>().FirstOrDefault() is { } spot) Add(scene.Plan, spot);
        }

        bool IsInTheWay(Vector2 spot, StreetScenePlan plan) => Array.Exists(exits, exit => Vector2.Distance(Flat(exit), spot) < plan.Room + FromDoor);
    }

    public void AddTo(SceneObject root)
    {
        var holder = root.AddChild("Street scenes");
        root.Add(new SupplyDropPoints { Points = [.. drops] });
        root.Add(new SectorHelper<PseudoActivity> { Elements = [.. scenes.Select(scene => scene.Plan.Build(holder, scene.Position, scene.Rotation))] });
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);

    private bool IsFree(Vector2 spot, float room)
        => open.Has(spot, room) && scenes.TrueForAll(scene => Vector2.Distance(Flat(scene.Position), spot) > scene.Plan.Room + room);

    private bool IsApart(StreetScenePlan plan, Vector2 spot)
        => scenes.TrueForAll(scene => Vector2.Distance(Flat(scene.Position), spot) > (scene.Plan == plan ? SameApart : Apart));

    /// <summary>
    /// Finds the free spot that is farthest from all scenes of the same kind, so that they spread over the city. Whether a spot is free takes longest to find
    /// out, so it is asked last; those that are not go from the list.
    /// </summary>
    private Vector2? FindFarthest(StreetScenePlan plan, List<Vector2> spots)
    {
        Vector2[] same = [.. scenes.Where(scene => scene.Plan == plan).Select(scene => Flat(scene.Position))];
        var gaps = spots.ConvertAll(spot =>
        {
            float least = float.MaxValue;
            foreach (var other in same) least = Math.Min(least, Vector2.Distance(other, spot));
            return least;
        });
        while (spots.Count > 0)
        {
            int farthest = 0;
            for (int i = 1; i < gaps.Count; i++)
                if (gaps[i] > gaps[farthest]) farthest = i;
            if (IsFree(spots[farthest], plan.Room)) return spots[farthest];
            spots.RemoveAt(farthest);
            gaps.RemoveAt(farthest);
        }
        return null;
    }

    private void Add(StreetScenePlan plan, Vector2 spot) => scenes.Add((plan, open.At(spot), TurnTowardsStreet(spot)));

    private Quaternion TurnTowardsStreet(Vector2 spot)
    {
        (Vector2 Point, float Away) nearest = (spot + Vector2.UnitY, float.MaxValue);
        foreach (var street in city.Plan.Streets)
        {
            if (street.Level != 0 || !city.Plan.Roads[street.Kind].ForCars) continue;
            var (along, away) = Lines.Nearest(street.Points, spot);
            if (away < nearest.Away) nearest = (Lines.At(street.Points, along).Point, away);
        }
        var way = nearest.Point - spot;
        return Rotations.Look(new(way.X, 0, way.Y));
    }

    private List<(Vector2 Edge, Vector2 Away, string Quarter)> FindRoadsides()
    {
        var quarters = city.Plan.Quarters.Select(quarter => (quarter.Kind, Area: Area.Of(quarter.At))).ToArray();
        List<(Vector2, Vector2, string)> sides = [];
        foreach (var street in city.Plan.Streets)
        {
            var kind = city.Plan.Roads[street.Kind];
            if (street.Level != 0 || !kind.ForCars) continue;
            float length = Lines.Length(street.Points);
            for (float along = Step; along < length; along += Step)
            {
                var spot = Lines.At(street.Points, along);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    var edge = spot.Beside(side * (kind.HalfCorridor + FromPavement));
                    if (Array.Find(quarters, quarter => quarter.Area.Contains(edge)).Kind is { } quarter)
                        sides.Add((edge, Lines.Right(spot.Ahead) * side, quarter));
                }
            }
        }
        return sides;
    }
}
