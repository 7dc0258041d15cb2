using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class CitySoundTests
{
    [Fact]
    [NeedsCity]
    public void Each_place_has_its_own_ground_and_its_own_air()
    {
        using var test = TestWorld.Launch("GlobalGame", isDrawn: false);
        var world = test.World;
        world.Commands.AreAllowed = true;
        world.Run(1, 30);
        foreach (var (x, z, ground, air) in new (int, int, Substance, string)[]
        {
            (-113, -452, Substance.Stone, "city_street"),
            (-330, -835, Substance.Sand, "beach"),
            (-387, -900, Substance.Wood, "beach"),
            (300, -1025, Substance.Sand, "beach"),
            (500, -850, Substance.Grass, "wind"),
            (-466, 260, Substance.Grass, "city_park1"),
            (-450, 130, Substance.Grass, "city_park1"),
            (374, -520, Substance.Stone, "docks"),
        })
        {
            world.Commands.Run($"hero to {x} 60 {z} 0");
            world.Run(1, 30);
            var under = world.Physics.Ray(new(x, 60, z), -Vector3.UnitY, 70, MissionLayers.Ground(world.Layers));
            Assert.True(under.Found, $"There is no ground at {x}, {z}.");
            world.Commands.Run($"hero to {x} {(int)under.Point.Y + 1} {z} 0");
            world.Run(7, 30);
            var heard = world.Sound.Voices.Single(voice => voice.Loops && voice.Clip.Name.StartsWith("ambient") && !voice.Clip.Name.EndsWith("/life"));
            Assert.Equal((ground, "ambient/" + air), (under.Substance, heard.Clip.Name));
        }
    }
}
