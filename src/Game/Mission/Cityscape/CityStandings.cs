/*
 * Turns the people planned around each kind of thing into standing places, for the things in the
 * city's tiles. Find first prepares what the tests share: ground heights, lane and footway
 * indexes, road widths and animation keys per plan. Its local AddAround then goes through a
 * thing's plans, keeps those that the seed picks, and demands free ground unless the place is a
 * seat.
 */
using System.Numerics;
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
        // The margin is added here, so IsFree only compares distances: a road with a half width of
        // 3 m keeps people more than 3.7 m from its line.
        var roads = (from street in city.Plan.Streets
                     let kind = city.Plan.Roads[street.Kind]
                     where kind.ForCars
                     select (street.Points, HalfWidth: kind.HalfWidth + FromRoad)).ToArray();
        // Kinds may share a plan, and ToDictionary throws on a repeated key, hence Distinct. A
        // plan without doings gets an empty array.
        var doings = city.Plan.Things.Values.SelectMany(kind => kind.People ?? []).Distinct()
            .ToDictionary(plan => plan, plan => Array.ConvertAll(plan.Doings ?? [], doing => new Key<PedestrianAnimationSetInfo>(doing)));
        List<StandingPlace> places = [];
        foreach (var tile in city.Tiles)
            foreach (var thing in tile.Things)
                if (city.Plan.Things[thing.Kind] is { People: { } people } kind) AddAround(thing, kind, people);
        return [.. places];

        void AddAround(Thing thing, ThingKind kind, StandingPlan[] people)
        {
            for (int i = 0; i < people.Length; i++)
            {
                var (plan, at) = (people[i], thing.SpotOf(new(people[i].At[0], 0, people[i].At[1])));
                bool isSeat = IsSeat(plan, kind);
                // The share is tested by seed, not by chance: seed 80 gives 80 for index 0 and 117
                // % 100 = 17 for index 1, so a share of 0.5 keeps only the second. Seats skip
                // IsFree, as they lie within the thing's own outline.
                if (!IsTaken(thing, i, plan.Share) || (!isSeat && !IsFree(at, plan.OffWays))) continue;
                // Hours stay at their default unless the kind lists exactly two.
                places.Add(new(ground.At(at), Rotations.Yaw(thing.Turn + plan.Turn), doings[plan])
                {
                    Hours = kind.Hours is [var opening, var closing] ? new(opening, closing) : default,
                    Seat = isSeat ? thing : null,
                });
            }
        }

        // The scan over all roads comes last, so a spot that fails an earlier test never reaches
        // it.
        bool IsFree(Vector2 at, float offWays) => !lanes.IsBeside(at, FromLane) && !footways.IsBeside(at, offWays) && walkable.IsFree(at, Room)
            && Array.TrueForAll(roads, road => Lines.Nearest(road.Points, at).Away > road.HalfWidth);
    }

    /// <summary>
    /// Compares the offset before the thing is turned, so its turn doesn't matter. At a width of 2
    /// m, an offset of exactly 1 m is already outside.
    /// </summary>
    private static bool IsSeat(StandingPlan plan, ThingKind kind) => MathF.Abs(plan.At[0]) < kind.Width / 2 && MathF.Abs(plan.At[1]) < kind.Depth / 2;

    /// <summary>Whether one of a thing's places is taken. The same things have company at every start.</summary>
    private static bool IsTaken(Thing thing, int index, float share) => (thing.Seed + index * 37) % 100 < share * 100;
}
