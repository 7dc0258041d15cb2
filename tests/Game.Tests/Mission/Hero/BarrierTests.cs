using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things.Jumpers;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Low barriers along which the hero goes at a slant: none may lift him.</summary>
public sealed class BarrierTests(ITestOutputHelper output)
{
    private const string Man = "Archetype/Default", Robot = "Archetype/TransformerFireEngine";

    /// <summary>Distances in metres: between two barriers that are tried, between two looks for one, from his start to it, and from a way to it.</summary>
    private const float Spacing = 60, Step = 5, Start = 1.2f, Farthest = 5;

    /// <summary>Heights in metres above the way between which a barrier ends.</summary>
    private const float Low = 0.65f, High = 1.6f;

    /// <summary>Radii in metres of the probe that finds a barrier, since rails have gaps, and of the one that finds what he steps on.</summary>
    private const float Thickness = 0.2f, Footing = 0.45f;

    private static readonly (string Form, string Keys)[] Gaits = [(Man, "W"), (Man, "W+Shift"), (Robot, "W+Shift")];

    /// <param name="leaning">A bridge's barrier whose face leans back by some degrees, or a rail on a low plinth.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(7.4f)]
    public void A_parapet_lifts_nobody(float leaning)
    {
        using var yard = new Yard(50);
        const float front = -40;
        if (leaning > 0) yard.Build(new(0, 0.35f, front - 0.25f), new(200, 1, 0.4f)).Transform.Rotation = Rotations.About(Vector3.UnitX, -leaning);
        else
        {
            yard.Build(new(0, 0.125f, front - 0.175f), new(200, 0.25f, 0.35f));
            yard.Build(new(0, 0.85f, front - 0.175f), new(200, 0.5f, 0.08f));
        }
        var lifted = new List<string>();
        foreach (var (form, keys) in Gaits)
        {
            yard.Do("wear " + form);
            for (int slant = 10; slant <= 60; slant += 10)
            {
                float lift = FindLift(yard, new(-10, 0, front), Vector3.UnitZ, slant, keys);
                if (lift > 0.4f) lifted.Add($"{form} with {keys} at {slant}°: {lift:0.0} m");
            }
        }
        Assert.True(lifted.Count == 0, string.Join('\n', lifted));
    }

    [Fact]
    [NeedsCity]
    public void No_parapet_rail_hedge_or_fence_of_the_city_lifts_whoever_goes_along_it()
    {
        using var city = Yard.City(framesPerSecond: 25);
        city.World.Commands.Run("crowd off");
        city.World.Commands.Run("traffic off");
        city.World.Commands.Run("freeze health on");
        // Jump pads are there to lift him.
        city.Find<IJumperManager>().AllObjectsEnable = false;
        var barriers = FindBarriers(city.World).ToArray();
        output.WriteLine($"{barriers.Length} barriers");
        Assert.InRange(barriers.Length, 100, 300);
        var lifted = new List<string>();
        for (int gait = 0; gait < Gaits.Length; gait++)
        {
            var (form, keys) = Gaits[gait];
            city.Do("wear " + form);
            for (int i = gait; i < barriers.Length; i += Gaits.Length)
            {
                float slant = 10 + i * 7 % 51, lift = FindLift(city, barriers[i].Foot, barriers[i].Inward, i % 2 == 0 ? slant : -slant, keys);
                if (lift > 0.4f) lifted.Add($"{form} with {keys} at {barriers[i].Foot:0}, {slant}°: {lift:0.0} m");
            }
        }
        Assert.True(lifted.Count == 0, string.Join('\n', lifted));
    }

    /// <summary>The greatest height above all ground that he has crossed, in heights of a man, while he goes along a barrier.</summary>
    private static float FindLift(Yard yard, Vector3 foot, Vector3 inward, float slant, string keys)
    {
        var ground = new QueryFilter(MissionLayers.Ground(yard.World.Layers), Except: yard.Player.GetPlayerTransform().Object);
        var start = foot + inward * Start;
        float yaw = MathF.Atan2(-inward.X, -inward.Z) * 180 / MathF.PI + MathF.CopySign(90, slant) - slant;
        yard.Do(FormattableString.Invariant($"to {start.X} {start.Y + 0.1f} {start.Z} {yaw}"));
        yard.Run(0.3);
        float size = MathF.Max(1, yard.Player.GetModelHeight() / 1.8f);
        var loose = new QueryFilter(yard.World.Layers.Mask(MissionLayers.Prop));
        float highest = float.NegativeInfinity, lift = 0;
        yard.Hold(keys, 3, () =>
        {
            // Whoever lies is where his hips are.
            if (yard.Actor != nameof(DefaultPlayerActor)) return;
            var below = yard.World.Physics.Ray(yard.Place + Vector3.UnitY * 0.5f, -Vector3.UnitY, 3, ground);
            if (below.Found) highest = MathF.Max(highest, below.Point.Y);
            // He may step on a bench that stands there.
            var seat = yard.World.Physics.Sweep(Probe.Sphere(yard.Place + Vector3.UnitY, Footing), -Vector3.UnitY, 1, loose);
            if (seat.Found) highest = MathF.Max(highest, seat.Point.Y);
            if (highest > float.NegativeInfinity) lift = MathF.Max(lift, yard.Place.Y - highest);
        });
        return lift / size;
    }

    /// <summary>The foot of each barrier at the height of the way beside it, and the direction back to that way.</summary>
    private static IEnumerable<(Vector3 Foot, Vector3 Inward)> FindBarriers(Engine.World world)
    {
        var ground = new QueryFilter(MissionLayers.FixedGround(world.Layers));
        var roads = world.Scenes.FindComponent<RoadNetwork>()!;
        var taken = new List<Vector3>();
        foreach (var place in PlacesOn(roads.PedestrianMap).Concat(PlacesOn(roads.CarMap)))
        {
            if (taken.Any(other => Vector3.Distance(other, place) < Spacing)) continue;
            var (distance, way) = Enumerable.Range(0, 24).Select(turn => Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(turn * 15)))
                .Select(way => (Reach(Low, way, Farthest), way)).MinBy(found => found.Item1);
            if (distance is < Start or >= Farthest || Reach(High, way, distance + 1) <= distance) continue;
            taken.Add(place);
            yield return (place + way * distance, -way);

            float Reach(float height, Vector3 way, float most)
                => world.Physics.Sweep(Probe.Sphere(place + Vector3.UnitY * height, Thickness), way, most, ground) is { Found: true } hit ? hit.Distance : most;
        }
    }

    /// <summary>Places a few metres apart on all ways of a map.</summary>
    private static IEnumerable<Vector3> PlacesOn(RoadMap map)
        => from i in Enumerable.Range(0, map.Count)
           from link in map[i].LinkedPointIndexes
           let start = map[i].Point
           let end = map[link].Point
           let steps = (int)(Vector3.Distance(start, end) / Step) + 1
           from step in Enumerable.Range(0, steps)
           select Vector3.Lerp(start, end, (float)step / steps);
}
