/*
 * Plays out boss fights in a simulated world and checks how they feel to the hero: how long he has
 * to react, where bosses move, what hurts and what is shown. A test sets up the world through
 * ring, spawns a boss with Spawn, lets time pass with ring.Run or ring.Until and then asserts on
 * health, rounds, places or states. The callbacks handed to those waits steer the hero or record
 * values meanwhile. Damage from the hero goes through Hurt, while marks and sliders are counted by
 * Marks and Sliders. Order matters: walls and cheats mostly come before the boss, and health has
 * to be unfrozen before a loss of it is measured.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Tests.Mission.Location;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Boss;

public sealed class BossTests : IDisposable
{
    /// <summary>
    /// The names used in the tests differ from the keys they stand for, so a failing "Boss/Coffin"
    /// is the Cabinet. The keys go to SpawnBoss, and the poison notice test also compares the
    /// Cabinet's with the key of the notice that is shown.
    /// </summary>
    private const string Colonel = "Boss/Soldier", ShiftLeader = "Boss/Zombie", Cabinet = "Boss/Coffin", Derrick = "Boss/Transformer";

    /// <summary>
    /// xUnit builds a new instance of this class for each test case, so a case starts with a fresh
    /// world. Absolute counts such as Registry.Count == 3, and times read from ring.Now, rest on
    /// that.
    /// </summary>
    private readonly Ring ring = new();
    private readonly BossManager bosses;

    private readonly ITestOutputHelper output;

    public BossTests(ITestOutputHelper output) => (this.output, bosses) = (output, ring.Yard.Find<BossManager>());

    public void Dispose() => ring.Dispose();

    /// <summary>
    /// The one blow makes the difference between the two cases. Left alone he first fires 3 to 8
    /// seconds after the wait begins, but a hit of 60 brings that down to between 0.8 and 2
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(false, 3, 8)]
    [InlineData(true, 0.8, 2)]
    public void The_colonel_gives_time_to_find_cover_but_answers_whoever_fires_at_him(bool isHit, double least, double most)
    {
        ring.Cheat("freeze health on");
        // His timers count from the start of the world.
        ring.Run(6);
        var colonel = Spawn(Colonel, 12);
        ring.Run(1);
        if (isHit) Hurt(colonel, 60);
        var minigun = colonel.Controller.Weapons[0].Arms;
        // The magazine holds 40 rounds, so a count below 40 marks his first shot. Until gives back
        // the seconds it waited, and 12 is its limit.
        Assert.InRange(ring.Until(() => minigun.CartridgeAmmo < 40, 12), least, most);
    }

    [Theory, InlineData(Colonel), InlineData(Derrick)]
    public void After_a_film_in_the_middle_of_a_fight_the_hero_has_a_moment_to_look_round(string kind)
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(kind, 12);
        Hurt(boss, 1);
        ring.Until(() => boss.Controller.IsAttacking, 30);
        // The fight has to be under way before the turns begin anew, or the check that he stopped
        // would prove nothing. A tenth of a second later he must have broken off, and his next
        // attack may come 2 to 12 seconds after that.
        ring.Do(ring.Yard.Find<FightTurns>().BeginAnew);
        ring.Run(0.1);
        Assert.False(boss.Controller.IsAttacking);
        Assert.InRange(ring.Until(() => boss.Controller.IsAttacking, 15), 2, 12);
    }

    [Fact]
    public void The_colonel_fires_forty_rounds_rests_and_calls_two_contractors_twice()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 12);
        var minigun = colonel.Controller.Weapons[0].Arms;
        ring.Until(() => minigun.CartridgeAmmo < 40, 10);
        // The clock starts at the first shot, so this times the other 39 rounds. In 4 to 5 seconds
        // that is about 8 to 10 rounds a second.
        double burst = ring.Until(() => minigun.CartridgeAmmo == 0, 12);
        // He loads, runs to another place and may throw something on the way.
        double rest = ring.Until(() => minigun.CartridgeAmmo is > 0 and < 40, 16);
        Assert.InRange(burst, 4, 5);
        Assert.InRange(rest, 7, 15);
        foreach (var (health, called) in ((float, int)[])[(0.78f, 2), (0.4f, 2)])
        {
            int before = ring.Registry.Count;
            // The blow is the difference to the wanted share of his health. From a full 1000, a
            // share of 0.78 gives a blow of 220. The count is taken just before it, so the second
            // round expects two more contractors on top of those already there.
            Hurt(colonel, colonel.Status.CurrentHP - colonel.Info.MaxHealth * health);
            ring.Until(() => ring.Registry.Count == before + called, 20);
            foreach (var contractor in ring.Registry) Assert.True(Vector3.Distance(contractor.GetInstancePosition(), colonel.Place.Position) > 0.5f);
        }

        ring.Run(15);
        // He calls nobody else, and fires no rocket into their backs.
        Assert.Equal(4, ring.Registry.Count);
    }

    [Fact]
    public void After_a_burst_the_colonel_runs_to_another_place_and_never_past_the_hero()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 12);
        // This reads the name of the state anew at every call. The tests compare such names as
        // plain strings, so renaming a state in a boss's behaviour makes the waits here run out.
        string State() => colonel.BehaviourController.CurrentStateName;
        ring.Until(() => State() == "Load", 20);
        // He was spawned north of the hero, so subtracting from his Z puts the hero 7 in front of
        // him, on the side he faces. He has to choose his next place with the hero that near.
        ring.PutHero(0, colonel.Place.Position.Z - 7);
        ring.Until(() => State() == "Change place", 8);
        var from = colonel.Place.Position;
        float nearest = float.PositiveInfinity;
        // The wait ends when he leaves the state, and on the way the callback keeps the smallest
        // distance to the hero. Measuring at the end alone would miss a path that leads close past
        // the hero.
        ring.Until(() => State() != "Change place", 5, () => nearest = MathF.Min(nearest, Vector3.Distance(ring.Yard.Place, colonel.Place.Position)));
        Assert.True(Vector3.Distance(from, colonel.Place.Position) > 4, $"He is still at {colonel.Place.Position}.");
        Assert.InRange(nearest, 5, 10);
    }

    [Fact]
    public void The_colonel_holds_his_fire_at_a_hero_who_is_thrown_aside_but_not_his_eyes_off_him()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 12);
        var minigun = colonel.Controller.Weapons[0].Arms;
        ring.Until(() => minigun.CartridgeAmmo < 36, 10);
        ring.Cheat("hero push 14 5 0");
        ring.Until(() => ring.Yard.Actor == nameof(RagdollPlayerActor), 1);
        // The rounds are read after the hero has become a ragdoll, so shots fired before that do
        // not count. The hero must still be down 1.5 seconds later, or a steady count would say
        // nothing about held fire.
        int rounds = minigun.CartridgeAmmo;
        ring.Run(1.5);
        Assert.Equal(nameof(RagdollPlayerActor), ring.Yard.Actor);
        Assert.Equal(rounds, minigun.CartridgeAmmo);
        var hero = (ring.Yard.Player.GetPlayerPosition() - colonel.Place.Position).Flat().Unit();
        Assert.True(MathF.Abs(ring.Hero.X) > 5, $"He was thrown to {ring.Hero}.");
        // The product of two unit vectors is the cosine of the angle between them, and 0.98 allows
        // about 11 degrees. The upper bound lies a little over 1 to leave room for rounding.
        Assert.InRange(Vector3.Dot(hero, colonel.Place.Forward), 0.98f, 1.01f);
    }

    [Fact]
    public void Whoever_runs_leaves_the_colonels_minigun_behind()
    {
        var colonel = Spawn(Colonel, 14);
        ring.Until(() => colonel.Controller.Weapons[0].Arms.CartridgeAmmo < 39, 10);
        // Gives the health lost during two seconds with these keys held, and an empty string means
        // standing still. Health is left unfrozen in this test, because it is what is measured.
        float Lose(string keys)
        {
            float before = ring.Yard.Player.GetPlayerHP();
            ring.Yard.Hold(keys, 2);
            return before - ring.Yard.Player.GetPlayerHP();
        }
        float standing = Lose("");
        // This run-up lies outside the measurement, so the running loss is taken from somebody
        // already at speed and not from his first steps.
        ring.Yard.Hold("D+Shift", 0.7);
        float running = Lose("D+Shift");
        Assert.True(running < standing / 3, $"He lost {running} running and {standing} standing.");
    }

    [Fact]
    public void The_colonels_aim_stands_still_before_his_first_shot_and_his_men_hold_their_fire_meanwhile()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 14);
        var men = new[] { Call(-8), Call(8) };
        var (minigun, turns, aims) = (colonel.Controller.Weapons[0].Arms, ring.Yard.Find<FightTurns>(), new List<Vector3>());
        int firing = 0;
        ring.Yard.Press("D");
        ring.Until(() => minigun.CartridgeAmmo < 40, 12, Watch);
        // The indexes count from the newest entry, so from ^16 to ^2 the aim must have stood still
        // just before the shot. Between ^40 and ^20 it must still have moved, since the hero is
        // walking. The aim has to last for at least 40 entries, or the indexing itself throws.
        Assert.InRange(Vector3.Distance(aims[^16], aims[^2]), 0, 0.01f);
        Assert.InRange(Vector3.Distance(aims[^40], aims[^20]), 0.2f, 3);
        ring.Yard.Press("D", false);
        ring.Run(12, Watch);
        Assert.True(firing > 0, "They never fired.");

        NPCContainer Call(float x) => ring.Spawn("NPC/BossMinion/Soldier", x, 12, NPCBehaviourType.ChaseAndAttackPlayer);

        // The list holds one unbroken stretch of aiming, because it is cleared as soon as there is
        // no aim. His men may still be next to fire during the first 6 entries, which gives them
        // time to stop, but not from the 7th on. Shots of theirs count for firing only while he is
        // not aiming, and the test needs some, or his men might have been idle throughout.
        void Watch()
        {
            bool isFiring = men.Any(man => turns.MenaceTo(man.Id, ring.HeroId) == Menace.IsNext);
            if (colonel.Presenter.Model.Aim is { } aim) aims.Add(aim);
            else aims.Clear();
            if (aims.Count == 0 && isFiring) firing++;
            Assert.False(isFiring && aims.Count > 6);
        }
    }

    [Fact]
    public void The_colonel_points_his_gun_up_at_a_hero_on_a_roof()
    {
        ring.Cheat("freeze health on");
        // The first vector is the middle of the block and the second its size, so its top lies at
        // 3.5 + 7 / 2 = 7. That is the height at which the hero is put on it.
        ring.Build(new(0, 3.5f, -2), new(6, 7, 6));
        ring.PutHero(0, 0, 7);
        var colonel = Spawn(Colonel, 14);
        var minigun = colonel.Controller.Weapons[0].Arms;
        ring.Until(() => minigun.CartridgeAmmo < 35, 16);
        var (muzzle, aim) = (colonel.Presenter.Muzzle!, ring.Yard.Player.GetPlayerPosition() + ring.Yard.Player.GetNPCTargetOffset());
        Assert.InRange(aim.Y - muzzle.Position.Y, 6, 8);
        Assert.InRange(Vectors.Angle(muzzle.Forward, aim - muzzle.Position), 0, 10);
    }

    [Fact]
    public void The_shift_leader_can_be_dodged_and_his_six_marks_burst_after_two_seconds()
    {
        ring.Cheat("freeze health on");
        ring.Run(8);
        var leader = Spawn(ShiftLeader, 14);
        float most = 0;
        ring.Until(() => Marks(leader) > 0, 45, () =>
        {
            most = MathF.Max(most, leader.Presenter.Rigidbody.Velocity.Flat().Length());
            // First he charges. Then he strikes the ground, but only where he has room.
            if (leader.BehaviourController.CurrentStateName == "Walk" && ring.Now > 12) ring.PutHero(0, leader.Place.Position.Z - 11);
            // The direction runs from the boss to the hero, so the hero is turned with his back to
            // him. The marks are then laid for somebody who looks away, which the check of the
            // free way below needs.
            ring.Yard.Player.GetPlayerTransform().Rotation = Rotations.Look((ring.Yard.Place - leader.Place.Position).Flat());
        });
        Assert.Equal(6, Marks(leader));
        // Also for somebody who has turned his back on him, the way straight on is free.
        var away = (ring.Yard.Place - leader.Place.Position).Flat().Unit();
        var marks = leader.Presenter.Object.Scene.Roots.Where(root => root.Find<RangeGroundHitObject>() != null).Select(root => root.Transform.Position).ToArray();
        // Walks the line away from the boss in steps from 6 to 19. At none of these points may the
        // middle of a mark be 5.5 or nearer, so running straight on leads out of the marks.
        for (int step = 6; step < 20; step++) Assert.All(marks, mark => Assert.True((ring.Yard.Place + away * step - mark).Flat().Length() > 5.5f));
        // He charges, but nobody who runs is caught.
        Assert.InRange(most, 4.5f, 6.5f);
        ring.Cheat("freeze health off");
        // The hero is taken far away before the marks burst, and health is unfrozen. Neither he
        // nor the leader, who stays near his own marks, may lose anything by them.
        ring.PutHero(40, 40);
        float health = ring.Yard.Player.GetPlayerHP();
        double waited = ring.Until(() => Marks(leader) == 0, 3);
        ring.Run(0.3);
        Assert.InRange(waited, 1.2, 2.1);
        Assert.Equal((health, leader.Info.MaxHealth), (ring.Yard.Player.GetPlayerHP(), leader.Status.CurrentHP));
    }

    [Theory]
    [InlineData("W")]
    [InlineData("A")]
    [InlineData("S")]
    [InlineData("D")]
    [InlineData("W+D")]
    [InlineData("", true)]
    public void Whoever_runs_at_once_gets_out_of_the_shift_leaders_marks_whichever_way_he_runs(string keys, bool isHit = false)
    {
        ring.Cheat("freeze health on");
        var leader = Spawn(ShiftLeader, 14);
        // The hero is put back 11 in front of him during the wait, because he strikes the ground
        // only where he has room. Without that he would come near and use his blows instead.
        ring.Until(() => Marks(leader) > 0, 45, () => ring.PutHero(0, leader.Place.Position.Z - 11));
        ring.Cheat("freeze health off");
        // The hero stands for another 0.35 seconds after the marks appear, so the escape has to
        // succeed with that delay. The case without keys shows that the marks do hit somebody who
        // stays.
        ring.Run(0.35);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold(keys == "" ? keys : keys + "+Shift", 2);
        Assert.Equal(isHit, ring.Yard.Player.GetPlayerHP() < before);
    }

    [Theory]
    [InlineData(Derrick, 16, "D+Shift")]
    [InlineData(Derrick, 16, "A+Shift")]
    [InlineData(Colonel, 18, "D+Shift")]
    [InlineData(Colonel, 18, "", true)]
    public void Whoever_runs_aside_when_the_red_line_appears_is_missed_by_the_rockets(string key, float distance, string keys, bool isHit = false)
    {
        ring.Cheat("freeze health on");
        // The timers of a boss count from the start of the world and not from his spawning. Time
        // spent here has therefore already been used up when he appears, and the attack comes
        // within the wait below.
        ring.Run(14);
        var boss = Spawn(key, distance);
        ring.Until(() => boss.BehaviourController.CurrentStateName == "Rocket", 30, () => ring.PutHero(0, boss.Place.Position.Z - distance));
        ring.Cheat("freeze health off");
        ring.Run(0.4);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold(keys, 2);
        Assert.Equal(isHit, ring.Yard.Player.GetPlayerHP() < before);
    }

    [Theory]
    [InlineData(ShiftLeader, 2, 42)]
    [InlineData(Derrick, 3.5f, 56)]
    [InlineData(Cabinet, 1.8f, 24)]
    public void A_blow_lands_once_and_hurts_as_its_weapon_says(string key, float distance, float damage)
    {
        Spawn(key, distance);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < before, 12);
        // The hero's form softens what hits him, and his level hardens it.
        Assert.InRange(before - ring.Yard.Player.GetPlayerHP(), damage * 0.5f, damage * 1.6f);
    }

    [Theory]
    [InlineData(Colonel, 12, 400)]
    [InlineData(ShiftLeader, 12, 750)]
    [InlineData(Cabinet, 14, 400, 6)]
    [InlineData(Derrick, 5, 500, 5)]
    public void Each_lowers_his_guard_now_and_then_and_takes_more_damage_until_he_lifts_it(string key, float distance, float expected = 200, double longest = 4.5)
    {
        ring.Cheat("freeze health on");
        ring.Run(12);
        var boss = Spawn(key, distance);
        Assert.Equal(100, Loss(), 0.1);
        // A foot that meets nobody sticks in the ground, and a charge for nothing tires.
        bool hasDodged = key is not (Derrick or ShiftLeader);
        ring.Until(() => boss.IsOpen, 45, () =>
        {
            if (hasDodged || boss.BehaviourController.CurrentStateName is not ("Kick" or "End the charge")) return;
            hasDodged = true;
            ring.PutHero(0, -12);
        });
        // The test blow is 100, so the expected loss divided by 100 is the factor of the open
        // guard: 400 means four times the damage. The same blow must take 100 both before and
        // after.
        Assert.Equal(expected, Loss(), 0.1);
        var tips = ring.Yard.Find<HudTips>();
        bool isTold = false;
        double open = ring.Until(() => !boss.IsOpen, 10, () => isTold |= tips.Shown?.GetTipName() == TipType.OpenBoss);
        // The lower bound follows from the upper one. With the usual 4.5 the guard stays open for
        // 2 to 4.5 seconds, and with the cabinet's 6 for 3.5 to 6.
        Assert.InRange(open, longest - 2.5, longest);
        ring.Run(0.3);
        Assert.Equal((true, false), (isTold, tips.Shown?.GetTipName() == TipType.OpenBoss));
        Assert.Equal(100, Loss(), 0.1);

        float Loss()
        {
            float before = boss.Status.CurrentHP;
            Hurt(boss, 100);
            return before - boss.Status.CurrentHP;
        }
    }

    [Theory]
    [InlineData(ShiftLeader, "Strike the ground")]
    [InlineData(Derrick, "Laser")]
    public void Whoever_got_away_from_what_reaches_far_finds_him_open_for_long_enough_to_come_back(string key, string attack)
    {
        ring.Cheat("freeze health on");
        ring.Run(10);
        var boss = Spawn(key, 14);
        ring.Until(() => boss.BehaviourController.CurrentStateName == attack, 60, () => ring.PutHero(0, boss.Place.Position.Z - 12));
        // What he has thrown before may still be on its way.
        ring.PutHero(5, boss.Place.Position.Z - 12);
        ring.Until(() => boss.IsOpen, 6);
        // Until the last mark has burst nobody can come near.
        ring.Until(() => Marks(boss) == 0, 3);
        // The time is counted from when the marks are gone and not from when the guard drops,
        // since the hero cannot use what passes before. At least 2 seconds have to be left to him.
        Assert.InRange(ring.Until(() => !boss.IsOpen, 6), 2, 5);
    }

    [Fact]
    public void Whoever_gets_behind_a_wall_ends_the_colonels_burst_and_finds_him_open()
    {
        ring.Cheat("freeze health on");
        // The wall stands at Z 2 and spans X from 6 to 10. The hero is put behind it at X 8 and Z
        // 0, so it lies between him and the colonel at Z 14, yet leaves the line to his first
        // place at X 0 free.
        ring.Build(new(8, 1.5f, 2), new(4, 3, 0.5f));
        var colonel = Spawn(Colonel, 14);
        var minigun = colonel.Controller.Weapons[0].Arms;
        ring.Until(() => minigun.CartridgeAmmo < 38, 12);
        ring.PutHero(8, 0);
        ring.Until(() => colonel.IsOpen, 1.5);
        // Rounds left in the magazine show that the burst was broken off and did not simply run
        // out. The upper bound makes sure that he had been firing.
        Assert.InRange(minigun.CartridgeAmmo, 15, 35);
    }

    [Fact]
    public void After_a_burst_the_colonel_loads_behind_a_wall_where_there_is_one()
    {
        ring.Cheat("freeze health on");
        ring.Build(new(9, 1.5f, 13), new(3, 3, 0.5f));
        var colonel = Spawn(Colonel, 14);
        ring.Until(() => colonel.BehaviourController.CurrentStateName == "Load", 25);
        var eye = ring.Yard.Place + Vector3.UnitY * 1.7f;
        Assert.True(ring.Yard.World.Physics.IsBlocked(eye, colonel.Chest, MissionLayers.Cover(ring.Yard.World.Layers)), $"He stands at {colonel.Place.Position}.");
        // Whoever goes round it finds him open.
        ring.Until(() => colonel.IsOpen, 0.1);
    }

    [Theory]
    [InlineData(Colonel, 1.8f)]
    [InlineData(Cabinet, 2)]
    [InlineData(Derrick, 3)]
    public void Whoever_strikes_one_from_near_makes_him_reel(string key, float distance)
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(key, distance);
        // Up to 25 blows of 80 are struck, 0.8 seconds apart, and the hero is put back to the same
        // distance before each. The check of the count comes first in the loop, so he has to reel
        // within 20 seconds or the test fails and names his state.
        for (int blows = 0; boss.BehaviourController.CurrentStateName != "Reel"; blows++)
        {
            Assert.True(blows < 25, $"He is in {boss.BehaviourController.CurrentStateName}.");
            ring.PutHero(0, boss.Place.Position.Z - distance);
            Hurt(boss, 80);
            ring.Run(0.8);
        }

        Assert.True(boss.IsOpen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_shift_leader_loses_his_balance_with_a_blow_that_the_hero_steps_back_from(bool stepsBack)
    {
        ring.Cheat("freeze health on");
        var leader = Spawn(ShiftLeader, 2);
        // The end of the name is compared, so any state whose name ends in "fist" will do. The
        // hero is held at 1.8 until then, which keeps him within reach when the blow begins.
        ring.Until(() => State().EndsWith("fist", StringComparison.Ordinal), 10, () => ring.PutHero(0, leader.Place.Position.Z - 1.8f));
        if (stepsBack) ring.PutHero(0, leader.Place.Position.Z - 3);
        ring.Until(() => !State().EndsWith("fist", StringComparison.Ordinal), 4);
        ring.Run(0.1);
        Assert.Equal(stepsBack, leader.IsOpen);

        string State() => leader.BehaviourController.CurrentStateName;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Below_half_his_health_the_shift_leader_sweeps_which_no_kick_stops_but_whoever_leaves_the_ring_is_safe(bool stepsOut)
    {
        ring.Cheat("give Kick");
        var leader = Spawn(ShiftLeader, 2);
        // His health is set directly and not by Hurt, so no hit is involved that could make him
        // react. At 45 percent he is below the half from which he sweeps.
        leader.Status.CurrentHP *= 0.45f;
        ring.Until(() => State() == "Sweep", 15, () => ring.PutHero(0, leader.Place.Position.Z - 1.5f));
        float health = ring.Yard.Player.GetPlayerHP();
        if (stepsOut) ring.Run(0.35);
        else ring.Yard.Hold("F", 0.1);
        // The second argument says whether the key goes down or up. In the case with the kick it
        // is false, so S stays up and the hero remains within the ring.
        ring.Yard.Press("S", stepsOut);
        ring.Until(() => State() != "Sweep", 3);
        // The last argument is a tolerance, so whoever stays may lose 19 to 29 and whoever steps
        // out at most 5. The kick before it must not have stopped the sweep.
        Assert.Equal(stepsOut ? 0 : 24, health - ring.Yard.Player.GetPlayerHP(), 5f);
        ring.Run(0.1);
        Assert.Equal(stepsOut, leader.IsOpen);

        string State() => leader.BehaviourController.CurrentStateName;
    }

    [Theory]
    [InlineData(ShiftLeader, "fist")]
    [InlineData(Cabinet, "Pillow")]
    [InlineData(Derrick, "Kick")]
    public void A_kick_at_one_who_draws_back_breaks_his_blow_off_and_opens_his_guard(string key, string blow)
    {
        ring.Cheat("give Kick");
        ring.Run(1);
        var boss = Spawn(key, 2);
        bool DrawsBack() => boss.BehaviourController.CurrentStateName.EndsWith(blow, StringComparison.Ordinal);
        ring.Until(DrawsBack, 15, () => ring.PutHero(0, boss.Place.Position.Z - 1.5f));
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => boss.IsOpen, 0.8);
        // The wait runs past the moment when the blow would have landed. Unchanged health then
        // shows that it was broken off and not just delayed.
        ring.Run(1.5);
        Assert.Equal(health, ring.Yard.Player.GetPlayerHP(), 0.1);
    }

    [Fact]
    public void Whoever_kicks_all_the_time_does_not_keep_the_shift_leader_from_striking()
    {
        ring.Cheat("give Kick");
        ring.Run(1);
        var leader = Spawn(ShiftLeader, 2);
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < health - 10, 12, () =>
        {
            if (Vector3.Distance(leader.Place.Position, ring.Yard.Place) > 2.5f) ring.PutHero(0, leader.Place.Position.Z - 1.8f);
            // The key is down for the first 0.1 seconds of every 0.9 and up for the rest. At 4.55
            // the remainder is 0.05 and it is pressed, at 4.7 it is 0.2 and it is released.
            // Holding it down would give a single press instead of one kick after another.
            ring.Yard.Press("F", ring.Now % 0.9 < 0.1);
        });
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("D+Shift", false)]
    [InlineData("A+Shift", false)]
    public void The_derricks_foot_comes_down_inside_its_ring_and_whoever_runs_aside_at_once_is_safe(string keys, bool isHit)
    {
        var derrick = Spawn(Derrick, 3.5f);
        ring.Until(() => derrick.BehaviourController.CurrentStateName == "Kick", 15);
        ring.Run(0.4);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold(keys, 1);
        Assert.Equal(isHit, ring.Yard.Player.GetPlayerHP() < before);
    }

    [Fact]
    public void Whoever_runs_at_once_gets_out_of_the_burst_of_the_derricks_hands()
    {
        ring.Cheat("freeze health on");
        ring.Run(16);
        var derrick = Spawn(Derrick, 6);
        Hurt(derrick, derrick.Info.MaxHealth * 0.51f);
        ring.Until(() => derrick.BehaviourController.CurrentStateName == "Burst", 40, () => ring.PutHero(0, derrick.Place.Position.Z - 3));
        ring.Cheat("freeze health off");
        ring.Run(0.35);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold("S+Shift", 1.8);
        // The lower bound is his health before, so even a small loss fails. The upper one lets him
        // regain up to 20 meanwhile.
        Assert.InRange(ring.Yard.Player.GetPlayerHP(), before, before + 20);
    }

    [Theory, InlineData(ShiftLeader), InlineData(Cabinet), InlineData(Derrick)]
    public void Between_two_blows_he_leaves_enough_room_to_see_the_next_one_coming(string key)
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(key, 6);
        int near = 0, all = 0;
        ring.Run(20, () =>
        {
            all++;
            if (Vector3.Distance(boss.Place.Position.Flat(), ring.Yard.Place.Flat()) < 1.5f) near++;
        });
        // The division is one of whole numbers: of 1200 samples at most 150 may find the boss
        // nearer than 1.5. Height is left out of the distance, so a raised arm or foot does not
        // matter.
        Assert.InRange(near, 0, all / 8);
    }

    [Fact]
    public void The_derrick_threatens_whoever_stays_at_his_feet_every_few_seconds()
    {
        ring.Cheat("freeze health on");
        var derrick = Spawn(Derrick, 3);
        string state = "";
        int kicks = 0;
        ring.Run(45, () =>
        {
            // A kick is counted when the state is entered and not for as long as it lasts. The
            // state is remembered only when it has changed, so Walk, Kick, Kick, Walk, Kick counts
            // two.
            if (derrick.BehaviourController.CurrentStateName is var now && now != state && (state = now) == "Kick") kicks++;
            // A hero who lies on the ground is left where he is, and is put back at the boss's
            // feet once he stands. Moving him earlier would interfere with his fall.
            if (ring.Yard.Actor == nameof(DefaultPlayerActor)) ring.PutHero(0, derrick.Place.Position.Z - 2.5f);
        });
        Assert.InRange(kicks, 4, 8);
    }

    [Fact]
    public void Whoever_has_given_up_neither_fights_nor_can_be_hurt()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 12);
        ring.Do(() => bosses.ExpectEnd(colonel.Id, 60));
        var minigun = colonel.Controller.Weapons[0].Arms;
        ring.Until(() => minigun.CartridgeAmmo < 35, 15);
        Hurt(colonel, colonel.Info.MaxHealth * 0.5f);
        // Both values are read after the blow that makes him give up. The much heavier blow and
        // the 8 seconds that follow must change neither of them.
        var (health, rounds) = (colonel.Status.CurrentHP, minigun.CartridgeAmmo);
        Hurt(colonel, colonel.Info.MaxHealth);
        ring.Run(8);
        Assert.Equal((health, rounds), (colonel.Status.CurrentHP, minigun.CartridgeAmmo));
    }

    [Fact]
    public void A_fallen_hero_is_left_alone_until_he_stands()
    {
        ring.Cheat("freeze health on");
        var derrick = Spawn(Derrick, 3.5f);
        ring.Until(() => ring.Yard.Actor == nameof(RagdollPlayerActor), 15);
        bool isCalm = false;
        double down = ring.Until(() => ring.Yard.Actor == nameof(DefaultPlayerActor), 6, () =>
        {
            // An attack that was already under way may run out. Once he has been idle for a moment
            // the flag stays set, and from then on any new action before the hero stands fails the
            // test.
            isCalm |= !derrick.Controller.IsOnActionOrAttack();
            Assert.False(isCalm && derrick.Controller.IsOnActionOrAttack());
        });
        Assert.InRange(down, 1, 3.4);
    }

    [Theory]
    [InlineData(Colonel, 20, "Rocket")]
    [InlineData(ShiftLeader, 12, "Strike the ground")]
    [InlineData(ShiftLeader, 12, "Tug")]
    [InlineData(Derrick, 3.5f, "Kick")]
    [InlineData(ShiftLeader, 2, "fist")]
    [InlineData(Derrick, 16, "Laser")]
    [InlineData(Derrick, 5, "Burst")]
    [InlineData(Cabinet, 6, "Spray")]
    public void Nothing_that_he_had_begun_harms_or_threatens_a_hero_who_has_fallen_meanwhile(string key, float distance, string attack)
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(key, distance);
        if (attack == "Burst") Hurt(boss, boss.Info.MaxHealth * 0.25f);
        ring.Until(() => boss.BehaviourController.CurrentStateName.EndsWith(attack, StringComparison.Ordinal), 60,
            () => ring.PutHero(0, boss.Place.Position.Z - distance));
        ring.Cheat("hero push 0 3 -3");
        ring.Until(() => ring.Yard.Actor == nameof(RagdollPlayerActor), 1);
        // Health stays frozen until the hero is down, so what hit him before does not blur the
        // measurement. From here on he may lose nothing until he stands, and no mark of the boss
        // may be alive.
        ring.Cheat("freeze health off");
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Run(0.1);
        ring.Until(() => ring.Yard.Actor == nameof(DefaultPlayerActor), 6, () =>
        {
            Assert.True(ring.Yard.Player.GetPlayerHP() >= health);
            Assert.DoesNotContain(boss.Controller.Marks, mark => mark.IsAlive);
        });
    }

    [Fact]
    public void The_derricks_foot_comes_down_on_the_hero()
    {
        var derrick = Spawn(Derrick, 3.5f);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < before, 15);
        var foot = derrick.Presenter.GetBoneTransform(HumanBone.RightFoot).Position;
        Assert.InRange(Vector3.Distance(foot.Flat(), ring.Yard.Place.Flat()), 0, 1);
    }

    [Theory]
    [InlineData(ShiftLeader, 14)]
    [InlineData(Derrick, 3.5f)]
    [InlineData(Colonel, 1.8f)]
    public void A_heavy_blow_throws_the_hero_away_from_the_boss(string key, float distance)
    {
        ring.Cheat("freeze health on");
        ring.Run(8);
        var boss = Spawn(key, distance);
        ring.Until(() => ring.Yard.Actor == nameof(RagdollPlayerActor), 20);
        var (from, away) = (ring.Yard.Place, (ring.Yard.Place - boss.Place.Position).Flat().Unit());
        ring.Run(0.33);
        var way = (ring.Yard.Place - from).Flat();
        Assert.InRange(Vector3.Dot(way, away), 1.7f, 4);
        // The way is split into a part along the line from the boss and the rest beside it. For a
        // way of (0.3, 0, -2) and a line of (0, 0, -1) the first is 2 and the second 0.3, which
        // passes.
        Assert.InRange(Vector3.Distance(way, away * Vector3.Dot(way, away)), 0, 0.6f);
    }

    [Fact]
    public void What_the_shift_leader_throws_is_his_pillar_box_and_it_leaves_his_hand_and_hardly_hurts_whoever_walks_on()
    {
        var leader = Spawn(ShiftLeader, 14);
        ring.Until(() => leader.BehaviourController.CurrentStateName == "Throw the box", 40, () => ring.PutHero(0, leader.Place.Position.Z - 12));
        var muzzle = leader.Presenter.Muzzle;
        Assert.NotNull(muzzle);
        // The muzzle exists while he holds the box and is gone once it has left his hand. That is
        // why it is checked for before this wait, or the wait could end at once without a throw.
        ring.Until(() => leader.Presenter.Muzzle == null, 2);
        var box = Assert.Single(ring.Yard.World.Scenes.AllComponents<Grenade>(), grenade => grenade.Object.IsActiveInTree);
        Assert.Same(ring.Yard.World.Models.Get("weapons/npc_mail_box"), box.Object.Find<ModelRenderer>()!.Model);
        float health = ring.Yard.Player.GetPlayerHP();
        ring.Yard.Hold("D", 3);
        Assert.InRange(health - ring.Yard.Player.GetPlayerHP(), 0, 10);
    }

    [Fact]
    public void The_shift_leaders_arm_comes_down_with_his_blow()
    {
        var leader = Spawn(ShiftLeader, 3);
        float before = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < before, 15);
        float HeightOf(HumanBone bone) => leader.Presenter.GetBoneTransform(bone).Position.Y;
        Assert.InRange(HeightOf(HumanBone.LeftHand), 0, HeightOf(HumanBone.Chest));
    }

    [Fact]
    public void The_cabinet_calls_three_sleepwalkers_up_to_its_limit_wakes_at_half_its_health_and_ends_asleep()
    {
        ring.Cheat("freeze health on");
        ring.Run(25);
        var cabinet = Spawn(Cabinet, 16);
        ring.Until(() => ring.Registry.Count == 3, 9);
        // Else they might fall to its own poison.
        Strengthen();
        ring.Until(() => ring.Registry.Count == 6, 38);
        // The three who came last need this as well. If one of them fell, a steady count during
        // the next 28 seconds would no longer show that the limit holds.
        Strengthen();
        ring.Run(28);
        Assert.Equal(6, ring.Registry.Count);
        Hurt(cabinet, cabinet.Info.MaxHealth * 0.55f);
        ring.Until(() => Body() == "people/boss_coffin_awake", 12);
        Hurt(cabinet, cabinet.Info.MaxHealth);
        Assert.Equal("people/boss_coffin_beaten", Body());

        void Strengthen() => ring.Do(() =>
        {
            foreach (var sleepwalker in ring.Registry) ring.People.SetNPCCurrentHP(sleepwalker.Id, 9000);
        });
        string Body() => cabinet.Presenter.Model.Animator.Renderer!.Model!.Name;
    }

    [Fact]
    public void The_cabinet_comes_running_at_a_hero_who_keeps_away_and_is_open_after_it()
    {
        ring.Cheat("freeze health on");
        var cabinet = Spawn(Cabinet, 32);
        // At its usual pace it would take half a minute.
        ring.Until(() => Vector3.Distance(cabinet.Place.Position, ring.Yard.Player.GetPlayerPosition()) < 3, 22);
        ring.Until(() => cabinet.IsOpen, 3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void With_a_boss_whose_fight_is_over_go_whom_he_has_called_and_his_puddles(bool isBeaten)
    {
        ring.Cheat("freeze health on");
        var cabinet = Spawn(Cabinet, 16);
        ring.Until(() => ring.Registry.Count == 3, 9);
        var zones = ring.Yard.Find<VoidZoneManager>();
        ring.Do(() =>
        {
            // His own puddles are cleared first, so that exactly two are left: one of his and one
            // of the hero's. When the fight is over, the count of 1 shows that his went and the
            // other stayed.
            zones.RemoveZonesOf(cabinet.Id);
            zones.CreateRoundVoidZone(cabinet.Id, VoidZoneType.Acid, Ring.At(20, 0, 0), 2);
            zones.CreateRoundVoidZone(ring.HeroId, VoidZoneType.Acid, Ring.At(-20, 0, 0), 2);
        });
        if (isBeaten) Hurt(cabinet, cabinet.Info.MaxHealth * 2);
        else ring.Do(() => bosses.EndFight(cabinet.Id));
        ring.Run(0.3);
        Assert.Equal(1, zones.DynamicCount);
        foreach (var person in ring.Registry) Assert.False(ring.People.IsNPCAlive(person.Id));
    }

    [Theory]
    [InlineData(Cabinet)]
    [InlineData(Colonel)]
    public void A_beaten_boss_who_is_thrown_up_falls_back_to_the_ground(string key)
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(key, 10);
        ring.Run(2);
        Hurt(boss, boss.Info.MaxHealth * 2);
        ring.Run(0.5);
        float ground = boss.Place.Position.Y;
        ring.Do(() => boss.Presenter.Rigidbody.Push(Vector3.UnitY * 3, ForceMode.VelocityChange));
        ring.Run(0.2);
        Assert.InRange(boss.Place.Position.Y - ground, 0.2f, 1);
        ring.Run(2);
        Assert.InRange(boss.Place.Position.Y - ground, -0.1f, 0.1f);
    }

    [Fact]
    public void Heat_takes_a_fifth_can_finish_and_rests_between_and_ice_does_nothing()
    {
        ring.Cheat("freeze health on");
        var derrick = Spawn(Derrick, 30);
        // A rocket that bursts near him would hurt him, too.
        foreach (var weapon in derrick.Controller.Weapons) (weapon.Arms.CartridgeAmmo, weapon.Arms.ExistingAmmo) = (0, 0);
        var effects = ring.Yard.Find<IStatusEffectManager>();
        ring.Do(() => effects.AddStatus(StatusEffectType.Freeze, derrick.Id, ring.HeroId, derrick.Chest));
        ring.Run(3);
        Assert.Equal((derrick.Info.MaxHealth, 1), (derrick.Status.CurrentHP, derrick.Presenter.Model.Animator.Pace));
        for (int burst = 1; burst <= 5; burst++)
        {
            // The threshold lies one percent above the expected value, so the wait ends with the
            // burst itself. For the first it is 81 percent, and then 80 must be left. Five more
            // seconds of heat may not change that, which is the rest between bursts. The fifth
            // brings him to zero.
            ring.Until(() => derrick.Status.CurrentHP < derrick.Info.MaxHealth * (1.01f - 0.2f * burst), 40, Heat);
            Assert.Equal(derrick.Info.MaxHealth * (1 - 0.2f * burst), derrick.Status.CurrentHP, 0.5f);
            ring.Run(5, Heat);
            Assert.Equal(derrick.Info.MaxHealth * (1 - 0.2f * burst), derrick.Status.CurrentHP, 0.5f);
        }

        Assert.True(derrick.Status.IsDead);

        void Heat() => ring.Do(() => effects.AddStatus(StatusEffectType.Heat, derrick.Id, ring.HeroId, derrick.Chest));
    }

    [Fact]
    public void Neither_heat_nor_a_heavy_hit_kills_somebody_who_gives_up_before_and_then_he_stays_cool()
    {
        ring.Cheat("freeze health on");
        var cabinet = Spawn(Cabinet, 30);
        ring.Do(() => bosses.ExpectEnd(cabinet.Id, 10));
        var effects = ring.Yard.Find<IStatusEffectManager>();
        // This leaves him 15 percent, less than the fifth that one burst of heat takes. It would
        // kill him if he were not to give up at 10 percent, which is where he has to stop.
        Hurt(cabinet, cabinet.Info.MaxHealth * 0.85f);
        ring.Until(() => cabinet.Status.HasGivenUp, 10, Heat);
        ring.Run(30, Heat);
        Assert.Equal((cabinet.Info.MaxHealth * 0.1f, 0, false), (cabinet.Status.CurrentHP, cabinet.Status.HeatAmount, cabinet.Status.IsDead));

        var colonel = Spawn(Colonel, 30);
        ring.Do(() => bosses.ExpectEnd(colonel.Id, 10));
        Hurt(colonel, colonel.Info.MaxHealth * 2);
        Assert.False(colonel.Status.IsDead);

        void Heat() => ring.Do(() => effects.AddStatus(StatusEffectType.Heat, cabinet.Id, ring.HeroId, cabinet.Chest));
    }

    [Fact]
    public void The_cabinets_sleepwalkers_come_out_of_its_open_door()
    {
        ring.Cheat("freeze health on");
        var cabinet = Spawn(Cabinet, 16);
        ring.Until(() => ring.Registry.Count == 3, 9);
        var door = cabinet.Presenter.Model.Animator.State();
        Assert.Equal((AnimationName.Hash("SpecialMove"), true), (door.NameHash, door.Progress < 0.85f));
        foreach (var sleepwalker in ring.Registry)
        {
            var way = (sleepwalker.GetInstancePosition() - cabinet.Place.Position).Flat();
            Assert.InRange(way.Length(), 0.9f, 2);
            Assert.InRange(Vectors.Angle(way, cabinet.Place.Forward), 0, 60);
        }
    }

    [Fact]
    public void The_cabinet_burns_on_in_its_new_body()
    {
        ring.Cheat("freeze health on");
        var cabinet = Spawn(Cabinet, 20);
        var effects = ring.Yard.Find<IStatusEffectManager>();
        ring.Do(() => effects.AddStatus(StatusEffectType.Flame, cabinet.Id, ring.HeroId, cabinet.Chest));
        ring.Run(0.5);
        ring.Do(() => ((CoffinBossController)cabinet.Controller).ChangeModel(0));
        ring.Run(0.5);
        // The bone is asked for after the change, so it belongs to the new body. Flames still
        // fixed to the old one would have another parent.
        Assert.Same(cabinet.Presenter.GetBoneTransform(HumanBone.Spine), cabinet.Flames.Parent);
    }

    [Fact]
    public void A_notice_of_the_victory_follows_the_fall_of_a_boss_for_the_rest_of_five_seconds()
    {
        ring.Cheat("freeze health on");
        var colonel = Spawn(Colonel, 10);
        Assert.Equal(1, Sliders());
        Hurt(colonel, colonel.Info.MaxHealth * 2);
        // Whoever goes on hitting him changes nothing.
        Hurt(colonel, 10);
        ring.Run(2);
        Assert.Equal((0, false), (Sliders(), Shown() == "Fight/Won"));
        // The first of them pass in slow motion.
        ring.Run(3.1);
        Assert.Equal((0, "Fight/Won"), (Sliders(), Shown()));
        ring.Run(0.4);
        Assert.Equal((0, false), (Sliders(), Shown() == "Fight/Won"));
        // He is still to be seen, until the player looks away.
        ring.Run(4);
        Assert.NotNull(bosses.GetBossPosition(colonel.Id));
        // The next one has a slider all the same, and keeps it when his turn as the last one comes.
        var next = Spawn(ShiftLeader, 14);
        Assert.Equal(1, Sliders());
        Hurt(next, next.Info.MaxHealth * 2);
        ring.Run(0.2);
        // The third boss arrives while the second has only just been beaten, so the end of the
        // second one's fight falls into the six seconds below. It must not take the slider of the
        // third along.
        Spawn(Colonel, 16);
        ring.Run(6);
        Assert.Equal(1, Sliders());
        ring.Yard.Look(180, 0, 0.5);
        ring.Run(0.2);
        Assert.Null(bosses.GetBossPosition(colonel.Id));

        string? Shown() => ring.Yard.Find<IGameNotificationsUIController>().Shown?.LocalName.Key?.ToString();
    }

    [Fact]
    public void Whoever_backs_off_from_a_boss_sees_him_past_his_own_back_and_over_his_head_with_a_wall_behind()
    {
        ring.Cheat("freeze health on");
        var boss = Spawn(ShiftLeader, 6);
        ring.Run(0.5);
        ring.Yard.Hold("S", 2);
        var camera = ring.Yard.Find<ICameraManager>().GetGameCameraPosition();
        Assert.InRange(Vectors.Angle((ring.Hero - camera).Flat(), (boss.Place.Position - camera).Flat()), 5, 25);

        ring.PutHero(0, 0);
        ring.Build(new(0, 2, -3), new(20, 4, 0.6f));
        boss = Spawn(ShiftLeader, 6);
        ring.Run(0.5);
        ring.Yard.Hold("S", 2);
        camera = ring.Yard.Find<ICameraManager>().GetGameCameraPosition();
        var crown = ring.Yard.Body.GetBone(HumanBone.Head).Transform.Position + Vector3.UnitY * 0.28f;
        // The slope tells how high a point appears from the camera. With the camera at 3, a crown
        // at 1.8 and a distance of 2 gives -0.6, and the boss at height 1 and a distance of 8
        // gives -0.25. He then appears above the hero's head and is not hidden by it.
        Assert.True(Slope(crown) < Slope(boss.Place.Position + Vector3.UnitY));

        float Slope(Vector3 place) => (place - camera).Y / (place - camera).Flat().Length();
    }

    [Fact]
    public void A_notice_of_poison_waits_beside_the_bar_of_a_boss()
    {
        ring.Cheat("freeze health on");
        Hurt(Spawn(Cabinet, 10), 10);
        ring.Do(() => ring.Yard.Find<INotification>().CreateNotification(SituationType.Poisoned, "PoisonedDescription", [], 5));
        ring.Run(0.5);
        var strip = ring.Yard.Find<IGameNotificationsUIController>();
        Assert.Equal((2, Cabinet), (Sliders(), strip.Shown?.LocalName.Key?.ToString()));
    }

    [Fact]
    public void Far_from_a_boss_his_bar_is_gone_until_the_hero_comes_back()
    {
        ring.Cheat("freeze health on");
        Hurt(Spawn(Colonel, 10), 500);
        // The colonel stands at Z 10, so the two places are about 210 and 30 away from him. The
        // order matters, because the second shows that the bar comes back after it has gone.
        foreach (var (z, bars) in (ReadOnlySpan<(float, int)>)[(-200, 0), (-20, 1)])
        {
            ring.PutHero(0, z);
            ring.Run(0.5);
            Assert.Equal(bars, Sliders());
        }
    }

    [Theory]
    [InlineData("NPC/QuestActors/Zerurar")]
    [InlineData(Ring.Constable)]
    public void The_heros_companion_and_the_police_help_against_a_boss(string helper)
    {
        ring.Cheat("freeze health on");
        ring.Spawn(helper, 2, -2);
        var colonel = Spawn(Colonel, 12);
        ring.Until(() => colonel.Status.CurrentHP < colonel.Info.MaxHealth, 15);
    }

    [Fact]
    public void A_boss_waits_where_the_ground_has_yet_to_come()
    {
        var ground = new HalfGround { Edge = 65 };
        ring.Do(() => ring.Yard.World.Scenes.Active.AddObject("Ground").Add(ground));
        var colonel = Spawn(Colonel, 70);
        var place = colonel.Place.Position;
        ring.Run(2);
        Assert.InRange(Vector3.Distance(place, colonel.Place.Position), 0, 0.01f);

        // The slab reaches from Z 60 to 80 and its top lies at 0, so it is under the colonel at
        // 70. It is built before the edge is lifted, so he has something to stand on as soon as he
        // may move.
        ring.Build(new(0, -0.5f, 70), new(40, 1, 20));
        ground.Edge = float.PositiveInfinity;
        ring.Until(() => Vector3.Distance(place, colonel.Place.Position) > 1, 10);
        Assert.InRange(colonel.Place.Position.Y, place.Y - 0.2f, place.Y + 0.2f);
    }

    /// <summary>
    /// This counts the marks in the whole scene, since the boss serves only to find it. With two
    /// bosses in one scene their marks could not be told apart.
    /// </summary>
    private static int Marks(BossContainer boss) => boss.Presenter.Object.Scene.Roots.Count(root => root.Find<RangeGroundHitObject>() != null);

    [Fact]
    public void What_his_open_guard_means_is_told_to_a_hero_on_his_feet()
    {
        ring.Cheat("freeze health on");
        ring.Run(12);
        var boss = Spawn(ShiftLeader, 12);
        ring.Until(() => boss.BehaviourController.CurrentStateName == "End the charge", 45);
        ring.PutHero(0, -12);
        ring.Until(() => boss.IsOpen, 5);
        ring.Cheat("hero push 0 5 0");
        ring.Until(IsDown, 1);
        // What was shown as he fell leaves at once.
        ring.Run(0.3);
        ring.Until(() => !IsDown() || !boss.IsOpen, 6, () => Assert.False(IsTold() && IsDown()));
        // The opening may have ended while the hero was still down. The limit is therefore long
        // enough for a later one, at which the tip has to appear once he stands.
        ring.Until(() => IsTold() && !IsDown(), 60);

        bool IsTold() => ring.Yard.Find<HudTips>().Shown?.GetTipName() == TipType.OpenBoss;
    }

    /// <summary>Between a wall and something that stands before it there is a gap for people, and the hero is beyond it at the wall.</summary>
    [Fact]
    public void He_goes_round_what_leaves_only_a_gap_for_people()
    {
        ring.Cheat("freeze health on");
        // The face of this wall lies at Z -0.5 and that of the block at 0.4, which leaves a gap of
        // 0.9. The boss at X 3 and the hero at X -4 are on either side of the block, so he has to
        // find a way round it.
        ring.Build(new(0, 3, -1.5f), new(40, 6, 2));
        ring.Build(new(0, 1, 1.25f), new(1.7f, 2, 1.7f));
        ring.PutHero(-4, -0.1f);
        var boss = Spawn(ShiftLeader, new Vector3(3, 0, 0.2f));
        // A hero who is knocked down counts as reached, because a charge may hit him before the
        // distance is ever measured below 2.6.
        ring.Until(() => IsDown() || Vector3.Distance(boss.Place.Position, ring.Yard.Place) < 2.6f, 9);
    }

    /// <summary>A house stands south of the hero, and the boss so many degrees from north.</summary>
    [Theory, InlineData(0, 1.5f), InlineData(0, 4), InlineData(50, 1), InlineData(-50, 2.5f), InlineData(90, 1), InlineData(-90, 1)]
    public void Whom_he_throws_against_a_wall_keeps_him_in_the_picture(float bearing, float toWall)
    {
        const float deep = 14, moment = 0.5f;
        ring.Cheat("freeze health on");
        // Half the depth is added so that the near face lies exactly at toWall behind the hero.
        // For 1.5 the middle is at -8.5, and 7 back from there is -1.5.
        ring.Build(new(0, 5, -toWall - deep / 2), new(60, 12, deep));
        var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(bearing));
        var boss = Spawn(ShiftLeader, way * 2.5f);
        ring.Yard.Act(FormattableString.Invariant($"aim {boss.Chest.X} {boss.Chest.Y} {boss.Chest.Z}"));
        ring.Run(0.5);
        // The push points away from the boss, as a blow of his would. The invariant format keeps a
        // decimal point in the command, where some cultures would write a comma.
        ring.Cheat(FormattableString.Invariant($"hero push {way.X * -8} 4 {way.Z * -8}"));
        ring.Until(IsDown, 1);
        ring.Run(moment);
        int frames = 0, unseen = 0;
        void Look()
        {
            frames++;
            if (!ring.Yard.Eye.IsInView(boss.Chest)) unseen++;
        }
        // Frames are counted from half a second after the fall until a second after he stands up.
        // The boss may be out of view in a tenth of them, so 30 of 300 pass.
        ring.Until(() => !IsDown(), 10, Look);
        ring.Run(1, Look);
        output.WriteLine($"unseen in {unseen} of {frames} frames");
        Assert.InRange(unseen, 0, frames * 0.1);
    }

    private bool IsDown() => ring.Yard.Actor == nameof(RagdollPlayerActor);

    private BossContainer Spawn(string key, float distance) => Spawn(key, Vector3.UnitZ * distance);

    /// <summary>
    /// Puts a boss at a place and turns him towards the origin, where the hero of most tests
    /// stands. The height given is ignored and he starts at 0.05. The container is handed out
    /// through the captured variable, so this relies on Do having run the callback by the time it
    /// returns.
    /// </summary>
    private BossContainer Spawn(string key, Vector3 place)
    {
        BossContainer? boss = null;
        ring.Do(() => boss = bosses.Find(bosses.SpawnBoss(new(key), Ring.At(place.X, 0.05f, place.Z), Rotations.Look(-place))));
        return boss!;
    }

    /// <summary>
    /// The hit takes the way of a receiver found by the boss's id and names the hero as the other
    /// side. An open guard, giving up and dying therefore take effect as in a fight, which setting
    /// his health directly would pass by.
    /// </summary>
    private void Hurt(BossContainer boss, float damage) => ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(boss.Id)
        .Hit(new() { OwnerId = boss.Id, OtherId = ring.HeroId, Damage = damage, DamageType = DamageType.Simple, HitPos = boss.Chest, HitDir = Vector3.UnitZ }));

    /// <summary>
    /// Counts the notices that have a slider, taken from the manager's list and not from what the
    /// strip shows at the moment. A boss's bar is one of them, but a notice of poison is another,
    /// so the number is not one of bosses alone.
    /// </summary>
    private int Sliders()
    {
        var notices = new List<GameNotification>();
        ring.Yard.Find<IGameNotificationsManager>().GetActualNotificationsList(notices);
        return notices.Count(notice => notice.ViewParams.Slider.Enabled);
    }
}
