/*
 * Plays out fights in a simulated scene and checks who strikes, shoots, hides, ducks or gets hurt,
 * and when. Apart from the check of FoeSight, a test makes its own Ring, prepares it with cheats,
 * walls and spawned people, and then moves time on with Run, Until or single frames. State is
 * sampled in the callback of Run or Until, gathered in captured locals and compared with a band or
 * a value once the time is over. Sums that add 1/60 s a step, or multiply a step's change by 60,
 * hold only for a Ring of sixty steps a second. Several tests end in an Until with no assertion
 * after it, so they rely on its time limit to fail them.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Development;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Tests.Mission.Hud;

namespace Halyard.Game.Tests.Mission.People;

/// <summary>
/// xUnit makes a new instance for each case, so nothing carries over from one row to the next. The
/// output takes the measured figures, which show how near to the edge of its band a result lies.
/// </summary>
public sealed class FightTests(ITestOutputHelper output)
{
    /// <summary>
    /// Both frame rates have to meet the same bands, so the pace of fire, the reload and the damage
    /// may depend on seconds but not on the number of steps.
    /// </summary>
    [Theory, InlineData(30), InlineData(144)]
    public void A_gull_comes_round_a_block_and_shoots_as_his_pistol_allows(int framesPerSecond)
    {
        using var ring = new Ring(framesPerSecond);
        // The arguments are centre and size. This block reaches from z 11 to 17 and 5 m to either
        // side, and so stands right between the hero and the gull at z 20, who has to walk round
        // it before he can shoot.
        ring.Build(new(0, 2, 14), new(10, 4, 6));
        var gull = ring.Spawn(Ring.Gull, 0, 20);
        var (shots, wounds, full) = (new List<double>(), new List<float>(), ring.Yard.Player.GetPlayerHP());
        var pistol = gull.Controller.Arms.Weapons[1];
        int rounds = pistol.CartridgeAmmo;
        // Twelve recorded shots end the wait. The first ten empty one magazine and the eleventh
        // comes after the reload, which is why index 9 and index 10 are compared below.
        ring.Until(() => shots.Count > 11, 25, () =>
        {
            int left = pistol.CartridgeAmmo;
            // A changed count means a shot unless the magazine has just been filled: 10 to 9 is
            // recorded, 0 to 10 is not. The old count is updated after the comparison, so a shot
            // is recorded in one step only.
            if (left != rounds && left < 10)
            {
                shots.Add(ring.Now);
                Assert.InRange(ring.DistanceOf(gull), 7, 18.1f);
                // The line is tested a metre above the ground at both ends and at the moment of
                // the shot, so a gull who fires into the block fails at once and not merely in the
                // average.
                Assert.False(ring.Yard.World.Physics.IsBlocked(gull.GetInstancePosition() + Vector3.UnitY, ring.Yard.Place + Vector3.UnitY,
                    MissionLayers.Cover(ring.Yard.World.Layers)));
            }

            rounds = left;
            // Health is read before he is healed to full below, so a recorded wound is the loss of
            // a single step. Healing first would leave nothing to record, and not healing would
            // make the wounds add up.
            if (ring.Yard.Player.GetPlayerHP() < full - 0.1f) wounds.Add(full - ring.Yard.Player.GetPlayerHP());
            ring.Do(() => ring.Yard.Player.HealPlayer(full));
        });

        output.WriteLine($"shots at {string.Join(' ', shots.Select(time => $"{time:0.00}"))}; {wounds.Count} hits");
        // Ten shots have nine pauses between them. At 1.5 shots a second they span 6 s, and the
        // tolerance admits about 5.8 to 6.25 s.
        Assert.Equal(1.5, 9 / (shots[9] - shots[0]), 0.06);
        // He reloads behind something, or on his way to another place.
        Assert.InRange(shots[10] - shots[9], 2.1, 3.6);
        // The wait ends at the twelfth shot, so this asks that at least half of them hit.
        Assert.InRange(wounds.Count, 6, 12);
        Assert.All(wounds, wound => Assert.Equal(5, wound, 0.25));
    }

    /// <summary>
    /// The last number is how many of thirty shots go clearly beside him. Ten gunmen who keep
    /// firing raise it from 3 to 15, while ten who aimed once long ago, a gunman behind him or a
    /// run leave it at 3.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false, false, 3)]
    [InlineData(10, 0, false, false, 15)]
    [InlineData(1, 10, false, false, 3)]
    [InlineData(1, 0, false, true, 3)]
    [InlineData(1, 0, true, false, 3)]
    public void A_gunman_begins_beside_him_and_again_once_he_has_moved_unseen_and_takes_longer_in_a_crowd_that_fires(
        int gunmen, int silent, bool runs, bool isBehind, int beside)
    {
        using var ring = new Ring(width: 300);
        var marksmanship = ring.Yard.Find<Marksmanship>();
        ring.Do(() =>
        {
            // These marksmen have ids from 100 on, apart from the 1 to 10 used below, and ask for
            // an aim just once. After the 8.5 s that follow they must no longer count as part of a
            // firing crowd.
            for (int id = 0; id < silent; id++) marksmanship.Aim(100 + id, ring.Yard.Place + new Vector3(0, 1, 20), ring.Yard.Place + Vector3.UnitY);
        });
        ring.Run(8.5);
        // Passing false releases a key that was not down, so the rows in which he stands still
        // need no branch of their own.
        ring.Yard.Press("D", runs);
        ring.Run(1);
        var misses = new List<float>();
        for (int shot = 0; shot < 30; shot++)
        {
            // The chest is taken anew for each shot, because a runner is somewhere else by then
            // and an old place would count his own way as a miss.
            var chest = ring.Yard.Place + Vector3.UnitY;
            var goal = Vector3.Zero;
            ring.Do(() =>
            {
                // The ids run downwards so that the goal left over is that of id 1 in all rows.
                // The others ask before him and serve merely as the crowd.
                for (int id = gunmen; id > 0; id--) goal = marksmanship.Aim(id, chest + new Vector3(0, 0, isBehind ? -20 : 20), chest);
            });
            // The gunman stands ahead or behind along z, so the difference in x is how far the
            // shot goes past him sideways.
            misses.Add(MathF.Abs(goal.X - chest.X));
            ring.Run(0.2);
        }

        output.WriteLine(string.Join(' ', misses.Select(miss => $"{miss:0.0}")));
        // The band from 0.8 to 1.3 m picks out the shots that go wide on purpose. The check after
        // it drops the first seven shots and those wide ones, and looks at the small error that is
        // left; it needs at least one such shot, since the average of nothing throws.
        Assert.Equal(beside, misses.Count(miss => miss is >= 0.8f and <= 1.3f));
        // Later shots trail behind a runner.
        Assert.Equal(runs, misses[7..].Where(miss => miss < 0.8f).Average() > 0.1f);
    }

    /// <summary>
    /// Sixty shots are asked for and the last fifty judged, so 24 to 46 means about half to nine
    /// tenths of them. The last row neither moves nor fires, and there not one may miss even from
    /// behind.
    /// </summary>
    [Theory]
    [InlineData(false, "D", 0, 24)]
    [InlineData(true, "D", 24, 46)]
    [InlineData(true, "MouseLeft", 24, 46)]
    [InlineData(true, "", 0, 0)]
    public void Most_shots_from_outside_the_picture_miss_whoever_moves_or_fires_at_others(bool isBehind, string key, int least, int most)
    {
        using var ring = new Ring(width: 300);
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        // The trigger may be held for the whole six seconds, and a reload in between would be a
        // pause in which he fires at nobody.
        ring.Cheat("freeze ammo on");
        var marksmanship = ring.Yard.Find<Marksmanship>();
        ring.Run(4);
        // An empty key stands for a hero who does nothing at all.
        if (key != "") ring.Yard.Press(key);
        int beside = 0;
        for (int shot = 0; shot < 60; shot++)
        {
            ring.Run(0.1);
            var (chest, goal) = (ring.Yard.Place + Vector3.UnitY, Vector3.Zero);
            // The same id in all calls makes this one gunman with one history, so his first volley
            // happens once and is over before shot 10.
            ring.Do(() => goal = marksmanship.Aim(7, chest + new Vector3(0, 0, isBehind ? -8 : 8), chest));
            // His first volley goes beside anybody.
            if (shot >= 10 && MathF.Abs(goal.X - chest.X) > 0.75f) beside++;
        }

        output.WriteLine($"{beside} of 50");
        Assert.InRange(beside, least, most);
    }

    /// <summary>A helicopter fires over it.</summary>
    [Theory, InlineData(true, 0, 30, 54), InlineData(false, 0, 0, 0), InlineData(true, 25, 0, 0)]
    public void Most_shots_at_somebody_who_stands_behind_a_cover_meet_that(bool isCovered, float height, int least, int most)
    {
        using var ring = new Ring();
        var marksmanship = ring.Yard.Find<Marksmanship>();
        // The wall is a metre high and stands either between him and the gunman at z 20 or at his
        // back, where it must not matter.
        ring.Build(new(0, 0.5f, isCovered ? 1.2f : -1.2f), new(4, 1, 0.6f));
        int stopped = 0;
        for (int shot = 0; shot < 60; shot++)
        {
            ring.Run(0.1);
            var (chest, goal) = (ring.Yard.Place + Vector3.UnitY, Vector3.Zero);
            // With a height of 25 the line to the chest starts at 26 m and falls to 1 m over 20 m.
            // Above the wall, 1.2 m before him, it is still 2.5 m up and clears the top by far;
            // with a height of 0 it runs level with the top.
            ring.Do(() => goal = marksmanship.Aim(7, chest + new Vector3(0, height, 20), chest));
            // A goal more than 0.3 m below the chest is under 0.7 m from the ground, and so in the
            // wall rather than above it.
            if (goal.Y < chest.Y - 0.3f) stopped++;
        }

        Assert.InRange(stopped, least, most);
    }

    /// <summary>They fire from his side, where no cover stands between.</summary>
    [Theory]
    [InlineData(15, false, 34, 40)]
    [InlineData(30, false, 5, 28)]
    [InlineData(15, true, 2, 24)]
    [InlineData(8, true, 34, 40)]
    public void Of_several_only_those_who_are_near_hit_often_and_nearer_still_if_he_ducks(int distance, bool ducks, int least, int most)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        if (ducks)
        {
            // The wall stands towards z and so does the gangster who makes him duck, but the shots
            // that are measured come along x. What changes the result is therefore his ducking and
            // not the stone.
            ring.Build(new(0, 0.5f, 0.9f), new(4, 1, 0.6f));
            ring.Spawn("NPC/StreetGangster2", 0, 16);
        }
        var marksmanship = ring.Yard.Find<Marksmanship>();
        int aimed = 0;
        for (int shot = 0; shot < 100; shot++)
        {
            ring.Run(0.1);
            var (chest, goal) = (ring.Yard.Place + Vector3.UnitY, Vector3.Zero);
            ring.Do(() =>
            {
                // Counting down leaves the goal of id 1, with two more gunmen asking in the same
                // step.
                for (int id = 3; id > 0; id--) goal = marksmanship.Aim(id, chest + new Vector3(distance, 0, 0), chest);
            });
            // The first sixty shots, six seconds, let the gunmen find their aim and are left out,
            // so the bands are parts of forty. Half a metre from the chest counts as a hit.
            if (shot >= 60 && Vector3.Distance(goal, chest) < 0.5f) aimed++;
        }

        output.WriteLine($"{aimed} of 40");
        Assert.InRange(aimed, least, most);
    }

    /// <summary>
    /// Of the first six shots, two go beside him at three stars and one at five.
    /// </summary>
    [Theory, InlineData(3, 2), InlineData(5, 1)]
    public void The_police_of_five_stars_find_their_aim_sooner(int stars, int beside)
    {
        using var ring = new Ring();
        var marksmanship = ring.Yard.Find<Marksmanship>();
        // The officer is really there and passes his own id below, unlike the invented ids of the
        // other aiming tests, since the result here depends on who fires.
        var officer = ring.Spawn("NPC/PoliceSwat1", 0, 20, NPCBehaviourType.QuestActor1);
        for (int star = 0; star < stars; star++) ring.Cheat("stars");
        ring.Run(1);
        int misses = 0;
        for (int shot = 0; shot < 6; shot++)
        {
            var (chest, goal) = (ring.Yard.Place + Vector3.UnitY, Vector3.Zero);
            ring.Do(() => goal = marksmanship.Aim(officer.Id, chest + new Vector3(0, 0, 20), chest));
            // The pause comes after the check, so the first of the six shots falls right at the
            // start, when he has not yet found his aim.
            if (MathF.Abs(goal.X - chest.X) > 0.7f) misses++;
            ring.Run(0.2);
        }

        Assert.Equal(beside, misses);
    }

    [Fact]
    public void A_constable_who_keeps_out_of_a_fight_leaves_the_heros_line_of_fire_free()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var gull = ring.Spawn(Ring.Gull, 0, 20);
        var constable = ring.Spawn(Ring.Constable, 0, 6, NPCBehaviourType.TakeCover);
        ring.Run(3);
        // The constable starts at x 0 and z 6, exactly on the line from the hero to the gull. More
        // than 1.1 m of distance from that line can come about only by his stepping aside.
        Assert.InRange(VelmorUtils.DistancePointLine(Ring.PlaceOf(constable), ring.Hero, Ring.PlaceOf(gull)), 1.1f, 30);
    }

    [Fact]
    public void A_lone_gunman_who_pauses_remembers_where_somebody_only_stands()
    {
        using var ring = new Ring();
        var marksmanship = ring.Yard.Find<Marksmanship>();
        var chest = ring.Yard.Place + Vector3.UnitY;
        // The first shot of an unknown gunman goes beside the chest. After twelve seconds without
        // a call the same id has to hit it exactly, so the pause must not bring the first miss
        // back.
        Assert.NotEqual(chest, Fire());
        ring.Run(12);
        Assert.Equal(chest, Fire());

        // Fire may reuse one chest for both calls because the hero does not move in between, which
        // is also what makes the exact comparison of vectors possible.
        Vector3 Fire()
        {
            var goal = Vector3.Zero;
            ring.Do(() => goal = marksmanship.Aim(1, chest + new Vector3(0, 0, 20), chest));
            return goal;
        }
    }

    [Fact]
    public void While_the_hero_aims_his_enemies_have_a_light_that_shows_by_day_and_nobody_else_has()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        // Both stand about equally far away, so the difference in light comes from enmity and not
        // from distance.
        var (gull, passerBy) = (ring.Spawn(Ring.Gull, 0, 20), ring.Spawn(Ring.PasserBy, 5, 20, NPCBehaviourType.QuestActor1));
        ring.Run(2);
        ring.Yard.Press("MouseRight");
        ring.Run(1.5);
        // At least four times the daylight strength while he aims and at most three times it after
        // he stops: the two bands do not touch, so a light that stayed as it was fails one of
        // them.
        Assert.InRange(gull.EdgeLight.Strength, 4 * LookNames.EdgeByDay, 10);
        Assert.Equal(0, passerBy.EdgeLight.Strength);
        ring.Yard.Press("MouseRight", false);
        ring.Run(3);
        Assert.InRange(gull.EdgeLight.Strength, 0, 3 * LookNames.EdgeByDay);
    }

    [Fact]
    public void Whoever_aims_sees_a_man_25_m_off_twice_as_tall_at_once_and_is_thin_only_for_a_moment_when_he_hides_an_enemy()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Run(2);
        var camera = ring.Yard.Find<ICameraManager>();
        // The height is measured before the button goes down. Only the ratio is judged, so the
        // picture's own scale does not matter.
        float before = Height();
        ring.Yard.Press("MouseRight");
        ring.Until(() => camera.IsOverGun, 1);
        ring.Run(0.2);
        Assert.InRange(Height() / before, 1.75f, 2.2f);
        // Nobody stands behind him yet, so aiming alone must not thin him out in any step of this
        // second.
        ring.Run(1, () => Assert.Equal(1, ring.OpacityOfHero));
        // The place is 14 m beyond the hero on the level line from the camera through him, so that
        // he can come to stand before the enemy in the picture.
        var place = ring.Hero + (ring.Yard.Place - camera.GetGameCameraPosition()).Flat().Unit() * 14;
        ring.Spawn(Ring.Gull, place.X, place.Z);
        ring.Run(0.5, () => Assert.Equal(1, ring.OpacityOfHero));
        // From further below he hides the enemy.
        ring.Yard.Look(0, 10, 0.1);
        // This waits for a value in the middle and not merely below 1, so that the count starts
        // while he is clearly thin.
        ring.Until(() => ring.OpacityOfHero is > 0.3f and < 0.6f, 1.5);
        int thin = 0;
        ring.Run(2.5, () => thin += ring.OpacityOfHero < 1 ? 1 : 0);
        // The counter holds steps, and dividing by 60 gives seconds. The enemy is there for the
        // whole 2.5 s, yet the hero must be solid again after 1.2 s at most.
        Assert.InRange(thin / 60.0, 0.3, 1.2);

        // The difference between the top and the feet of an imagined figure of 1.8 m, as a share
        // of the picture's height, so nobody has to stand there.
        float Height() => camera.WorldToViewportPoint(Ring.At(0, 1.8f, 25)).Y - camera.WorldToViewportPoint(Ring.At(0, 0, 25)).Y;
    }

    [Fact]
    public void Who_is_thin_before_an_enemy_is_solid_in_the_menu_and_thin_again_after_it()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Run(2);
        ring.Yard.Press("MouseRight");
        ring.Run(1);
        // As in the test before, the gull is put in line with the camera and the hero, so that the
        // look from further below hides him.
        var place = ring.Hero + (ring.Yard.Place - ring.Yard.Find<ICameraManager>().GetGameCameraPosition()).Flat().Unit() * 14;
        ring.Spawn(Ring.Gull, place.X, place.Z);
        ring.Yard.Look(0, 10, 0.1);
        // The menu has to open while he is thin; were he solid by then, the check inside the menu
        // would prove nothing.
        ring.Until(() => ring.OpacityOfHero < 0.6f, 2);
        NoticeTests.Tap(ring.Yard, "Escape");
        Assert.False(ring.Yard.Find<ICanvasManager>().IsSceneView);
        Assert.Equal(1, ring.OpacityOfHero);
        NoticeTests.Tap(ring.Yard, "Escape");
        Assert.True(ring.Yard.Find<ICanvasManager>().IsSceneView);
        // He is thin again in the very step in which the menu closes. A value between the ends
        // shows that the earlier state came back and did not start over from 1.
        Assert.InRange(ring.OpacityOfHero, 0.1f, 0.9f);
    }

    [Theory]
    [InlineData("Rifle/AssaultRifle")]
    [InlineData("Pistol/Pistol9mm")]
    public void From_behind_a_car_he_lifts_his_gun_over_its_roof_and_hits_somebody_past_it(string gun)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/" + gun);
        // The taxi stands 3 m ahead and the man at 14 m, so a gun held at the usual height would
        // have the car in its line.
        ring.Cheat("spawn Vehicle/Car/Taxi 3");
        var man = ring.Spawn(Ring.Gull, 0, 14, NPCBehaviourType.QuestActor1);
        ring.Run(2);
        ring.Yard.Press("MouseRight");
        ring.Run(1);
        float health = man.Status.CurrentHP;
        var chest = man.GetInstancePosition() + Vector3.UnitY * 1.3f;
        ring.Yard.Press("MouseLeft");
        // The aim is given again in each step while the trigger is held, which makes up for recoil
        // and sway. The command is a text with numbers parted by spaces, so they are written in
        // the invariant culture, where a decimal comma cannot turn up.
        ring.Until(() => man.Status.CurrentHP < health, 3, () => ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}")));
        var muzzle = ring.Yard.Player.GetCurrentPlayerPresenter().GetMuzzleTransform()!.Position;
        // The mask holds the vehicle layer alone, so the man's own body at the end of the line
        // does not count as an obstacle.
        Assert.False(ring.Yard.World.Physics.IsBlocked(muzzle, chest, ring.Yard.World.Layers.Mask(MissionLayers.Vehicle)));
    }

    /// <summary>With a rifle the third makes him stagger.</summary>
    [Theory]
    [InlineData("Rifle/AssaultRifle", "StreetGangster2", 5, 6)]
    [InlineData("Pistol/P20", "StreetGangster2", 4, 5)]
    [InlineData("SMG/TRP", "StreetGangster2", 7, 9)]
    [InlineData("Rifle/AssaultRifle", "Police1Strong", 6, 8)]
    [InlineData("Rifle/AssaultRifle", "PoliceSwat1", 11, 16)]
    public void So_many_hits_in_a_row_fell_somebody_of_the_heros_level(string gun, string who, int least, int most)
    {
        using var ring = new Ring();
        // His level is set before anybody is spawned, so whoever appears afterwards meets a hero
        // of level 10.
        ring.Cheat("level 10");
        ring.Cheat("give Weapon/" + gun);
        var man = ring.Spawn("NPC/" + who, 0, 7, NPCBehaviourType.QuestActor1);
        ring.Run(2);
        ring.Yard.Press("MouseRight");
        ring.Run(0.5);
        var (hits, health) = (new List<float>(), man.Status.CurrentHP);
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.IsDead, 4, () =>
        {
            var chest = man.GetInstancePosition() + Vector3.UnitY * 1.1f;
            ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}"));
            // A hit is a drop of health since the step before, and so two bullets that arrive in
            // one step count as one.
            if (man.Status.CurrentHP < health) hits.Add(health - man.Status.CurrentHP);
            health = man.Status.CurrentHP;
        });
        output.WriteLine(string.Join(' ', hits));
        Assert.InRange(hits.Count, least, most);
    }

    [Fact]
    public void It_is_self_defence_to_strike_any_of_those_who_come_at_him_together()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var attacker = ring.Spawn(Ring.Gull, 0, 12);
        // The mate starts less than 4 m from the attacker and the stranger more than 45 m away,
        // and neither attacks of his own accord. Nearness to the attacker is thus the one thing
        // that tells them apart.
        NPCContainer mate = ring.Spawn(Ring.Gull, 3, 14, NPCBehaviourType.QuestActor1), stranger = ring.Spawn(Ring.Gull, -45, 0, NPCBehaviourType.QuestActor1);
        // The blows must come after the attacker has turned on the hero, for before that there is
        // no fight to which the mate could belong.
        ring.Until(() => attacker.IsAfter(ring.HeroId), 5);
        ring.Do(() =>
        {
            foreach (var man in new[] { mate, stranger }) man.Hit(new() { OwnerId = man.Id, OtherId = ring.HeroId, Damage = 5, DamageType = DamageType.Bullet });
        });
        ring.Run(0.1);
        // Both took the same hit from the hero. The mate counts as part of the fight, the stranger
        // as somebody who was attacked.
        Assert.Equal((true, false), (mate.Status.WasInFight, stranger.Status.WasInFight));
    }

    [Fact]
    public void Close_up_he_takes_the_bat()
    {
        using var ring = new Ring();
        var gull = ring.Spawn(Ring.Gull, 0, 10);
        // He has to have his gun up first, so that taking the bat is a change of weapon and not
        // simply his first choice.
        ring.Until(() => gull.Controller.IsAiming, 3);
        // The hero is put 3.5 m before the gull, wherever the gull has got to by now.
        ring.PutHero(0, Ring.PlaceOf(gull).Z - 3.5f);
        ring.Until(() => Ring.StateOf(gull) == "Strike", 3);
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < health, 3);
        Assert.Equal("NPCWeapon/BaseballBat", gull.Controller.Arms.CurrentWeapon!.GetName());
        // The loss of the first step in which health falls is one blow of the bat, 14 give or take
        // a half.
        Assert.Equal(14, health - ring.Yard.Player.GetPlayerHP(), 0.5);
    }

    [Fact]
    public void From_a_hero_with_a_gun_he_gets_away_and_shoots_meanwhile()
    {
        using var ring = new Ring();
        // The gun in the hero's hands is what sets this apart from the test before, in which the
        // gull changes to his bat at about the same distance.
        ring.Cheat("give Weapon/Pistol/Pistol9mm");
        var gull = ring.Spawn(Ring.Gull, 0, 10);
        ring.Until(() => gull.Controller.IsAiming, 3);
        ring.PutHero(0, Ring.PlaceOf(gull).Z - 4);
        int rounds = gull.Controller.Arms.Weapons[1].CartridgeAmmo;
        ring.Until(() => ring.DistanceOf(gull) > 8, 6);
        Assert.True(gull.Controller.Arms.HoldsGun);
        // The pistol's count is taken at the moment the hero is put close, so a different count
        // shows that he fired on his way out to 8 m.
        Assert.NotEqual(rounds, gull.Controller.Arms.Weapons[1].CartridgeAmmo);
    }

    [Fact]
    public void Of_three_with_bats_one_strikes_at_a_time_or_rarely_one_from_either_side_the_others_hold_theirs_before_them_and_each_comes_round()
    {
        using var ring = new Ring();
        ring.Cheat("level 5");
        ring.Cheat("freeze health on");
        var gulls = new[] { -0.5f, 0, 0.5f }.Select(x => ring.Spawn("NPC/Story/Gull", x, 6)).ToArray();
        // The first list notes whose turn it is, the second how many bats are not held in guard in
        // a step, and the third the height of the bats that are.
        var (strikers, raised, waiting) = (new List<int>(), new List<int>(), new List<float>());
        int pairs = 0;
        // Four seconds let them arrive and sort themselves out; the rules below are meant for the
        // fight and not for the approach.
        ring.Run(4);
        ring.Run(14, () =>
        {
            var striking = gulls.Where(gull => gull.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal)).ToArray();
            Assert.InRange(striking.Length, 0, 2);
            // The pattern matches exactly two strikers. Seen from the hero they must then be at
            // least 80 degrees apart, which means one from either side and not two next to each
            // other.
            if (striking is [var left, var right])
            {
                pairs++;
                Assert.InRange(Vectors.Angle((Ring.PlaceOf(left) - ring.Hero).Flat(), (Ring.PlaceOf(right) - ring.Hero).Flat()), 80, 180);
            }

            var guarding = gulls.Where(gull => gull.Presenter.GetAnimator().GetFlag(HumanoidAnimationsContainer.WaitsHash)).ToArray();
            // Whoever lacks the waiting flag counts as having his bat up, whether he strikes or is
            // on his way to.
            raised.Add(gulls.Length - guarding.Length);
            waiting.AddRange(guarding.Select(HeightOfBat));
            // A striker is noted when he strikes alone and is not the last one noted, so a blow of
            // many steps counts once. Strikes by 1, 1, 3 and 1 give the list 1 3 1.
            if (striking is [var one] && (strikers.Count == 0 || strikers[^1] != one.Id)) strikers.Add(one.Id);
            // Each pair is looked at once, for three men 0-1, 0-2 and 1-2, and has to keep more
            // than 0.7 m apart in each step.
            foreach (var (a, b) in gulls.SelectMany((a, i) => gulls.Skip(i + 1).Select(b => (a, b))))
                Assert.True(Vector3.Distance(Ring.PlaceOf(a), Ring.PlaceOf(b)) > 0.7f, $"{Ring.PlaceOf(a)} {Ring.PlaceOf(b)}");
        });

        output.WriteLine($"{string.Join(' ', strikers)}; two strike in {pairs} frames of {raised.Count}, more than one bat is up in {raised.Count(count => count > 1)}; "
            + $"of those who wait they are {waiting.Order().ElementAt(waiting.Count / 10):0.00} to {waiting.Order().ElementAt(waiting.Count * 9 / 10):0.00} m high");
        // Fourteen seconds are about 840 steps, so two may strike together in no more than about
        // 105 of them. The lower limit of 1 asks that it does happen.
        Assert.InRange(pairs, 1, raised.Count / 8);
        Assert.InRange(raised.Count(count => count > 1), 0, raised.Count / 6);
        // Their guard is up, but one sees at a glance who draws back for a blow.
        Assert.InRange(waiting.Count(height => height is > 1.2f and < 1.9f), waiting.Count * 3 / 4, waiting.Count);
        // The list has a man once for each run of his own blows, so two to four entries apiece
        // mean that nobody is left out and nobody has the fight to himself.
        Assert.All(gulls, gull => Assert.InRange(strikers.Count(id => id == gull.Id), 2, 4));

        // Measured from the origin of his own model, so a change in the height of the ground under
        // him does not matter.
        float HeightOfBat(NPCContainer gull)
            => gull.Presenter.GetModel().FindBelow<WeaponModelHelper>()!.WeaponMuzzle.Position.Y - gull.Presenter.GetModel().Transform.Position.Y;
    }

    [Theory, InlineData(5), InlineData(7)]
    public void Of_many_three_come_near_and_the_others_wait_behind_them_on_all_sides_and_nobody_in_a_heap(int count)
    {
        using var ring = new Ring();
        ring.Cheat("level 10");
        ring.Cheat("freeze health on");
        // They come in rows of three by the whole-number division: number 4 starts at x 0.9 and z
        // 7, right behind number 1.
        var gulls = Enumerable.Range(0, count).Select(i => ring.Spawn("NPC/Story/Gull", i % 3 * 0.9f, 6 + i / 3)).ToArray();
        ring.Run(5);
        int steps = 0, heaps = 0, overlaps = 0, near = 0;
        ring.Run(14, () =>
        {
            steps++;
            var places = gulls.Select(Ring.PlaceOf).ToArray();
            // The count includes the man himself, whose distance to himself is 0, and so one is
            // taken off.
            var neighbours = places.Select(place => places.Count(other => Vector3.Distance(place, other) < 1.3f) - 1).ToArray();
            // One close neighbour is allowed; a heap begins when somebody has two within 1.3 m.
            if (neighbours.Max() > 1) heaps++;
            // Here the man himself is left in the count, so more than one means that another
            // stands within half a metre.
            if (places.Any(place => places.Count(other => Vector3.Distance(place, other) < 0.5f) > 1)) overlaps++;
            near += gulls.Count(gull => ring.DistanceOf(gull) < 2.8f);
            Assert.All(gulls, gull => Assert.InRange(ring.DistanceOf(gull), 0.5, 5.5));
        });

        output.WriteLine($"a heap in {heaps} and an overlap in {overlaps} of {steps} steps, {(float)near / steps:0.0} near");
        Assert.InRange(heaps, 0, steps / 4);
        Assert.InRange(overlaps, 0, steps / 50);
        // The sum over all steps divided by their number is the average of those near him. Of five
        // or seven men this has to come out at about three.
        Assert.InRange((float)near / steps, 2, 4);
    }

    [Fact]
    public void Of_three_with_bats_those_who_wait_go_round_the_hero_and_taunt_him_and_who_comes_next_steps_in()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var gulls = new[] { -0.5f, 0, 0.5f }.Select(x => ring.Spawn("NPC/Story/Gull", x, 6)).ToArray();
        var turns = ring.Yard.Find<FightTurns>();
        ring.Run(4);
        // went adds up degrees for each man, taunts holds the names of the gestures seen, and
        // stepsIn the distances of whoever is to strike next.
        var (went, taunts, stepsIn) = (new float[3], new HashSet<string>(), new List<float>());
        var before = gulls.Select(Bearing).ToArray();
        int idle = 0, steps = 0;
        ring.Run(16, () =>
        {
            int busy = 0;
            for (int i = 0; i < gulls.Length; i++)
            {
                var animator = gulls[i].Presenter.GetAnimator();
                bool isTaunting = animator.GetFlag(HumanoidAnimationsContainer.GesturesHash);
                if (isTaunting) taunts.Add(animator.GetClip(HumanoidAnimationsContainer.GestureAnimationName)!.Name);
                // Gesturing, moving and striking all count as being busy, so that a man who stands
                // stock-still can be told from one who is part of the fight.
                if (isTaunting || animator.Speed.Length() > 0.2f || animator.State().Name.StartsWith("meleeAttack", StringComparison.Ordinal)) busy++;
                if (turns.MenaceTo(gulls[i].Id, ring.HeroId) == Menace.IsNext) stepsIn.Add(ring.DistanceOf(gulls[i]));
                // Arguments are evaluated from left to right: the first reads the old bearing, and
                // the second stores the new one and passes it on. In the other order the turn
                // would come out as 0. Absolute values are added, so going back and forth counts
                // as way too.
                went[i] += MathF.Abs(Numbers.TurnBetween(before[i], before[i] = Bearing(gulls[i])));
            }

            steps++;
            // Of three men at least two should be doing something; a step with fewer is idle, and
            // no more than a fifth of the steps may be.
            if (busy < 2) idle++;
        });

        output.WriteLine($"{string.Join(' ', went.Select(way => $"{way:0}°"))}; {string.Join(' ', taunts)}; only one is busy in {idle} of {steps} frames");
        Assert.All(went, way => Assert.InRange(way, 90, 720));
        Assert.InRange(taunts.Count, 2, 3);
        Assert.InRange(idle, 0, steps / 5);
        // Over the whole fight the next striker stands at 1 to 1.75 m on average, so he does step
        // in and does not strike from the circle of those who wait.
        Assert.InRange(stepsIn.Average(), 1, 1.75f);

        float Bearing(NPCContainer gull) => (Ring.PlaceOf(gull) - ring.Hero).Yaw();
    }

    [Fact]
    public void Whoever_runs_up_to_somebody_with_a_bat_is_not_hurt_as_he_arrives()
    {
        using var ring = new Ring();
        var gull = ring.Spawn("NPC/Story/Gull", 0, 9);
        float full = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Press("W+Shift");
        // He lets go of the keys below 2 m and so arrives at a run, which is the moment in
        // question.
        ring.Until(() => ring.DistanceOf(gull) < 2, 4);
        ring.Yard.Press("W+Shift", false);
        double seconds = ring.Until(() => ring.Yard.Player.GetPlayerHP() < full, 4);
        // The time is counted from his arrival. Under 0.9 s he would have no chance to react, and
        // over 2 s the man with the bat would be asleep.
        Assert.InRange(seconds, 0.9, 2);
    }

    [Fact]
    public void Of_six_with_guns_who_reach_him_two_take_their_bats_and_one_strikes_at_a_time()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var gulls = Enumerable.Range(0, 6).Select(i => ring.Spawn(Ring.Gull, i - 2.5f, 4)).ToArray();
        var (brawling, striking) = (new List<int>(), new List<int>());
        // Starting 4 m away with guns, they need these seconds to decide who takes his bat; the
        // maxima below would otherwise include the first disorder.
        ring.Run(3);
        ring.Run(10, () =>
        {
            brawling.Add(gulls.Count(gull => Ring.StateOf(gull) is "Charge" or "Strike"));
            striking.Add(gulls.Count(gull => gull.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal)));
        });
        output.WriteLine($"{brawling.Average():0.0} at arm's length, at most {brawling.Max()}; at most {striking.Max()} strike");
        // These are maxima over ten seconds, compared exactly: two must have been at arm's length
        // in some step and three in none, and likewise one and not two striking.
        Assert.Equal((2, 1), (brawling.Max(), striking.Max()));
    }

    [Fact]
    public void While_somebody_comes_at_him_the_camera_stands_aside_so_that_his_back_hides_nobody()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Run(1);
        // This is the resting place of the camera. The band does not overlap with the one for a
        // fight, so the later check cannot pass without a move.
        Assert.InRange(Aside(), 0.3f, 0.6f);
        var gull = ring.Spawn("NPC/Story/Gull", 0, 6);
        ring.Run(3);
        Assert.InRange(Aside(), 0.75f, 1.05f);
        // With the gull gone there is no attacker left, and the camera has to find its way back by
        // itself within five seconds.
        ring.Do(() => ring.People.ForcedRemoveObjectByID(gull.Id));
        ring.Run(5);
        Assert.InRange(Aside(), 0.3f, 0.6f);

        // The hero's place seen from the camera is to the left when the camera stands to his
        // right, so the sign is turned round and a camera over the right shoulder gives a positive
        // number.
        float Aside() => ring.Yard.Eye.Transform.ToLocal(ring.Yard.Place).X * -1;
    }

    [Fact]
    public void Along_a_wall_on_his_right_the_camera_looks_over_his_left_shoulder_until_he_has_left_it()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The wall reaches from x 0.6 to 1.6 and 20 m either way along z, so there is no room for
        // a camera beside his right shoulder.
        ring.Build(new(1.1f, 2, 0), new(1, 4, 40));
        ring.Spawn("NPC/Story/Gull", -0.3f, 6);
        ring.Run(4);
        // The same amount as in any fight but with the sign reversed: it has changed sides rather
        // than come closer.
        Assert.InRange(Aside(), -1.05f, -0.6f);
        // Eight metres to the left the wall is far out of the camera's way, and after four seconds
        // it has to be back over his right shoulder.
        ring.PutHero(-8, 0);
        ring.Run(4);
        Assert.InRange(Aside(), 0.6f, 1.05f);

        float Aside() => ring.Yard.Eye.Transform.ToLocal(ring.Yard.Place).X * -1;
    }

    [Fact]
    public void A_click_strikes_whom_the_player_looks_at_three_metres_away_and_one_during_the_blow_the_next()
    {
        using var ring = new Ring();
        // At 1.7 m to the side and 2.4 m ahead both are about 2.9 m away, one to the left and one
        // to the right, so the look alone can decide between them.
        var (left, right) = (Put(-1.7f), Put(1.7f));
        Click(right);
        Assert.InRange(ring.Until(() => right.Status.CurrentHP < 500, 1), 0, 0.7);
        Click(left);
        ring.Until(() => left.Status.CurrentHP < 500, 1.5);
        // 500 less one blow of 14 gives 486. The second click came while that blow was still under
        // way, and it must go to the other man without touching this one again.
        Assert.Equal(486, right.Status.CurrentHP);

        // A blow that he takes himself breaks his own off, but only for a moment.
        ring.Run(1);
        float health = left.Status.CurrentHP;
        Click(left);
        // This sets off the animation of being hit without a real attacker, so that the moment of
        // the interruption is under the test's control.
        ring.Yard.Body.Pull(PlayerAnimationsContainer.MeleeHitHash);
        ring.Run(0.3);
        // Within 0.3 s nothing lands, so the blow was really broken off. It then has to land
        // within a second without another click.
        Assert.Equal(health, left.Status.CurrentHP);
        ring.Until(() => left.Status.CurrentHP < health, 1);

        NPCContainer Put(float x)
        {
            var man = ring.Spawn("NPC/Story/Gull", x, 2.4f, NPCBehaviourType.QuestActor1);
            // With 500 health neither man falls to a blow, and the exact sum above can be
            // foreseen.
            ring.People.SetNPCCurrentHP(man.Id, 500);
            return man;
        }

        void Click(NPCContainer man)
        {
            var chest = PeopleScripting.CentreOf(man);
            ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}"));
            ring.Yard.Hold("MouseLeft", 0.06);
        }
    }

    [Fact]
    public void A_click_strikes_the_one_in_the_middle_of_the_picture_and_not_one_behind_the_hero_who_comes_next()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // He stands slightly to the side, near enough to the middle of the picture to be the one
        // looked at.
        var ahead = ring.Spawn(Ring.Gull, 0.3f, 2.6f, NPCBehaviourType.QuestActor1);
        ring.People.SetNPCCurrentHP(ahead.Id, 500);
        var behind = ring.Spawn("NPC/Story/Gull", 0, -3);
        // The click waits until the one behind is about to strike. He is then the most pressing
        // enemy, and a choice by danger alone would pick him.
        ring.Until(() => ring.Yard.Find<FightTurns>().MenaceTo(behind.Id, ring.HeroId) == Menace.IsNext, 6);
        float health = behind.Status.CurrentHP;
        ring.Yard.Hold("MouseLeft", 0.06);
        // Either man's loss ends the wait, so that a blow at the wrong one is seen as such and
        // does not simply run into the time limit.
        ring.Until(() => ahead.Status.CurrentHP < 500 || behind.Status.CurrentHP < health, 1.5);
        Assert.Equal(health, behind.Status.CurrentHP);
    }

    [Theory, InlineData(3, 52, 90), InlineData(5, 68, 95)]
    public void Three_with_bare_fists_foil_and_answer_the_blows_of_whoever_only_clicks_at_the_nearest(int level, float least, float most)
    {
        // Small changes of the starting distance shift who arrives first, so the loss is averaged
        // over six of them.
        float lost = new[] { 5, 5.2f, 5.4f, 5.6f, 5.8f, 6 }.Average(start =>
        {
            using var ring = new Ring();
            ring.Cheat($"level {level}");
            // At a start of 5 they stand at z 5, 6.2 and 7.4 and 0.8 m apart sideways, and so
            // arrive one after another.
            var men = Enumerable.Range(0, 3).Select(i => ring.Spawn("NPC/Story/Committee", (i - 1) * 0.8f, start + i * 1.2f)).ToArray();
            float full = ring.Yard.Player.GetPlayerHP();
            // The fight ends when all three are down, when the hero has no health left or after
            // forty seconds. The loop's own condition makes sure that somebody is alive when the
            // nearest is looked for below.
            for (double end = ring.Now + 40; men.Any(man => !man.Status.IsDead) && ring.Yard.Player.GetPlayerHP() > 0 && ring.Now < end;)
            {
                var chest = PeopleScripting.CentreOf(men.Where(man => !man.Status.IsDead).MinBy(ring.DistanceOf)!);
                ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}"));
                ring.Yard.Hold("MouseLeft", 0.06);
                // With the 0.06 s of the click a round takes at least 0.26 s. He clicks on at that
                // rate whatever the others do.
                ring.Run(0.2);
            }
            return full - ring.Yard.Player.GetPlayerHP();
        });
        output.WriteLine($"{lost:0} health lost");
        Assert.InRange(lost, least, most);
    }

    [Fact]
    public void Those_who_wait_for_their_turn_do_not_stand_on_whoever_has_fallen()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The angle is i radians, so the six stand unevenly on a circle of 2.2 m round him.
        var men = Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/Story/Gull", 2.2f * MathF.Sin(i), 2.2f * MathF.Cos(i))).ToArray();
        ring.Run(1.5);
        // The first three fall at once and the other three live on, so the two halves of the array
        // are the fallen and the waiting from here on.
        foreach (var man in men[..3]) man.Hit(HitParams.Deadly(man.Id) with { OtherId = ring.HeroId });
        ring.Run(2);
        var turns = ring.Yard.Find<FightTurns>();
        int waiting = 0, treading = 0;
        ring.Run(8, () =>
        {
            foreach (var man in men[3..])
            {
                // Whoever is about to strike may step over a body. Those who merely wait, and are
                // on their feet, are counted.
                if (man.CurrentState != NPCState.Smart || turns.MenaceTo(man.Id, ring.HeroId) != Menace.Waits) continue;
                waiting++;
                if (men[..3].Any(fallen => IsOn(fallen, man.GetInstancePosition()))) treading++;
            }
        });
        output.WriteLine($"{treading} of {waiting}");
        // Without this check the next one would pass with 0 of 0 when nobody ever waited.
        Assert.NotEqual(0, waiting);
        Assert.InRange(treading, 0, waiting * 0.05);

        // A man with no ragdoll cannot be trodden on. Otherwise the level distance from the feet
        // to the centre of each limb counts, so height plays no part.
        static bool IsOn(NPCContainer fallen, Vector3 feet)
        {
            if (fallen.Ragdoll is not { } body) return false;
            foreach (var limb in body.Bodies)
                if ((limb.WorldCentreOfMass - feet).Flat().Length() < 0.3f) return true;
            return false;
        }
    }

    /// <summary>
    /// The two bands leave a gap between 2.2 and 2.7 s, so the pause after a talk has to be plainly
    /// longer than the usual time before the first blow.
    /// </summary>
    [Theory, InlineData(false, 0.5, 2.2), InlineData(true, 2.7, 5)]
    public void After_a_talk_the_hero_has_a_moment_to_look_round(bool talks, double earliest, double latest)
    {
        using var ring = new Ring();
        for (int i = -1; i < 2; i++) ring.Spawn(Ring.Gull, i, 1.5f);
        // BeginAnew is called after the three are already standing close, since it is meant to
        // hold back attackers who are there.
        if (talks) ring.Do(ring.Yard.Find<FightTurns>().BeginAnew);
        float full = ring.Yard.Player.GetPlayerHP();
        Assert.InRange(ring.Until(() => ring.Yard.Player.GetPlayerHP() < full, 8), earliest, latest);
    }

    [Fact]
    public void Whoever_sees_a_bat_coming_slips_aside_and_is_not_hit()
    {
        using var ring = new Ring();
        ring.Cheat("level 5");
        ring.Cheat("freeze health on");
        ring.Cheat("give Weapon/Melee/BaseballBat");
        ring.Run(1.5);
        var turns = ring.Yard.Find<FightTurns>();
        var men = Enumerable.Range(0, 3).Select(i => ring.Spawn("NPC/Boxing/Gull", (i - 1) * 0.8f, 3 + i)).ToArray();
        // None of them may fall before one has slipped aside, which can take up to twenty seconds
        // of blows.
        foreach (var man in men) ring.People.SetNPCCurrentHP(man.Id, 5000);
        // The button is down for the first 0.1 s of every 0.3 s, so he goes on striking until
        // somebody has slipped.
        ring.Until(() => men.Any(man => turns.HasSlipped(man.Id)), 20, () => ring.Yard.Press("MouseLeft", ring.Now % 0.3 < 0.1));
        // The button is let go at once, so no new blow can hurt the quick one while the present
        // blow goes past him.
        ring.Yard.Press("MouseLeft", false);
        var quick = men.First(man => turns.HasSlipped(man.Id));
        float health = quick.Status.CurrentHP;
        ring.Run(0.45);
        Assert.Equal(health, quick.Status.CurrentHP, 1);
    }

    [Theory, InlineData(0), InlineData(0.4)]
    public void After_he_has_backed_off_a_click_strikes_the_one_in_view(double after)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/BaseballBat");
        var gull = ring.Spawn(Ring.Gull, 0.5f, 2.5f, NPCBehaviourType.Frozen);
        float health = gull.Status.CurrentHP;
        // He backs off for half a second, at the end of which the click has to count at once or,
        // in the other row, after 0.4 s.
        ring.Yard.Hold("S+Shift", 0.5);
        ring.Run(after);
        // This makes sure that he really got away. From closer by the blow would land without his
        // having to go up to the man.
        Assert.InRange(ring.DistanceOf(gull), 3, 7);
        ring.Yard.Hold("MouseLeft", 0.06);
        // From 3 m or more the bat has to reach the man within 1.5 s, which takes an approach as
        // part of the blow.
        ring.Until(() => gull.Status.CurrentHP < health, 1.5);
    }

    /// <summary>
    /// The delay comes on top of the 0.06 s for which the button is held, so the blow is broken off
    /// after about 0.11 s in one row and 0.41 s in the other.
    /// </summary>
    [Theory, InlineData(0.05, true), InlineData(0.35, false)]
    public void A_blow_at_the_air_that_is_broken_off_begins_again_only_if_it_was_still_drawn_back(double after, bool beginsAgain)
    {
        using var ring = new Ring();
        ring.Run(1);
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Run(after);
        ring.Yard.Body.Pull(PlayerAnimationsContainer.MeleeHitHash);
        // The names are noted only where they change, so the list shows the order of states from
        // the interruption on.
        var states = new List<string>();
        ring.Run(1.5, () =>
        {
            string state = ring.Yard.Body.State().Name;
            if (states.Count == 0 || states[^1] != state) states.Add(state);
        });
        output.WriteLine(string.Join(' ', states));
        // Any attack state after the interruption means that the blow began again by itself, for
        // nobody clicks a second time.
        Assert.Equal(beginsAgain, states.Exists(state => state.StartsWith("meleeAttack", StringComparison.Ordinal)));
    }

    [Theory, InlineData(0, true), InlineData(90, false)]
    public void A_blow_with_no_enemy_near_hits_a_passer_by_only_where_the_player_looks(float yaw, bool isHit)
    {
        using var ring = new Ring();
        // At yaw 0 the man stands 1.6 m straight ahead, at 90 just as far to the side. The hero
        // keeps looking ahead in both rows.
        var place = Vector3.Transform(Vector3.UnitZ * 1.6f, Rotations.Yaw(yaw));
        var man = ring.Spawn(Ring.PasserBy, place.X, place.Z, NPCBehaviourType.Frozen);
        float health = man.Status.CurrentHP;
        ring.Run(0.5);
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Run(1);
        Assert.Equal(isHit, man.Status.CurrentHP < health);
    }

    [Fact]
    public void The_first_blow_of_a_brawl_spares_a_passer_by_while_the_attackers_are_still_on_their_way()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.PasserBy, 0, 1.6f, NPCBehaviourType.Frozen);
        // The attacker is still some 13 m off when the hero strikes, yet his coming already makes
        // this a brawl. The passer-by stands where the blow would otherwise meet him.
        ring.Spawn("NPC/Boxing/Gull", 0, 13);
        float health = man.Status.CurrentHP;
        ring.Run(0.8);
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Run(0.7);
        Assert.Equal(health, man.Status.CurrentHP);
    }

    /// <summary>Who only clicks, without turning to anybody, has time to learn; later on as many are too much for him.</summary>
    [Theory, InlineData(1, 14, 60), InlineData(5, 0, 16)]
    public void Five_with_bare_fists_give_a_beginner_time(int level, double least, double most)
    {
        // Averaging over five distances evens out who happens to arrive first. The result is the
        // time in seconds until he has no health left, at most about forty.
        double seconds = new[] { 4, 4.4f, 4.8f, 5.2f, 5.6f }.Average(near =>
        {
            using var ring = new Ring();
            ring.Cheat($"level {level}");
            // They come in single file, a metre apart, so that they reach him one by one.
            for (int i = 0; i < 5; i++) ring.Spawn("NPC/Boxing/Gull", 0, near + i);
            double start = ring.Now;
            while (ring.Yard.Player.GetPlayerHP() > 0 && ring.Now < start + 40)
            {
                ring.Yard.Hold("MouseLeft", 0.06);
                // Holding for 0.06 s and waiting 0.34 s makes one click every 0.4 s.
                ring.Run(0.34);
            }
            return ring.Now - start;
        });
        output.WriteLine($"{seconds:0.0} s");
        Assert.InRange(seconds, least, most);
    }

    [Fact]
    public void A_blow_at_somebody_with_the_sign_over_his_head_always_stops_him()
    {
        using var ring = new Ring();
        var gull = ring.Spawn("NPC/Story/Gull", 0, 1.6f);
        var turns = ring.Yard.Find<FightTurns>();
        for (int i = 0; i < 6; i++)
        {
            // The right moment needs three things: he is the next to strike, he is not already
            // reeling, and his own hit has not yet landed. A countdown of null means that he has
            // not begun his blow, and so it counts as before it.
            ring.Until(() => turns.MenaceTo(gull.Id, ring.HeroId) == Menace.IsNext && gull.Controller is { InHitState: false, SecondsToHit: null or > 0 }, 6);
            // The weakest kind of hit is used, neither staggering nor aimed, and must still be
            // taken in each of the six rounds.
            ring.Do(() => Assert.True(gull.Controller.TakeMeleeHit(ring.Yard.Place, staggers: false, isAimed: false)));
            // The second in between lets him recover, so that the next round starts from a fresh
            // threat.
            ring.Run(1);
        }
    }

    [Fact]
    public void A_blow_at_somebody_who_draws_back_always_breaks_his_own_off()
    {
        using var ring = new Ring();
        var gull = ring.Spawn("NPC/Story/Gull", 0, 1.6f);
        float health = ring.Yard.Player.GetPlayerHP();
        for (int i = 0; i < 6; i++)
        {
            // The hit comes in the step in which an attack state shows, so his blow has begun and
            // has not yet landed.
            ring.Until(() => gull.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal), 6);
            ring.Do(() => gull.Controller.TakeMeleeHit(ring.Yard.Place, staggers: false, isAimed: false));
            ring.Run(0.7);
        }
        // Six of his blows were begun and none may have reached the hero, so one that slips
        // through in any round fails here.
        Assert.Equal(health, ring.Yard.Player.GetPlayerHP());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Of_three_blows_in_a_row_the_last_drives_a_man_back_who_covers_himself_and_strikes_back_at_whoever_goes_on_clicking(bool waits)
    {
        using var ring = new Ring();
        var turns = ring.Yard.Find<FightTurns>();
        var gull = ring.Spawn("NPC/Boxing/Gull", 0, 1.6f);
        ring.Do(() => ring.People.SetNPCCurrentHP(gull.Id, 500));
        float full = ring.Yard.Player.GetPlayerHP(), health = 500;
        bool isDriven = false;
        // A single step that costs more than 20 is taken as the last and hardest of the three
        // blows. The assignment works out its right side first, so the old health is still there
        // to be compared.
        ring.Until(() => isDriven, 8, () =>
        {
            (isDriven, health) = (health - gull.Status.CurrentHP > 20, gull.Status.CurrentHP);
            ring.Yard.Press("MouseLeft", ring.Now % 0.6 < 0.1);
        });
        ring.Yard.Press("MouseLeft", false);
        float before = Ring.PlaceOf(gull).Z;
        // He covers himself once he has been driven back, and the distance is read shortly after
        // that.
        ring.Until(() => turns.IsGuarded(gull.Id), 1);
        ring.Run(0.4);
        // The hero stands at the origin and the gull ahead of him, so a larger z means farther
        // away from the hero.
        Assert.InRange(Ring.PlaceOf(gull).Z - before, 0.8f, 1.8f);

        health = gull.Status.CurrentHP;
        ring.Do(() => ring.Yard.Player.HealPlayer(full));
        // Whoever goes on clicking every 0.3 s hits a guard: he is hurt himself, and his blows
        // cost the gull 20 at most in that time.
        if (!waits)
        {
            ring.Until(() => ring.Yard.Player.GetPlayerHP() < full - 5, 4, () => ring.Yard.Press("MouseLeft", ring.Now % 0.3 < 0.1));
            Assert.InRange(health - gull.Status.CurrentHP, 0.5f, 20);
            return;
        }

        // He strikes next, and is open then.
        ring.Until(() => gull.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal), 4);
        // A short wait into the gull's blow puts the click where he is open, that is after he has
        // let his guard down and before he hits.
        ring.Run(0.15);
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Run(0.8);
        Assert.Equal(full, ring.Yard.Player.GetPlayerHP());
        // One well-timed blow costs him 25 to 35, more than all the clicks against his guard in
        // the other row, while the hero loses nothing.
        Assert.InRange(health - gull.Status.CurrentHP, 25, 35);
    }

    [Fact]
    public void The_shield_is_over_whoever_covers_himself_not_over_one_who_reels_and_its_tip_comes_with_it()
    {
        using var ring = new Ring();
        var (tips, marks) = (ring.Yard.Find<HudTips>(), ring.Yard.Find<ITargetMarkManager>());
        var gull = ring.Spawn("NPC/Boxing/Gull", 0, 1.6f);
        ring.Do(() => ring.People.SetNPCCurrentHP(gull.Id, 500));
        // The tip about strikers comes first. It shows that marks and tips are working before the
        // guard is looked for.
        ring.Until(() => tips.Shown?.GetTipName() == TipType.Striker, 6);
        ring.Do(() => gull.Controller.TakeMeleeHit(ring.Yard.Place, staggers: true, isAimed: true));
        // The callback checks on the way what the end result could not show: in no step may the
        // blue sign stand over a man who is still reeling.
        ring.Until(() => Sign() == Dye.Blue, 2, () => Assert.False(gull.Controller.InHitState && Sign() == Dye.Blue));
        ring.Run(0.3);
        Assert.Equal((Dye.Blue, true), (Sign(), tips.Shown?.GetTipName() is TipType.Guard or TipType.GuardKick));

        // The colour comes out as null both when he has no mark and when his mark has no alarm.
        Dye? Sign() => marks.Marks.FirstOrDefault(mark => mark.TargetID == gull.Id)?.Alarm;
    }

    [Fact]
    public void Nobody_ducks_from_fists()
    {
        using var ring = new Ring();
        // It is as low a wall as the ones behind which he ducks from guns, so the bare hands of
        // the attacker are the only difference.
        ring.Build(new(0, 0.5f, 1.1f), new(12, 1, 0.6f));
        ring.Spawn("NPC/Boxing/Gull", 0, 14);
        ring.Run(4, () => Assert.False(ring.Yard.Find<DefaultPlayerActor>().IsAtCover));
    }

    [Theory, InlineData(20, false), InlineData(90, true)]
    public void A_wall_covers_him_but_not_the_slope_of_a_hill(float degrees, bool covers)
    {
        using var ring = new Ring();
        // At 20 degrees the centre lies 1.5 m up the slope from a foot at z 1: 0.51 m high and at
        // z 2.41, half the length of the 3 m slab. At 90 degrees it is a slab of 1 m at z 1 with
        // its centre at about 0.53 m, and so an upright wall.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        var hill = ring.Yard.Build(Ring.At(0, sin * 1.5f * (covers ? 0.35f : 1), 1 + cos * 1.5f), new(12, 0.2f, covers ? 1 : 3));
        // The negative angle raises the far end, so the slope climbs away from the hero and
        // towards the gunman.
        hill.Transform.Rotation = Rotations.Euler(-degrees, 0, 0);
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Cheat("freeze health on");
        ring.Spawn("NPC/StreetGangster2", 0, 16);
        bool isCovered = false;
        // Once seen in any step it stays true, so a hill that counts as cover for a moment already
        // fails.
        ring.Run(4, () => isCovered |= ring.Yard.Find<DefaultPlayerActor>().IsAtCover);
        Assert.Equal(covers, isCovered);
    }

    [Fact]
    public void Whoever_was_told_to_take_cover_is_told_what_the_shield_means_once_he_has()
    {
        using var ring = new Ring();
        // The wall is 8 m to the side, so he starts in the open and has a cover near by to which
        // he can be sent.
        ring.Build(new(8, 0.6f, 1.1f), new(4, 1.2f, 0.6f));
        ring.Cheat("freeze health on");
        ring.Spawn("NPC/StreetGangster2", 0, 14);
        var tips = ring.Yard.Find<HudTips>();
        ring.Until(() => tips.Shown?.GetTipName() == TipType.TakeCover, 8);
        // He is moved only after the first tip has shown. The tip about the shield must follow
        // from his being covered and not come first.
        ring.PutHero(8, 0);
        ring.Until(() => tips.Shown?.GetTipName() == TipType.Cover, 15);
    }

    [Theory, InlineData(1.2f), InlineData(1.6f)]
    public void Behind_a_car_he_ducks_after_each_burst_and_fires_over_it_once_he_is_up(float height)
    {
        using var ring = new Ring();
        // Half the height as centre sets the wall on the ground. One wall is about as high as a
        // bonnet, the other about as high as a roof.
        ring.Build(new(0, height / 2, 1.1f), new(4, height, 0.6f));
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Cheat("freeze health on");
        var gunman = ring.Spawn("NPC/StreetGangster2", 0, 14);
        ring.Do(() => ring.People.SetNPCCurrentHP(gunman.Id, 500));
        ring.Run(2.5);
        var hero = ring.Yard.Find<DefaultPlayerActor>();
        Assert.Equal(TipType.Cover, ring.Yard.Find<HudTips>().Shown?.GetTipName());
        // Each round checks both halves: up by the end of a burst of 0.6 s and down again 0.6 s
        // after it. Five rounds show that the change goes on working.
        for (int burst = 0; burst < 5; burst++)
        {
            var place = gunman.GetInstancePosition();
            ring.Yard.Act(FormattableString.Invariant($"aim {place.X} {place.Y + 1.3f} {place.Z}"));
            ring.Yard.Hold("MouseLeft", 0.6);
            Assert.False(hero.IsDucking);
            ring.Run(0.6);
            Assert.True(hero.IsDucking);
        }
        // Five bursts must cost at least 55, or 11 apiece, which they cannot do if the shots end
        // in the wall he hides behind.
        Assert.InRange(gunman.Status.CurrentHP, 0, 500 - 5 * 11);
    }

    /// <summary>One stands behind the low wall, the other has a clear line to him.</summary>
    [Theory, InlineData(10, 20, true), InlineData(20, 10, false)]
    public void He_ducks_only_from_the_nearest_of_those_who_see_him(int covered, int open, bool ducks)
    {
        using var ring = new Ring();
        ring.Build(new(0, 0.6f, 1.1f), new(4, 1.2f, 0.6f));
        ring.Cheat("freeze health on");
        ring.Spawn("NPC/StreetGangster2", 0, covered);
        // This one comes along x, past the end of the wall, and the other along z, where it
        // shields him. The numbers of the row decide which of them is nearer.
        ring.Spawn("NPC/StreetGangster2", open, 0);
        double down = 0;
        ring.Run(2);
        ring.Run(1.5, () => down += ring.Yard.Find<DefaultPlayerActor>().IsDucking ? 1 / 60d : 0);
        // The time spent ducking is measured over 1.5 s, and half of it decides, so a short bob up
        // or down does not change the outcome.
        Assert.Equal(ducks, down > 0.75);
    }

    [Fact]
    public void A_plain_constable_who_cannot_leave_the_hero_to_the_heavy_police_strikes_him_instead_of_cowering()
    {
        using var ring = new Ring();
        // Together with the wall behind him they make a lane 4 m wide that is open only on the
        // hero's side. The constable at z 3 cannot leave except past the hero.
        foreach (int side in (int[])[-1, 1]) ring.Build(new(side * 2, 2, 3), new(0.4f, 4, 8));
        ring.Build(new(0, 2, 4.5f), new(4, 4, 0.4f));
        ring.Cheat("freeze health on");
        for (int star = 0; star < 4; star++) ring.Cheat("stars");
        var constable = ring.Spawn(Ring.Constable, 0, 3);
        ring.Until(() => Ring.StateOf(constable) == "Strike", 8);
    }

    [Theory, InlineData("NPC/Story/Gull"), InlineData("Boss/Zombie")]
    public void No_blow_goes_through_a_wall(string kind)
    {
        using var ring = new Ring();
        // The wall is 60 m wide, so nobody gets round it in six seconds, and 4 m high. The one who
        // is spawned 1.5 m ahead stands just behind it.
        ring.Build(new(0, 2, 0.6f), new(60, 4, 0.3f));
        ring.Cheat("spawn " + kind + " 1.5");
        float full = ring.Yard.Player.GetPlayerHP(), health = HealthOfOther();
        ring.Run(6, () => ring.Yard.Press("MouseLeft", ring.Now % 0.6 < 0.1));
        // Both sides strike for six seconds. Comparing the two healths together shows that the
        // wall stops the hero's blows as well as theirs.
        Assert.Equal((full, health), (ring.Yard.Player.GetPlayerHP(), HealthOfOther()));

        // An ordinary opponent is the first in the registry. If that is empty the loop does not
        // run and the boss is asked, who is kept by his own manager.
        float HealthOfOther()
        {
            foreach (var man in ring.Registry) return man.Status.CurrentHP;
            return ring.Yard.Find<BossManager>().Containers[0].Controller.Status.CurrentHP;
        }
    }

    [Theory, InlineData("NPC/Tutorial/RoofGull"), InlineData("NPC/Story/Gull")]
    public void One_sees_a_blow_coming_in_time_to_step_back_or_aside(string kind)
    {
        // The hero begins to move 0.35 s after the blow is drawn and keeps the key down for 0.4 s,
        // so from 0.35 to 0.75 s.
        const double Reaction = 0.35, Step = 0.4;
        int CountHits(string keys)
        {
            using var ring = new Ring();
            var gull = ring.Spawn(kind, 0, 2);
            // With minus infinity as the start, the time since the last blow is infinite and so
            // outside the window, and no key is pressed before the first blow.
            double end = ring.Now + 9, drawnAt = double.NegativeInfinity;
            string state = "";
            float health = ring.Yard.Player.GetPlayerHP();
            int hits = 0;
            while (ring.Now < end)
            {
                ring.Yard.Frame();
                string before = state;
                state = gull.Presenter.GetAnimator().State().Name;
                // A blow is timed at the change of state and not in each step in which it lasts,
                // or the time of reaction would start over and over.
                if (state != before && state.StartsWith("meleeAttack", StringComparison.Ordinal))
                {
                    drawnAt = ring.Now;
                    ring.Yard.Act("aim enemy 0.05");
                }

                if (keys != "") ring.Yard.Press(keys, ring.Now - drawnAt is > Reaction and < Reaction + Step);
                // A loss of more than 1 within a step counts as a hit, so slight changes of health
                // are ignored.
                if (ring.Yard.Player.GetPlayerHP() < health - 1) hits++;
                health = ring.Yard.Player.GetPlayerHP();
            }

            return hits;
        }

        var (standing, back, aside) = (CountHits(""), CountHits("S"), CountHits("A"));
        output.WriteLine($"{standing} hits standing, {back} stepping back, {aside} stepping aside");
        // Standing still is the control: only because at least five blows land then do two at most
        // in the other runs show that stepping away helps.
        Assert.True(standing >= 5);
        Assert.InRange(back, 0, 2);
        Assert.InRange(aside, 0, 2);
    }

    [Theory]
    [InlineData("Fist", "NPC/StreetGangster2")]
    [InlineData("BaseballBat", "NPC/Undead/Runner")]
    [InlineData("SledgeHammer", "NPC/Boxing/Gull")]
    [InlineData("Machete", "NPC/Story/Gull")]
    public void The_sign_fills_for_long_enough_before_a_blow_to_strike_first_with_each_weapon(string weapon, string kind)
    {
        const double Reaction = 0.35;
        using var ring = new Ring();
        ring.Cheat($"give Weapon/Melee/{weapon}");
        ring.Run(1.5);
        var (marks, man) = (ring.Yard.Find<ITargetMarkManager>(), ring.Spawn(kind, 0, 1.8f));
        float full = ring.Yard.Player.GetPlayerHP();
        AwaitSign();
        // From the moment the sign begins to fill to the hit it takes 0.8 to 0.9 s, whichever
        // weapon the attacker has.
        Assert.InRange(ring.Until(() => ring.Yard.Player.GetPlayerHP() < full, 2), 0.8, 0.9);
        // In the step of the hit the sign's own countdown has to stand at about 0, so that it
        // tells the player the truth.
        Assert.InRange(SignOf()!.Value, -0.05f, 0.05f);

        for (int blow = 0; blow < 3; blow++)
        {
            // Both are set back to a known health before each round, so that the comparisons below
            // concern a single exchange.
            ring.Do(() =>
            {
                ring.Yard.Player.HealPlayer(full);
                ring.People.SetNPCCurrentHP(man.Id, 500);
            });
            AwaitSign();
            // A player needs about this long to react. With 0.8 s from sign to hit he has 0.45 s
            // left for his own blow.
            ring.Run(Reaction);
            ring.Yard.Hold("MouseLeft", 0.06);
            ring.Run(1);
            Assert.True(man.Status.CurrentHP < 499);
            // He struck within the warning and took nothing in the second after, so the man's blow
            // was stopped and not merely answered.
            Assert.Equal(full, ring.Yard.Player.GetPlayerHP());
        }

        // It first waits until no sign is filling and then for the next to begin, so that it does
        // not join one halfway. A missing sign gives null, for which the comparison is false and
        // its negation true, and so it counts as not filling.
        void AwaitSign()
        {
            ring.Until(() => !(SignOf() < 1), 4);
            ring.Until(() => SignOf() < 1, 8);
        }

        float? SignOf() => marks.Marks.FirstOrDefault(mark => mark.TargetID == man.Id)?.BlowIn;
    }

    [Theory, InlineData(2), InlineData(14), InlineData(22)]
    public void Whoever_is_beaten_as_he_gets_up_ends_up_lying_and_not_on_his_knees(int turn)
    {
        using var ring = new Ring();
        // The turn changes his facing, the shove and the blows by different angles, so the rows
        // make him fall and get up in different ways.
        var man = ring.Spawn("NPC/Mafia1", 0, 1.8f, yaw: 180 + turn * 40);
        ring.Run(0.5);
        ring.Do(() =>
        {
            man.SetNextState(NPCState.Ragdoll);
            man.Ragdoll!.Shove(Vector3.Transform(new(0, 75, 250), Rotations.Yaw(turn * 70)), man.GetInstancePosition());
        });
        // Only when he has begun to get up does the beating start, since the transition from the
        // ragdoll is what is being tried.
        ring.Until(() => man.RagdollController!.GetStandUpState(), 15);
        ring.Run(0.9);
        // Two blows that he survives are followed by a fatal one, each 0.7 s after the last, so he
        // dies in the middle of reacting to them.
        foreach (float damage in new[] { 10f, 10, 1000 })
        {
            ring.Do(() => man.HitMelee(new()
            {
                OwnerId = man.Id, OtherId = ring.HeroId, Damage = damage, EquilibriumDamage = 12, DamageType = DamageType.Blunt,
                HitPos = man.GetInstancePosition(), HitDir = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(turn * 50)),
            }));
            ring.Run(0.7);
        }
        ring.Run(3);
        // Three seconds later the first body of the ragdoll may lie no more than 0.2 m above the
        // ground. On his knees it would be higher.
        Assert.InRange(man.Ragdoll!.Bodies[0].WorldCentreOfMass.Y - Ring.At(0, 0, 0).Y, 0, 0.2f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Against_three_with_bats_bare_fists_win_if_the_player_clicks_at_them_and_lose_if_he_does_nothing(bool clicks)
    {
        // A step more or less on their way decides whether a bat meets him before its owner falls.
        float[] left = [.. new[] { 5, 5.6f, 6 }.Select(HealthLeft)];
        // He has to win from each of the three distances, but not unhurt: the average must stay
        // below 95. Without clicks even the best of the three runs ends at 0.
        if (clicks) Assert.True(left.Min() > 0 && left.Average() < 95);
        else Assert.Equal(0, left.Max());

        float HealthLeft(float start)
        {
            using var ring = new Ring();
            var gulls = new[] { start, start + 2, start + 4 }.Select(z => ring.Spawn("NPC/Story/Gull", 0, z)).ToArray();
            double end = ring.Now + 30;
            while (gulls.Any(gull => !gull.Status.IsDead) && ring.Yard.Player.GetPlayerHP() > 0 && ring.Now < end)
            {
                if (clicks)
                {
                    // The 0.24 here and the 0.06 of the click make up the same 0.3 as the pause of
                    // the hero who does nothing.
                    ring.Yard.Act("aim enemy 0.24");
                    ring.Yard.Hold("MouseLeft", 0.06);
                }
                else ring.Run(0.3);
            }

            // The end was set 30 s after the start, so adding 30 to what is left gives the time
            // the fight took.
            output.WriteLine($"From {start} m: {ring.Now - end + 30:0.0} s, {ring.Yard.Player.GetPlayerHP():0} health left");
            return ring.Yard.Player.GetPlayerHP();
        }
    }

    [Theory, InlineData(3, "NPC/Story/Plimsoll", 1, 20, 70), InlineData(5, "NPC/Story/Gull", 2, 0, 25)]
    public void Early_brawls_are_won_by_whoever_steps_back_from_blows_and_whoever_only_clicks_is_hurt_by_three_and_hardly_escapes_from_five(
        int count, string kind, int level, float least, float most)
    {
        // The same five distances are used for both ways of playing, so the averages can be
        // compared.
        float[] starts = [5, 5.4f, 5.8f, 6.2f, 6.6f];
        float[] careful = [.. starts.Select(start => HealthLeft(start, clicks: false))];
        float[] clicking = [.. starts.Select(start => HealthLeft(start, clicks: true))];
        output.WriteLine($"Health left: {careful.Average():0} of who steps back, {clicking.Average():0} of who clicks");
        Assert.True(careful.Min() > 0);
        Assert.InRange(clicking.Average(), least, most);
        // Stepping back has to be worth at least 25 points of health, besides winning all five
        // fights.
        Assert.InRange(careful.Average() - clicking.Average(), 25, 100);

        float HealthLeft(float start, bool clicks)
        {
            using var ring = new Ring();
            ring.Cheat($"level {level}");
            ring.Run(1.5);
            // Whole-number division centres the row: for three men x is -1.2, 0 and 1.2. Every
            // other one starts a metre farther back.
            var men = Enumerable.Range(0, count).Select(i => ring.Spawn(kind, (i - count / 2) * 1.2f, start + i % 2)).ToArray();
            // The careful hero is played by this command. The loop below ends the fight if anybody
            // should still be standing after it.
            if (!clicks) ring.Yard.Act("fight 90");
            while (men.Any(man => !man.Status.IsDead) && ring.Yard.Player.GetPlayerHP() > 0 && ring.Now < 120)
            {
                ring.Yard.Act("aim enemy 0.14");
                ring.Yard.Hold("MouseLeft", 0.06);
            }

            // A share of his full health and not points, so that the two rows with their different
            // levels can be judged alike.
            return 100 * ring.Yard.Player.GetHealthShare();
        }
    }

    [Fact]
    public void A_lone_constable_takes_the_first_blow_on_his_truncheon_and_answers_whoever_only_clicks()
    {
        float lost = new[] { 5, 5.6f, 6 }.Average(start =>
        {
            using var ring = new Ring();
            ring.Cheat("level 6");
            ring.Run(1.5);
            // The star comes before the constable, who therefore has a reason to attack as soon as
            // he is there.
            ring.Cheat("stars");
            var constable = ring.Spawn(Ring.Constable, 0, start);
            ring.Until(() => constable.Status.IsDead, 25, () =>
            {
                ring.Yard.Act("aim enemy 0.14");
                ring.Yard.Hold("MouseLeft", 0.06);
            });
            return ring.Yard.Player.GetPlayerMaxHP() - ring.Yard.Player.GetPlayerHP();
        });
        output.WriteLine($"{lost:0} health lost");
        // The lower limit matters as much as the upper one: a constable who merely takes blows and
        // costs the hero nothing fails too.
        Assert.InRange(lost, 2, 40);
    }

    [Fact]
    public void Of_three_with_bare_hands_one_strikes_twice_one_waits_behind_his_guard_and_one_drives_the_hero_back()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var turns = ring.Yard.Find<FightTurns>();
        var men = Enumerable.Range(0, 3).Select(i => ring.Spawn("NPC/Story/Plimsoll", i - 1, 5)).ToArray();
        // The sets and lists hold the places of the men in the array and not their ids. last keeps
        // the countdown of each from the step before.
        var (guards, blows, last, pushed) = (new HashSet<int>(), new List<int>(), new float?[3], 0f);
        var (clips, gestures, stances) = (new HashSet<string>(), new HashSet<string>(), new HashSet<bool>());
        var place = ring.Hero;
        ring.Run(25, () =>
        {
            for (int i = 0; i < men.Length; i++)
            {
                if (turns.IsGuarded(men[i].Id)) guards.Add(i);
                float? next = men[i].Controller.SecondsToHit;
                // A blow lands where the countdown goes from above 0 to 0 or less. If it is broken
                // off it becomes null, for which both comparisons are false, so it is not counted.
                if (last[i] > 0 && next <= 0) blows.Add(i);
                last[i] = next;
                var animator = men[i].Presenter.GetAnimator();
                // The clip is read while a blow is on its way, which collects the different ways
                // of striking and not the poses in between.
                if (next > 0) clips.Add(animator.GetClip(animator.State().Name)?.Name ?? "");
                if (animator.GetFlag(HumanoidAnimationsContainer.GesturesHash)) gestures.Add(animator.GetClip(HumanoidAnimationsContainer.GestureAnimationName)!.Name);
                stances.Add(animator.GetFlag(HumanoidAnimationsContainer.StanceHash));
            }

            pushed = MathF.Max(pushed, Vector3.Distance(ring.Hero, place));
        });
        output.WriteLine($"Blows: {string.Join(' ', blows)}; guards: {string.Join(' ', guards)}; pushed by {pushed:0.0} m; "
            + $"{string.Join(' ', clips)}; {string.Join(' ', gestures)}");
        // In 25 s just one man may have been the one who guards, so the part is not handed round.
        Assert.Single(guards);
        // Each blow is paired with the one after it. In the order 0 2 2 1 the pair 2 2 shows that
        // one man struck twice running.
        Assert.Contains(blows.Zip(blows.Skip(1)), pair => pair.First == pair.Second);
        // The hero does nothing himself, so more than a metre from where he stood is the work of
        // the others.
        Assert.True(pushed > 1);
        Assert.InRange(clips.Count, 4, 12);
        Assert.InRange(gestures.Count, 4, 7);
        // The set can hold true and false, and both must have been seen: the men do not all stand
        // the same way round.
        Assert.Equal(2, stances.Count);
    }

    [Theory, InlineData("NPC/Story/Gull", "Fist"), InlineData("NPC/Boxing/Gull", "Fist"), InlineData("NPC/Story/Gull", "Sword")]
    public void Three_beat_whoever_only_clicks_but_not_who_turns_to_the_next_in_time_or_steps_out_of_his_reach(string kind, string weapon)
    {
        const double Reaction = 0.35, Blow = 0.8;
        // The same fight is played three ways: clicking without looking, turning to the next
        // striker to hit him first, and keeping out of his reach.
        var (blind, first, away) = (Lose("blind"), Lose("first"), Lose("away"));
        output.WriteLine($"{blind:0} health lost blindly, {first:0} by striking first, {away:0} by stepping away");
        Assert.InRange(blind, 30, 100);
        // Both ways of paying attention must at least halve the loss, measured against the
        // careless way and not against a fixed number.
        Assert.InRange(first, 0, blind / 2);
        Assert.InRange(away, 0, blind / 2);

        // A step more or less on his way decides whom he meets first.
        float Lose(string way) => new[] { 5, 5.6f, 6 }.Average(start => LoseFrom(start, way));

        float LoseFrom(float start, string way)
        {
            using var ring = new Ring();
            ring.Cheat("level 5");
            ring.Cheat($"give Weapon/Melee/{weapon}");
            ring.Run(1.5);
            var turns = ring.Yard.Find<FightTurns>();
            var gulls = Enumerable.Range(0, 3).Select(i => ring.Spawn(kind, (i - 1) * 0.8f, start + i * 1.2f)).ToArray();
            float full = ring.Yard.Player.GetPlayerHP();
            // No striker is marked yet, and an infinite time of drawing means that no blow is
            // under way.
            var (next, markedAt, drawnAt, key) = (default(NPCContainer), 0d, double.PositiveInfinity, "");
            for (int frame = 0; !gulls.All(IsBeaten) && ring.Yard.Player.GetPlayerHP() > 0; frame++)
            {
                // Forty seconds at sixty steps a second. A fight without an end fails here instead
                // of running on for ever.
                Assert.True(frame < 60 * 40);
                var marked = gulls.FirstOrDefault(gull => !IsBeaten(gull) && turns.MenaceTo(gull.Id, ring.HeroId) == Menace.IsNext);
                // The clock starts over only when another man is marked, or nobody is, so his time
                // of reaction is counted from the first sight of the mark.
                if (marked != next) (next, markedAt) = (marked, ring.Now);
                bool strikes = next?.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal) == true;
                // While the blow lasts the minimum keeps the moment at which it began. Without one
                // the time goes back to infinity, and since now less infinity is below any number,
                // neither of the limits below is passed.
                drawnAt = strikes ? Math.Min(drawnAt, ring.Now) : double.PositiveInfinity;
                bool isOver = ring.Now - drawnAt > Blow, isSeen = way != "blind" && next != null && ring.Now - markedAt > Reaction;
                // Whoever keeps away stands still until 0.35 s into the blow, then steps back
                // until 0.8 s and finally goes towards the man, who is open by then. Whoever
                // strikes first simply turns to the marked one.
                Steer(!isSeen || (way == "away" && !isOver && ring.Now - drawnAt <= Reaction) || (way == "away" && !strikes) ? ""
                    : KeyToward(ring, way == "first" || isOver ? Ring.PlaceOf(next!) - ring.Hero : ring.Hero - Ring.PlaceOf(next!)));
                // Before a blade they cover themselves until they strike, and one of several with bare hands waits behind his guard.
                bool isFree = way == "blind" || (weapon == "Fist" && !turns.IsAnyGuarded(ring.HeroId));
                // The button is down for four steps of every twenty, three times a second. With no
                // mark in sight he clicks only where that does no harm; whoever steps away holds
                // back until the blow has passed.
                ring.Yard.Press("MouseLeft", frame % 20 < 4 && (isSeen ? way != "away" || isOver : isFree));
                ring.Yard.Frame();
            }

            return full - ring.Yard.Player.GetPlayerHP();

            // The old key is let go before the new one goes down, so that two directions are not
            // held together. An unchanged wish does nothing, which keeps a held key held.
            void Steer(string wanted)
            {
                if (wanted == key) return;
                if (key != "") ring.Yard.Press(key, false);
                if (wanted != "") ring.Yard.Press(wanted);
                key = wanted;
            }
        }
    }

    [Theory, InlineData("W"), InlineData("A"), InlineData("S"), InlineData("D")]
    public void Out_of_a_ring_of_five_he_gets_on_any_side_without_sprinting(string key)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // Five men at steps of 72 degrees on a circle of 3 m, so none of the four keys leads
        // through a gap of the same shape.
        for (int i = 0; i < 5; i++) ring.Spawn("NPC/Boxing/Gull", 3 * MathF.Sin(i * MathF.Tau / 5), 3 * MathF.Cos(i * MathF.Tau / 5));
        ring.Run(4);
        var start = ring.Hero;
        ring.Yard.Press(key);
        // The wait itself is the check: 4.5 m in 1.8 s take him past the circle at walking speed.
        output.WriteLine($"{ring.Until(() => Vector3.Distance(ring.Hero, start) > 4.5f, 1.8):0.00} s");
    }

    [Fact]
    public void Two_blows_that_are_stopped_in_one_step_both_spring_back()
    {
        using var ring = new Ring();
        var turns = ring.Yard.Find<FightTurns>();
        turns.StopBlow(1);
        turns.StopBlow(2);
        // Both stops are set in the same step, and the second must not replace the first. Taking
        // one also uses it up, as the next line shows.
        Assert.True(turns.TakeStop(1) && turns.TakeStop(2));
        Assert.False(turns.TakeStop(1) || turns.TakeStop(2));
        turns.StopBlow(1);
        // A stop that nobody takes has to lapse within 0.2 s, so that it does not throw back a
        // later blow that was not stopped.
        ring.Run(0.2);
        Assert.False(turns.TakeStop(1), "A stop still counts for a later blow.");
    }

    [Fact]
    public void In_a_brawl_he_and_his_opponent_stay_in_the_middle_of_the_picture_which_turns_calmly_and_not_while_he_goes_away()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // With 5000 health none of them falls in the fourteen seconds, so there is an opponent all
        // the time.
        foreach (int i in (int[])[0, 1, 2]) ring.People.SetNPCCurrentHP(ring.Spawn("NPC/Boxing/Gull", (i - 1) * 0.8f, 5 + i).Id, 5000);
        var camera = ring.Yard.Find<ICameraManager>();
        var (heroes, opponents, turns) = (new List<float>(), new List<float>(), new List<float>());
        float yaw = 0;
        for (int frame = 0; frame < 60 * 14; frame++)
        {
            ring.Yard.Press("MouseLeft", frame % 20 < 4);
            ring.Yard.Frame();
            float before = yaw;
            yaw = ring.Yard.Eye.Transform.Forward.Yaw();
            // The first two seconds are left out, while the camera settles. The yaw is still
            // brought up to date before this, so that the first turn measured is one step's and
            // not the sum of two seconds.
            if (frame < 120) continue;
            // The turn of one step times 60 gives degrees a second.
            turns.Add(MathF.Abs(Numbers.TurnBetween(before, yaw)) * 60);
            heroes.Add(camera.WorldToViewportPoint(ring.Yard.Place + Vector3.UnitY).X);
            // In some steps there may be no opponent. Those are left out, so his share refers to
            // the steps in which he had one.
            if (ring.Yard.Find<DefaultPlayerActor>().Fight.Opponent is { } opponent) opponents.Add(camera.WorldToViewportPoint(opponent + Vector3.UnitY).X);
        }

        output.WriteLine($"hero {Share(heroes):0.00}, opponent {Share(opponents):0.00} of the time in the middle third; at most {turns.Max():0} degrees a second");
        Assert.True(Share(heroes) > 0.85f && Share(opponents) > 0.7f);
        Assert.InRange(turns.Max(), 5, 40);

        ring.Until(() => ring.Yard.Find<DefaultPlayerActor>().Fight.Opponent != null, 2);
        // The helper divides the angle to the camera by 90 and picks from W, D, S, A in turn. The
        // 720 keeps the number positive: -90 becomes 630, then 7, and 7 modulo 4 is 3, so A.
        ring.Yard.Press(KeyToward(ring, ring.Yard.Place - ring.Yard.Find<DefaultPlayerActor>().Fight.Opponent!.Value));
        // The picture may still come to rest in the first second of his going away. Only the
        // second after that has to be steady within 2 degrees.
        ring.Run(1);
        yaw = ring.Yard.Eye.Transform.Forward.Yaw();
        ring.Run(1);
        Assert.Equal(yaw, ring.Yard.Eye.Transform.Forward.Yaw(), 2f);

        static float Share(List<float> places) => (float)places.Count(x => x is > 1 / 3f and < 2 / 3f) / places.Count;
    }

    [Fact]
    public void Before_a_crowd_the_camera_draws_back_and_rises_softly()
    {
        var (alone, _) = Film(1);
        var (crowded, fastest) = Film(4);
        // The place is an average over four seconds after the camera has settled, and the crowd
        // must move it by 0.8 m back and 0.5 m up against a single opponent.
        Assert.True(crowded.X > alone.X + 0.8f && crowded.Y > alone.Y + 0.5f, $"{alone} before one, {crowded} before four");
        Assert.InRange(fastest, 0, 4);

        // Metres behind and above him, and those a second by which the camera rises at most.
        static (Vector2 Place, float Fastest) Film(int count)
        {
            using var ring = new Ring();
            ring.Cheat("freeze health on");
            // The first man stands at x -1.8 in both films. Four fill the width up to 1.8, so the
            // films differ only in the added men.
            for (int i = 0; i < count; i++) ring.Spawn("NPC/Boxing/Gull", (i - 1.5f) * 1.2f, 4);
            ring.Run(4);
            var (sum, fastest, last, frames) = (Vector2.Zero, 0f, Off().Y, 0);
            // The right side is worked out in full before anything is assigned, so the change in
            // height is taken against the last step even though the last height is replaced in the
            // same statement.
            ring.Run(4, () => (sum, fastest, last, frames) = (sum + Off(), MathF.Max(fastest, MathF.Abs(Off().Y - last) * 60), Off().Y, frames + 1));
            return (sum / frames, fastest);

            // The pattern with var matches whatever it is given and is there to name the
            // difference; the default after the colon is not reached.
            Vector2 Off() => ring.Yard.Eye.Transform.Position - ring.Yard.Place is var off ? new(off.Flat().Length(), off.Y) : default;
        }
    }

    [Theory, InlineData("NPC/Boxing/Gull", 1.8f), InlineData("Boss/Zombie", 2.3f)]
    public void With_a_thin_wall_at_his_back_he_and_whoever_strikes_him_are_in_the_picture(string kind, float height)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The wall is a quarter of a metre thick and half a metre behind him, so the camera must
        // come to stand before it, above it or beyond it.
        ring.Build(new(0, 2, -0.6f), new(20, 4, 0.25f));
        ring.Cheat($"spawn {kind} 4");
        ring.Run(4);
        var places = new List<Vector3>();
        int seen = 0, all = 0;
        ring.Run(3, () =>
        {
            IAttackers.FindAttackers([ring.Yard.Find<FightTurns>(), ring.Yard.Find<BossManager>()], ring.HeroId, ring.Yard.Place, 4, places);
            // A step in which nobody attacks says nothing about the picture and is not counted
            // among the total.
            if (places.Count == 0) return;
            all++;
            // Both must be in view in the same step: the middle of the hero and a point at head
            // height over the nearest place found, taken from the hero's ground.
            if (ring.Yard.Eye.IsInView(ring.Yard.Place + Vector3.UnitY) && ring.Yard.Eye.IsInView(places[0].WithY(ring.Yard.Place.Y + height))) seen++;
        });
        // Of about 180 steps more than 120 must have had an attacker, or the share of nine tenths
        // would rest on too few.
        Assert.True(all > 120 && seen > all * 0.9f, $"{seen} of {all}");
    }

    [Fact]
    public void The_picture_turns_to_whoever_attacks_him_from_behind_and_no_longer_once_he_is_led_away()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // He is spawned behind the hero and to the side, where the camera does not look at first.
        var gull = ring.Spawn("NPC/Boxing/Gull", 2, -2);
        ring.Run(4);
        var eye = ring.Yard.Eye.Transform;
        Assert.True(MathF.Abs(eye.Forward.Yaw()) > 20);

        ring.Do(() =>
        {
            var goal = ring.Yard.World.Scenes.Active.AddObject("Goal").Transform;
            // The goal lies in the direction in which the camera already looks, so the walk itself
            // gives it no reason to turn.
            goal.Position = ring.Yard.Place + eye.Forward.Flat().Unit() * 20;
            ring.People.ForcedRemoveObjectByID(gull.Id);
            ring.Yard.Find<IDefaultPlayerActor>().GoToPoint(goal);
        });
        ring.Run(0.5);
        // This shows that the hero has really been handed to the other actor before the yaw is
        // taken.
        Assert.Equal("GoToPointPlayerActor", ring.Yard.Actor);
        float yaw = eye.Forward.Yaw();
        ring.Run(5);
        Assert.Equal(0, Numbers.TurnBetween(yaw, eye.Forward.Yaw()), 1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Of_several_with_guns_those_who_wait_hide_or_else_come_round_to_the_other_side(bool hasCover)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The cover is a low wall, 2 m wide and halfway between them. In the other row the street
        // is empty.
        if (hasCover) ring.Build(new(0, 0.6f, 8), new(2, 1.2f, 0.6f));
        var gulls = new[] { -1.5f, -0.5f, 0.5f, 1.5f }.Select(x => ring.Spawn(Ring.Gull, x, 16)).ToArray();
        double hidden = 0;
        // Ducking to reload does not count, since a gull does that anyhow. What is added up is the
        // time in which somebody hides while he could fire.
        ring.Run(15, () => hidden += gulls.Any(gull => gull.Controller.IsDucking && !gull.Controller.Arms.IsRechargeState) ? 1 / 60d : 0);
        float[] sides = [.. gulls.Select(gull => MathF.Atan2(Ring.PlaceOf(gull).X, Ring.PlaceOf(gull).Z) * 180 / MathF.PI)];
        output.WriteLine($"Somebody hid for {hidden:0.0} s; they stand at {string.Join(", ", sides.Select(side => $"{side:0}°"))}");
        // At the start they span about 11 degrees as seen from the hero. Without cover they must
        // have spread to more than 60, and with it somebody must have hidden for more than a
        // second.
        Assert.True(hasCover ? hidden > 1 : sides.Max() - sides.Min() > 60);
    }

    [Theory, InlineData(0.8f, 0.8f, true), InlineData(1.45f, 0.8f, true), InlineData(0.3f, 0.8f, false), InlineData(1.1f, 3.8f, true), InlineData(0.8f, 3.8f, false)]
    public void Behind_something_low_he_ducks_under_fire_while_he_stands_there_or_reloads(float height, float distance, bool ducks)
    {
        using var ring = new Ring();
        ring.Build(new(0, height / 2, distance), new(4, height, 0.6f));
        ring.Cheat("give Ammo/AssaultRifleAmmo 90");
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Run(4);
        var gunman = ring.Spawn("NPC/StreetGangster2", 0, 13);
        // The gunman must have turned on him first: the hero ducks under fire and not merely
        // because there is a wall.
        ring.Until(() => ring.Yard.Find<FightTurns>().MenaceTo(gunman.Id, ring.HeroId) != Menace.None, 6);
        ring.Run(0.5);
        Assert.Equal(ducks, IsLow(ring));
        // The rest is about how he gets up and down again, which means nothing where he does not
        // duck.
        if (!ducks) return;
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Run(1.5);
        Assert.Equal(health, ring.Yard.Player.GetPlayerHP(), 0.5f);

        // Aiming brings him up, the reload down again, and a jump up for good: he must still be
        // standing two seconds later.
        ring.Yard.Press("MouseRight");
        ring.Run(0.6);
        Assert.False(IsLow(ring));
        ring.Yard.Hold("MouseLeft", 0.3);
        ring.Yard.Hold("R", 0.1);
        ring.Run(0.5);
        Assert.True(IsLow(ring));
        ring.Yard.Hold("Space", 0.25);
        Assert.False(IsLow(ring));
        ring.Run(2);
        Assert.False(IsLow(ring));
    }

    /// <summary>
    /// The bollard and the railing are the counterexamples: things one can stand behind that do not
    /// stop a shot well enough to duck for.
    /// </summary>
    [Theory, InlineData("Sacks", true), InlineData("Drums", true), InlineData("Barrel", true), InlineData("Bollard", false), InlineData("Railing", false)]
    public void He_ducks_behind_things_of_the_street_that_stop_shots(string prop, bool ducks)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat($"spawn Prop/{prop} 1.2");
        var gunman = ring.Spawn("NPC/StreetGangster2", 0, 13);
        ring.Until(() => ring.Yard.Find<FightTurns>().MenaceTo(gunman.Id, ring.HeroId) != Menace.None, 6);
        ring.Run(0.5);
        Assert.Equal(ducks, IsLow(ring));
    }

    [Theory, InlineData(8, true), InlineData(14, false)]
    public void A_blast_that_is_too_far_away_to_hurt_a_constable_makes_him_flinch(float distance, bool flinches)
    {
        using var ring = new Ring();
        var (constable, farthestWithin) = PutConstable(ring);
        // The constable stands at z 6, so the number of the row is his own distance from the blast
        // and not the hero's.
        ring.Do(() => ring.Yard.Find<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, Ring.At(0, 0.1f, 6 + distance)));
        float most = farthestWithin(1);
        output.WriteLine($"His head moves by {most:0.00} m");
        // His health must be full in both rows. The head alone tells whether he flinched, and 0.1
        // m parts that from mere breathing.
        Assert.Equal((flinches, constable.Status.MaxHP), (most > 0.1f, constable.Status.CurrentHP));
    }

    [Fact]
    public void Two_blasts_at_once_make_him_flinch_once_and_so_do_the_next_two()
    {
        using var ring = new Ring();
        var (_, farthestWithin) = PutConstable(ring);
        for (int i = 0; i < 2; i++)
        {
            ring.Do(() =>
            {
                // Both go off in one step, 8 m beyond him and a metre to either side, so neither
                // has any lead over the other.
                foreach (float aside in (float[])[-1, 1]) ring.Yard.Find<IExplosionManager>().InitExplosion(-1, ExplosionType.Grenade, Ring.At(aside, 0.1f, 14));
            });
            Assert.True(farthestWithin(0.7) > 0.1f);
            // After the flinch his head has to stay near its place for 0.8 s. A second flinch kept
            // waiting by the first would show here.
            Assert.True(farthestWithin(0.8) < 0.1f);
        }
    }

    [Theory, InlineData(1), InlineData(1.3f)]
    public void Over_a_low_wall_they_hit_whoever_stands_up_and_while_he_ducks_nobody_stands_there_for_long(float height)
    {
        using var ring = new Ring();
        // The two heights are both low enough to fire over, and he stands right behind the wall.
        ring.Build(new(0, height / 2, 1), new(5, height, 0.6f));
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        var four = Enumerable.Range(0, 4).Select(i => ring.Spawn("NPC/StreetGangster2", i * 3 - 4.5f, 15)).ToArray();
        ring.Run(4);
        // Aiming keeps him upright, so the loss of the next six seconds is that of somebody who
        // shows himself. Health is frozen only after it has been measured.
        ring.Yard.Press("MouseRight");
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Run(6);
        float left = ring.Yard.Player.GetPlayerHP();

        ring.Cheat("freeze health on");
        ring.Yard.Press("MouseRight", false);
        ring.Run(8);
        var (places, still) = (new Vector3[4], new double[4]);
        double longest = 0;
        ring.Run(14, () =>
        {
            for (int i = 0; i < 4; i++)
            {
                // He stands there as long as he is up, within half a metre of the remembered place
                // and not in the state Hold. Otherwise the place and the clock are set anew.
                bool stands = !four[i].Controller.IsDucking && Vector3.Distance(Ring.PlaceOf(four[i]), places[i]) < 0.5f && Ring.StateOf(four[i]) != "Hold";
                if (!stands) (places[i], still[i]) = (Ring.PlaceOf(four[i]), 0);
                // The time is raised and compared in the same expression, so the longest stay
                // includes the present step. The places start at the origin, far from all four, so
                // the first step sets them.
                longest = Math.Max(longest, still[i] += 1 / 60d);
            }
        });
        output.WriteLine($"Upright he loses {health - left:0}; at most they stand there for {longest:0.0} s");
        Assert.InRange(health - left, 8, 90);
        Assert.InRange(longest, 0.1, 6);
    }

    [Fact]
    public void Of_six_with_guns_some_hide_behind_what_stands_there_and_fire_from_it_and_nobody_stays_beside_another()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Build(new(-4, 0.55f, 11), new(2, 1.1f, 0.8f));
        ring.Build(new(5, 0.7f, 13), new(4, 1.4f, 1.8f));
        ring.Build(new(10, 2, 9), new(0.8f, 4, 2));
        var six = Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/StreetGangster2", i * 1.2f - 3, 19)).ToArray();
        var (hidden, peeking, close, angles) = (new List<int>(), new List<int>(), new List<int>(), new List<float>());
        ring.Run(4);
        ring.Run(20, () =>
        {
            Vector3[] places = [.. six.Select(Ring.PlaceOf)];
            // The state alone is not enough: the line from 0.7 m above his place to the hero must
            // also be blocked, so a man who believes himself hidden is not counted.
            hidden.Add(six.Count(man => Ring.StateOf(man) == "Hidden" && ring.Yard.World.Physics.IsBlocked(
                man.GetInstancePosition() + Vector3.UnitY * 0.7f, ring.Yard.Place + Vector3.UnitY, MissionLayers.Cover(ring.Yard.World.Layers))));
            peeking.Add(six.Count(man => Ring.StateOf(man) == "Peek"));
            // Positions are compared and not men, to leave out the man himself. Whoever has
            // another within 1.5 m counts as close.
            close.Add(places.Count(place => places.Any(other => other != place && Vector3.Distance(place, other) < 1.5f)));
            float[] sides = [.. places.Select(place => MathF.Atan2(place.X, place.Z) * 180 / MathF.PI)];
            angles.Add(sides.Max() - sides.Min());
        });

        output.WriteLine($"{hidden.Average():0.0} hide and {peeking.Average():0.0} fire from cover, {close.Average():0.0} stand close, over {angles.Average():0}°");
        Assert.InRange(hidden.Average() + peeking.Average(), 1, 3);
        // The sum above could come from hiding alone. Both parts have to be there, so whoever
        // hides also fires from his cover.
        Assert.True(hidden.Average() > 0.3 && peeking.Average() > 0.3);
        Assert.InRange(close.Average(), 0, 1);
        Assert.InRange(angles.Average(), 50, 150);
    }

    [Fact]
    public void Four_with_guns_go_where_they_see_him_past_kiosks_and_a_shot_flies_through_a_stall()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The cheat puts things ahead of him.
        foreach (var (kind, x, z) in new[] { ("Kiosk", 0, 5), ("Kiosk", 5, 8), ("Kiosk", -5, 9), ("Stall", -6, 4) })
        {
            // The hero is put 6 m short of the place and the thing then appears 6 m ahead of him.
            // For the kiosk at 5, 8 he stands at 5, 2.
            ring.PutHero(x, z - 6);
            ring.Cheat($"spawn Prop/{kind} 6");
        }

        ring.PutHero(0, 0);
        var four = Enumerable.Range(0, 4).Select(i => ring.Spawn("NPC/StreetGangster2", i * 2 - 3, 16)).ToArray();
        ring.Run(4);
        var seeing = new List<int>();
        // Whoever has seen him within the last second counts, which bridges short breaks in the
        // line of sight.
        ring.Run(15, () => seeing.Add(four.Count(man => ring.Now - man.Controller.Arms.SeenAt < 1)));
        output.WriteLine($"{seeing.Average():0.0} of 4 see him");
        Assert.InRange(seeing.Average(), 2, 4);

        var (layers, stall) = (ring.Yard.World.Layers, Ring.At(-6, 0, 4));
        // The counter of the stall stops a shot at 0.6 m and its roof at 2.35 m, while at 1.5 m it
        // flies through. Open and blocked are opposites, hence the check for inequality.
        foreach (var (height, isOpen) in new[] { (0.6f, false), (1.5f, true), (2.35f, false) })
            Assert.NotEqual(isOpen, ring.Yard.World.Physics.IsBlocked(
                stall + new Vector3(0, height, -2), stall + new Vector3(0, height, 2), MissionLayers.EnemyShootable(layers)));
    }

    [Fact]
    public void Whoever_hides_is_left_alone_for_some_seconds_and_then_one_of_four_with_guns_comes_round_to_where_he_sees_him_from_afar()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The wall reaches from x 2 to 10 and stands 2 m before the place to which he is moved, so
        // those who were looking at him lose him at once.
        ring.Build(new(6, 2, 2), new(8, 4, 0.5f));
        var four = Enumerable.Range(0, 4).Select(i => ring.Spawn("NPC/StreetGangster2", i * 2 - 3, 15)).ToArray();
        ring.Run(5);
        ring.PutHero(6, 0);
        float nearest = float.PositiveInfinity;
        // The distance is gathered on the way, because a gunman may come close and go back again
        // before anybody sees the hero.
        double seconds = ring.Until(() => CountSeeing() > 0, 20, () => nearest = MathF.Min(nearest, four.Min(ring.DistanceOf)));
        output.WriteLine($"{seconds:0.0} s; {string.Join(", ", four.Select(man => $"{Ring.StateOf(man)} {ring.DistanceOf(man):0.0}"))}, never nearer than {nearest:0.0}");
        // In the first step in which he is seen it is by one man, so the others have not come
        // round together with him.
        Assert.Equal(1, CountSeeing());
        Assert.InRange(seconds, 4, 16);
        Assert.InRange(nearest, 6, 20);

        // Sight is tested by geometry, from eye height to the hero's middle, and does not depend
        // on what the gunmen believe.
        int CountSeeing() => four.Count(man => !ring.Yard.World.Physics.IsBlocked(
            man.GetInstancePosition() + Vector3.UnitY * 1.4f, ring.Yard.Place + Vector3.UnitY, MissionLayers.Cover(ring.Yard.World.Layers)));
    }

    /// <summary>A lorry hides him from the hero, who waits in the open.</summary>
    [Fact]
    public void A_lone_gunman_does_not_wait_behind_what_is_only_in_his_own_way()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        // The lorry fills z 8.9 to 11.1 and is higher than a man. The gull starts 2 m behind it,
        // where it protects him but also takes his view.
        ring.Build(new(0, 1.3f, 10), new(7, 2.6f, 2.2f));
        var gull = ring.Spawn(Ring.Gull, 1.5f, 13);
        double since = ring.Now, longest = 0;
        int rounds = CountRounds();
        ring.Run(45, () =>
        {
            int left = CountRounds();
            // A fall of the sum is a shot. A reload raises it and must not set the clock back, as
            // he would otherwise seem busy.
            if (left < rounds) since = ring.Now;
            rounds = left;
            longest = Math.Max(longest, ring.Now - since);
        });
        output.WriteLine($"He fired nothing for {longest:0.0} s.");
        Assert.InRange(longest, 0, 8);

        // The sum goes over all his weapons, so a change from one to another does not look like a
        // shot.
        int CountRounds() => gull.Controller.Arms.Weapons.Sum(weapon => weapon.CartridgeAmmo);
    }

    [Fact]
    public void Whoever_has_just_hidden_is_held_down_by_shots_over_the_place_where_he_was_seen_and_not_hurt_by_them()
    {
        using var ring = new Ring();
        ring.Build(new(6, 2, 2), new(8, 4, 0.5f));
        var four = Enumerable.Range(0, 4).Select(i => ring.Spawn("NPC/StreetGangster2", i * 2 - 3, 15)).ToArray();
        ring.Run(5);
        ring.PutHero(6, 0);
        // Half a second covers the shots that were already on their way when he was moved; the
        // health is taken after it.
        ring.Run(0.5);
        float health = ring.Yard.Player.GetPlayerHP();
        int rounds = CountRounds(), shots = 0;
        ring.Run(3.5, () =>
        {
            int left = CountRounds();
            // A reload would make the difference negative and take shots off again, so it counts
            // as 0.
            shots += Math.Max(0, rounds - left);
            rounds = left;
        });
        output.WriteLine($"{shots} shots");
        Assert.InRange(shots, 4, 60);
        // He must not lose anything. The room above allows for health that comes back by itself.
        Assert.InRange(ring.Yard.Player.GetPlayerHP(), health, health + 20);

        int CountRounds() => four.Sum(man => man.Controller.Arms.Weapons.Sum(weapon => weapon.CartridgeAmmo));
    }

    [Theory, InlineData(0, 6), InlineData(6, 0)]
    public void Behind_a_van_six_with_guns_come_no_nearer_than_they_need_to_shoot_also_where_the_van_stands_in_their_way_from_the_start(float x, float z)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("give Ammo/AssaultRifleAmmo 90");
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        ring.Build(new(0, 1.2f, 3.6f), new(2.2f, 2.4f, 5));
        // In one row they stand in a file straight behind the van, from z 15 to 22.5. In the other
        // they stand abreast from x -2.5 to 2.5, a metre farther back each.
        var six = Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/StreetGangster2", x * (i - 2.5f) / 6, 15 + i * (1 + z / 12))).ToArray();
        var distances = new List<float>();
        ring.Run(25, () => distances.AddRange(six.Select(ring.DistanceOf)));
        output.WriteLine($"{distances.Min():0.0} to {distances.Max():0.0} m, {distances.Average():0.0} on average");
        // The nearest any of them came in 25 s is at least 6 m, so the van in the way is no excuse
        // for running up to him.
        Assert.InRange(distances.Min(), 6, 12);
        Assert.InRange(distances.Average(), 9, 20);
        // Whoever has a friend in his line steps out from behind him.
        Assert.All(six, man => Assert.Equal(man.Status.MaxHP, man.Status.CurrentHP));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Six_with_guns_who_come_in_a_clump_open_out_at_once_also_where_a_van_hides_him(bool isHidden)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        if (isHidden) ring.Build(new(0, 1.2f, 3.6f), new(2.2f, 2.4f, 5));
        // Two files a metre apart and six men deep, who at the start cover no more than a few
        // degrees as seen from the hero.
        var six = Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/StreetGangster2", i % 2 - 0.5f, 16 + i)).ToArray();
        ring.Run(4);
        // The angles are taken from the hero and put in order, so that neighbours in the list are
        // also neighbours in the half-circle.
        var angles = six.Select(man => Vectors.SignedAngle(Vector3.UnitZ, Ring.PlaceOf(man) - ring.Hero, Vector3.UnitY)).Order().ToArray();
        output.WriteLine(string.Join(", ", angles.Select(angle => $"{angle:0}")));
        Assert.InRange(angles[^1] - angles[0], 60, 180);
        // The smallest gap between neighbours has to be 4 degrees, so the width above cannot come
        // from one man who has gone far out.
        Assert.InRange(angles.Zip(angles.Skip(1), (one, next) => next - one).Min(), 4, 30);
    }

    [Fact]
    public void One_of_three_with_guns_opens_fire_while_the_others_run_and_whoever_only_stands_there_is_soon_in_trouble()
    {
        using var ring = new Ring();
        var three = Enumerable.Range(-1, 3).Select(i => ring.Spawn(Ring.Gull, i * 4, 16)).ToArray();
        float full = ring.Yard.Player.GetPlayerHP();
        // The magazine of one of the three falls below ten within 3.2 s, so somebody has fired
        // while the others were still running.
        ring.Until(() => three.Any(man => man.Controller.Arms.Weapons[1].CartridgeAmmo < 10), 3.2);
        // The opening shot costs him nothing and so serves as a warning. Eight seconds later he
        // must have lost at least 35 percent.
        Assert.Equal(full, ring.Yard.Player.GetPlayerHP());
        ring.Run(8);
        output.WriteLine($"{ring.Yard.Player.GetPlayerHP() / full:0%}");
        Assert.InRange(ring.Yard.Player.GetPlayerHP() / full, 0, 0.65f);
    }

    /// <summary>
    /// A row gives the point of the hit on the body, sideways and in height, and the number of the
    /// animation that belongs to it.
    /// </summary>
    [Theory]
    [InlineData(-0.1f, 0.5f, 8), InlineData(0.1f, 0.5f, 9), InlineData(0, 1, 3), InlineData(-0.15f, 1.3f, 4), InlineData(0.15f, 1.3f, 5), InlineData(0, 1.6f, 6)]
    public void Whoever_staggers_under_fire_shows_where_he_is_hit(float aside, float height, int reaction)
    {
        using var ring = new Ring();
        var shown = new HashSet<float>();
        // Now and then he is only driven back.
        for (int i = 0; i < 4; i++)
        {
            var man = ring.Spawn(Ring.Gull, i * 3, 9, NPCBehaviourType.QuestActor1);
            ring.Run(0.5);
            ring.Do(() =>
            {
                var body = man.Presenter.GetModel().Transform;
                // The point is given in the man's own space, slightly before his body, and the
                // shot flies against his facing. The result therefore does not depend on where he
                // stands or which way he looks.
                man.Hit(new()
                {
                    OwnerId = man.Id, OtherId = ring.HeroId, Damage = man.Status.MaxHP * 0.3f, DamageType = DamageType.Bullet,
                    HitPos = body.ToWorld(new(aside, height, 0.1f)), HitDir = -body.Forward,
                });
            });
            ring.Run(0.1);
            shown.Add(man.Presenter.GetAnimator().GetNumber(HumanoidAnimationsContainer.HitByMeleeTypeHash));
        }

        // Of four men at least one must show the reaction to that place. The others may show 7
        // instead, which stands for merely being driven back, but no other number.
        Assert.Contains(reaction, shown);
        Assert.Subset(new HashSet<float> { reaction, 7 }, shown);
    }

    [Fact]
    public void Of_several_with_guns_behind_him_those_who_wait_come_round_to_where_he_looks()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var gulls = new[] { -1.5f, -0.5f, 0.5f, 1.5f }.Select(x => ring.Spawn(Ring.Gull, x, -14)).ToArray();
        double seen = 0;
        ring.Run(8);
        // Ten seconds have 600 steps, so the sum comes out as the average number of men before
        // him. All four began behind him.
        ring.Run(10, () => seen += gulls.Count(gull => Ring.PlaceOf(gull).Z > 0) / 600d);
        output.WriteLine($"Of four {seen:0.0} stand before him");
        Assert.True(seen > 2);
    }

    [Fact]
    public void Of_four_with_guns_two_fire_at_a_time_and_the_others_come_next()
    {
        using var ring = new Ring();
        var turns = ring.Yard.Find<FightTurns>();
        var fired = new double[4];
        ring.Run(12, () =>
        {
            int firing = 0;
            for (int i = 0; i < fired.Length; i++)
            {
                // No gunman is spawned here. Four invented ids ask in each step, as men who would
                // like to fire all the time, so the rule about turns is seen by itself.
                if (!turns.MayFire(i + 1, Vector3.UnitX * i, target: 9, isInPicture: true)) continue;
                fired[i] += 1 / 60d;
                firing++;
            }

            // Two at most, but also never nobody, so there is no pause while one pair hands over
            // to the next.
            Assert.InRange(firing, 1, 2);
        });
        // Two places for twelve seconds make 24 s, or 6 s for each of four. The band allows for
        // turns that are cut off at the end.
        Assert.All(fired, seconds => Assert.InRange(seconds, 4, 7.5));
    }

    [Fact]
    public void One_sees_which_of_six_gunmen_begins_before_the_next_one_does_and_whose_shot_has_hit()
    {
        using var ring = new Ring();
        var (turns, marks) = (ring.Yard.Find<FightTurns>(), ring.Yard.Find<ITargetMarkManager>());
        NPCContainer[] gunmen = [.. Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/StreetGangster2", i * 2 - 5, 14))];
        var begun = new Dictionary<int, double>();
        ring.Until(() => begun.Count > 2, 12, () =>
        {
            foreach (var gunman in gunmen)
                if (turns.MenaceTo(gunman.Id, ring.HeroId) == Menace.IsNext) begun.TryAdd(gunman.Id, ring.Now);
        });
        double[] starts = [.. begun.Values];
        output.WriteLine($"They begin at {string.Join(' ', starts.Select(start => $"{start:0.00}"))}");
        // The wait stops at the third man. Between two beginnings there must be at least 0.75 s,
        // so that the player can tell them apart.
        Assert.All(starts.Zip(starts.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.75, 4));
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < 100, 12);
        ring.Run(0.05);
        // The hit has to be readable from the turns shortly after the loss of health, and his mark
        // must be red then.
        var hitter = gunmen.First(gunman => turns.MenaceTo(gunman.Id, ring.HeroId) == Menace.HasHit);
        Assert.Equal(Dye.Red, marks.Marks.First(mark => mark.TargetID == hitter.Id).Alarm);
        // For all six the two have to agree: an alarm over those who begin or have hit and none
        // over the others, a missing mark counting as none.
        Assert.All(gunmen, gunman => Assert.Equal(turns.MenaceTo(gunman.Id, ring.HeroId) is Menace.IsNext or Menace.HasHit,
            marks.Marks.FirstOrDefault(mark => mark.TargetID == gunman.Id)?.Alarm != null));
    }

    [Theory, InlineData(false, 60, 1000), InlineData(true, 0, 45)]
    public void A_boss_hurts_whoever_only_goes_on_striking_and_falls_to_one_who_steps_back_from_his_blows(bool stepsBack, float leastLoss, float mostLoss)
    {
        using var ring = new Ring();
        ring.Cheat("level 5");
        ring.Cheat("give Weapon/Melee/Fist");
        ring.Run(0.5);
        var boss = ring.Spawn("NPC/BossMaf", 0, 2);
        var (blows, lost, health, own) = (0, 0f, boss.Status.CurrentHP, ring.Yard.Player.GetPlayerHP());
        double start = ring.Now;
        while (!boss.Status.IsDead && ring.Yard.Player.GetPlayerHP() > 0 && ring.Now - start < 90)
        {
            // The countdown warns him in the last half second before the hit. Without a countdown
            // it is null and the pattern does not match, so he goes on striking.
            bool isWarned = stepsBack && boss.Controller.SecondsToHit is > 0 and < 0.5f;
            ring.Yard.Press("S", isWarned);
            // He clicks for 0.1 s in every 0.5 s, but not while he steps back, so the two keys are
            // not mixed.
            ring.Yard.Press("MouseLeft", !isWarned && (ring.Now - start) % 0.5 < 0.1);
            ring.Run(1 / 60.0);
            if (boss.Status.CurrentHP < health) blows++;
            // Health that comes back would make the difference negative. It is cut off at 0, so
            // the sum is all that he was dealt and can exceed his full health.
            lost += MathF.Max(0, own - ring.Yard.Player.GetPlayerHP());
            (health, own) = (boss.Status.CurrentHP, ring.Yard.Player.GetPlayerHP());
        }

        output.WriteLine($"{blows} blows in {ring.Now - start:0} s, {lost:0} lost, {health:0} left to him");
        Assert.InRange(lost, leastLoss, mostLoss);
        // The careful one must really have won, with between 21 and 39 blows, and not just have
        // stayed out of the way for ninety seconds.
        if (stepsBack) Assert.True(boss.Status.IsDead && blows is > 20 and < 40);
    }

    /// <summary>He stands still, and whoever holds the trigger always aims at his chest. The guns are those of the level at which he comes.</summary>
    [Theory, InlineData("Pistol/Pistol9mm"), InlineData("Pistol/P20"), InlineData("Shotgun/M34")]
    public void A_boss_stands_up_to_a_shotgun_as_he_does_to_a_pistol(string gun)
    {
        using var ring = new Ring();
        ring.Cheat("level 5");
        ring.Cheat("freeze health on");
        ring.Cheat($"give Weapon/{gun}");
        ring.Cheat("resources");
        ring.Cheat("give Ammo/9mm 300");
        ring.Run(4);
        var boss = ring.Spawn("NPC/BossMaf", 0, 8, NPCBehaviourType.QuestActor1);
        ring.Run(0.5);
        ring.Yard.Press("MouseRight");
        ring.Yard.Press("MouseLeft");
        int hits = 0;
        float health = boss.Status.CurrentHP;
        double seconds = ring.Until(() => boss.Status.IsDead, 150, () =>
        {
            // The chest is read from the skeleton and not guessed from his place, so it is right
            // also while he sways from a hit.
            var chest = boss.Presenter.GetBoneTransform(HumanBone.Chest).Position;
            ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}"));
            if (boss.Status.CurrentHP < health) hits++;
            health = boss.Status.CurrentHP;
        });
        output.WriteLine($"{seconds:0} s, {hits} hits");
        // One band serves all three guns, so a shotgun at this distance may not fell him much
        // faster than a pistol.
        Assert.InRange(seconds, 28, 90);
    }

    [Theory, InlineData(false, 5, 14), InlineData(true, 0, 3)]
    public void Whoever_walks_on_while_a_boss_lays_his_beam_on_him_is_missed_and_no_two_shots_come_at_once(bool walks, int least, int most)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Spawn("NPC/BossMaf", 0, 16, NPCBehaviourType.ZombieChaseAndAttack);
        var hits = new List<double>();
        // The hits are counted by their event, because with his health frozen there is no loss to
        // be seen.
        ring.Yard.Player.AddListener<PlayerHitEvent>(_ => hits.Add(ring.Now), EventContextType.Scene);
        double start = ring.Now;
        ring.Run(40, () =>
        {
            // Eight seconds to the left and eight back to the right keep him moving for the whole
            // time without leading him away from the boss.
            bool isLeft = (ring.Now - start) % 16 < 8;
            ring.Yard.Press("A", walks && isLeft);
            ring.Yard.Press("D", walks && !isLeft);
        });
        output.WriteLine(string.Join(' ', hits.Select(at => $"{at - start:0.0}")));
        Assert.InRange(hits.Count, least, most);
        // Two shots on target must be more than 1.6 s apart. With one hit or none there is no pair
        // and the check passes.
        Assert.All(hits.Zip(hits.Skip(1)), pair => Assert.True(pair.Second - pair.First > 1.6));
    }

    [Fact]
    public void The_chief_of_the_committee_throws_a_grenade_at_the_hero_who_sees_from_the_start_where_it_will_go_off()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Spawn("NPC/BossMaf", 0, 16);
        var marks = ring.Yard.Find<ITargetMarkManager>();
        ring.Until(() => marks.Marks.Any(mark => mark.MarkName == TargetMarkType.Rocket), 25);
        // The grenade, the time and the sign are taken in the step in which the sign appears, that
        // is from the start of the throw.
        var (grenade, thrownAt, sign) = (ring.Yard.World.Scenes.FindComponent<Grenade>()!, ring.Now, marks.Marks.First(mark => mark.MarkName == TargetMarkType.Rocket));
        var last = Vector3.Zero;
        // Its place is remembered only while it is active, since afterwards the object may be
        // anywhere. What is left is the last place before it went off.
        ring.Until(() => !grenade.Object.IsActive, 5, () => last = grenade.Object.IsActive ? grenade.Transform.Position : last);
        output.WriteLine($"{ring.Now - thrownAt:0.00} s before it goes off at {last:0.0}, the sign is at {sign.WorldPosition:0.0}");
        // Compared on the level, the sign may be less than a metre off, and there must be more
        // than 0.8 s to get away from it.
        Assert.True(ring.Now - thrownAt > 0.8 && (last - sign.WorldPosition).Flat().Length() < 1);
    }

    /// <summary>Past his cheek, over his head, behind his back and below the brow of whoever ducks.</summary>
    [Theory, InlineData(6, 1.6f, 1.5f, false), InlineData(0, 2.1f, 1.5f, false), InlineData(0, 1.6f, 1.5f, true), InlineData(0, 1.6f, 0.8f, false)]
    public void The_hero_thins_out_only_before_somebody_whom_he_hides(float aside, float height, float neck, bool isThin)
    {
        var sight = new FoeSight();
        // The points are the camera 2 m behind him, his neck and the enemy's feet 12 m ahead.
        // Thirty calls of 1/60 s give the opacity half a second to change.
        for (int frame = 0; frame < 30; frame++) sight.Thin(new(0, height, -2), new(0, neck, 0), new(aside, 0, 12), isClose: false, isOverGun: false, 1 / 60f);
        Assert.Equal(isThin, sight.Opacity < 1);
    }

    [Theory, InlineData(0, 1), InlineData(2, 0), InlineData(10, 3)]
    public void Of_ten_with_guns_at_most_three_fire_at_a_time_and_one_whom_he_does_not_see_only_while_nobody_else_does(int seen, int unseenFiring)
    {
        using var ring = new Ring();
        var turns = ring.Yard.Find<FightTurns>();
        var fired = new double[10];
        int mostUnseen = 0, most = 0;
        // Four seconds let the turns get going from their first state. Their results are thrown
        // away before the real count.
        ring.Run(4, () => Ask(seen));
        Array.Clear(fired);
        (mostUnseen, most) = (0, 0);
        ring.Run(48, () => Ask(seen));
        output.WriteLine($"At most {most}, {mostUnseen} of them unseen; seconds {string.Join(' ', fired.Select(seconds => $"{seconds:0.0}"))}");
        // With nobody in the picture one fires, and he is unseen. With two seen both may fire and
        // no unseen one, and with ten the limit of three holds; there nobody is out of the
        // picture, so the unseen number is 0.
        Assert.Equal((seen == 0 ? 1 : Math.Min(seen, 3), seen < 10 ? unseenFiring : 0), (most, mostUnseen));
        var taking = seen == 0 ? fired : fired[..seen];
        // Among those who get a turn at all, the one who fired longest may have had at most twice
        // the time of the one who fired least.
        Assert.InRange(taking.Max() / taking.Min(), 1, 2);

        void Ask(int inPicture)
        {
            int firing = 0, unseen = 0;
            for (int i = 0; i < fired.Length; i++)
            {
                // The first ids count as in the picture and the rest as outside it, so the one
                // number of the row splits the ten.
                if (!turns.MayFire(i + 1, Vector3.UnitX * i, target: 9, isInPicture: i < inPicture)) continue;
                fired[i] += 1 / 60d;
                firing++;
                if (i >= inPicture) unseen++;
            }

            (most, mostUnseen) = (Math.Max(most, firing), Math.Max(mostUnseen, unseen));
        }
    }

    [Fact]
    public void A_passer_by_with_bare_fists_lets_go_of_whom_he_cannot_catch_until_he_is_hit_again()
    {
        using var ring = new Ring();
        var somebody = ring.Spawn(Ring.PasserBy, 0, 10);
        somebody.Status.AttackedByID(ring.HeroId);
        ring.Until(() => Ring.StateOf(somebody) == "Strike", 10);
        // In each step the hero is put 9 m before him again, so he runs without ever catching up.
        double seconds = ring.Until(() => Ring.StateOf(somebody) == "Idle", 14, () => ring.PutHero(0, Ring.PlaceOf(somebody).Z - 9));
        Assert.InRange(seconds, 7, 12);
        ring.Run(5);
        // Having given up he must stay calm for five more seconds with the hero near by. Only a
        // new attack starts the quarrel again, as the last lines show.
        Assert.Equal("Idle", Ring.StateOf(somebody));
        somebody.Status.AttackedByID(ring.HeroId);
        ring.Until(() => Ring.StateOf(somebody) == "Strike", 10);
    }

    [Fact]
    public void Constables_and_gulls_fight_each_other_and_leave_the_hero_alone()
    {
        using var ring = new Ring();
        // The two groups face each other 12 m apart, and 24 m or more from the hero, so they see
        // each other first.
        var constables = Enumerable.Range(0, 3).Select(i => ring.Spawn(Ring.Constable, -6, 24 + 3 * i, yaw: 90)).ToArray();
        var gulls = Enumerable.Range(0, 3).Select(i => ring.Spawn(Ring.Gull, 6, 24 + 3 * i, yaw: -90)).ToArray();
        float health = ring.Yard.Player.GetPlayerHP();
        double seconds = ring.Until(() => gulls.All(IsBeaten) || constables.All(IsBeaten), 90, () =>
        {
            // Checked in each step: a constable who turns on the hero for a moment only would not
            // show at the end.
            Assert.DoesNotContain(constables, npc => !IsBeaten(npc) && IsAtHero(ring, npc));
        });
        output.WriteLine($"{seconds:0} s; left: {constables.Count(npc => !IsBeaten(npc))} constables, {gulls.Count(npc => !IsBeaten(npc))} gulls");
        Assert.Equal(health, ring.Yard.Player.GetPlayerHP());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_constable_who_helps_the_hero_steps_out_of_his_line_of_fire_unless_he_only_watches(bool aims)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Rifle/AssaultRifle");
        if (aims) ring.Yard.Press("MouseRight");
        // The constable starts on the line between the hero and the gull, so he is in the way
        // until he moves.
        var (constable, gull) = (ring.Spawn(Ring.Constable, 0, 4, yaw: 0), ring.Spawn(Ring.Gull, 0, 14, NPCBehaviourType.Dance));
        ring.Run(5, KeepAlive);
        ring.Run(3, () =>
        {
            KeepAlive();
            float beside = VelmorUtils.DistancePointLine(Ring.PlaceOf(constable), ring.Hero, Ring.PlaceOf(gull));
            // The comparison with 1 binds more tightly than the equality, so this reads: he is off
            // the line exactly when the hero aims.
            Assert.True(beside > 1 == aims, $"He stands {beside} m beside the line.");
        });

        // The gull's health is filled up in each step, for without a living target there would be
        // no line of fire left to judge.
        void KeepAlive() => gull.Status.CurrentHP = gull.Status.MaxHP;
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_stray_bullet_is_no_quarrel_between_companion_and_police_unless_the_hero_is_wanted(bool isWanted)
    {
        using var ring = new Ring();
        if (isWanted) ring.Cheat("stars");
        var (mate, constable) = (ring.Spawn("NPC/StreetGangster1Teammate", -3, 3), ring.Spawn(Ring.Constable, 0, 12));
        // Each is hit once by the other for a single point, so both have the same cause for a
        // quarrel and neither is badly hurt.
        foreach (var (hit, by) in ((NPCContainer, NPCContainer)[])[(mate, constable), (constable, mate)])
            hit.Hit(new() { OwnerId = hit.Id, OtherId = by.Id, Damage = 1, DamageType = DamageType.Bullet });
        ring.Run(0.5);
        Assert.Equal(isWanted, ring.People.GetBestTargetForNPC(mate.Id).ID == constable.Id);
        Assert.Equal(isWanted, ring.People.GetBestTargetForNPC(constable.Id).ID == mate.Id);
    }

    [Fact]
    public void A_shot_turns_the_one_whom_it_hits_on_the_hero()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Pistol/Pistol9mm");
        ring.Run(1);
        ring.Spawn(Ring.Constable, 0, 20, NPCBehaviourType.QuestActor1);
        var (hit, other) = (ring.Spawn(Ring.Gull, -2, 10, yaw: 0), ring.Spawn(Ring.Gull, 3, 11, yaw: 0));
        ring.Run(0.3);
        // The two gulls look away from him at first, so the check after the shot shows a change
        // and not a fight that was already on.
        Assert.False(IsAtHero(ring, hit));
        ring.Shoot(() => PeopleScripting.CentreOf(hit));
        // Being shot at turns the one who is hit on the hero. His neighbour a few metres away
        // stays out of it.
        Assert.Equal((true, false), (IsAtHero(ring, hit), IsAtHero(ring, other)));
    }

    [Theory]
    [InlineData("passes", false)]
    [InlineData("stays", true)]
    [InlineData("comes close", true)]
    [InlineData("hurts one", true)]
    public void Gangsters_on_guard_warn_whoever_sets_foot_on_their_ground_before_they_attack(string what, bool attacks)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var (guard, mate) = (ring.Spawn("NPC/StreetGangster1", -2, 14), ring.Spawn("NPC/StreetGangster1", 2, 14));
        guard.Status.IsGuard = mate.Status.IsGuard = true;
        Claim(FractionType.Gangster);
        // Right after another notice none is shown for a while.
        ring.Do(() => ring.Yard.Find<Notification>().RemoveNotification(SituationType.None));
        ring.Run(4);
        // All four rows begin from the same point: a guard who warns and a notice that tells the
        // player why.
        Assert.Equal(("Warn", SituationType.GuardedGround), (Ring.StateOf(guard), ring.Yard.Find<Notification>().Current));

        // The ground changes hands instead of the hero leaving it, which for a gangster's guard
        // comes to the same: it is no longer his.
        if (what == "passes") Claim(FractionType.Army);
        if (what == "comes close") ring.Yard.Put(guard.GetInstancePosition().X, guard.GetInstancePosition().Y, guard.GetInstancePosition().Z - 2);
        if (what == "hurts one") mate.Hit(new() { OwnerId = mate.Id, OtherId = ring.HeroId, Damage = 1, DamageType = DamageType.Bullet });
        // Whoever stays has to be given the time of the warning. The other causes must work, or
        // not work, within 1.5 s.
        ring.Run(what == "stays" ? 8 : 1.5);
        Assert.Equal(attacks, Ring.StateOf(guard) is not ("Idle" or "Warn"));

        // The three corners make a triangle of 180 m in width round the origin, so the hero stands
        // on it wherever these rows put him.
        void Claim(FractionType owner)
            => ring.Do(() => ring.Yard.Find<DangerAreaManager>().Take([new([new(-90, -90), new(90, -90), new(0, 90)], new(-10, 100), owner, false)]));
    }

    [Theory]
    [InlineData("a shot elsewhere", false)]
    [InlineData("a shot elsewhere, by a soldier who guards nothing", true)]
    [InlineData("a star", true)]
    [InlineData("trespass", true)]
    [InlineData("a wounded comrade", true)]
    public void A_guard_needs_a_reason_to_attack(string reason, bool attacks)
    {
        using var ring = new Ring();
        var (guard, comrade) = (ring.Spawn("NPC/Soldier1", -3, 20), ring.Spawn("NPC/Soldier2", 3, 20));
        // One row has the same soldiers without the duty to guard, which shows that the duty is
        // what holds the others back.
        guard.Status.IsGuard = comrade.Status.IsGuard = !reason.EndsWith("nothing");
        void Fire() => ring.Do(() => ring.Yard.Find<IBattlefieldManager>().RegisterSource(ring.HeroId, BfSourceType.PlayerShoot, ring.Yard.Place, 25));
        Fire();
        ring.Run(2);
        // In all rows the shot has made them aware of the hero. Yet only the soldier who guards
        // nothing has left his idle state after two seconds.
        Assert.Equal((true, reason.EndsWith("nothing")), (IsAtHero(ring, guard), Ring.StateOf(guard) != "Idle"));

        if (reason == "a star") ring.Cheat("stars");
        if (reason == "a wounded comrade") comrade.Hit(new() { OwnerId = comrade.Id, OtherId = ring.HeroId, Damage = 1, DamageType = DamageType.Bullet });
        if (reason == "trespass")
            ring.Do(() => ring.Yard.Find<DangerAreaManager>().Take([new([new(-9, -9), new(9, -9), new(0, 9)], new(0, 100), FractionType.Army, false)]));
        ring.Run(1.5);
        // Staying calm includes giving a warning, so the one row without a reason passes in either
        // of the two states.
        Assert.Equal(attacks, Ring.StateOf(guard) is not ("Idle" or "Warn"));
    }

    [Fact]
    public void Sleepwalkers_on_guard_need_no_reason()
    {
        using var ring = new Ring();
        var guard = ring.Spawn("NPC/Undead/Walker", 0, 14);
        guard.Status.IsGuard = true;
        ring.Run(1.5);
        // Unlike the soldiers above he gets no shot, star or trespass to set him off. Being on
        // guard must not hold him back at all.
        Assert.True(Ring.StateOf(guard) is not ("Idle" or "Warn"));
    }

    [Theory, InlineData(180, false), InlineData(150, false), InlineData(210, false), InlineData(0, true), InlineData(40, true)]
    public void The_shield_takes_all_from_the_front_and_nothing_from_behind(float yaw, bool isHurt)
    {
        using var ring = new Ring();
        var bearer = ring.Spawn("NPC/PoliceWithShield", 0, 8, NPCBehaviourType.QuestActor1, yaw);
        ring.Run(0.6);
        foreach (float height in (float[])[0.4f, 1, 1.4f, 1.65f])
        {
            // The shot starts at z 2, and twice the way to the target is given as its direction,
            // so it reaches through the man and does not end at his surface.
            var shot = ShotUtils.MakePreshot(ring.Yard.World.Physics, null, Ring.At(0, 1.4f, 2), (Ring.At(0, height, 8) - Ring.At(0, 1.4f, 2)) * 2,
                MissionLayers.EnemyShootable(ring.Yard.World.Layers), useRaycastOffset: false);
            // In all rows the same man has to be hit, at four heights from shin to head. Only the
            // part differs: the shield when he faces the hero, the body when he does not.
            Assert.Equal((bearer.Id, isHurt), (shot.ShotHittableID, shot.ShotHittable!.GetBodyPartType() != BodyPartType.Shield));
        }
    }

    [Theory, InlineData(180, false), InlineData(0, true)]
    public void A_shot_that_a_shield_stops_gives_no_hit_mark(float yaw, bool isMarked)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Cheat("give Weapon/Pistol/Pistol9mm");
        ring.Run(1.5);
        var bearer = ring.Spawn("NPC/PoliceWithShield", 0, 8, NPCBehaviourType.QuestActor1, yaw);
        ring.Run(0.6);
        var aim = PeopleScripting.CentreOf(bearer);
        ring.Yard.Press("MouseRight");
        ring.Run(0.6);
        ring.Yard.Act(FormattableString.Invariant($"aim {aim.X} {aim.Y} {aim.Z}"));
        var heard = Hear(ring, () => ring.Yard.Press("MouseLeft"));
        // The sound of the bullet is asked for in both rows, so a missing hit mark cannot come
        // from a shot that went past him.
        Assert.Contains(heard, sound => sound.StartsWith("hit/bullet", StringComparison.OrdinalIgnoreCase));
        Assert.Equal(isMarked, heard.Any(sound => sound.StartsWith("hit/hit_mark", StringComparison.OrdinalIgnoreCase)));
    }

    [Theory]
    [InlineData(ArchetypeInfo.Default, DamageType.Blunt, "hit/melee/body")]
    [InlineData("Archetype/MonsterMutant", DamageType.Blunt, "hit/melee/stone")]
    [InlineData("Archetype/MonsterMutant", DamageType.Bullet, "hit/bullet/stone")]
    [InlineData("Archetype/Transformer", DamageType.Blunt, "hit/metal_barrel")]
    public void One_hears_what_the_hero_is_made_of_when_he_is_struck(string form, DamageType damage, string sound)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.Yard.Do($"wear {form}");
        ring.Run(1);
        var hit = new HitParams
        {
            OwnerId = ring.HeroId, Damage = 10, DamageType = damage, HitPos = ring.Yard.Place + Vector3.UnitY, HitDir = Vector3.UnitZ,
        };
        var heard = Hear(ring, () => ring.Yard.Player.Hit(hit));
        // Just one sound of a hit may begin. Its name is cut to the expected length, so any of
        // several variants with the same beginning will do.
        Assert.Equal(sound, Assert.Single(heard, each => each.StartsWith("hit/", StringComparison.OrdinalIgnoreCase))[..sound.Length], ignoreCase: true);
    }

    /// <summary>Names of the sounds that begin right after a deed.</summary>
    private static HashSet<string> Hear(Ring ring, Action deed)
    {
        // A set holds a sound once although it is heard in many steps. Voices that were already
        // playing before the deed turn up in it as well, so callers look for names that belong to
        // a hit.
        var heard = new HashSet<string>();
        ring.Do(deed);
        ring.Run(0.25, () => heard.UnionWith(ring.Yard.World.Sound.Voices.Select(voice => voice.Clip.Name)));
        return heard;
    }

    [Fact]
    public void Of_several_shields_two_come_to_blows_and_open_for_them_while_the_others_leave_room()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        for (int star = 0; star < 4; star++) ring.Cheat("stars");
        var bearers = Enumerable.Range(0, 5).Select(i => ring.Spawn("NPC/PoliceWithShield", 3 * i - 6, 12)).ToArray();
        ring.Run(6);
        var (near, opened) = (new List<int>(), new HashSet<int>());
        ring.Run(10, () =>
        {
            // The near ones are averaged over ten seconds, while those who opened their shields
            // are gathered by id, so one who does it twice counts once.
            near.Add(bearers.Count(bearer => ring.DistanceOf(bearer) < 3));
            opened.UnionWith(bearers.Where(bearer => !bearer.Controller.Arms.IsBehindShield).Select(bearer => bearer.Id));
        });
        output.WriteLine($"{near.Average():0.0} at arm's length; {string.Join(", ", bearers.Select(bearer => $"{ring.DistanceOf(bearer):0.0}"))} m");
        Assert.InRange(near.Average(), 0.5, 2.3);
        // At least one must open, or the hero could never hit them, and at most three of the five,
        // so the others do keep their place.
        Assert.InRange(opened.Count, 1, 3);
    }

    [Theory, InlineData("PoliceSwat1", 4, 60, true), InlineData("PoliceSwat1", 4, 11, true), InlineData("StreetGangster2", 0, 60, false)]
    public void Part_of_a_police_squad_takes_the_other_side_of_the_hero_and_keeps_it(string kind, int stars, float street, bool surrounds)
    {
        using var ring = new Ring();
        // The inner faces of the houses lie at half the street's width from the middle. A street
        // of 11 leaves 5.5 m on either side to get past him.
        ring.Build(new(street / 2 + 5, 3, 0), new(10, 6, 120));
        ring.Build(new(street / -2 - 5, 3, 0), new(10, 6, 120));
        ring.Cheat("freeze health on");
        for (int star = 0; star < stars; star++) ring.Cheat("stars");
        var squad = Enumerable.Range(0, 4).Select(i => ring.Spawn($"NPC/{kind}", 3 * i - 5, 14)).ToArray();
        ring.Run(16);
        var behind = new List<int>();
        // They start ahead of him, so whoever has a smaller z than he does has gone past. The
        // eight seconds after the first sixteen show that they stay there.
        ring.Run(8, () => behind.Add(squad.Count(mate => Ring.PlaceOf(mate).Z < ring.Hero.Z)));
        output.WriteLine($"{behind.Average():0.0} behind him; {string.Join(", ", squad.Select(mate => $"{Ring.PlaceOf(mate):0} {Ring.StateOf(mate)}"))}");
        Assert.Equal(surrounds, behind.Average() > 0.5);
    }

    [Fact]
    public void The_sky_constable_stays_five_metres_up_and_fires_from_there()
    {
        using var ring = new Ring();
        ring.Cheat("stars");
        var flyer = ring.Spawn("NPC/PoliceWithJetpack", 0, 40);
        ring.Run(3);
        var (heights, health) = (new List<float>(), ring.Yard.Player.GetPlayerHP());
        ring.Run(9, () => heights.Add(Ring.PlaceOf(flyer).Y));
        output.WriteLine($"{heights.Min():0.00} to {heights.Max():0.00} m up, {ring.DistanceOf(flyer):0.0} m away");
        // Checked for each step and not on average, so he may not dip to the ground to shoot.
        Assert.All(heights, height => Assert.InRange(height, 4.4f, 5.6f));
        Assert.True(ring.Yard.Player.GetPlayerHP() < health);
    }

    [Fact]
    public void A_rocket_flies_at_22_and_the_first_goes_wide_of_a_runner_whom_the_second_meets()
    {
        using var ring = new Ring(width: 300);
        ring.Cheat("freeze health on");
        for (int star = 0; star < 3; star++) ring.Cheat("stars");
        ring.PutHero(-60, 0);
        ring.Spawn("NPC/PoliceWithLaucher", -30, 34);
        // A rocket that has gone off may still be found as an object, so only an active one counts
        // as flying.
        Rocket? Flying() => ring.Yard.World.Scenes.FindComponent<Rocket>() is { Object.IsActive: true } rocket ? rocket : null;
        ring.Yard.Press("D");
        Assert.InRange(Follow(), 2, 5);
        // The first must be gone before the second is awaited, or the same rocket would be
        // followed twice.
        ring.Until(() => Flying() == null, 12);
        Assert.InRange(Follow(), 0, 1.3f);

        float Follow()
        {
            ring.Until(() => Flying() != null, 12);
            var rocket = Flying()!;
            var (from, start, nearest) = (rocket.Transform.Position, ring.Now, float.PositiveInfinity);
            ring.Run(0.6);
            // The distance over 0.6 s divided by the measured time gives the speed. It is a
            // straight line, so a curved path would come out as too slow.
            Assert.Equal(22, Vector3.Distance(from, rocket.Transform.Position) / (ring.Now - start), 1.0);
            Assert.Contains(ring.Yard.Find<ITargetMarkManager>().Marks, mark => mark.MarkName == TargetMarkType.Rocket);
            // The flight is followed until it ends or for three seconds, and the smallest level
            // distance to the running hero is kept.
            ring.Until(() => !rocket.Object.IsActive || ring.Now > start + 3, 4,
                () => nearest = MathF.Min(nearest, (rocket.Transform.Position - ring.Yard.Place).Flat().Length()));
            output.WriteLine($"{nearest:0.00} m from a hero at {ring.Hero:0}");
            return nearest;
        }
    }

    [Theory, InlineData("NPC/Undead/Spitter"), InlineData("NPC/Undead/Acid")]
    public void Acid_poisons(string kind)
    {
        using var ring = new Ring();
        ring.Spawn(kind, 0, 12);
        var effects = ring.Yard.Find<IStatusEffectManager>();
        ring.Until(() => effects.IsThisStatusActive(ring.HeroId, StatusEffectType.Poison), 12);
    }

    [Fact]
    public void A_sleepwalker_bursts_his_bottle_beside_the_hero()
    {
        using var ring = new Ring();
        var sleeper = ring.Spawn("NPC/Undead/Acid", 0, 12, NPCBehaviourType.ZombieChaseAndExplode);
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < health, 25);
        Assert.InRange(ring.DistanceOf(sleeper), 0, 4.5f);
    }

    [Fact]
    public void Whoever_is_felled_before_he_bursts_leaves_his_turn_to_the_next()
    {
        using var ring = new Ring();
        var turns = ring.Yard.Find<FightTurns>();
        var sleeper = ring.Spawn("NPC/Undead/Acid", 0, 3, NPCBehaviourType.ZombieChaseAndExplode);
        // The bottle must be about to burst, for only then does he hold a turn that could remain
        // taken after his death.
        ring.Until(() => turns.MenaceTo(sleeper.Id, ring.HeroId) == Menace.Bursts, 10);
        ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(sleeper.Id).Hit(HitParams.Deadly(sleeper.Id)));
        ring.Run(0.7);
        Assert.Null(turns.FindStriker(ring.HeroId));
    }

    [Fact]
    public void The_companion_follows_and_throws_grenades_also_beside_one_who_hides()
    {
        using var ring = new Ring();
        // A second companion, who is cowardly, stands by from the start. He must not keep the
        // other one from following and throwing.
        ring.Spawn("NPC/StreetGangster2CowardTeammate", 2, -4);
        var mate = ring.Spawn("NPC/QuestActors/Zerurar", 0, -20);
        ring.Until(() => ring.DistanceOf(mate) < 6, 8);
        var enemy = ring.Spawn(Ring.Gull, 4, 14, NPCBehaviourType.QuestActor1);
        // With 5000 health the enemy outlives the companion's bullets until a grenade reaches him.
        ring.People.SetNPCCurrentHP(enemy.Id, 5000);
        ring.People.AddTargetForTeammate(enemy.Id);
        ring.Until(() => enemy.Status.LastHit.DamageType == DamageType.Explosion, 60);
    }

    [Fact]
    public void Everybody_with_a_weapon_can_hurt_the_hero_with_it()
    {
        using var ring = new Ring(30);
        int stars = 0;
        var kinds = ring.Yard.Find<IDatabaseManager>().GetAllInfoByType<NPCInfo>()
            .Where(kind => kind is { IsTransformer: false, UsedWeapons.Length: > 0 });
        // One kind for each pair of last weapon and behaviour is enough. False sorts before true,
        // so the townsfolk come first, while there are no stars yet; stars are only ever added.
        foreach (var kind in kinds.DistinctBy(kind => (kind.UsedWeapons[^1], kind.PreferredBehaviour)).OrderBy(IsStrict))
        {
            // For less than that the police arrest him, and townsfolk flee from it.
            for (; IsStrict(kind) && stars < 3; stars++) ring.Cheat("stars");
            if (stars > 0) ring.Cheat("freeze stars on");
            if (kind.PreferredBehaviour is NPCBehaviourType.Teammate or NPCBehaviourType.CowardlyTeammate) continue;
            // A rocket would be the end of him.
            if (kind.PreferredBehaviour == NPCBehaviourType.ChaseAndAttackWithLauncher) continue;
            var npc = ring.Spawn(kind.GetName(), 0, 17);
            // The attack is entered by hand, so that those who would not quarrel with the hero by
            // themselves have a reason to.
            npc.Status.AttackedByID(ring.HeroId);
            float health = ring.Yard.Player.GetPlayerHP();
            output.WriteLine($"{kind}: {ring.Until(() => ring.Yard.Player.GetPlayerHP() < health, 20):0.0} s");
            // Everything is put back before the next kind: the attacker, his poison or fire, the
            // hero's footing, place and health. Something left over could hurt the hero and be
            // credited to the wrong weapon.
            ring.Do(() => ring.People.ForcedRemoveObjectByID(npc.Id));
            ring.Do(() => ring.Yard.Find<IStatusEffectManager>().RemoveTargetStatusEffects(ring.HeroId));
            ring.Run(0.5);
            ring.Until(() => ring.Yard.Actor == nameof(DefaultPlayerActor), 10);
            ring.PutHero(0, 0);
            ring.Do(() => ring.Yard.Player.HealPlayer(1000));
        }

        static bool IsStrict(NPCInfo kind) => kind.Fraction != FractionType.Civilian;
    }

    [Fact]
    public void Townsfolk_whom_he_has_struck_flee_as_soon_as_the_police_shoot()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.PasserBy, 0, 1.5f);
        man.Status.AttackedByID(ring.HeroId);
        // He must be fighting back first. Fleeing from the start would say nothing about the
        // police.
        ring.Until(() => Ring.StateOf(man) == "Strike", 4);
        for (int star = 0; star < 2; star++) ring.Cheat("stars");
        ring.Until(() => Ring.StateOf(man) == "Flee", 1);
    }

    /// <summary>Both ways in turn, five seconds each. His head tells which one it is.</summary>
    [Fact]
    public void Who_lies_is_kicked_from_above_and_then_out_of_a_crouch()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.PasserBy, 0, 1, NPCBehaviourType.QuestActor1);
        ring.People.SetNPCCurrentHP(man.Id, 5000);
        ring.Do(() => ring.People.DropNPCToRagdoll(man.Id, OrderExecute.Now, Vector3.Zero, -1));
        ring.Run(0.6);
        // The head of the hero as he stands is the measure from which each later dip is taken.
        float head = ring.Yard.Body.FindHead()!.Value.Y, health = man.Status.CurrentHP;
        var lowest = new List<(double At, float Dip)>();
        ring.Yard.Press("MouseLeft");
        double start = ring.Now;
        float dip = 0;
        ring.Run(14, () =>
        {
            // The deepest dip since the last hit is kept and goes back to 0 with each new one, so
            // a recorded blow has the depth of its own movement.
            dip = MathF.Max(dip, head - ring.Yard.Body.FindHead()!.Value.Y);
            if (man.Status.CurrentHP == health) return;
            lowest.Add((ring.Now - start, dip));
            (health, dip) = (man.Status.CurrentHP, 0);
        });
        output.WriteLine(string.Join(", ", lowest.Select(blow => $"{blow.At:0.0} s: {blow.Dip:0.00} m")));
        // One kind of kick dips the head by more than 0.38 m and the other by less than 0.3 m. The
        // gap between keeps a blow from passing for both.
        Assert.Contains(lowest, blow => blow.Dip > 0.38f);
        Assert.Contains(lowest, blow => blow.Dip < 0.3f);
        Assert.Equal(NPCState.Ragdoll, man.CurrentState);
    }

    [Theory, InlineData("Transformer", "DefaultTransformerActor"), InlineData("HumanMutant", "GiantMutantActor")]
    public void Robots_and_giants_go_to_whoever_lies_four_metres_off_and_stamp_on_him(string form, string actor)
    {
        using var ring = new Ring();
        ring.Cheat("give ArchetypePack/" + form);
        ring.Run(1);
        // The form may already have changed by itself. Pressing the key then would change it back.
        if (ring.Yard.Actor != actor) ring.Yard.Hold("E", 0.1);
        ring.Until(() => ring.Yard.Actor == actor, 5);
        // A robot may hold another weapon, and stamping belongs to his fists.
        if (form == "Transformer") TakeFists(ring);
        // The place is taken from where the hero stands now, because changing his form may have
        // moved him.
        var man = ring.Spawn(Ring.PasserBy, ring.Hero.X, ring.Hero.Z + 4, NPCBehaviourType.QuestActor1);
        ring.People.SetNPCCurrentHP(man.Id, 5000);
        ring.Do(() => ring.People.DropNPCToRagdoll(man.Id, OrderExecute.Now, Vector3.Zero, -1));
        ring.Run(0.6);
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.CurrentHP < 5000, 5);
        Assert.Contains("Stomp", ring.Yard.Body.GetClip(ring.Yard.Body.State().Name)!.Name, StringComparison.Ordinal);
    }

    private static void TakeFists(Ring ring)
    {
        var weapons = ring.Yard.Find<IPlayerWeaponManager>();
        // Turns the wheel one weapon at a time and waits for the change to finish. Fists must be
        // among the weapons he carries, since nothing else ends the loop.
        while (weapons.GetHeldWeapon(ShotSlot.Shoot)!.WeaponSlot != WeaponSlot.Fist)
        {
            ring.Yard.Hold("WheelDown", 0.05);
            ring.Run(0.3);
        }
    }

    [Fact]
    public void A_robot_without_a_target_stamps()
    {
        using var ring = new Ring();
        ring.Cheat("give ArchetypePack/Transformer");
        ring.Run(1);
        TakeFists(ring);
        ring.Run(1);
        ring.Yard.Hold("MouseLeft", 0.3);
        // The clip is read while its attack is still running, right after the button is let go.
        Assert.Equal("RobotStomp", ring.Yard.Body.GetClip(ring.Yard.Body.State().Name)?.Name);
    }

    /// <summary>He is taken away as the blow begins, or was never near enough for it.</summary>
    [Theory, InlineData(1, true), InlineData(4.5f, false)]
    public void Whoever_gets_away_from_a_blow_that_would_have_met_him_is_provoked(float distance, bool isProvoked)
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.PasserBy, 0, distance, NPCBehaviourType.QuestActor1);
        var hero = ring.Yard.Player.GetPlayerTransform();
        ring.Run(0.5);
        ring.Yard.Hold("MouseLeft", 0.1);
        // From the start of the blow on the man is held 4.5 m away in each step, so it cannot land
        // in either row. They differ in whether it would have reached him when it began.
        ring.Run(3, () => ring.Do(() => man.Presenter.GetTransform().Position = hero.Position + Vector3.UnitZ * 4.5f));
        // His health is full in both rows, so being provoked comes from the blow that was meant
        // for him and not from a wound.
        Assert.Equal((isProvoked, man.Status.MaxHP), (man.Status.IsWasAttackedByID(ring.HeroId, out int _), man.Status.CurrentHP));
    }

    [Theory, InlineData(-9, 3), InlineData(9, 3), InlineData(0, 12)]
    public void An_enemy_pulls_the_hero_out_of_a_standing_car(float x, float z)
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        ring.TakeWheel();
        ring.Spawn(Ring.Gull, x, z);
        // The wait is the check: within twenty seconds he must be out of the car, whether the gull
        // comes from a side or from ahead.
        output.WriteLine($"{ring.Until(() => !ring.Yard.Actors.IsCurrentActorHasVehicle(), 20):0.0} s");
    }

    [Fact]
    public void A_car_knocks_a_man_down_and_hurts_him()
    {
        using var ring = new Ring();
        ring.TakeWheel();
        var man = ring.Spawn(Ring.PasserBy, 0, 30, NPCBehaviourType.QuestActor1);
        ring.Yard.Press("W");
        ring.Until(() => man.CurrentState == NPCState.Ragdoll, 8);
        float speed = ring.Yard.Speed;
        ring.Run(0.5);
        output.WriteLine($"At {speed:0.0} m/s: {man.Status.CurrentHP:0} health left; the car goes on at {ring.Yard.Speed:0.0}");
        // He has to lose more than 10, and the car may lose at most three tenths of its speed in
        // the half second after.
        Assert.True(man.Status.CurrentHP < man.Status.MaxHP - 10);
        Assert.True(ring.Yard.Speed > speed * 0.7f);
    }

    [Theory, InlineData("Vehicle/Special/Tank"), InlineData("Vehicle/Special/Plane"), InlineData("Vehicle/Special/Helicopter")]
    public void A_hull_that_hides_the_hero_is_shot_at_from_afar(string vehicle)
    {
        using var ring = new Ring();
        ring.Cheat($"spawn {vehicle} 6");
        ring.Run(1);
        ring.Yard.Hold("E", 0.1);
        ring.Until(() => ring.Yard.Player.IsPlayerCarDrive(), 8);
        var hull = ring.Yard.Find<VehicleDepot>().Shown[0].Status;
        var gull = ring.Spawn(Ring.Gull, 0, 24);
        ring.Until(() => hull.CurrentHealth < hull.MaxHealth, 10);
        // The hull must have been damaged from at least 6 m away, so the gull does not run up to
        // it to pull somebody out.
        Assert.InRange(ring.DistanceOf(gull), 6, 24);
    }

    [Fact]
    public void Who_waits_for_his_turn_to_strike_comes_down_again_after_a_push_from_below()
    {
        using var ring = new Ring();
        ring.Cheat("freeze health on");
        var gulls = Enumerable.Range(0, 3).Select(i => ring.Spawn("NPC/Story/Gull", 2 * i - 2, 5)).ToArray();
        ring.Run(6);
        float highest = 0;
        for (int push = 0; push < 6; push++)
        {
            // At 2 m/s upwards a body rises by about 0.2 m under ordinary gravity. The limit of
            // 0.6 m over six pushes is passed if they stay up and the pushes add up.
            foreach (var gull in gulls) gull.Controller.Presenter.Rigidbody.Velocity = new(0, 2, 0);
            ring.Run(1.5, () => highest = MathF.Max(highest, gulls.Max(gull => Ring.PlaceOf(gull).Y)));
        }
        Assert.InRange(highest, 0, 0.6f);
    }

    [Fact]
    public void Every_graph_runs_without_an_error_for_the_armed_and_the_unarmed()
    {
        using var ring = new Ring(30);
        ring.Cheat("freeze health on");
        ring.Cheat("stars");
        // The list comes from the enumeration itself, so a new kind of behaviour is tried without
        // a change here.
        var types = Enum.GetValues<NPCBehaviourType>().Where(type => type != NPCBehaviourType.None).ToArray();
        foreach (string kind in (string[])[Ring.Gull, "NPC/Tourist1"])
        {
            var all = types.Select((type, i) => ring.Spawn(kind, 2 * i - 25, 15, type)).ToArray();
            // Everybody is hurt by the hero once, which leads the graphs out of their first state
            // and into their answers to an attack.
            foreach (var npc in all) npc.Hit(new() { OwnerId = npc.Id, OtherId = ring.HeroId, Damage = 1, DamageType = DamageType.Bullet });
            ring.Run(8);
            output.WriteLine(string.Join(", ", all.Select((npc, i) => $"{types[i]} {Ring.StateOf(npc)}")));
            ring.Do(() => Array.ForEach(all, npc => ring.People.ForcedRemoveObjectByID(npc.Id)));
        }

        // Both groups were removed at the end of their round, so an entry that remains belongs to
        // somebody who was not taken away properly.
        Assert.Equal(0, ring.Registry.Count);
    }

    /// <summary>The key that steers the hero most nearly in a direction.</summary>
    private static string KeyToward(Ring ring, Vector3 direction)
        => "WDSA"[(int)MathF.Round((direction.Yaw() - ring.Yard.Eye.Transform.Forward.Yaw() + 720) / 90) % 4].ToString();

    private static bool IsBeaten(NPCContainer npc) => npc.Status.IsDead;

    /// <summary>
    /// A target without a transform counts as none, so its id is compared only where there really
    /// is somebody to go for.
    /// </summary>
    private static bool IsAtHero(Ring ring, NPCContainer npc)
        => ring.People.GetBestTargetForNPC(npc.Id) is { Transform: not null } target && target.ID == ring.HeroId;

    /// <summary>A constable who stands there, and how far his head gets from its place within so many seconds.</summary>
    private static (NPCContainer Constable, Func<double, float> FarthestWithin) PutConstable(Ring ring)
    {
        var constable = ring.Spawn(Ring.Constable, 0, 6, NPCBehaviourType.QuestActor1);
        ring.Run(1);
        var head = constable.Presenter.ModelHelperInstance.GetBoneTransform(HumanBone.Head)!;
        // The place is taken once, after a second of standing. All later calls of the returned
        // function measure against it, so they must not be used after he has been moved.
        var before = head.Position;
        return (constable, seconds =>
        {
            float most = 0;
            ring.Run(seconds, () => most = MathF.Max(most, Vector3.Distance(head.Position, before)));
            return most;
        });
    }

    /// <summary>
    /// Of his colliders the first enabled one tells his height, and below 1.2 m he counts as
    /// ducking. At least one has to be enabled, or First throws.
    /// </summary>
    private static bool IsLow(Ring ring) => ring.Yard.Actors.GetPlayerColliders().First(part => part.IsEnabled).Bounds.Size.Y < 1.2f;
}
