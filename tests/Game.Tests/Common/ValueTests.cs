/*
 * Collects small checks of values and geometry, each test standing on its own. They cover short
 * number texts, runtime ids, shapes, ranges, hit conditions, sliding velocities and capsules.
 * Their cases lie mostly at the edges, where an end is included or left out or a value is clamped.
 */
using System.Globalization;
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Shapes;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Tests.Common;

public class ValueTests
{
    /// <summary>
    /// Numbers under 10,000, negative ones too, stay as they are. Two decimals are kept up to the
    /// point where 99.999 rounds to 100K; from there on there is one, as in 123.5K.
    /// </summary>
    [Theory]
    [InlineData(-20000, "-20000")]
    [InlineData(9999, "9999")]
    [InlineData(12340, "12.34K")]
    [InlineData(99999, "100K")]
    [InlineData(123456, "123.5K")]
    [InlineData(1234567, "1.23M")]
    [InlineData(int.MaxValue, "2147.5M")]
    public void Numbers_are_short(int number, string text)
    {
        // The decimal sign depends on the culture, so a fixed one keeps the expected texts valid
        // on each machine.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal(text, VelmorUtils.FormatNumber(number));
    }

    [Fact]
    public void Ids_start_again_after_the_last()
    {
        var ids = new RuntimeGeneratorID();
        Assert.Equal((1, 2), (ids.GetUniqueID(), ids.GetUniqueID()));
        ids.Last = int.MaxValue - 2;
        // Near the end of the range one call throws and sets the count back, so that the next one
        // gives 0.
        Assert.Throws<InvalidOperationException>(() => ids.GetUniqueID());
        Assert.Equal(0, ids.GetUniqueID());
    }

    [Fact]
    public void Each_shape_has_the_inside_that_zones_are_made_for()
    {
        using var test = new TestWorld();
        var place = test.AddObject();
        // A scale of (2, 1, 1) gives half sizes of 1, 0.5 and 0.5 around x = 10. So 10.9 is
        // inside, while a height of 0.6 is outside.
        place.Transform.Place(new(10, 0, 0), Quaternion.Identity, new(2, 1, 1));
        var box = place.Add<SpatialBounds>();
        Assert.Equal((true, false), (box.ContainsWorldPoint(new(10.9f, 0.4f, 0)), box.ContainsWorldPoint(new(10, 0.6f, 0))));
        Assert.Equal((true, false), (box.PointOnTopOfBound(new(10, 0.4f, 0)), box.PointOnBottomOfBound(new(10, 0, 0))));
        Assert.True(box.ContainsWorldPoint(place.Transform, new(10, 0.9f, 0)), "The shared check takes the whole size on each side.");
        // The point lies within the cube around the sphere but about 1.56 from the centre, so a
        // check axis by axis would be wrong.
        Assert.False(new Sphere(Vector3.Zero, 1).ContainsWorldPoint(new(0.9f, 0.9f, 0.9f)));
    }

    [Fact]
    public void Ranges_and_conditions_keep_their_ends()
    {
        using var test = new TestWorld();
        var range = new RangedInt(2, 4);
        var drawn = Enumerable.Range(0, 200).Select(_ => (range.Random(), range.RandomPlus())).ToArray();
        // Random leaves out the upper end and RandomPlus includes it. With 200 draws from so few
        // numbers, missing one is practically impossible.
        Assert.Equal((3, 4), (drawn.Max(pair => pair.Item1), drawn.Max(pair => pair.Item2)));
        // The upper end has a small tolerance for rounding: 0.000001 above it still counts, 0.001
        // does not.
        Assert.True(new RangedFloat(1, 2).InRange(2.000001f) && !new RangedFloat(1, 2).InRange(2.001f));

        var hit = new HitParams();
        hit.ChangeOptionalCondition(HitCondition.PoisonStatusEffect | HitCondition.BurnStatusEffect, true);
        hit.ChangeOptionalCondition(HitCondition.PoisonStatusEffect, false);
        Assert.True(hit.IsContainsOptionalCondition(HitCondition.BurnStatusEffect));
        // Asking for two conditions at once needs both; Burn alone is not enough.
        Assert.False(hit.IsContainsOptionalCondition(HitCondition.PoisonStatusEffect | HitCondition.BurnStatusEffect));
    }

    [Fact]
    public void Bodies_slide_along_walls_and_capsules_have_round_ends()
    {
        using var test = new TestWorld();
        var thing = test.AddObject();
        var body = thing.Add(new Body { UsesGravity = false });
        body.Velocity = new(3, 0, -4);
        var wall = new Hit(null, 1, default, Vector3.UnitZ);
        // The wall takes away the part along its normal and leaves only x. The result of 6 is
        // faster than the old speed of 5, the length of (3, 0, -4), and the clamp brings it down
        // to that.
        Assert.Equal(new(6, 0, 0), body.GetSlidingVelocity(wall, clampByOldVelocity: false));
        Assert.Equal(new(5, 0, 0), body.GetSlidingVelocity(wall, clampByOldVelocity: true));

        var capsule = thing.Add(new CapsuleCollider { Height = 2, Radius = 0.5f });
        // The points are the centres of the round ends: half the height less the radius, 1 - 0.5,
        // above and below the middle.
        Assert.Equal((new(0, 0.5f, 0), new(0, -0.5f, 0), Vector3.Zero, 0.5f), capsule.ToWorldSpaceCapsule());
        capsule.Height = 0.8f;
        // Half of 0.8 is less than the radius, which would put the ends past each other; they are
        // held in the middle instead.
        Assert.Equal(Vector3.Zero, capsule.ToWorldSpaceCapsule().Point0);
        // The foot of the point would be at x = 9, past the end of the line, so the end is
        // returned.
        Assert.Equal(new(4, 0, 0), VelmorUtils.ProjectPointLine(new(9, 5, 0), Vector3.Zero, new(4, 0, 0)));
    }
}
