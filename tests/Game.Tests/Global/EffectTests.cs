/*
 * Plays visual effects in a small test world and looks at what the picture then holds: particles,
 * strips, lamps and the objects that carry them. The constructor sets up the pools and the effect
 * manager, and each test hands parameters to PlayEffect or EmitEffect, steps the world and
 * inspects the result. Copies finds an effect's pooled objects by name, and IsAnythingShown tells
 * whether anything at all is visible. Because copies are reused, many tests step long enough for
 * an effect to end before they play the next.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Controllers;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Tests.Global;

public sealed class EffectTests : IDisposable
{
    private readonly TestWorld test = new();
    private readonly VFXManager effects = new();

    public EffectTests() => test.Begin(scene =>
    {
        scene.AddObject("Pools").Add(new PoolManager());
        scene.AddObject("Effects").Add(effects);
    });

    /// <summary>
    /// Finds the objects in play whose name contains the given text, so a short name can match
    /// several effects. An object is listed once however many particle systems it reports, and
    /// copies resting in a pool do not appear.
    /// </summary>
    private IEnumerable<ParticleSystem> Copies(string name)
        => test.World.Picture.Particles.All.ToArray().Select(particles => particles.Object).Distinct()
            .Where(thing => thing.Name.Contains(name)).Select(thing => thing.Get<ParticleSystem>());

    public void Dispose() => test.Dispose();

    [Fact]
    public void Every_name_has_a_record_and_every_look_is_seen_and_ends()
    {
        var listed = EffectList.Load(test.World);
        string[] keys = [.. File.ReadAllLines(test.World.Content.PathOf("keys/VisualEffect.txt")).Order()];
        // Both sides are sorted, so the order of the records does not matter, but a missing,
        // surplus or repeated name does. None is added by hand because it has no record.
        Assert.Equal(keys, listed.Select(effect => effect.Type).Append(VisualEffectType.None).Order());
        Assert.All(typeof(VisualEffectType).GetFields(), name => Assert.Contains(name.GetValue(null), keys));

        test.AddObject("Eye").Add(new Eye());
        test.World.Commands.AreAllowed = true;
        foreach (var effect in listed)
        {
            // Spaces part the words of a command, so those inside an effect's name are taken out
            // first.
            test.World.Commands.Run($"effect {effect.Type.Replace(" ", "")} 8 1 0 90 10");
            bool wasSeen = false;
            // Looks before each step as well as after the command, so an effect that flashes for a
            // single step still counts as seen.
            for (int step = 0; step < 25; step++, test.Step()) wasSeen |= IsAnythingShown();
            Assert.True(wasSeen, $"{effect.Type} shows nothing.");
            test.World.Commands.Run("effect");
            test.Step(650);
            Assert.False(IsAnythingShown(), $"{effect.Type} never ends.");
        }
    }

    /// <summary>
    /// Plays the same five parameter objects at each step, as new ones would themselves allocate.
    /// The first 600 steps fill the pools; the remaining 200, with 1000 emissions, must not
    /// allocate a byte on this thread.
    /// </summary>
    [Fact]
    public void A_fight_allocates_nothing()
    {
        var muzzle = new ParentedVFXParameters(VisualEffectType.MuzzleFireBulletSmall, test.AddObject("Muzzle").Transform);
        var shell = new ParentedVFXParameters(VisualEffectType.BulletShell, muzzle.Parent!);
        var tracer = new ShotTracerVFXParameters(VisualEffectType.LightBulletTracer);
        var wake = new BoatEffectsParentedVFXParameters();
        tracer.Set(Vector3.Zero, Vector3.UnitZ, 30, null, -1);
        wake.Set(VisualEffectType.BoatTrailEffect, muzzle.Parent);
        VFXParameters[] all = [muzzle, shell, tracer, wake, new SimpleDirectedVFXParameters(VisualEffectType.HitDust)];
        long before = 0;
        for (int step = 0; step < 800; step++, test.Step())
        {
            // By then the pools have made their spare copies.
            if (step == 600) before = GC.GetAllocatedBytesForCurrentThread();
            foreach (var effect in all) effects.EmitEffect(effect);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_missing_file_is_told_once_and_shows_nothing()
    {
        // Two systems ask for the same missing plan, yet one error is expected: the second request
        // must not report it again.
        for (int i = 0; i < 2; i++) test.AddObject().Add(new ParticleSystem { Plan = test.World.Effects.Get("lost") }).Play();
        test.Step();
        test.ExpectError("effects/lost.json");
        Assert.False(IsAnythingShown());
    }

    [Fact]
    public void An_explosion_is_as_large_as_it_is_asked_for_whatever_its_copy_did_before()
    {
        var blast = new SizedExplosionParameters(VisualEffectType.ExplosionFire);
        // Plays radius 6, then 12, then 6 again, and measures both the largest particle and the
        // reach of the lamp. The third result must equal the first, which fails if a scale is
        // applied on top of what the last use left in the copy.
        var sizes = ((float[])[6, 12, 6]).Select(radius =>
        {
            blast.Set(Vector3.Zero, radius);
            effects.PlayEffect(blast);
            var size = new Vector2(Copies("Explosion/Fire").Single().Emitters[0].Size.Most, test.World.Picture.Lamps.Single().Reach);
            // Lets the explosion end, since Single would fail if an old copy or lamp were still
            // there in the next round.
            test.Step(650);
            return size;
        }).ToArray();
        Assert.Equal([sizes[0], sizes[0] * 2, sizes[0]], sizes);
    }

    [Fact]
    public void Flames_bend_in_the_wind_of_their_car_and_tell_where_in_their_round_they_are()
    {
        var car = test.AddObject("Car").Transform;
        var fire = new ParentedVFXParameters(VisualEffectType.VehicleFireAndSmoke, car);
        effects.PlayEffect(fire, timeShift: 1.5f);
        var copy = Copies("FireAndSmoke").Single();
        // No step has run yet: the time shift alone must have filled the fire with particles.
        Assert.True(copy.Count > 20);
        for (int step = 0; step < 50; step++, test.Step()) car.Position += Vector3.UnitZ * 0.2f;
        // It began at 1.5 and now stands at 0.5, so TimeShift tells a place within the loop and
        // starts over; it is no running total.
        Assert.Equal(0.5f, fire.TimeShift, 0.05f);
        // The car drives towards positive Z, so the wind blows towards negative Z. It must push
        // the emitters that move along with the car and leave the others alone, as their particles
        // already stay behind.
        Assert.All(copy.Emitters.ToArray(), emitter => Assert.Equal(emitter.IsLocal, emitter.Force.Z < 0));
    }

    [Fact]
    public void An_effect_of_the_interface_stands_half_as_far_as_its_camera_sees_and_moves_with_its_point()
    {
        var camera = new UICameraManager { UICamera = test.AddObject("Eye").Add(new Eye { Far = 100 }) };
        var look = new Template("Effect Glitter", thing => thing.Add(new SimplePSController
        {
            ParticleSystem = thing.Add(new ParticleSystem { Plan = test.World.Effects.Get("stars") }),
        }));
        // This effect is used without the manager, so the test has to hand it the pools before it
        // can play.
        var glitter = new BaseUIVFX(new("Glitter", look) { Oneshot = true });
        glitter.Init(test.World.Scenes.FindComponent<PoolManager>()!);
        var point = new BaseUIVFXParameters("Glitter", test.AddObject("Button").Add(new Rectangle()), new(0.5f, 0.5f, 7), camera);
        glitter.PlayEffect(point);
        // The camera sees as far as 100, so the effect stands at 50. The 7 in the view position
        // has no say in the depth.
        Assert.Equal(new Vector3(0, 0, 50), Copies("Glitter").Single().Transform.Position);
        point.ViewPosition = new(1, 0.5f, 0);
        // Playing the same point again moves the copy it already has; a second copy would make
        // Single fail.
        glitter.PlayEffect(point);
        Assert.Equal(camera.ViewportToWorldPoint(new(1, 0.5f, 50)), Copies("Glitter").Single().Transform.Position);
        glitter.StopEffect(point);
        // No step lies between stopping and looking, so the copy has to go back at once.
        Assert.Empty(Copies("Glitter"));
    }

    [Fact]
    public void A_beam_stays_at_its_muzzle_for_as_long_as_it_lasts()
    {
        var muzzle = test.AddObject("Muzzle").Transform;
        var shot = new ShotTracerVFXParameters(VisualEffectType.LaserLightTracer);
        shot.Set(Vector3.Zero, Vector3.UnitZ, 50, muzzle, -1);
        effects.EmitEffect(shot);
        var line = test.World.Picture.Strips.All[0];
        float width = line.Points[0].Width;
        // The same shot is sent again with 0.5 in place of -1, which must halve the width of the
        // line already there.
        shot.Set(Vector3.Zero, Vector3.UnitZ, 50, muzzle, 0.5f);
        effects.EmitEffect(shot);
        muzzle.Position = Vector3.UnitX;
        test.Step();
        // The muzzle has moved by one unit along X after the shot. The near end follows it while
        // the far end stays where it was aimed.
        Assert.Equal((Vector3.UnitX, new Vector3(0, 0, 50), width / 2), (line.Points[0].Position, line.Points[1].Position, line.Points[0].Width));
        test.Step(10);
        Assert.False(IsAnythingShown());
    }

    [Fact]
    public void Each_muzzle_has_its_own_fire_and_all_sparks_share_one_copy()
    {
        // Each muzzle fires twice and must end up with one copy, its own child. The sparks come
        // from two parameter objects but share a copy, which therefore stands at the later place,
        // (1, 1, 0).
        for (int i = 0; i < 2; i++)
        {
            var muzzle = new ParentedVFXParameters();
            muzzle.Set("Muzzle fire/Bullet/Small", test.AddObject("Muzzle").Transform, new(0, 0, 0.1f));
            effects.EmitEffect(muzzle);
            effects.EmitEffect(muzzle);
            var sparks = new SimpleDirectedVFXParameters("Hit/Sparks");
            sparks.Set(new(i, 1, 0), Vector3.Zero);
            effects.EmitEffect(sparks);
        }
        Assert.Equal(["Muzzle", "Muzzle"], Copies("Muzzle fire").Select(copy => copy.Object.Parent!.Name));
        Assert.Equal(new Vector3(1, 1, 0), Copies("Hit/Sparks").Single().Transform.Position);
    }

    [Fact]
    public void Things_give_their_copies_back_when_nothing_is_seen_and_one_too_many_goes_without()
    {
        var burning = new ParentedVFXParameters(VisualEffectType.VehicleFireAndSmoke, test.AddObject("Car").Transform);
        effects.PlayEffect(burning);
        for (int round = 0; round < 2; round++)
        {
            // Asks for two copies more than a pool may hold, each with a new parent, so that none
            // can be shared. The surplus requests are dropped.
            for (int i = 0; i < PoolConfig.MaximumCount + 2; i++)
                effects.EmitEffect(new ParentedVFXParameters(VisualEffectType.MuzzleFireBulletSmall, test.AddObject($"Gun {round}").Transform));
            Assert.Equal(PoolConfig.MaximumCount, Copies("Muzzle fire").Count(copy => copy.Object.Parent!.Name == $"Gun {round}"));
            test.Step(200);
            Assert.Empty(Copies("Muzzle fire"));
        }
        // Four requests went without a copy over the two rounds, but the log holds a single
        // warning.
        Assert.Single(test.World.Log.Recent(), line => line.Severity == Severity.Warning);

        // Stopping ends the supply, not the particles already flying. The copy has to stay with
        // the car until the last one is gone, and must then leave no child behind.
        effects.StopEffect(burning);
        test.Step(5);
        Assert.True(Copies("FireAndSmoke").Single().Count > 0, "What is in the air flies on.");
        test.Step(500);
        Assert.Empty(burning.Parent!.Object.Children);
    }

    [Fact]
    public void A_level_up_goes_back_to_its_pool_and_a_lost_parent_leaves_nothing_behind()
    {
        var hero = test.AddObject("Hero");
        var levelUp = new ParentedVFXParameters();
        levelUp.Set("LevelUp/Player", hero.Transform);
        effects.PlayEffect(levelUp);
        test.Step(100);
        Assert.Single(Copies("LevelUp"));
        // The copy is still there after 100 steps and gone after 160, without a call to
        // StopEffect.
        test.Step(60);
        Assert.Empty(Copies("LevelUp"));

        effects.PlayEffect(levelUp);
        // The copy hangs on the hero and is lost along with it. The manager must write this down
        // once and still be able to serve the same parameters with a new parent.
        hero.Destroy();
        test.Step(2);
        Assert.Empty(Copies("LevelUp"));
        Assert.Single(test.World.Log.Recent(), line => line.Text.Contains("LevelUp/Player"));
        levelUp.Set("LevelUp/Player", test.AddObject("Hero").Transform);
        effects.PlayEffect(levelUp);
        Assert.Single(Copies("LevelUp"));
    }

    [Fact]
    public void Blood_can_be_hidden_and_an_unknown_name_is_told_once()
    {
        var hit = new SimpleDirectedVFXParameters("Hit/Blood");
        effects.HideBlood(true);
        effects.EmitEffect(hit);
        // None and the empty name are accepted silently. The unknown name is played twice but may
        // warn just once.
        foreach (string name in (string[])["None", "", "Hit/Nothing", "Hit/Nothing"]) effects.PlayEffect(new VFXParameters(name));
        Assert.Contains("Hit/Nothing", Assert.Single(test.World.Log.Recent(), line => line.Severity == Severity.Warning).Text);
        Assert.Empty(Copies("Hit/Blood"));
        Assert.Empty(Copies("Effect"));
        effects.HideBlood(false);
        effects.EmitEffect(hit);
        Assert.True(Copies("Hit/Blood").Single().Count > 0);
        // Blood needs parameters that carry a place and a direction, so the plain base type is
        // rejected with an exception and not ignored.
        Assert.Throws<WrongVFXParametersException>(() => effects.EmitEffect(new VFXParameters("Hit/Blood")));
    }

    [Fact]
    public void A_bolt_runs_from_end_to_end_and_goes_out()
    {
        var bolt = new SimpleLightningVFXParameters("Shot tracer/ElectroTracer");
        bolt.Set(Vector3.Zero, new(0, 0, 10));
        effects.EmitEffect(bolt);
        test.Step(2);
        var line = test.World.Picture.Strips.All.ToArray().Single(strip => strip.Object.Name.Contains("Electro"));
        // 32 segments need 33 points. The first and the last must lie exactly on the given ends,
        // however the points between them are scattered.
        Assert.Equal((33, Vector3.Zero, new Vector3(0, 0, 10)), (line.Count, line.Points[0].Position, line.Points[32].Position));
        // The bolt runs along Z, so the length of X and Y is how far a point strays sideways: at
        // most 3.2 on a bolt of length 10.
        foreach (var point in line.Points) Assert.InRange(new Vector2(point.Position.X, point.Position.Y).Length(), 0, 3.2f);
        test.Step(20);
        Assert.False(line.IsRunning);
    }

    /// <summary>
    /// Goes through the five kinds of things an effect can leave in the picture. A strip counts
    /// from two points on, because a single point makes no line.
    /// </summary>
    private bool IsAnythingShown()
    {
        var picture = test.World.Picture;
        return picture.Particles.All.ToArray().Any(cloud => cloud.Count > 0) || picture.Pieces.All.ToArray().Any(pieces => pieces.Count > 0)
            || picture.Strips.All.ToArray().Any(line => line.Count > 1) || picture.Lamps.Count > 0 || picture.Decals.Count > 0;
    }
}
