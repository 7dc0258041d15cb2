/*
 * Plays the submarine with keys and looks: cruising, dodging, torpedoes, the surface, shallows and
 * a quay. The constructor floods the track up to height 60, and Board puts the hero into the
 * vessel and moves it to where a test begins. From there a test presses keys, lets the yard run
 * and compares places, angles or health before and after. Limits are ranges because the motion
 * comes from the simulation, and the measured values are written out to help when one has to be
 * adjusted.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>A deep lake on the runway, and the hero in a submarine in it, played by keys.</summary>
public sealed class SubmarineTests : IDisposable
{
    private const string DeepWater = "Vehicle/PlayerTransformer/Shark0";
    private const float Surface = 60;

    /// <summary>
    /// 20 m below the surface, far enough down that waves and leaps play no part.
    /// </summary>
    private static readonly Vector3 Middle = new(600, 40, -600);

    private readonly ITestOutputHelper output;
    private readonly Track track = new();

    public SubmarineTests(ITestOutputHelper output)
    {
        this.output = output;
        track.Flood(Surface, width: 800);
    }

    /// <summary>
    /// Speed in km/h in whatever direction, never negative. Going astern is therefore read from
    /// Kmh, which has a sign.
    /// </summary>
    private float Speed => track.Vehicle.Body.Velocity.Length() * 3.6f;

    public void Dispose() => track.Dispose();

    [Fact]
    public void It_swims_to_where_he_looks_and_twice_as_fast_while_his_stamina_lasts()
    {
        var yard = track.Yard;
        Board(Middle);
        float health = yard.Player.GetPlayerHP();
        var rest = track.Place;
        // With no key pressed it must neither sink nor drift, by more than 0.1 m in 2 s.
        yard.Run(2);
        Assert.InRange(Vector3.Distance(rest, track.Place), 0, 0.1);

        yard.Press("W");
        double half = track.Until(() => Speed > 20, 6);
        yard.Run(3);
        float cruise = Speed;
        // W stays down, so the turn and the dive are made under way, and looking 30 degrees down
        // should bring the nose to about -30.
        yard.Look(90, -30, 0.3);
        double turn = track.Until(() => track.Heading > 80, 5);
        yard.Run(1);
        output.WriteLine($"20 km/h after {half:0.0} s, {cruise:0} in the end; turned in {turn:0.0} s, nose {track.NoseUp:0}");
        Assert.InRange(cruise, 22, 27);
        Assert.InRange(turn, 0.3, 1.5);
        Assert.InRange(track.NoseUp, -35, -25);
        Assert.InRange(MathF.Abs(track.LeanRight), 0, 0.5);
        Assert.True(track.Vehicle.Body.Velocity.Y < -2);
        yard.Press("Shift");
        yard.Run(3);
        // Compared with the cruise measured above and not with a fixed speed: from 25 km/h it has
        // to reach 45 to 55.
        Assert.InRange(Speed / cruise, 1.8, 2.2);
        Assert.True(yard.Player.GetPlayerStamina() < yard.Player.GetPlayerMaxStamina());
        yard.Press("Shift", false);
        yard.Press("W", false);
        double stop = track.Until(() => Speed < 3, 8);
        yard.Hold("S", 3);
        output.WriteLine($"stops in {stop:0.0} s, astern {-track.Kmh:0.0}");
        Assert.InRange(-track.Kmh, 10, 20);
        // Diving, sprinting and stopping must cost him no health.
        Assert.Equal(health, yard.Player.GetPlayerHP());
    }

    /// <summary>With the stick to the side alone, it gets out of a torpedo's way and keeps its bow on whoever fires.</summary>
    [Fact]
    public void It_slips_aside_without_turning()
    {
        Board(Middle);
        var (from, heading) = (track.Place, track.Heading);
        track.Yard.Hold("D", 2);
        output.WriteLine($"{track.Place - from}, {track.Heading - heading:0.0} degrees");
        // It starts out facing +Z, so a slip to the right shows as growing X, while Z and the
        // heading hardly change.
        Assert.InRange(track.Place.X - from.X, 5, 14);
        Assert.InRange(MathF.Abs(track.Place.Z - from.Z), 0, 1);
        Assert.Equal(heading, track.Heading, 3f);
    }

    /// <summary>He has to wait for the torpedo: right after a dart there is none.</summary>
    [Fact]
    public void Between_two_darts_it_rests()
    {
        Board(Middle);
        track.Yard.Press("Shift");
        // The second dart follows the first at once, the third only after a rest of 1.5 s. If the
        // first covers 8 m, the second may reach 5.6 at most, and the third has to lie between 6.4
        // and 9.6.
        float first = Slip(), second = Slip();
        track.Yard.Run(1.5);
        float third = Slip();
        output.WriteLine($"{first:0.0}, {second:0.0} and after a rest {third:0.0} m");
        Assert.InRange(first, 4, 12);
        Assert.InRange(second, 0, first * 0.7f);
        Assert.InRange(third, first * 0.8f, first * 1.2f);

        // The half second after the key is let go belongs to the dart, so the glide counts too.
        float Slip()
        {
            var from = track.Place;
            track.Yard.Hold("D", 0.7);
            track.Yard.Run(0.5);
            return track.Place.X - from.X;
        }
    }

    [Fact]
    public void A_torpedo_lifts_its_nose_for_a_moment()
    {
        Board(Middle);
        var yard = track.Yard;
        yard.Run(2);
        float level = track.NoseUp, highest = level;
        // One short press, so that a single kick is measured against the level nose; two seconds
        // later the nose has to be back within half a degree.
        yard.Hold("MouseLeft", 0.1);
        yard.Run(1, () => highest = MathF.Max(highest, track.NoseUp));
        output.WriteLine($"From {level:0.0} to {highest:0.0} degrees");
        Assert.InRange(highest - level, 1, 8);
        yard.Run(2);
        Assert.Equal(level, track.NoseUp, 0.5f);
    }

    /// <summary>Also where it passes the hull, or bursts on the bed beside it.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(1.5f, -2)]
    public void A_torpedo_that_misses_a_hull_by_little_does_at_least_half_of_a_direct_hit(float aside, float down)
    {
        var place = Middle + new Vector3(0, 0, 20);
        // The slab is 1 m thick and its top lies 1 m below place, just where the target is put, so
        // the target rests on a bed on which a torpedo can burst.
        track.Yard.Build(place - Vector3.UnitY * 1.5f, new(30, 1, 30));
        Board(Middle);
        var target = track.Make("Vehicle/Special/SharkSubmarine", place - Vector3.UnitY);
        track.Do(() => track.Depot.Park(target));
        track.Yard.Run(1);
        var hull = target.Info.VehicleDimensions;
        // The first shot goes to the middle of the hull. The second passes its side by the given
        // distance, at mid-height or 2 m lower, where it meets the bed.
        float direct = Fire(Vector3.UnitY * (hull.Y / 2)), near = Fire(new(hull.X / 2 + aside, hull.Y / 2 + down, 0));
        output.WriteLine($"{direct:0} and {near:0}");
        Assert.InRange(direct, 500, 3000);
        Assert.InRange(near, direct / 2, direct);

        float Fire(Vector3 offset)
        {
            float health = target.CurrentHealth;
            // The parked vehicle is looked up again for each shot, because the first hit may have
            // pushed it away.
            track.AimAt(track.Depot.Find(target.VehicleID)!.Transform.Position + offset);
            track.Yard.Run(1);
            track.Yard.Hold("MouseLeft", 0.1);
            // Leaves the torpedo time to arrive before the loss of health is read.
            track.Yard.Run(2.5);
            return health - target.CurrentHealth;
        }
    }

    /// <summary>One who circles close by is out of the crosshair before he can follow; further off he has to aim.</summary>
    [Theory]
    [InlineData(11, 60, true)]
    [InlineData(35, 30, false)]
    public void A_torpedo_turns_to_an_enemy_beside_its_way_only_where_he_is_close(float distance, float angle, bool hits)
    {
        Board(Middle);
        var place = Middle + Vector3.Transform(new(0, 0, distance), Rotations.Euler(0, angle, 0));
        var target = track.Make("Vehicle/Special/SharkSubmarine", place);
        track.Do(() => track.Depot.Park(target));
        var marks = track.Yard.Find<TargetMarkManager>();
        track.Yard.Run(1);
        float health = target.CurrentHealth;
        track.Yard.Press("MouseLeft");
        // The mark is set again while time runs, before and after the shot, so the torpedo has a
        // current target throughout its flight.
        track.Yard.Run(0.1, Mark);
        track.Yard.Press("MouseLeft", false);
        track.Yard.Run(2.5, Mark);
        output.WriteLine($"{health - target.CurrentHealth:0}");
        Assert.Equal(hits, health - target.CurrentHealth > 300);

        void Mark() => marks.SetTarget(TargetMarkType.EnemyTarget, target.VehicleID, track.Depot.Find(target.VehicleID)!.Transform.Position);
    }

    [Fact]
    public void At_the_surface_it_shows_its_fin_and_it_leaps_where_he_looks_up()
    {
        var yard = track.Yard;
        Board(Middle with { Y = Surface - 1.7f });
        yard.Press("W");
        yard.Run(2);
        // Starting values far outside the possible range, so that the first sample replaces both.
        float least = 1000, most = -1000;
        yard.Run(10, () => (least, most) = (MathF.Min(least, track.Place.Y - Surface), MathF.Max(most, track.Place.Y - Surface)));
        Assert.InRange(least, -2.3, -1.7);
        // Under way at the surface it may bob by no more than 0.15 m.
        Assert.InRange(most - least, 0, 0.15);
        yard.Look(0, 40, 0.3);
        yard.Press("Shift");
        // The highest point carries on from the calm run, where it was below the surface, so only
        // a leap can bring it above 0.3.
        yard.Run(6, () => most = MathF.Max(most, track.Place.Y - Surface));
        Assert.InRange(most, 0.3, 4);
    }

    [Fact]
    public void In_the_shallows_it_crawls_back_into_deep_water()
    {
        var yard = track.Yard;
        // The bed rises from 3 m of water to the shore.
        yard.Build(new(600, Surface - 3, -600), new(60, 1, 120)).Transform.Rotation = Rotations.Euler(-4, 0, 0);
        Board(new(600, Surface - 1.2f, -577));
        yard.Run(2);
        output.WriteLine($"lies {Surface - track.Place.Y:0.0} m deep at {track.Place.Z:0.0}");
        Assert.InRange(Surface - track.Place.Y, 0.5f, 1.7f);
        // Lying aground in shallow water must not raise a notice.
        Assert.Equal(SituationType.None, yard.Find<Notification>().Current);
        // First it is driven further up the slope, so that the way back begins from the worst
        // place it can reach.
        yard.Hold("W", 8);
        output.WriteLine($"towards the shore {Surface - track.Place.Y:0.0} m deep at {track.Place.Z:0.0}");
        yard.Hold("S", 3);
        yard.Look(180, 0, 0.3);
        yard.Run(3);
        yard.Press("W");
        // More than 1.8 m of water over its origin counts as afloat, deeper than the 1.7 m allowed
        // while it lay aground.
        double time = track.Until(() => Surface - track.Place.Y > 1.8f, 20);
        output.WriteLine($"afloat after {time:0.0} s at {track.Place.Z:0.0}");
    }

    /// <summary>
    /// The quay ends at z -590. The first case starts 2 m inside that edge, the second half a metre
    /// beyond it, so that the hull lies across the edge.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2.5f)]
    public void On_a_quay_it_flops_back_into_the_water(float beyondEdge)
    {
        var yard = track.Yard;
        // 14 m high round a centre 5 m below the surface, which puts the top 2 m above the water.
        yard.Build(new(600, Surface - 5, -600), new(20, 14, 20));
        Board(new(600, Surface + 4, -592 + beyondEdge));
        yard.Run(2);
        // It must still be up there after 2 s, or reaching the water would say nothing about the
        // flopping.
        Assert.InRange(track.Place.Y, Surface + 1, Surface + 5);
        yard.Press("W");
        double time = track.Until(() => track.Place.Y < Surface, 15);
        output.WriteLine($"In the water after {time:0.0} s at {track.Place.Z:0.0}");
    }

    /// <summary>
    /// The actor of the submarine has to be in charge before it can be moved, so boarding comes
    /// first. The identity rotation points the bow along +Z, on which the tests rely, and the
    /// second afterwards lets it settle.
    /// </summary>
    private void Board(Vector3 place)
    {
        track.Drive<SubmarinePlayerActor>(DeepWater);
        track.Do(() => track.Yard.Actors.GetCurrentActor().TeleportPlayer(place, Quaternion.Identity, true));
        track.Yard.Run(1);
    }
}
