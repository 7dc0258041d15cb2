using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Crowd;

/// <summary>What the player sees of people and cars, wherever he is. HALYARD_SEEDS=5 tries five days, 7-9 only those.</summary>
public sealed class LivelyStreetsTests(ITestOutputHelper output)
{
    /// <summary>Streets of all quarters, with the direction in which the hero looks. Heads, parks and the village may be quiet.</summary>
    private static readonly (string Name, float X, float Z, float Yaw, bool IsQuiet)[] Stops =
    [
        ("Old Moorings", -95, -426, -99, false), ("The Masts", 100, 118, 79, false), ("The Stays", -411, -233, -54, false),
        ("Lantern Row", 289, -83, 64, false), ("Ballast Quay", 373, -525, 174, false), ("The Kilns", 652, 110, -5, false),
        ("The Bunks", 694, 292, 82, false), ("Long Sands", -627, -744, 97, false), ("Crown Hill", 124, 518, 39, false),
        ("College Green", -334, 536, -3, false), ("The Saucers", -730, 246, 180, false), ("Windrow Field", 609, -592, 38, false),
        ("A corner of the Kilns", 497, 94, 79, false), ("Drovers Way", 225, 15, 30, false), ("Union Avenue", -300, 55, 80, false),
        ("The Ramparts, facing a wall", -357, -431, 92, false), ("Poplar Street", -555, -287, 106, false),
        ("Patience Point", -1111, -102, -40, true), ("Plumb Park", -216, 197, 19, true), ("Upbeck", -635, 781, 79, true),
    ];

    private static readonly int[] Hours = [9, 13, 18, 23];

    /// <summary>Metres that he goes before the first look round, as many as somebody walks in a minute, and from one to the next.</summary>
    private const float MinuteOnFoot = 100, Onwards = 45;

    /// <summary>People and moving cars in the picture. None where it shows no pavement, or no street.</summary>
    private readonly record struct View(float? People, float? Cars);

    [Theory, NeedsCity]
    [MemberData(nameof(RandomHandsTests.Seeds), MemberType = typeof(RandomHandsTests))]
    public void Wherever_one_arrives_or_walks_there_are_people_and_moving_cars_in_the_picture(int seed)
    {
        using var city = Yard.City(12.5, seed);
        city.World.Commands.Run("freeze health on");
        // Nothing interrupts him.
        city.Find<IGameWheelOfFortuneManager>().SetBlockStatus(true);
        city.Find<RandomEncountersManager>().IsEnabled = false;
        var (arrived, walked) = (new List<View>(), new List<View>());
        foreach (var (i, (name, x, z, yaw, isQuiet)) in Stops.Index())
        {
            // Each stop begins with another hour, and he walks on from the last arrival while the day passes.
            int[] hours = [.. Hours[(i % Hours.Length)..], .. Hours[..(i % Hours.Length)]];
            foreach (int hour in isQuiet ? hours[^1..] : hours)
            {
                city.World.Picture.Hour = hour;
                city.World.Commands.Run(FormattableString.Invariant($"teleport {x} {z} {yaw}"));
                city.Run(1);
                Note("arriving", hour, arrived);
            }
            float way = yaw, metres = MinuteOnFoot;
            foreach (int hour in hours.Reverse())
            {
                city.World.Picture.Hour = hour;
                way = Walk(city, way, metres);
                metres = Onwards;
                Note("on foot", hour, walked);
            }

            void Note(string how, int hour, List<View> views)
            {
                var view = Look(city);
                string place = FormattableString.Invariant($"{city.Place.X:0} {city.Place.Z:0} {city.Eye.Transform.Euler.Y:0}");
                output.WriteLine(FormattableString.Invariant($"{name}, {hour}:00, {how} at {place}: {view.People:0.0} people, {view.Cars:0.0} cars"));
                if (!isQuiet) views.Add(view);
            }
        }
        AssertLively(arrived, mostBare: 0);
        AssertLively(walked, mostBare: 1);
    }

    [Fact, NeedsCity]
    public void Whoever_stops_and_looks_across_a_wide_road_sees_people_there()
    {
        using var city = Yard.City(12.5, 1);
        city.World.Commands.Run("freeze health on");
        city.Find<RandomEncountersManager>().IsEnabled = false;
        var people = new List<float>();
        foreach (int hour in (int[])[9, 13, 18])
        {
            city.World.Picture.Hour = hour;
            city.World.Commands.Run("teleport 544 427 35");
            city.Run(1);
            // Along the road, and then to its other side.
            city.Hold("W", 12);
            city.Look(-90, 0, 0.5);
            people.Add(Look(city).People ?? 0);
        }
        output.WriteLine(string.Join(", ", people.Select(seen => $"{seen:0.0}")));
        // Where nobody looks after the other side, there are five.
        Assert.True(people.Average() > 6.5);
    }

    [Fact, NeedsCity]
    public void Whoever_walks_on_to_a_square_or_into_a_court_sees_people_also_where_no_pavement_leads()
    {
        const float way = 70;
        using var city = Yard.City(12.5, 1);
        city.World.Commands.Run("freeze health on");
        city.Find<RandomEncountersManager>().IsEnabled = false;
        var ways = city.World.Scenes.FindComponent<RoadNetwork>()!.PedestrianMap;
        var crowd = city.Find<PedestrianSpawner>();
        var people = new List<int>();
        foreach (var (x, z, yaw) in ((float, float, float)[])[(-4, 409, 180), (724, 245, -25), (-145, -233, 90)])
            foreach (int hour in (int[])[13, 18])
            {
                Vector3 place = new(x, 0, z);
                var from = PointsOf(ways).Where(point => !point.IsGuard && !point.IsCrossing)
                    .MinBy(point => MathF.Abs(Vector3.Distance(point.Point.Flat(), place) - way))!.Point;
                city.World.Picture.Hour = hour;
                city.World.Commands.Run(FormattableString.Invariant($"teleport {from.X} {from.Z} 0"));
                city.Run(1);
                city.Act(FormattableString.Invariant($"go {x} {z}"));
                // He looks round before he turns there.
                city.Look(MathF.IEEERemainder(yaw + 180 - city.Eye.Transform.Euler.Y, 360), 0, 0.5);
                city.Run(2);
                city.Look(180, 0, 0.5);
                city.Run(1);
                people.Add(crowd.InPicture);
                output.WriteLine(FormattableString.Invariant($"{x} {z}, {hour}:00: {people[^1]} people"));
            }
        Assert.True(people.Average() > 3 && people.Min() > 0);
    }

    /// <param name="mostBare">A street may be between two cars, or two groups of people, for a moment.</param>
    private void AssertLively(List<View> views, int mostBare)
    {
        const float wantedPeople = 8, wantedCars = 3, leastPeople = 3, leastCars = 1;
        var (people, cars) = (views.Average(view => view.People), views.Average(view => view.Cars));
        int lonely = views.Count(view => view.People < leastPeople), empty = views.Count(view => view.Cars < leastCars);
        output.WriteLine(FormattableString.Invariant(
            $"mean {people:0.0} people and {cars:0.0} cars; {lonely} times under {leastPeople}, {empty} times under {leastCars}"));
        Assert.True(people >= wantedPeople && cars >= wantedCars && lonely <= mostBare && empty <= mostBare);
    }

    /// <summary>Goes along the pavement, as straight on as it leads, and answers the direction in which he then looks.</summary>
    private static float Walk(Yard city, float yaw, float metres)
    {
        var ways = city.World.Scenes.FindComponent<RoadNetwork>()!.PedestrianMap;
        var point = PointsOf(ways).Where(point => !point.IsGuard).MinBy(point => Vector3.Distance(point.Point, city.Place))!;
        var heading = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(yaw));
        HashSet<RoadPoint> passed = [point];
        for (float gone = 0; gone < metres;)
        {
            var next = point.LinkedPointIndexes.Select(link => ways[link]).Where(next => !passed.Contains(next))
                .MaxBy(next => Vector3.Dot((next.Point - point.Point).Flat().Unit(), heading));
            if (next == null) break;
            (gone, heading) = (gone + Vector3.Distance(next.Point, point.Point), (next.Point - point.Point).Flat().Unit());
            passed.Add(point = next);
        }
        try
        {
            city.Act(FormattableString.Invariant($"go {point.Point.X} {point.Point.Z}"));
        }
        catch (CommandException)
        {
            // Where a narrow place is taken he looks round before it.
        }
        float way = Rotations.Look(heading).ToEuler().Y;
        city.Look(MathF.IEEERemainder(way - city.Eye.Transform.Euler.Y, 360), 0, 0.5);
        return way;
    }

    /// <summary>The mean of some seconds, for a single moment says little of a street.</summary>
    private static View Look(Yard city)
    {
        const int looks = 4, leastPoints = 4;
        const float near = 60;
        var (crowd, traffic, camera) = (city.Find<PedestrianSpawner>(), city.Find<MovingTraffic>(), city.Find<ICameraManager>());
        var roads = city.World.Scenes.FindComponent<RoadNetwork>()!;
        float people = 0, cars = 0;
        for (int i = 0; i < looks; i++)
        {
            city.Run(0.5);
            using var _ = city.World.Enter();
            (people, cars) = (people + crowd.InPicture, cars + traffic.InPicture);
        }
        using var entered = city.World.Enter();
        return new(Shows(roads.PedestrianMap) ? people / looks : null, Shows(roads.CarMap) ? cars / looks : null);

        bool Shows(RoadMap ways) => PointsOf(ways).Count(point => !point.Parking && Vector3.Distance(point.Point, city.Place) < near
            && camera.Shows(point.Point + 1.4f * Vector3.UnitY)) >= leastPoints;
    }

    private static IEnumerable<RoadPoint> PointsOf(RoadMap ways) => Enumerable.Range(0, ways.Count).Select(i => ways[i]);
}
