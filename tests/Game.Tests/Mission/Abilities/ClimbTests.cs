/*
 * Drives a hero by key presses through a simulated yard and checks how he climbs: up and over an
 * edge, past a dormer and eaves, round a ledge and round corners, and off the wall again. Each
 * test gets its yard from AtTheWall, which gives him the ability, lets a callback build obstacles
 * and only then places him and makes him jump at the wall. The tests then hold keys, step frames
 * and read two things, the name of the acting actor and his position. Loops over frames are
 * bounded, so a climb that gets stuck ends in a failed assertion.
 */
using Halyard.Engine.Animation;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>Up the yard's tower of nine metres, whose corners lie at 42 and 48 to the east, and 6 and 12 to the north.</summary>
public class ClimbTests
{
    private const string OnFoot = "DefaultPlayerActor", OnWall = "WallClimbPlayerActor";

    [Theory]
    [InlineData("W", 2.6f)]
    [InlineData("W+Shift", 5)]
    public void A_jump_at_a_house_takes_him_up_and_over_its_edge(string keys, float speed)
    {
        // The tower's north face lies at z 12. He starts 1.2 m before it with heading 180, which
        // faces it.
        using var yard = AtTheWall("45 0.05 13.2 180");
        yard.Run(0.5);
        var start = yard.Place;
        yard.Hold(keys, 0.8);
        // In 0.8 s he makes 2.08 m at 2.6 m/s and 4 m at 5 m/s. The tolerance of half a metre
        // still keeps the two speeds apart.
        Assert.Equal(speed * 0.8f, yard.Place.Y - start.Y, 0.5f);
        yard.Press(keys);
        for (int i = 0; i < 240 && yard.Actor == OnWall; i++) yard.Frame();
        yard.Press(keys, false);
        yard.Run(0.5);
        // Rounding accepts heights between 8.5 and 9.5 as the roof.
        Assert.Equal((OnFoot, 9), (yard.Actor, MathF.Round(yard.Place.Y)));
    }

    /// <summary>The dormer stands a step behind the edge, right above him; the eaves jut out over him.</summary>
    [Theory]
    [InlineData(45, 11, 10.35f, 1.4f, 4, 1.5f)]
    [InlineData(45, 8.9f, 12.25f, 6, 0.2f, 0.5f)]
    public void He_gets_up_past_a_dormer_and_over_eaves(float x, float y, float z, float width, float height, float depth)
    {
        // The place is the middle of the box. The dormer thus fills z 9.6 to 11.1 and rises from
        // the roof to 13 m, while the eaves fill z 12 to 12.5 right below roof level.
        using var yard = AtTheWall("45 0.05 13.2 180", yard => yard.Build(new(x, y, z), new(width, height, depth)));
        yard.Press("W");
        for (int i = 0; i < 300 && yard.Actor == OnWall; i++) yard.Frame();
        yard.Press("W", false);
        yard.Run(0.5);
        Assert.Equal((OnFoot, 9), (yard.Actor, MathF.Round(yard.Place.Y)));
        // The height alone would not do: the top of the eaves lies at 9 m too, but reaches out to
        // z 12.5.
        Assert.InRange(yard.Place.Z, 6, 12);
    }

    /// <summary>Most of what stands out from the city's walls has no collider.</summary>
    [Theory]
    [InlineData(true, 1.1f)]
    [InlineData(false, 1.1f)]
    [InlineData(false, 0.3f)]
    public void He_climbs_round_a_ledge_and_never_through_it(bool isSolid, float depth)
    {
        const float wall = 12, low = 4.8f, high = 5;
        using var yard = AtTheWall("45 0.05 13.2 180", yard =>
        {
            // Both branches describe the same ledge, 6 m wide from x 42 to 48 and 4.8 to 5 m high:
            // here as a box with a collider, below as a mere entry in a relief, given by its two
            // ends on the wall.
            if (isSolid) yard.Build(new(45, (low + high) / 2, wall + depth / 2), new(6, high - low, depth));
            else
            {
                // The scope lasts to the end of this block, so the object and its relief are both
                // added inside it.
                using var _ = yard.World.Enter();
                yard.World.Scenes.Active.AddObject("Relief").Add(new WallRelief { Protrusions = [new(new(48, wall), new(42, wall), low, high, depth)] });
            }
        });
        var hero = yard.Player.GetCurrentPlayerPresenter();
        yard.Press("W");
        for (int i = 0; i < 360 && yard.Actor == OnWall; i++)
        {
            yard.Frame();
            foreach (var part in (ReadOnlySpan<HumanBone>)[HumanBone.Head, HumanBone.LeftHand, HumanBone.RightHand, HumanBone.LeftLowerLeg, HumanBone.RightFoot])
            {
                hero.GetBodyPartPosRot(part, out var place, out _);
                // A part is inside the ledge if it is between its heights and nearer to the wall
                // than its front, less 5 cm for touching. With a depth of 1.1 m that means z below
                // 13.05, with 0.3 m below 12.25.
                Assert.False(place.Y is > low and < high && place.Z < wall + depth - 0.05f, $"{part} at {place}");
            }
        }
        yard.Press("W", false);
        yard.Run(0.5);
        Assert.Equal((OnFoot, 9), (yard.Actor, MathF.Round(yard.Place.Y)));
    }

    /// <summary>The block stands against the tower's north side.</summary>
    [Fact]
    public void Sideways_he_goes_round_an_outer_and_an_inner_corner()
    {
        // The block fills x 38 to 42 and z 9 to 10. It meets the tower's side at x 42, and its
        // face at z 10 makes the inner corner. He faces south, so D takes him west.
        using var yard = AtTheWall("43.2 0.05 13.2 180", yard => yard.Build(new(40, 4, 9.5f), new(4, 8, 1)));
        yard.Run(0.5);
        yard.Hold("W", 0.6);
        float height = yard.Place.Y;
        yard.Hold("D", 3);
        Assert.Equal(OnWall, yard.Actor);
        Assert.Equal(height, yard.Place.Y, 0.3f);
        // Round the corner, along the west side, and on to the block that leads away from it.
        Assert.InRange(yard.Place.X, 38, 41.5f);
        // He hangs before the block's face at z 10, no longer at the tower's at z 12.
        Assert.InRange(yard.Place.Z, 10, 10.8f);
    }

    [Theory]
    [InlineData("-8 0.05 -7 180")]
    [InlineData("14 0.05 -6.7 180")]
    public void No_lamp_post_and_no_crate_is_climbed(string place)
    {
        using var yard = AtTheWall(place);
        // Checked all through the 0.6 s, since a short grip would have passed unseen at the end.
        yard.Run(0.6, () => Assert.NotEqual(OnWall, yard.Actor));
    }

    [Fact]
    public void From_the_wall_he_jumps_off()
    {
        using var yard = AtTheWall("45 0.05 13.2 180");
        yard.Run(0.5);
        yard.Hold("W", 1.5);
        yard.Press("Space");
        yard.Run(0.1);
        yard.Press("Space", false);
        yard.Run(1.3);
        Assert.Equal(OnFoot, yard.Actor);
        // Two metres off the wall is farther out than he started, so merely dropping down the wall
        // fails.
        Assert.True(yard.Place.Z > 14);
    }

    [Fact]
    public void A_rope_thrown_on_his_way_over_the_edge_flies_as_soon_as_he_is_up()
    {
        // The great wall stands beyond the tower with its near face at z -24, which is where he
        // aims.
        using var yard = AtTheWall("45 0.05 13.2 180", yard =>
        {
            yard.World.Commands.Run("give Rope");
            yard.Build(new(45, 20, -25), new(40, 40, 2));
        });
        yard.Hold("W", 0.5);
        yard.Act("aim 45 20 -24");
        yard.Press("W");
        // The body turning kinematic marks the way over the edge. The throw must fall into that
        // short time, while the wall actor is still in charge.
        for (int i = 0; i < 240 && !yard.Player.GetCurrentPlayerPresenter().GetRigidbody()!.IsKinematic; i++) yard.Frame();
        yard.Press("W", false);
        yard.Hold("2", 0.1);
        Assert.Equal(OnWall, yard.Actor);
        yard.Run(0.5);
        Assert.Equal(("RopeFlyActor", 9), (yard.Actor, MathF.Round(yard.Place.Y)));
        Assert.InRange(yard.Place.Z, 6, 12);
    }

    /// <summary>
    /// Returns a yard in which he has just jumped at the wall and no key is down. The caller has to
    /// dispose of it.
    /// </summary>
    private static Yard AtTheWall(string place, Action<Yard>? prepare = null)
    {
        var yard = new Yard();
        yard.World.Commands.Run("give WallClimbing");
        prepare?.Invoke(yard);
        yard.Do("to " + place);
        yard.Run(0.5);
        yard.Press("W");
        yard.Run(0.2);
        // W is still down here, so that he jumps forwards out of his run.
        yard.Hold("Space", 0.1);
        yard.Press("W", false);
        return yard;
    }
}
