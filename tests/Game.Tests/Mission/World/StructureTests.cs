/*
 * Loads the city and makes the hero walk up each stairway it finds, from the foot towards the
 * head, by holding the forward key. Failures are collected and reported together, so one run names
 * every stairway that stops him.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.World.City.Look.Structures;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.World;

public sealed class StructureTests
{
    /// <summary>
    /// At 25 frames a second this is 12 s for a stairway.
    /// </summary>
    private const int MostFrames = 300;

    private static readonly string[] WithStairs =
    [
        "Fish Market", "Riggers' Hall", "Even Keel", "Drydock terraces", "The Brig",
        "The station formerly below Crown Hill", "Long Street", "Lantern Row", "Ballast Quay",
    ];

    [Fact]
    public void The_hero_walks_up_every_stairway_of_the_city()
    {
        using var city = Yard.City(framesPerSecond: 25);
        var feet = city.World.Scenes.FindComponent<NightLighting>()!.Object.AllBelow<StairFoot>();
        // Guards against stairs that have vanished, which the loop would pass over in silence.
        // Further stairways are allowed and are walked too.
        Assert.Empty(WithStairs.Except(feet.Select(foot => foot.Object.Parent!.Name)));
        var failed = new List<string>();
        foreach (var foot in feet)
        {
            // He starts 0.8 m before the foot and 0.3 m above it, facing up the stairs, and so
            // drops onto the ground first.
            Vector3 start = foot.Transform.Position, way = foot.Transform.Forward.Flat().Unit(), before = start - way * 0.8f;
            city.Put(before.X, before.Y + 0.3f, before.Z, Vectors.SignedAngle(Vector3.UnitZ, way, Vector3.UnitY));
            city.Press("W");
            for (int frame = 0; frame < MostFrames && !HasArrived(); frame++) city.Frame();
            city.Press("W", areDown: false);
            if (!HasArrived()) failed.Add($"{foot.Object.Parent!.Name}: stuck at {city.Place:F1} on the way to {foot.Head:F1}");

            // The distance includes height, so standing beneath the head of the stairs is not
            // enough.
            bool HasArrived() => Vector3.Distance(city.Place, foot.Head) < 0.7f;
        }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }
}
