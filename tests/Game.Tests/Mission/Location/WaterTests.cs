/*
 * Places boxes of water in a test world and asks the water manager how deep a body stands in them.
 * The answer depends on the depth of the feet below the surface as a share of the body's height,
 * which a proxy player supplies. The last test turns and stretches a box to check the way to its
 * surface.
 */
using System.Numerics;
using System.Reflection;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class WaterTests : IDisposable
{
    /// <summary>A player who knows nothing but how tall he is.</summary>
    public class Body : DispatchProxy
    {
        public float Height { get; set; } = 2;

        /// <summary>
        /// Other calls on the player return null; only his height is known.
        /// </summary>
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
            => targetMethod!.Name == nameof(IPlayerManager.GetModelHeight) ? Height : null;
    }

    private readonly TestWorld test = new();
    private readonly IPlayerManager player = DispatchProxy.Create<IPlayerManager, Body>();
    /// <summary>
    /// For a body of 2 metres these shares mean that he wades from a depth of 0.5, swims from 1 and
    /// is under water from 2.
    /// </summary>
    private readonly WaterManager water = new() { WalkOffsetPercent = 0.25f, SwimOffsetPercent = 0.5f, UnderwaterOffsetPercent = 1 };

    public WaterTests()
    {
        // The player is registered before Begin, so that he is there when the water manager enters
        // the scene.
        test.World.Companion<Mocks>().Add(player);
        test.Begin(scene => scene.AddObject("Water").Add(water), new() { IsTestContext = true });
    }

    public void Dispose() => test.Dispose();

    [Theory]
    [InlineData(3.01f, WaterInteractionType.None, false)]
    [InlineData(2.75f, WaterInteractionType.None, true)]
    [InlineData(2.5f, WaterInteractionType.Walking, true)]
    [InlineData(2, WaterInteractionType.Swimming, true)]
    [InlineData(1, WaterInteractionType.Underwater, true)]
    [InlineData(-9, WaterInteractionType.Underwater, true)]
    [InlineData(-11, WaterInteractionType.None, false)]
    public void The_deeper_the_feet_the_deeper_the_body(float feet, WaterInteractionType depth, bool isWet)
    {
        AddWater(new(0, -10, 0), new(10, 3, 10));
        // Where two waters meet, the first one counts.
        AddWater(new(0, -10, 0), new(20, 8, 3));
        // With the surface at 3, feet at 2.75 are 0.25 deep: wet, but not yet wading. At 2.5 the
        // depth is exactly 0.5, and the limit itself already counts. At -11 the feet are below the
        // bottom at -10 and thus out of the water.
        Assert.Equal(depth, water.GetWaterInteractionType(new(5, feet, 5), out float surface));
        Assert.Equal(isWet, water.IsInWater(new(5, feet, 5)));
        // Out of the water the surface is reported as 0.
        Assert.Equal(isWet ? 3 : 0, surface, 0.001f);
    }

    [Fact]
    public void A_giant_wades_where_others_swim()
    {
        AddWater(new(0, -10, 0), new(10, 3, 10));
        // The feet are 1.5 deep. At a height of 2 that is past the 1 for swimming; at 5 it is past
        // the 1.25 for wading but short of 2.5. An NPC is not measured by the player's height, so
        // his answer stays the same.
        var place = new Vector3(5, 1.5f, 5);
        Assert.Equal(WaterInteractionType.Swimming, water.GetWaterInteractionType(place));
        ((Body)(object)player).Height = 5;
        Assert.Equal(WaterInteractionType.Walking, water.GetWaterInteractionType(place));
        Assert.Equal(WaterInteractionType.Swimming, water.GetNpcWaterInteractionType(place));
    }

    [Fact]
    public void The_surface_of_tilted_water_lies_straight_above()
    {
        var bounds = AddWater(new(-10, -10, -10), new(10, 0, 10));
        // The top of the box passes through the origin, so neither turning nor stretching moves it
        // away from there.
        bounds.Transform.Rotation = Rotations.Euler(new(0, 0, 45));
        bounds.Transform.LocalScale = new(1, 2, 1);
        Assert.True(water.IsInWater(new(0, -4, 0), out float surface));
        Assert.Equal(0, surface, 0.001f);
        Assert.Equal(-4, water.GetWaterPointDistanceToSurface(new(0, -4, 0), Vector3.UnitY), 0.001f);
        // From 4 metres below the origin the way straight up is 4, but along the tilted normal
        // only 4 * cos 45° = √8. Places below the surface give negative distances.
        Assert.Equal(-MathF.Sqrt(8), water.GetWaterPointDistanceToSurface(new(0, -4, 0), bounds.Transform.DirectionToWorld(Vector3.UnitY)), 0.001f);
    }

    private WaterBounds AddWater(Vector3 min, Vector3 max)
    {
        // Takes two opposite corners and turns them into middle and size: (0, -10, 0) and (10, 3,
        // 10) give a middle of (5, -3.5, 5) and a size of (10, 13, 10).
        var bounds = test.AddObject("Water").Add(new WaterBounds { Center = (min + max) / 2, Size = max - min });
        water.AddBounds(bounds);
        return bounds;
    }
}
