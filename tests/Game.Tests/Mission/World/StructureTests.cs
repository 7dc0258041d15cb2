using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.World.City.Look.Structures;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.World;

public sealed class StructureTests
{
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
        Assert.Empty(WithStairs.Except(feet.Select(foot => foot.Object.Parent!.Name)));
        var failed = new List<string>();
        foreach (var foot in feet)
        {
            Vector3 start = foot.Transform.Position, way = foot.Transform.Forward.Flat().Unit(), before = start - way * 0.8f;
            city.Put(before.X, before.Y + 0.3f, before.Z, Vectors.SignedAngle(Vector3.UnitZ, way, Vector3.UnitY));
            float highest = float.MinValue;
            city.Hold("W", 2 + foot.Rise * 0.6, () => highest = Math.Max(highest, city.Place.Y - start.Y));
            if (highest < foot.Rise - 0.5f) failed.Add($"{foot.Object.Parent!.Name} {start:F0}: {highest:F1} of {foot.Rise:F1} m");
        }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }
}
