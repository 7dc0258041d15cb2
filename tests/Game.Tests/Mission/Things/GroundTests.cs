/*
 * Tests what lies on the ground and acts on a hero who is moved about a simulated yard. Hand gives
 * placed things to their manager in the way a location does, At makes the objects that carry them,
 * and PutUp sets a quest turret. Most tests then move the hero, let time pass and compare his
 * health or count what is left. The flock tests differ: they call UpdateProcess themselves and
 * pass in the hero's position, his velocity and the viewpoint.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects.Controllers;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Activity.Turrets;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Flocks;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Things.Mines;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Things;

/// <summary>What lies on the ground and acts: hazard zones, jump pads, mines, turrets and flocks.</summary>
public sealed class GroundTests : IDisposable
{
    private static readonly Vector3 Spot = new(-70, 0, 60);

    private readonly Yard yard = new();

    public void Dispose() => yard.Dispose();

    [Fact]
    public void A_fire_harms_and_ignites_and_all_its_flames_end_with_it()
    {
        // At 3 m he is inside the zone's radius of 3.5; the later place at 6 m is outside.
        yard.Put(Spot.X + 3, 0, Spot.Z);
        float health = yard.Player.GetPlayerHP();
        var zones = yard.Find<VoidZoneManager>();
        using (yard.World.Enter()) zones.CreateMultiEffectVoidZone(RuntimeIDUtils.UndefinedID, VoidZoneType.Fire, Spot + Vector3.UnitY, 3.5f);
        yard.Run(1);
        Assert.True(yard.Player.GetPlayerHP() < health);
        Assert.True(yard.Find<IStatusEffectManager>().IsThisStatusActive(yard.Player.GetPlayerID(), StatusEffectType.Flame));

        yard.Put(Spot.X + 6, 0, Spot.Z);
        yard.Run(6.4);
        Assert.Equal(6, ZoneEffectsSeen());
        yard.Run(0.4);
        // The zone is gone now, though a moment ago its six effects were still burning. Their last
        // particles get another 3.2 seconds before none may be left.
        Assert.Equal(0, zones.DynamicCount);
        yard.Run(3.2);
        Assert.Equal(0, ZoneEffectsSeen());
    }

    [Fact]
    public void A_placed_zone_does_not_age()
    {
        yard.Put(Spot.X + 6, 0, Spot.Z);
        Hand(yard.Find<VoidZoneManager>(), At(Spot).Add(new VoidZoneSphere { VoidZoneName = VoidZoneType.Acid, Radius = 2 }));
        // Spat acid is gone after ten seconds. This one stays for as long as anybody cares to look: here, ten minutes.
        for (int tenth = 0; tenth < 6000; tenth++) yard.World.Frame(0.1);
        // 6000 frames of a tenth of a second make the ten minutes. Walking in afterwards shows
        // that the zone still harms and isn't a mere picture.
        Assert.Equal(1, ZoneEffectsSeen());
        float health = yard.Player.GetPlayerHP();
        yard.Put(Spot.X, 0, Spot.Z);
        Assert.True(yard.Player.GetPlayerHP() < health);
    }

    [Fact]
    public void Each_pad_in_a_row_throws_harder_up_to_40_and_the_landing_does_not_hurt()
    {
        yard.Put(Spot.X, 0, Spot.Z - 3);
        yard.Run(2);
        SimpleJumper[] pads;
        // Two in one place: the second must not throw him again.
        using (yard.World.Enter())
            pads = [SimpleJumper.AddTo(At(default), Spot, Quaternion.Identity), SimpleJumper.AddTo(At(default), Spot, Quaternion.Identity)];
        var jumpers = yard.Find<JumperManager>();
        Hand(jumpers, pads);
        float health = yard.Player.GetPlayerHP(), before = 0;
        List<float> throws = [];
        yard.Do($"to {Spot.X} 0 {Spot.Z} 0");
        // The frame limit ends the loop if he misses the pads; the count of throws below then
        // fails.
        for (int frame = 0; frame < 6000 && throws.Count < 10; frame++)
        {
            yard.Frame();
            float up = yard.Player.GetPlayerVelocity().Y;
            // Counts a throw where his upward speed crosses 5, so the many frames of one ascent
            // add a single entry.
            if (up > 5 && before <= 5) throws.Add(up);
            before = up;
        }
        // With the pads off he comes down for good; otherwise the landing would throw him again
        // and the statistics would pass ten.
        using (yard.World.Enter()) jumpers.AllObjectsEnable = false;
        yard.Run(11);

        Assert.Equal(10, throws.Count);
        // The speeds run 11, 13.2, 15.84 and so on. The eighth is 39.4; the ninth would be 47.3,
        // so from there on the limit of 40 holds.
        foreach (var (i, speed) in throws.Index()) Assert.Equal(MathF.Min(11 * MathF.Pow(1.2f, i), 40), speed, 0.8);
        Assert.Equal(10, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.UseJumper));
        Assert.InRange(yard.Place.Y, -0.1f, 0.1f);
        Assert.Equal(health, yard.Player.GetPlayerHP());
    }

    [Fact]
    public void A_mine_is_laid_from_afar_goes_off_once_and_is_back_two_minutes_later()
    {
        int Mines() => yard.World.Scenes.AllComponents<Mine>().Count;
        Hand(yard.Find<MineManager>(), At(Spot + Vector3.UnitY * Mine.Height).Add(new MineSpawn()));
        // From here the spot is about 149 m away and no mine is laid yet; from the next place it
        // is about 177 m, and one is.
        yard.Put(40, 0, -40);
        Assert.Equal(0, Mines());
        yard.Put(60, 0, -60);
        Assert.Equal(1, Mines());

        yard.Put(Spot.X, 0, Spot.Z - 3);
        yard.Run(2);
        float health = yard.Player.GetPlayerHP();
        yard.Hold("W", 1.2);
        Assert.Equal(0, Mines());
        // The upper bound catches a mine that goes off more than once.
        Assert.InRange(health - yard.Player.GetPlayerHP(), 30, 110);

        yard.Run(6);
        yard.Put(40, 0, -40);
        // With the 6 seconds before, these 110 make about 116, just short of two minutes.
        for (int tenth = 0; tenth < 1100; tenth++) yard.World.Frame(0.1);
        Assert.Equal(0, Mines());
        yard.Put(0, 0, 0);
        yard.Run(6);
        // The two minutes are over by now, but he is about 92 m away, so his nearness and not the
        // time keeps the mine from returning.
        Assert.Equal(0, Mines());
        yard.Put(40, 0, -40);
        Assert.Equal(1, Mines());
    }

    [Fact]
    public void A_turret_that_was_up_when_its_quest_ended_begins_the_next_one_in_its_housing()
    {
        var turrets = yard.Find<IStaticTurretManager>();
        yard.Put(Spot.X, 0, Spot.Z - 12);
        var turret = PutUp(1_000_000);
        yard.Run(4);
        Assert.True(turret.Mover.IsUp);
        using (yard.World.Enter()) turrets.RemoveQuestTurrets();
        // The second quest gets the same object back, so whatever state the first one left in it
        // would carry over unless it is reset.
        Assert.Same(turret, PutUp(1_000_001));
        Assert.False(turret.Mover.IsUp);
    }

    [Fact]
    public void A_turret_shows_that_it_aims_at_him_fires_at_once_and_gives_him_a_moment_after_a_talk()
    {
        yard.Put(Spot.X, 0, Spot.Z - 12);
        float full = yard.Player.GetPlayerHP();
        var turret = PutUp(1_000_000);
        yard.Run(0.5);
        Assert.True(yard.Find<ITargetMarkManager>().IsEnemy(turret.ID));
        yard.Run(2.3);
        float health = yard.Player.GetPlayerHP();
        Assert.True(health < full);

        var (clock, talk) = (yard.Find<ITimeScaleManager>(), yard.Find<DialogStage>());
        // Pause and Resume are given the same dialog stage, which identifies who holds the clock.
        using (yard.World.Enter()) clock.Pause(talk);
        for (int i = 0; i < 3; i++) yard.World.Frame(0.1);
        using (yard.World.Enter()) clock.Resume(talk);
        yard.Run(0.1);
        // Read anew after the talk, so that damage from before or just after it isn't counted
        // against the pause in firing.
        health = yard.Player.GetPlayerHP();
        yard.Run(2.5);
        float after = yard.Player.GetPlayerHP();
        // Allows for health that rises meanwhile; what matters is that none is lost.
        Assert.True(after >= health);
        yard.Run(2);
        Assert.True(yard.Player.GetPlayerHP() < after);
    }

    /// <summary>
    /// The second case repeats the flight 1100 m from the origin, where a flock steering by
    /// anything but its own anchors would leave the band checked below.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1100)]
    public void Gulls_leave_at_his_speed_plus_15_and_then_stay_with_their_anchors(float east)
    {
        var perch = new Vector3(east, 0, 0);
        Box Around(Vector3 middle, float half) => new(middle - new Vector3(half), middle + new Vector3(half));
        var spawn = At(perch).Add(new FlockSpawn
        {
            FlockPrototype = FlockPrototype.Bird,
            ScareBound = Around(perch, 8),
            SpawnPositions = [.. Enumerable.Range(0, 9).Select(i => (perch + new Vector3(i % 3, 0, i / 3), Quaternion.Identity))],
            Anchors = [Around(perch + new Vector3(0, 20, 30), 8), Around(perch + new Vector3(0, 20, -30), 8)],
        });
        var flock = At(default).Add(new Flock3D(FlockKind.Gulls));
        flock.Spawn(spawn, new(1));
        // The box reaches 8 m from the perch, so at 9 m he doesn't scare them although he is
        // moving towards them.
        flock.UpdateProcess(perch + new Vector3(9, 0, 0), new(-5, 0, 0), perch);
        Assert.Equal(FlockState.Idle, flock.CurrentState);
        flock.UpdateProcess(perch, new(-5, 0, 0), perch);
        // He moves at 5, and 5 + 15 = 20.
        Assert.All(flock.Animals.ToArray(), gull => Assert.Equal(20, gull.Velocity.Length(), 0.01));

        // Gives them time to slow down from 20 before the limit of 15 is checked.
        yard.Run(2.5, () => flock.UpdateProcess(perch, default, perch));
        float southmost = 0;
        yard.Run(16, () =>
        {
            flock.UpdateProcess(perch, default, perch);
            southmost = MathF.Min(southmost, flock.FlockWorldCenter.Z);
            foreach (var gull in flock.Animals)
            {
                Assert.InRange(gull.Velocity.Length(), 5.99f, 15.05f);
                Assert.InRange(gull.Position.X - east, -25, 25);
            }
        });
        // The anchors lie at z 30 and -30. A flock that stayed at the first would not come south
        // of -20.
        Assert.True(southmost < -20, "They never went on to their second anchor.");
    }

    [Fact]
    public void Fish_stay_under_water_from_belly_to_back_and_never_hide_the_swimmer()
    {
        var (shoal, hero, eye) = (new Vector3(0, -1.2f, 0), new Vector3(0, -1, 1), new Vector3(0, -1, -3.5f));
        var spawn = At(shoal).Add(new FlockSpawn
        {
            FlockPrototype = FlockPrototype.Fish,
            ScareBound = new(shoal - new Vector3(8), shoal + new Vector3(8)),
            SpawnPositions = [.. Enumerable.Range(0, 20).Select(i => (new Vector3(i % 5 - 2, -0.5f, i / 5 - 2), Quaternion.Identity))],
            Anchors = [new(shoal - new Vector3(4), shoal + new Vector3(4))],
            Heights = new(-1.8f, -0.5f),
        });
        var model = yard.World.Models.Get(FlockKind.Coral.IdleModel).Bounds;
        var flock = At(default).Add(new Flock3D(FlockKind.Coral));
        flock.Spawn(spawn, new(1));
        yard.Run(10, () =>
        {
            flock.UpdateProcess(hero, default, eye);
            foreach (var fish in flock.Animals)
            {
                // The upper limit applies to the back, so the model's top, scaled by the fish's
                // size, is taken off. They are spawned at -0.5 itself and must be lower from the
                // first update on.
                Assert.InRange(fish.Position.Y, -1.8f, -0.5f - fish.Size * model.Max.Y);
                // The line of sight runs along z at x 0 and y -1, so clamping z gives its nearest
                // point. A fish at z 5 is measured against the hero at z 1.
                var nearest = new Vector3(0, -1, Math.Clamp(fish.Position.Z, eye.Z, hero.Z));
                // Half its length is the farthest it reaches when turned towards the line, so
                // beyond that it can't cover the view.
                Assert.True(Vector3.Distance(fish.Position, nearest) > fish.Size * model.Size.Z / 2, "A fish is in the way of the view.");
            }
        });
    }

    /// <summary>
    /// Returns the first turret found in the scenes, which is the right one as long as one stands
    /// at a time.
    /// </summary>
    private AutoTurret PutUp(int id)
    {
        using var _ = yard.World.Enter();
        yard.Find<IStaticTurretManager>().SpawnQuestTurrets([new(id, new("Turret/Guard"), new(Spot, Quaternion.Identity))]);
        return yard.World.Scenes.FindComponent<AutoTurret>()!;
    }

    /// <summary>
    /// Counts effects that still have particles. A controller whose particles have died out may
    /// still exist but isn't counted.
    /// </summary>
    private int ZoneEffectsSeen() => yard.World.Scenes.AllComponents<VoidZoneRendererController>()
        .Count(effect => effect.ParticleSystem.Emitters.ToArray().Any(emitter => emitter.Count > 0));

    private SceneObject At(Vector3 place)
    {
        var point = yard.World.Scenes.Active.AddObject("Point");
        point.Transform.Position = place;
        return point;
    }

    private void Hand<T>(HelperManager<T> manager, params T[] things) where T : Component
    {
        using var _ = yard.World.Enter();
        manager.Take(new() { Elements = things });
    }
}
