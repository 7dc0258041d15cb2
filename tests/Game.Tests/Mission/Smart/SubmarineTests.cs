/*
 * Runs computer-driven submarines in a small simulated sea and checks how they appear, patrol,
 * attack, take damage and sink. The constructor lays the water and the fairway anew for each test
 * case, as xUnit creates an instance per case. A test then places the player ashore, in the water
 * or in a submarine of his own, waits until the manager behind Sea holds a submarine, and only
 * then reads Held[0], which needs an entry to exist. After that it sets positions and health
 * directly, lets time run, often sampling through a callback, and mostly asserts ranges.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Smart.Hovering;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Smart;

/// <summary>A sea with a fairway along it beside the yard.</summary>
public sealed class SubmarineTests : IDisposable
{
    /// <summary>
    /// Each Vector2 holds world X and Z. The points lie 150 m apart on the straight line X = 600,
    /// which lets the patrol test measure drift as the distance of X from 600.
    /// </summary>
    private static readonly Vector2[] Fairway = [new(600, -1000), new(600, -850), new(600, -700), new(600, -550)];

    private readonly ITestOutputHelper output;
    private readonly Track track = new(new Hero.Yard(50));

    public SubmarineTests(ITestOutputHelper output)
    {
        this.output = output;
        track.Do(() =>
        {
            var sea = track.Yard.World.Scenes.Active.AddObject("Sea");
            // Centre -12 with a height of 24 puts the surface at Y 0, so a negative Y reads as
            // depth. The water reaches from X 450 to 750 and from Z -1250 to -350.
            track.Yard.Find<IWaterManager>().AddBounds(sea.Add(new WaterBounds { Center = new(600, -12, -800), Size = new(300, 24, 900) }));
            sea.Add(WaterRoadMap.Of([Fairway]));
        });
    }

    private SmartSubmarineManager Sea => track.Yard.Find<SmartSubmarineManager>();

    public void Dispose() => track.Dispose();

    [Fact]
    public void One_comes_patrols_the_fairway_and_leaves_whoever_stays_ashore_alone()
    {
        var yard = track.Yard;
        // The slab stands in the water, but its top is at Y 1 and the player is set just above it,
        // so he counts as ashore with the fairway only 100 m away.
        yard.Build(new(500, 0, -1000), new(20, 2, 20));
        yard.Put(500, 1.05f, -1000);
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        Assert.Contains(Fairway, point => Vector2.Distance(point, Ground(submarine)) < 5);
        // Seen from the player, the fairway points are about 100, 180, 316 and 461 m away.
        Assert.InRange(Vector3.Distance(submarine.Transform.Position, yard.Place), 100, 500);
        Assert.False(Sea.IsPlayerCanGetInVehicle(submarine.ID));

        float farthest = 0, way = 0, deepest = 0;
        var last = Ground(submarine);
        // Adds up the ground covered step by step, so turning back adds to the way instead of
        // cancelling it. 250 to 600 m in 120 s means an average of about 2 to 5 m/s.
        yard.Run(120, () =>
        {
            (way, last) = (way + Vector2.Distance(last, Ground(submarine)), Ground(submarine));
            farthest = MathF.Max(farthest, MathF.Abs(Ground(submarine).X - 600));
            deepest = MathF.Min(deepest, submarine.Transform.Position.Y);
        });
        output.WriteLine($"{way:0} m in two minutes, {farthest:0.0} m off the fairway, {-deepest:0.0} m deep");
        Assert.InRange(way, 250, 600);
        Assert.InRange(farthest, 0, 15);
        Assert.InRange(deepest, -2.2, -1);
        Assert.Equal(100, yard.Player.GetPlayerHP());
        // Single and Same together prove that the first submarine was neither joined nor replaced
        // by another during the patrol.
        Assert.Same(submarine, Assert.Single(Sea.Held.ToArray()));
        Assert.False(IsMarked(submarine));
    }

    [Fact]
    public void It_comes_for_a_swimmer_circles_round_him_and_sends_a_torpedo_every_five_seconds()
    {
        var yard = track.Yard;
        yard.Put(600, -1.4f, -560);
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        yard.World.Commands.Run("freeze health on");
        var place = submarine.Transform.Position + new Vector3(0, 0, 95);
        yard.Put(place.X, -1.4f, place.Z);

        var shots = new List<double>();
        yard.World.Commands.Run("freeze health off");
        // Takes off one point directly rather than through Sea.Hit, so the submarine is all but
        // intact and no attacker is named. The attack expected below follows from this and from
        // the swimmer being near.
        submarine.SetHealth(submarine.Status.MaxHealth - 1);
        float nearest = float.MaxValue, shallowest = float.MinValue, deepest = 0, around = 0;
        var last = Around();
        // Turning is summed as absolute angles between successive bearings, so circling either way
        // counts, and so does swinging back and forth.
        yard.Run(30, () =>
        {
            nearest = MathF.Min(nearest, Vector3.Distance(submarine.Transform.Position, yard.Place));
            (shallowest, deepest) = (MathF.Max(shallowest, submarine.Transform.Position.Y), MathF.Min(deepest, submarine.Transform.Position.Y));
            (around, last) = (around + MathF.Abs(Vectors.SignedAngle(last, Around(), Vector3.UnitY)), Around());
            // Counts hits by their effect: a loss of health records the time, and healing at once
            // lets the next torpedo show as a new loss. One every five seconds gives at most about
            // six in 30 s, and the lower limit of three leaves room for the approach and for
            // misses.
            if (yard.Player.GetPlayerHP() > 99) return;
            shots.Add(yard.World.Clock.Now);
            yard.Player.HealPlayer(100);
        });
        output.WriteLine($"came to {nearest:0.0} m, hit him at {string.Join(", ", shots.Select(time => $"{time:0.0}"))}");
        output.WriteLine($"{around:0} degrees around him, {-shallowest:0.0} to {-deepest:0.0} m deep");
        Assert.InRange(nearest, 20, 40);
        Assert.InRange(around, 60, 400);
        Assert.InRange(shots.Count, 3, 6);
        Assert.True(IsMarked(submarine));

        // The height is dropped so that diving or rising does not count as movement around the
        // swimmer.
        Vector3 Around() => (submarine.Transform.Position - yard.Place).Flat();
    }

    /// <summary>
    /// Both cases last 20 times 1.5 s, or 30 s. The weaving one changes between A and D at each
    /// turn, and its upper limit of 3 hits lies below the lower limit of 5 for the still one, so
    /// the two outcomes cannot overlap.
    /// </summary>
    [Theory]
    [InlineData(false, 5, 8)]
    [InlineData(true, 0, 3)]
    public void Its_torpedoes_find_a_submarine_that_lies_still_and_miss_one_that_weaves(bool weaves, int least, int most)
    {
        var yard = track.Yard;
        track.Drive<SubmarinePlayerActor>("Vehicle/PlayerTransformer/Shark0", new(20, 0.5f, 20));
        Go(new(600, -10, -560));
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        Go((submarine.Transform.Position + Vector3.UnitZ * 45) with { Y = -10 });
        submarine.SetHealth(submarine.Status.MaxHealth - 1);

        int hits = 0;
        float health = track.Status.CurrentHealth;
        for (int i = 0; i < 20; i++)
        {
            if (weaves) yard.Hold(i % 2 == 0 ? "A" : "D", 1.5, Count);
            else yard.Run(1.5, Count);
        }
        output.WriteLine($"{hits} hits");
        Assert.InRange(hits, least, most);

        void Go(Vector3 place) => track.Do(() => yard.Actors.GetCurrentActor().TeleportPlayer(place, Quaternion.Identity, true));

        void Count()
        {
            // Only a drop of more than 10 between two samples is a hit: 500 to 450 counts, 500 to
            // 495 does not. The health is read again at each sample, so one loss is not counted
            // twice, and the repair keeps the boat afloat for the whole run.
            if (track.Status.CurrentHealth < health - 10)
            {
                hits++;
                track.Do(() => ((IPlayerActorWithVehicle)yard.Actors.GetCurrentActor()).RepairVehicle(1000));
            }
            health = track.Status.CurrentHealth;
        }
    }

    [Fact]
    public void Hit_from_right_astern_it_turns_and_answers_within_four_seconds()
    {
        var yard = track.Yard;
        track.Drive<SubmarinePlayerActor>("Vehicle/PlayerTransformer/Shark0", new(20, 0.5f, 20));
        track.Do(() => yard.Actors.GetCurrentActor().TeleportPlayer(new(600, -10, -800), Quaternion.Identity, true));
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        // Puts the submarine 40 m ahead of the player and facing away from him, so that he lies
        // right astern and it has to turn before it can aim.
        track.Do(() => (submarine.Body.Transform.Position, submarine.Body.Transform.Rotation) = (yard.Place + Vector3.UnitZ * 40, Quaternion.Identity));
        submarine.SetHealth(submarine.Status.MaxHealth - 1);
        track.Until(() => yard.World.Scenes.FindComponent<Rocket>() != null, 4);
        // Checked at the moment a rocket exists. A dot product below -0.7 means it has turned by
        // about 135 degrees or more from its starting heading.
        Assert.True(Vector3.Dot(submarine.Transform.Forward, Vector3.UnitZ) < -0.7f);
    }

    [Fact]
    public void It_backs_off_from_a_submarine_that_pushes_its_bow()
    {
        var yard = track.Yard;
        track.Drive<SubmarinePlayerActor>("Vehicle/PlayerTransformer/Shark0", new(20, 0.5f, 20));
        Go(new(600, -10, -560));
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        submarine.SetHealth(submarine.Status.MaxHealth - 1);
        Go((submarine.Transform.Position - Vector3.UnitZ * 13) with { Y = -5 });
        double stuck = 0, longest = 0;
        yard.Hold("W", 12, () =>
        {
            // Stuck means slower than 1 m/s while within 13 m. Any step that fails this resets the
            // time, so longest is the longest unbroken stretch: 0.9 s, a free step and then 0.4 s
            // give 0.9, not 1.3.
            bool isStuck = yard.Speed < 1 && Vector3.Distance(submarine.Transform.Position, yard.Place) < 13;
            longest = Math.Max(longest, stuck = isStuck ? stuck + yard.World.Clock.Delta : 0);
        });
        output.WriteLine($"stuck for {longest:0.0} s");
        Assert.InRange(longest, 0, 1.5);

        void Go(Vector3 place) => track.Do(() => yard.Actors.GetCurrentActor().TeleportPlayer(place, Quaternion.Identity, true));
    }

    [Fact]
    public void It_leaves_a_swimmer_alone_near_the_coast_and_warns_him_outside_before_it_fires()
    {
        var yard = track.Yard;
        yard.Put(600, -1.4f, -560);
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        var place = submarine.Transform.Position + new Vector3(0, 0, 60);
        // The closed loop runs round the whole fairway and the swimmer, which makes his place
        // count as near the coast. Charting the fairway alone later puts him outside without
        // moving the coast or the submarine.
        Chart([Fairway, [new(400, -1200), new(800, -1200), new(800, -400), new(400, -400), new(400, -1200)]]);
        yard.Put(place.X, -1.4f, place.Z);
        // Neither does it hold a collision with something else against him.
        track.Do(() => Sea.Hit(VehicleUtils.PlainHit(submarine.ID, RuntimeIDUtils.UndefinedID, 20, DamageType.Collision, submarine.Transform.Position, Vector3.UnitY)));
        // Proves that the collision did damage, so the quiet that follows is not due to a hit that
        // was ignored.
        Assert.True(submarine.Status.CurrentHealth < submarine.Status.MaxHealth);
        yard.Run(25);
        Assert.Equal(100, yard.Player.GetPlayerHP());
        Assert.False(IsMarked(submarine));

        Chart([Fairway]);
        place = submarine.Transform.Position + new Vector3(0, 0, 50);
        yard.Put(place.X, -1.4f, place.Z);
        yard.Run(12);
        Assert.True(IsMarked(submarine));
        Assert.Equal(100, yard.Player.GetPlayerHP());
        track.Until(() => yard.Player.GetPlayerHP() < 100, 20);

        yard.Press("W");
        yard.Run(2);
        // Wipes out whatever he lost before or while moving off, so that exactly 100 after the
        // next 12 s means no harm in that time, though he is still marked.
        yard.Player.HealPlayer(100);
        yard.Run(12);
        Assert.True(IsMarked(submarine));
        Assert.Equal(100, yard.Player.GetPlayerHP());

        void Chart(Vector2[][] fairways) => track.Do(() =>
        {
            // The old map is looked up before the new one is added, so the search cannot return
            // the new one, and it is removed last, so the scene is never without a map.
            var before = yard.World.Scenes.FindComponent<WaterRoadMap>()!;
            before.Object.Add(WaterRoadMap.Of(fairways));
            before.Object.Remove(before);
        });
    }

    [Fact]
    public void A_nearer_one_takes_over_from_one_that_is_far_from_a_swimmer_and_is_marked_before_he_sees_it()
    {
        var yard = track.Yard;
        yard.Put(600, -1.4f, -560);
        track.Until(() => Sea.Held.Length > 0, 5);
        var first = Sea.Held[0];
        // Leaves the first submarine 440 m from the swimmer.
        track.Do(() => first.Body.Transform.Position = new(600, -1.7f, -1000));
        track.Until(() => Sea.Held is [var next, ..] && next != first, 5);
        yard.Run(1);
        var second = Assert.Single(Sea.Held.ToArray());
        // Of the fairway points only the one at Z -700 fits this range, being 140 m from the
        // swimmer.
        Assert.InRange(Vector3.Distance(second.Transform.Position, yard.Place), 100, 200);
        Assert.True(IsMarked(second));
    }

    [Fact]
    public void It_does_not_flee_from_whoever_comes_near_and_lists_once_it_is_half_beaten()
    {
        var yard = track.Yard;
        yard.Put(600, -1.4f, -560);
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        yard.World.Commands.Run("freeze health on");
        var place = submarine.Transform.Position + new Vector3(0, 0, 22);
        submarine.SetHealth(submarine.Status.MaxHealth - 1);
        yard.Put(place.X, -1.4f, place.Z);
        yard.Run(12);
        Assert.InRange(Vector3.Distance(submarine.Transform.Position, yard.Place), 12, 32);
        // Up.Y is the cosine of the tilt: above 0.95 is less than about 18 degrees, while 0.8 to
        // 0.94 below is a list of about 20 to 37 degrees.
        Assert.True(submarine.Transform.Up.Y > 0.95f);

        submarine.SetHealth(submarine.Status.MaxHealth * 0.4f);
        yard.Run(3);
        Assert.InRange(submarine.Transform.Up.Y, 0.8f, 0.94f);
    }

    [Fact]
    public void Whoever_sinks_it_is_paid_and_no_criminal_and_has_peace_for_a_while()
    {
        var yard = track.Yard;
        yard.Put(600, -1.4f, -560);
        track.Until(() => Sea.Held.Length > 0, 5);
        var submarine = Sea.Held[0];
        int money = yard.Find<IStorageManager>().Money;
        track.Do(() => Sea.Hit(VehicleUtils.PlainHit(submarine.ID, yard.Player.GetPlayerID(), 20000, DamageType.Explosion, submarine.Transform.Position, Vector3.UnitY)));
        // Once sunk it leaves Held at once, but the depot still finds it by ID as a wreck.
        Assert.Empty(Sea.Held.ToArray());
        var wreck = track.Depot.Find(submarine.ID);
        Assert.NotNull(wreck);
        Assert.InRange(yard.Find<IStorageManager>().Money - money, 1500, 2500);
        Assert.Equal(0, yard.Find<IPoliceManager>().CurrentCriminalPoints());
        yard.Run(1.5);
        Assert.InRange(wreck.Body.Velocity.Y, -5, -1.5f);
        // Together with the 1.5 s above this makes 30 s without a successor; one must then come
        // within another 40.
        yard.Run(28.5);
        Assert.Empty(Sea.Held.ToArray());
        track.Until(() => Sea.Held.Length > 0, 40);

        // Z 300 is far outside the water, which ends at Z -350. Both the new submarine and the old
        // wreck must then be cleared away.
        yard.Put(600, 0.05f, 300);
        track.Until(() => Sea.Held.Length == 0, 2);
        Assert.Null(track.Depot.Find(submarine.ID));
    }

    private bool IsMarked(HoverHunter submarine) => track.Yard.Find<ITargetMarkManager>().Marks.Any(mark => mark.TargetID == submarine.ID);

    private static Vector2 Ground(HoverHunter vehicle) => new(vehicle.Transform.Position.X, vehicle.Transform.Position.Z);
}
