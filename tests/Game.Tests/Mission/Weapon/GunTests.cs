/*
 * Checks how guns behave in the hands of a simulated hero: when they fire, how hard and whom they
 * hit, how they reload, heat up and change, and how he holds them. Each test makes its own
 * Shooter, takes a weapon by name, aims, presses keys for a given simulated time and compares the
 * outcome. Shots holds the moment of each shot in seconds, on the same clock as Now, so
 * differences between them give delays and rates of fire. Rounds pairs what is loaded with what is
 * in reserve. Dummies collect the hits they take, and text commands spawn people, props and
 * vehicles.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Tests.Mission.Weapon;

public sealed class GunTests
{
    [Fact]
    public void An_aimed_pistol_fires_at_the_click_counts_the_head_double_and_keeps_its_rounds_over_a_restart()
    {
        // Both heroes share this folder. The first must be disposed before the second one starts,
        // since the second reads back what the first has saved.
        string folder = Directory.CreateTempSubdirectory().FullName;
        using (var hero = new Shooter(saveFolder: folder))
        {
            hero.Take("Throw/Grenade", 3);
            hero.Yard.Hold("Q", 0.1);
            hero.Yard.Run(1.3);
            var dummy = hero.Put(0, 6);
            hero.AimAt(dummy.Centre);
            double click = hero.Now;
            hero.Fire();
            // The allowance is about one frame at fifty frames a second.
            Assert.InRange(Assert.Single(hero.Shots) - click, 0, 0.021);
            hero.AimAt(dummy.Zones.HeadPosition);
            hero.Fire();
            Assert.Equal([14, 28], dummy.Hits.Select(hit => hit.Damage));

            hero.Yard.Run(0.4);
            hero.Fire(4.3);
            Assert.Equal(13, hero.Shots.Count);
            // The clip holds twelve, so the thirteenth shot has to wait 1.2 s for a reload.
            Assert.Equal(1.2, hero.Shots[12] - hero.Shots[11], 0.03);
            hero.Yard.Run(0.4);
            hero.Fire(1.3);
            // Eighteen rounds are gone by now: two single shots, eleven in the long burst and five
            // in this one. One reload moved twelve rounds over, which leaves 12 - 6 = 6 loaded and
            // 48 in reserve.
            Assert.Equal((6, 48), hero.Rounds);
            hero.Yard.Hold("R", 0.1);
            hero.Yard.Run(1.2);
            hero.Fire();
            // Reloading by hand fills up the six that are missing, so the reserve falls from 48 to
            // 42, and the one shot afterwards leaves eleven. The next hero must find the same
            // numbers.
            Assert.Equal((11, 42), hero.Rounds);
        }
        using (var hero = new Shooter(saveFolder: folder))
        {
            Assert.Equal((11, 42), hero.Rounds);
            Assert.Equal(3, hero.Weapons.GetEquippedWeaponControl(ShotSlot.Throw)!.GetAmmo().GetTotalAmmo());
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Each_tap_of_a_robots_minigun_fires_once_its_arm_is_up_and_its_barrels_turn()
    {
        using var hero = new Shooter();
        hero.Yard.World.Commands.Run("give ArchetypePack/TransformerMoto");
        hero.Yard.Run(2);
        for (int i = 0; i < 2; i++)
        {
            hero.Yard.Hold("Q", 0.1);
            hero.Yard.Run(1);
        }
        double click = hero.Now;
        for (int i = 0; i < 5; i++)
        {
            hero.Fire(0.08);
            // The first shot comes up to 1.6 s after its click, so the first pause is long enough
            // to keep the second click from falling into the wind-up. Later clicks find the
            // barrels ready and need just 0.7 s.
            hero.Yard.Run(i == 0 ? 1.7 : 0.7);
        }
        Assert.Equal(5, hero.Shots.Count);
        Assert.InRange(hero.Shots[0] - click, 1.49, 1.6);
    }

    [Theory]
    [InlineData("Fence", 1)]
    [InlineData("SeaRail", 1)]
    [InlineData("Hedge", 0)]
    public void Bullets_fly_between_rails_to_whoever_stands_behind_them_both_ways_and_a_hedge_stops_them(string thing, int hits)
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Pistol9mm");
        hero.Cheat($"spawn Prop/{thing} 5");
        hero.Cheat($"spawn Prop/{thing} 7");
        var dummy = hero.Put(0, 10);
        // At knee height the line of fire runs through the rails and not above them.
        var knee = dummy.Centre with { Y = 0.7f };
        hero.AimAt(knee);
        hero.Fire();
        Assert.Equal(hits, dummy.Hits.Count);
        var world = hero.Yard.World;
        using var _ = world.Enter();
        // The second half sends a shot the other way, from the dummy back to the hero, with the
        // layers that enemies can hit. Behind a hedge the ray must not end on the player, and a
        // ray that hits nothing counts as such, because a null collider compares as unequal.
        var shot = ShotUtils.MakePreshot(world.Physics, null, knee, new(0, 0, -20), MissionLayers.EnemyShootable(world.Layers), useRaycastOffset: false);
        Assert.Equal(hits > 0, shot.RayHit.Collider?.Object.Layer == world.Layers[MissionLayers.Player]);
    }

    [Theory]
    [InlineData("Pistol/G71")]
    [InlineData("Rifle/AssaultRifle")]
    public void A_tap_from_the_hip_fires_once_one_has_seen_the_gun_go_up_and_for_three_seconds_more_at_once(string gun)
    {
        // At 144 frames a second the tap of 0.007 s lasts about one frame, the shortest click
        // there is.
        using var hero = new Shooter(144);
        hero.Take(gun);
        hero.Yard.Run(1);
        double click = hero.Now;
        hero.Fire(0.007);
        hero.Yard.Run(0.3);
        // Taken 0.3 s after the click, while the gun is still rising. The muzzle must have turned
        // by at least 10 degrees when it is read again.
        var onItsWay = Muzzle();
        hero.Yard.Run(0.5);
        Assert.Equal(0.5, Assert.Single(hero.Shots) - click, 0.04);
        Assert.InRange(Vectors.Angle(onItsWay, Muzzle()), 10, 90);

        // Each pair holds the pause before a click and the delay expected after it. The 0.6 s at
        // the end of a round count as well: before the third click 0.6 - 0.08 + 2.4, about 2.9 s,
        // have passed since the last shot, so the gun is still up. Before the fourth it is about
        // 3.9 s, and he has to raise it again, which takes 0.5 s.
        foreach (var (pause, wait) in ((double, double)[])[(0, 0), (0.8, 0.08), (2.4, 0.08), (3.4, 0.5)])
        {
            hero.Yard.Run(pause);
            hero.Shots.Clear();
            click = hero.Now;
            hero.Fire(0.007);
            hero.Yard.Run(0.6);
            Assert.Equal(wait, Assert.Single(hero.Shots) - click, 0.025);
        }

        Vector3 Muzzle() => hero.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Forward;
    }

    [Theory]
    [InlineData("Launcher/AerostatLauncher")]
    [InlineData("Pistol/HeavyRevolver")]
    public void A_tap_while_a_gun_is_still_being_drawn_fires_once_it_is_ready(string gun)
    {
        using var hero = new Shooter();
        hero.Take(gun);
        // Equipping the gun he already has starts the drawing over, so the click 0.1 s later falls
        // into it.
        using (hero.Yard.World.Enter()) hero.Weapons.Equip((WeaponInfo)hero.Weapons.GetEquippedWeapon(ShotSlot.Shoot)!, ShotSlot.Shoot);
        hero.Yard.Run(0.1);
        hero.Fire();
        hero.Yard.Run(2.5);
        Assert.Single(hero.Shots);
    }

    /// <summary>Twelve clicks with a pistol, and five with a shotgun that fires once a second.</summary>
    [Theory, InlineData("Pistol/Pistol9mm", 12, 0.2, 7), InlineData("Shotgun/Shotgun12cal", 5, 0.6, 3)]
    public void Fast_clicks_fire_as_fast_as_a_held_trigger(string gun, int clicks, double pause, int shots)
    {
        using var hero = new Shooter();
        hero.Take(gun);
        hero.AimAt(new(0, 3, 70));
        for (int i = 0; i < clicks; i++)
        {
            hero.Fire(0.06);
            // Together with the 0.06 s of the click this makes pause the time from one click to
            // the next. Five shotgun clicks at 0.6 s take 3 s, which gives shots at about 0, 1 and
            // 2 s, and perhaps one more right at the end.
            hero.Yard.Run(pause - 0.06);
        }
        Assert.InRange(hero.Shots.Count, shots, shots + 1);
    }

    /// <summary>The shotgun fires once a second, so the last shot comes after the last click. The second half of a double click does not count.</summary>
    [Theory, InlineData(4, 0.6, 4), InlineData(4, 0.9, 4), InlineData(2, 0.12, 1)]
    public void A_slow_gun_fires_once_for_each_steady_click(int clicks, double pause, int shots)
    {
        using var hero = new Shooter();
        hero.Take("Shotgun/Shotgun12cal");
        hero.AimAt(new(0, 3, 70));
        for (int i = 0; i < clicks; i++)
        {
            hero.Fire(0.06);
            hero.Yard.Run(pause - 0.06);
        }
        // Shots that are still owed need time to come. Four clicks at 0.6 s are over after 2.4 s,
        // but at one shot a second the fourth is due at about 3 s.
        hero.Yard.Run(3);
        Assert.Equal(shots, hero.Shots.Count);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_held_trigger_fires_at_the_rate_of_the_table_at_any_frame_rate(int framesPerSecond)
    {
        using var hero = new Shooter(framesPerSecond);
        // Each entry names a weapon, the shots expected in two seconds of fire and the delay
        // before the first. The minigun turns its barrels for a second first, so its 22 shots fall
        // into the second that is left.
        foreach (var (weapon, shots, windUp) in ((string, int, double)[])[("SMG/Chick", 19, 0), ("SMG/EGRM", 31, 0), ("MachineGun/Minigun", 22, 1)])
        {
            hero.Take(weapon);
            hero.AimAt(new(0, 3, 70));
            hero.Shots.Clear();
            double click = hero.Now;
            hero.Fire(2);
            Assert.InRange(hero.Shots.Count, shots - 1, shots + 1);
            // The tolerance of 0.05 s has to cover a whole frame at the lower rate, which lasts
            // 0.033 s.
            Assert.Equal(windUp, hero.Shots[0] - click, 0.05);
        }
    }

    [Fact]
    public void A_hot_blaster_hits_harder_until_it_overheats_and_fires_again_at_the_border()
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Blaster");
        var dummy = hero.Put(0, 5);
        hero.AimAt(dummy.Centre);
        // Without critical hits the damage depends on nothing but the heat, so it can be compared
        // exactly.
        hero.Gun.GetResultingWeapon().CritChance = 0;
        var heat = ((WeaponTypeControl)hero.Gun).Heat;
        List<float> heatBefore = [];
        float last = 0;
        hero.Fire(7.2, () =>
        {
            // Runs while the trigger is held and notes for each new shot the heat from the call
            // before, because the shot itself already adds heat. This expects no more than one
            // shot between two calls.
            if (hero.Shots.Count > heatBefore.Count) heatBefore.Add(last);
            last = heat.Value;
        });
        // From a heat of 0.6 on a shot does 45 instead of 36. Both sequences must be equally long,
        // so no shot may miss.
        Assert.Equal(heatBefore.Select(before => before >= 0.6f ? 45f : 36), dummy.Hits.Select(hit => hit.Damage));
        // Finds the shot that follows the forced rest, by its gap of more than 0.25 s. Single
        // throws if he overheated twice or not at all.
        int afterPause = Enumerable.Range(1, hero.Shots.Count - 1).Single(i => hero.Shots[i] - hero.Shots[i - 1] > 0.25);
        Assert.Equal(1.8, hero.Shots[afterPause] - hero.Shots[afterPause - 1], 0.05);
        // He fires again as soon as the heat has sunk back to 0.6, the same border from which
        // shots hit harder.
        Assert.Equal(0.6, heatBefore[afterPause], 0.01);
    }

    [Fact]
    public void An_empty_gun_clicks_and_loads_itself_when_rounds_are_found()
    {
        using var hero = new Shooter();
        hero.Take("Rifle/Carbine", rounds: 0);
        hero.Fire(0.06);
        Assert.True(hero.Hears("Attack/Failed"));
        hero.Cheat("give Ammo/CarbineAmmo 5");
        hero.Yard.Run(2);
        // All five rounds went into the gun without a key pressed, and the click from before did
        // not turn into a shot.
        Assert.Equal(((5, 0), 0), (hero.Rounds, hero.Shots.Count));
    }

    [Fact]
    public void Neither_a_held_trigger_nor_taps_click_while_a_gun_reloads_and_an_empty_one_clicks_once()
    {
        using var hero = new Shooter();
        // Fourteen rounds are one full clip of twelve and two more, so there is one reload and
        // then an empty gun.
        hero.Take("Pistol/Pistol9mm", 14);
        // Holds the start times of the failure sounds. One sound is seen again in frame after
        // frame, but the set counts it once.
        var clicks = new HashSet<long>();
        hero.Yard.Press("MouseLeft");
        // Gives up after 300 steps of 0.02 s, or 6 s, so a gun that never reloads fails the test
        // instead of hanging it.
        for (int i = 0; i < 300 && !hero.Gun.GetAmmo().IsReloading(); i++) hero.Yard.Run(0.02, Listen);
        hero.Yard.Run(0.2, Listen);
        hero.Yard.Press("MouseLeft", false);
        for (int i = 0; i < 3; i++)
        {
            hero.Fire(0.06, Listen);
            hero.Yard.Run(0.1, Listen);
        }
        // Ensures that the taps really fell into the reload. They are over some 0.7 s after it
        // began, and it takes about 1.2 s.
        Assert.True(hero.Gun.GetAmmo().IsReloading());
        Assert.Empty(clicks);
        hero.Fire(3, Listen);
        Assert.Equal((0, 0), hero.Rounds);
        // This also proves that Listen recognises the sound, without which the empty set above
        // would mean nothing.
        Assert.Single(clicks);

        void Listen() => clicks.UnionWith(hero.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("attack/failed")).Select(voice => voice.Start));
    }

    [Fact]
    public void Whoever_lets_go_of_a_gun_without_rounds_draws_a_loaded_one_that_he_carries_or_else_one_that_he_owns()
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Pistol9mm", 100);
        hero.Take("Rifle/Carbine", 5);
        hero.Take("Pistol/P20", 1);
        // The one round of the P20 is soon gone, and letting go of the trigger brings up the
        // carbine. Its five rounds last less than the 3 s that follow, and then the pistol, taken
        // first, comes back.
        Assert.Equal("Weapon/Rifle/Carbine", AfterShots(1.5));
        Assert.Equal("Weapon/Pistol/Pistol9mm", AfterShots(3));
        hero.Fire();
        Assert.True(hero.Rounds.Loaded > 0);

        string AfterShots(double seconds)
        {
            hero.Fire(seconds);
            hero.Yard.Run(1);
            return hero.Gun.GetRangeWeaponConfig().GetName();
        }
    }

    [Theory, InlineData(2, "Weapon/Melee/PoliceBaton"), InlineData(12, "Weapon/Pistol/Pistol9mm")]
    public void Without_any_rounds_he_strikes_whoever_attacks_him_from_near(float distance, string inHand)
    {
        using var hero = new Shooter();
        hero.Cheat("give Weapon/Melee/PoliceBaton");
        hero.Take("Pistol/Pistol9mm", 0);
        // The gangster attacks meanwhile, and the hero must survive that.
        hero.Cheat("freeze health on");
        hero.Cheat($"spawn NPC/StreetGangster1 {distance}");
        hero.Yard.Run(1.2);
        hero.Fire(0.1);
        hero.Yard.Run(0.5);
        // At 2 m the trigger of the empty pistol brings out the baton. At 12 m nobody is in reach,
        // and the pistol stays in hand.
        Assert.Equal(inHand, hero.Gun.GetRangeWeaponConfig().GetName());
    }

    [Fact]
    public void A_trigger_that_is_let_go_while_input_is_ignored_does_not_stick()
    {
        using var hero = new Shooter();
        hero.Take("SMG/Chick");
        hero.Yard.Press("MouseLeft");
        hero.Yard.Run(1);
        hero.Weapons.SetIgnoreInput(ShotSlot.Shoot, true);
        // Counted before time moves on, so a single shot after this point fails the test.
        int fired = hero.Shots.Count;
        hero.Yard.Press("MouseLeft", false);
        hero.Yard.Run(0.2);
        // A full press and release while input is ignored must not be remembered either.
        hero.Fire(1);
        hero.Weapons.SetIgnoreInput(ShotSlot.Shoot, false);
        hero.Yard.Run(1);
        Assert.Equal(fired, hero.Shots.Count);
        // Without this, a gun that never fired would pass.
        Assert.NotEqual(0, fired);
    }

    [Fact]
    public void A_mounted_gun_has_endless_rounds_leaves_the_inventory_alone_and_gives_the_hand_back()
    {
        using var hero = new Shooter();
        using var _ = hero.Yard.World.Enter();
        hero.Take("Pistol/Pistol9mm", 20);
        var muzzle = hero.Yard.World.Scenes.Kept.AddObject("Muzzle").Transform;
        muzzle.Position = new(3, 1, 0);
        var twin = hero.Yard.Find<IDatabaseManager>().GetInfo<WeaponInfo>("Weapon/RobotCar/Pistol");
        // The same muzzle is handed over twice, so each shot sends two bullets along one line and
        // the dummy counts twice as many hits as there are shots.
        hero.Weapons.Mount(twin, ShotSlot.Shoot, [muzzle, muzzle], isAimed: false);
        var dummy = hero.Put(3, 6);
        hero.Fire(5);
        Assert.Equal(2 * hero.Shots.Count, dummy.Hits.Count);
        Assert.True(dummy.Hits.Count > 20);
        hero.Weapons.Unmount(ShotSlot.Shoot);
        // Twelve loaded and eight in reserve are the twenty rounds he took, so the mounted gun
        // used none of them.
        Assert.Equal(("Weapon/Pistol/Pistol9mm", (12, 8)), (hero.Gun.GetRangeWeaponConfig().GetName(), hero.Rounds));
    }

    [Fact]
    public void A_shot_bounces_chains_bursts_and_is_critical_as_its_numbers_say()
    {
        using var hero = new Shooter();
        hero.Take("Rifle/AAW1");
        var gun = (RangedResultingWeapon)hero.Gun.GetResultingWeapon();
        // The other two stand about 2.7 and 2.5 m from the first, well within the chain range of 6
        // m. The chain may jump five times, but nobody may be hit twice.
        Dummy[] group = [hero.Put(0, 12), hero.Put(2.5f, 13), hero.Put(-2, 13.5f)];
        (gun.ChainShotCount, gun.ChainShotRange, gun.CritChance, gun.CritRate) = (5, 6, 100, 3);
        Shoot(group[0].Centre);
        Assert.All(group, dummy => Assert.Equal(840, Assert.Single(dummy.Hits).Damage));

        (gun.ChainShotCount, gun.ExplosiveBulletChance, gun.ExplosiveBulletType) = (0, 100, ExplosionType.ExplosiveBullet);
        Shoot(group[0].Centre);
        Assert.Single(group[0].Hits, hit => hit.Type == DamageType.Explosion);

        // A wall to his right mirrors the shot onto somebody whom he does not aim at.
        (gun.ExplosiveBulletChance, gun.RicochetCount) = (0, 1);
        hero.Yard.Build(new(5.5f, 2, 4), new(1, 4, 8));
        // The muzzle moves with the aim, so he has to aim before its place is read.
        hero.AimAt(new(5, 1.4f, 4));
        var muzzle = hero.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Position;
        // The face of the wall is at x = 5 and the shot meets it at z = 4. What leaves the muzzle
        // at z returns to the same x at 4 + (4 - z) = 8 - z. With a muzzle at z = 1 the bystander
        // stands at z = 7.
        var bystander = hero.Put(muzzle.X, 8 - muzzle.Z);
        Shoot(new(5, 1.4f, 4));
        Assert.Single(bystander.Hits);

        void Shoot(Vector3 at)
        {
            hero.AimAt(at);
            hero.Fire();
            hero.Yard.Run(0.6);
        }
    }

    [Theory]
    [InlineData(0, 0.7f)]
    [InlineData(0.35f, 0.8f)]
    [InlineData(0, 6)]
    public void Whoever_has_come_close_is_shot_as_well(float x, float z)
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Pistol9mm");
        var dummy = hero.Put(x, z);
        for (int i = 0; i < 3; i++)
        {
            // Aims anew before each shot, since hits and recoil may have moved either of them.
            hero.AimAt(dummy.Centre);
            hero.Fire();
            hero.Yard.Run(0.6);
        }
        Assert.Equal(3, dummy.Hits.Count);
    }

    /// <summary>The gun is beyond him by then, and the crosshair beside him.</summary>
    [Fact]
    public void An_attacker_who_touches_him_is_hit_though_the_crosshair_is_beside_him()
    {
        using var hero = new Shooter();
        hero.Take("Pistol/Pistol9mm");
        hero.Cheat("freeze health on");
        hero.Cheat("spawn NPC/StreetGangster2 2");
        hero.AimAt(new(0, 1.3f, 20));
        hero.Fire();
        hero.Yard.Run(0.5);
        var (people, pursuers) = (hero.Yard.Find<INPCManager>(), new List<(int ID, Box Body)>());
        var (id, body) = ComeClose();
        // Aims 0.75 m beside the middle of the body, so a hit cannot come from the crosshair.
        hero.AimAt(body.Centre + new Vector3(0.75f, 0.3f, 0));
        // He has backed off meanwhile.
        ComeClose();
        float before = people.GetHealthShare(id);
        hero.Fire();
        Assert.True(people.GetHealthShare(id) < before);

        (int ID, Box Body) ComeClose()
        {
            people.FindPursuers(hero.Yard.Player.GetPlayerID(), pursuers);
            var attacker = Assert.Single(pursuers);
            // Puts the hero 0.7 m before the attacker. The invariant format keeps the decimal
            // point that the command expects, whatever the culture of the machine.
            hero.Cheat(FormattableString.Invariant($"hero to {attacker.Body.Centre.X} 0.1 {attacker.Body.Centre.Z - 0.7f}"));
            return attacker;
        }
    }

    /// <summary>Thin things are hidden so close before the camera, and stop no shot.</summary>
    [Theory]
    [InlineData(-0.75f, MissionLayers.Furniture, false)]
    [InlineData(-0.15f, MissionLayers.Furniture, true)]
    [InlineData(-0.15f, MissionLayers.Thin, false)]
    public void Cover_that_stops_his_shots_crosses_the_crosshair_out(float x, string layer, bool isBlocked)
    {
        using var hero = new Shooter();
        hero.Take("Rifle/G4");
        var dummy = hero.Put(0, 12);
        // The block is 1.2 m wide. Centred at x = -0.75 it ends at -0.15 and leaves the straight
        // line to the dummy free; centred at -0.15 it reaches to 0.45 and covers it.
        hero.Yard.Build(new(x, 1.2f, 0.95f), new(1.2f, 2.4f, 1.2f)).Layer = hero.Yard.World.Layers[layer];
        hero.AimAt(dummy.Centre);
        Assert.Equal(isBlocked, ((RangeWeaponTypeControl)hero.Gun).IsBlocked());
        hero.Fire(0.3);
        Assert.Equal(isBlocked, dummy.Hits.Count == 0);
    }

    /// <summary>The camera looks past both, from higher up and from the side.</summary>
    [Theory]
    [InlineData("a low wall", 0, 3, 1.55f, false)]
    [InlineData("a post", 0.1f, 0.2f, 4, true)]
    public void On_the_way_to_a_person_he_lifts_the_gun_over_what_is_low_and_what_is_high_crosses_the_crosshair_out(
        string thing, float x, float width, float height, bool isBlocked)
    {
        using var hero = new Shooter();
        hero.Take("Pistol/G71");
        // Half the height as the centre sets the thing on the ground. The wall reaches 1.55 m,
        // just above the aimed 1.5 m, and can be shot over; the post of 4 m cannot.
        hero.Yard.Build(new(x, height / 2, 7), new(width, height, 0.2f)).Layer = hero.Yard.World.Layers[MissionLayers.Furniture];
        var dummy = hero.Put(0, 16);
        hero.AimAt(dummy.Centre with { Y = 1.5f });
        hero.Yard.Run(0.4);
        Assert.True(isBlocked == ((RangeWeaponTypeControl)hero.Gun).IsBlocked(), thing);
        hero.Fire();
        Assert.True(isBlocked == (dummy.Hits.Count == 0), thing);
    }

    /// <summary>He ducks behind the car until he aims or fires.</summary>
    [Theory]
    [InlineData("Pistol/Pistol9mm", 0)]
    [InlineData("Rifle/AssaultRifle", 0.1)]
    [InlineData("SMG/Chick", 0.7)]
    public void From_behind_a_car_the_first_shot_already_passes_over_its_roof(string gun, double aimSeconds)
    {
        using var hero = new Shooter();
        hero.Cheat("freeze health on");
        hero.Take(gun);
        hero.Cheat("spawn NPC/StreetGangster2 18");
        hero.Cheat("spawn Vehicle/Car/Taxi 3.5");
        hero.Yard.Run(1);
        hero.Yard.Hold("W", 0.3);
        hero.Yard.Run(4);
        // The rest is worth nothing unless he has really taken cover behind the car.
        Assert.True(hero.Yard.Find<IDefaultPlayerActor>().IsDucking);
        double before = Health();
        hero.Yard.Act("aim enemy");
        if (aimSeconds > 0) hero.Yard.Press("MouseRight");
        hero.Yard.Run(aimSeconds);
        // Aims again because time has passed since the first order and the enemy may have moved.
        hero.Yard.Act("aim enemy");
        hero.Yard.Press("MouseLeft");
        // Stops at the first shot, or after 2 s without one, so that later shots cannot blur what
        // the first one did.
        for (int i = 0; i < 100 && hero.Shots.Count == 0; i++) hero.Yard.Run(0.02);
        Assert.Single(hero.Shots);
        Assert.Equal(before, Health());

        // Reads the health in the report on what was spawned, which was the taxi last. It stays
        // the same if the shot passes over the roof.
        double Health() => (double)hero.Yard.World.Report.Take()["spawned"]!["health"]!;
    }

    [Fact]
    public void Eye_beams_come_with_a_mask_and_cost_stamina()
    {
        using var hero = new Shooter();
        hero.Take("Gadget/CyclopsLaser");
        var dummy = hero.Put(0, 8);
        hero.AimAt(dummy.Centre);
        hero.Fire(0.8);
        Assert.Equal(6, dummy.Hits.Count);
        Assert.InRange(hero.Yard.Player.GetPlayerStamina(), 76, 82);
        hero.Fire(6);
        // Six hits in 0.8 s would make some 45 in another 6 s. The far lower bound shows that
        // spent stamina holds him back.
        Assert.InRange(hero.Shots.Count, 12, 18);

        var slots = hero.Yard.Find<ISlotsManager>();
        Assert.True(slots.IsItemEquipped("Clothes/Head/Face/Cyclops"));
        hero.Yard.Do("doff Weapon/Gadget/CyclopsLaser");
        // The mask came along with the weapon and has to go with it too.
        Assert.False(slots.IsItemEquipped("Clothes/Head/Face/Cyclops"));
    }

    [Fact]
    public void The_gravigun_holds_a_thing_before_the_camera_and_throws_it()
    {
        using var hero = new Shooter();
        hero.Take("Unique/Gravigun");
        var dummy = hero.Put(0, 16);
        hero.AimAt(dummy.Centre);
        hero.Yard.Press("MouseLeft");
        hero.Yard.Look(0, 15, 0.4);
        hero.Yard.Run(2);
        var eye = hero.Yard.Eye.Transform;
        Assert.InRange(Vector3.Distance(dummy.Centre, eye.Position + eye.Forward * 10), 0, 0.6f);
        Assert.Equal(StatusEffectType.Telekinetic, dummy.State);
        Assert.InRange(60 - hero.Rounds.Loaded, 19, 20);
        hero.Yard.Press("MouseLeft", false);
        hero.Yard.Run(0.02);
        // Measured one short step after letting go, before the flight can change much: 50 m/s
        // along the view.
        Assert.Equal(50, Vector3.Dot(dummy.Body.Velocity, eye.Forward), 0.5f);
    }

    [Fact]
    public void Every_gun_points_where_he_looks_with_his_left_hand_on_it()
    {
        using var hero = new Shooter(30);
        using var _ = hero.Yard.World.Enter();
        hero.Weapons.SetAllInfinityAmmo(true);
        // Faults are gathered instead of asserted one by one, so a single run names all guns that
        // are held badly.
        List<string> faults = [];
        var guns = hero.Yard.Find<IDatabaseManager>().GetAllInfoByType<RangeWeaponInfo>();
        foreach (var gun in guns.Where(gun => gun is { Model: not "", ShopCategory: not ShopCategory.VehicleWeapon } and not GrenadeWeaponInfo))
        {
            hero.Weapons.Equip(gun, ShotSlot.Shoot);
            hero.Yard.Run(0.9);
            Check("carried", isAimed: false);
            hero.Yard.Press("MouseRight");
            // At a distance of 60 m these heights make him look up by about 35 degrees, down by
            // about 30, and straight ahead.
            foreach (float height in (float[])[42, -35, 1.5f])
            {
                hero.Yard.Act(FormattableString.Invariant($"aim 0 {height} 60"));
                hero.Yard.Run(0.4);
                Check($"aimed at {height} m", isAimed: true);
            }
            hero.Yard.Press("MouseRight", false);

            void Check(string pose, bool isAimed)
            {
                var model = hero.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Object.FindUpwards<WeaponModelHelper>()!;
                float gap = Vector3.Distance(model.IKLeftHandTarget!.Position, hero.Yard.Body.GetBone("Grip.L").Transform.Position);
                // Guns with a Carry hold must keep the left hand within 3 cm in all poses. For the
                // others the hand counts while aiming, and may be 10 cm off.
                if (model.Hold.Carry != null ? gap > 0.03f : isAimed && gap > 0.1f) faults.Add($"{gun} {pose}: the left hand is {gap:0.00} m off");
                float miss = Engine.Maths.Vectors.Angle(model.WeaponMuzzle.Forward, hero.Yard.Eye.Transform.Forward);
                // Gun and camera meet on the near ground, about ten degrees apart.
                if (isAimed && miss > 12) faults.Add($"{gun} {pose}: it points {miss:0} degrees aside");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Another_gun_comes_up_from_below_and_does_not_just_appear_in_his_hands()
    {
        using var hero = new Shooter();
        hero.Take("Rifle/AssaultRifle");
        hero.Yard.Press("MouseRight");
        hero.Yard.Run(1);
        hero.Cheat("give Weapon/Shotgun/M34");
        hero.Yard.Run(0.06);
        // The height of a forward direction is the sine of its pitch: -0.4 means that the muzzle
        // still points down by some 24 degrees.
        Assert.InRange(MuzzleHeight(), -1, -0.4f);
        hero.Yard.Run(0.4);
        Assert.InRange(MuzzleHeight(), -0.2f, 0.5f);

        float MuzzleHeight() => hero.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Forward.Y;
    }

    [Fact]
    public void Close_to_a_wall_the_gun_stays_up_and_comes_nearer_to_him()
    {
        using var hero = new Shooter();
        hero.Take("Rifle/AssaultRifle");
        hero.Yard.Press("MouseRight");
        hero.Yard.Run(1.5);
        var muzzle = hero.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!;
        float reach = Vector3.Distance(muzzle.Position.Flat(), hero.Yard.Place.Flat());
        // The wall is 1 m thick and centred 0.9 m ahead, so its face is just 0.4 m before him,
        // nearer than the gun reaches.
        hero.Yard.Build(hero.Yard.Place + new Vector3(0, 2, 0.9f), new(6, 4, 1));
        hero.Yard.Run(1);
        Assert.InRange(Vector3.Distance(muzzle.Position.Flat(), hero.Yard.Place.Flat()), 0.2f, reach - 0.2f);
        Assert.InRange(muzzle.Forward.Y, -0.25f, 0.25f);
    }

    [Fact]
    public void Steady_fire_allocates_next_to_nothing()
    {
        using var hero = new Shooter();
        hero.Take("MachineGun/MachineGun");
        hero.AimAt(new(0, 3, 70));
        // Room for a hundred shots keeps the list itself from growing, and thus allocating, during
        // the measurement.
        hero.Shots.Capacity = 100;
        long atRest = BytesAFrame();
        hero.Yard.Press("MouseLeft");
        // Has no lower bound, since firing may happen to allocate less than resting did.
        Assert.InRange(BytesAFrame() - atRest, long.MinValue, 400);

        // The calmest of several seconds, since a save or a first use may fall into any one.
        long BytesAFrame() => Enumerable.Range(0, 7).Min(_ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            hero.Yard.Run(1);
            // One second has fifty frames here. The counter covers this thread alone.
            return (GC.GetAllocatedBytesForCurrentThread() - before) / 50;
        });
    }
}
