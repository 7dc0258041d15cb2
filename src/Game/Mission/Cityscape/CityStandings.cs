using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Crowd;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Finds the free places at the city's benches, stalls and tables.</summary>
internal static class CityStandings
{
    /// <summary>Distances that somebody takes, that he keeps from a road, and from the middle of a lane that cuts a bend, in metres.</summary>
    private const float Room = 0.3f, FromRoad = 0.7f, FromLane = 2.6f;

    public static StandingPlace[] Find(CityContent city, WalkableCity walkable)
    {
        var (ground, lanes, footways) = (new OpenGround(city, walkable), new LaneIndex(city.Cars), new LaneIndex(city.People));
        var roads = (from street in city.Plan.Streets
                     let kind = city.Plan.Roads[street.Kind]
                     where kind.ForCars
                     select (street.Points, HalfWidth: kind.HalfWidth + FromRoad)).ToArray();
        var doings = city.Plan.Things.Values.SelectMany(kind => kind.People ?? []).Distinct()
            .ToDictionary(plan => plan, plan => Array.ConvertAll(plan.Doings ?? [], doing => new Key<PedestrianAnimationSetInfo>(doing)));
        return
        [
            .. from thing in city.Tiles.SelectMany(tile => tile.Things)
               let kind = city.Plan.Things[thing.Kind]
               from plan in (kind.People ?? []).Where((plan, index) => IsTaken(thing, index, plan.Share))
               let at = thing.SpotOf(new(plan.At[0], 0, plan.At[1]))
               where IsSeat(plan, kind) || (walkable.IsFree(at, Room) && Array.TrueForAll(roads, road => Lines.Nearest(road.Points, at).Away > road.HalfWidth)
                   && !lanes.IsBeside(at, FromLane) && !footways.IsBeside(at, plan.OffWays))
               select new StandingPlace(ground.At(at), Rotations.Yaw(thing.Turn + plan.Turn), doings[plan])
               {
                   Hours = kind.Hours is [var opening, var closing] ? new(opening, closing) : default,
               },
        ];
    }

    private static bool IsSeat(StandingPlan plan, ThingKind kind) => MathF.Abs(plan.At[0]) < kind.Width / 2 && MathF.Abs(plan.At[1]) < kind.Depth / 2;

    /// <summary>Whether one of a thing's places is taken. The same things have company at every start.</summary>
    private static bool IsTaken(Thing thing, int index, float share) => (thing.Seed + index * 37) % 100 < share * 100;
}
