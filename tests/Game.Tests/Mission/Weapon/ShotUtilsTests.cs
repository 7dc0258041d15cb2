/*
 * Checks the arithmetic and geometry behind a shot: damage, scatter, hits on seated people, exit
 * points of boxes and body parts. The first tests call ShotUtils with the made-up weapon below,
 * whose round numbers make the expected values easy to work out. Those that need transforms or
 * random numbers open a TestWorld, and the last one shoots at the real hero through the physics
 * world.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class ShotUtilsTests
{
    /// <summary>
    /// Eight pellets share 800 damage, so one does 100 before body part, distance and heat are
    /// applied.
    /// </summary>
    private static readonly RangeWeaponInfo Gun = new()
    {
        Damage = 800, Stability = 50, OverclockBorder = 0.6f, OverclockDamage = 0.5f,
        Shot = new() { BulletsCount = 8, MaxRange = 20, RangeModifier = 0.5f, StartScatter = 0.01f, ScatterRecoveryTime = 1 },
    };

    /// <summary>
    /// At 19 m the range of 20 is not used up and damage stays whole, while 40 m is two ranges and
    /// leaves 100 * 0.5 * 0.5 = 25. Heat of exactly 0.6 already counts as overclocked and gives 100
    /// * 1.5 = 150.
    /// </summary>
    [Theory]
    [InlineData(BodyPartType.Body, 19, 0, 100)]
    [InlineData(BodyPartType.Head, 19, 0, 200)]
    [InlineData(BodyPartType.Shield, 19, 0, 0)]
    [InlineData(BodyPartType.Body, 40, 0, 25)]
    [InlineData(BodyPartType.Body, 1, 0.6f, 150)]
    public void A_pellet_hurts_by_body_part_distance_and_heat(BodyPartType part, float metres, float heat, float damage)
        => Assert.Equal(damage, ShotUtils.CalculateDamage(Gun, new(part), metres, heat), 0.01f);

    /// <summary>
    /// Scatter settles at the start value of 0.01 and goes no lower. The fading is not linear:
    /// halfway through the recovery, 0.0095 of the extra 0.03 is left.
    /// </summary>
    [Theory]
    [InlineData(0, 0.04f)]
    [InlineData(0.5f, 0.0195f)]
    [InlineData(1.5f, 0.01f)]
    public void Scatter_fades_after_a_shot(float seconds, float scatter) => Assert.Equal(scatter, ShotUtils.GetScatterValue(Gun, seconds), 1e-4f);

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(1, 0, 0)]
    [InlineData(0, -1, 0)]
    public void Scatter_covers_an_area_whichever_way_the_shot_goes(float x, float y, float z)
    {
        using var test = new TestWorld();
        Vector3 way = new(x, y, z);
        // With a spread of 1 the box should measure 2 across the shot and 0 along it, so (2, 2, 0)
        // for a shot along Z. The tolerance is there because 200 random samples do not quite reach
        // the edges.
        var size = Box.Around([.. Enumerable.Range(0, 200).Select(_ => ShotUtils.GetScatterVector(test.World.Random, 1, way))]).Size;
        Assert.InRange(Vector3.Distance(size, 2 * (Vector3.One - Vector3.Abs(way))), 0, 0.15f);
    }

    [Theory]
    [InlineData(0.5f, 0, 0, -1, true)]
    [InlineData(1.5f, 0, 0, -1, false)]
    [InlineData(0, -0.4f, 0, -1, true)]
    [InlineData(0, -1.4f, 0, -1, false)]
    [InlineData(0, 0, 0, 1, false)]
    [InlineData(0, -3, 90, -1, false)]
    [InlineData(0, 0, 90, -1, true)]
    public void A_shot_through_a_car_hits_whoever_sits_in_its_line(float x, float y, float pitch, float way, bool hits)
    {
        using var test = new TestWorld();
        var seat = test.World.Scenes.Kept.AddObject("Seat").Transform;
        seat.Place(new(x, y, 0), Rotations.Euler(pitch, 0, 0));
        Assert.Equal(hits, ShotUtils.CheckBodyAtPositionHit(new(0, 0, 5), new(0, 0, way), seat, 1, 1, out var place));
        // The place must be finite on a miss too, and when a pitch of 90 lays the seat's upright
        // axis along the shot.
        Assert.True(place.IsFinite());
    }

    [Fact]
    public void A_ray_leaves_a_turned_box_on_its_far_side_and_passes_one_that_it_misses()
    {
        using var test = new TestWorld();
        var car = test.World.Scenes.Kept.AddObject("Car").Transform;
        car.Place(new(10, 0, 0), Rotations.Yaw(90));
        var bounds = new Box(new(-1, 0, -2), new(1, 2, 2));
        // The yaw of 90 turns the long side, 2 each way, onto world X, so the far face is at 12
        // and the result lies 0.1 beyond it. A ray at height 3 passes over the top at 2 and gets
        // its start back.
        Assert.InRange(Vector3.Distance(new(12.1f, 1, 0), ShotUtils.BoundsExitPoint(bounds, car, new(10, 1, 0), Vector3.UnitX, 400)), 0, 1e-3f);
        Assert.Equal(new(10, 3, 0), ShotUtils.BoundsExitPoint(bounds, car, new(10, 3, 0), Vector3.UnitX, 400));
    }

    [Fact]
    public void Head_and_shield_are_told_from_the_body_on_the_hero_too()
    {
        using var hero = new Shooter();
        var world = hero.Yard.World;
        using var _ = world.Enter();
        var zones = hero.Yard.Player.GetCurrentPlayerPresenter().GetModelHelper().HitZones!;
        var shield = zones.Add(BodyPartType.Shield, HumanBone.Chest, new(0, 0, 0.45f), new(0.35f, 0.3f, 0.05f));
        // Picked once and reused, so that the shots at the chest differ only in direction.
        var chest = zones.GetBody().RandomHitPosition();
        Assert.Equal(BodyPartType.Head, Shoot(zones.HeadPosition, Vector3.UnitX));
        Assert.Equal(BodyPartType.Shield, Shoot(chest, -Vector3.UnitZ));
        Assert.Equal(BodyPartType.Body, Shoot(chest, Vector3.UnitX));
        Assert.Equal(BodyPartType.Body, Shoot(chest, Vector3.UnitZ));
        shield.IsEnabled = false;
        Assert.Equal(BodyPartType.Body, Shoot(chest, -Vector3.UnitZ));

        // Starts 5 m before the point and reaches 5 m past it. A miss gives null, which equals
        // none of the expected parts.
        BodyPartType? Shoot(Vector3 at, Vector3 way)
            => ShotUtils.MakePreshot(world.Physics, null, at - way * 5, way * 10, MissionLayers.EnemyShootable(world.Layers), false)
                .ShotHittable?.GetBodyPartType();
    }
}
