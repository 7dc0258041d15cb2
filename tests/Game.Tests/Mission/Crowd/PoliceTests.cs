/*
 * Plays out crimes, chases, sieges and arrests in a running yard and checks the wanted level, a
 * pair of points and stars, together with what the police do about it. A test sets the scene with
 * walls, people, cars and cheats, lets game time pass through the ring, and then reads the state
 * or waits for it. Crimes are either acted out with keys and the mouse or handed in directly
 * through Commit, which leaves out aim and animation. The order of steps is part of each case,
 * since excuses, delays and search times run on the game's clock. Where a test ends in a wait, the
 * time limit of that wait is its check.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.People;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Crowd;

/// <summary>
/// The numbers count on a hero who starts near the origin and walks towards +Z with W, so a person
/// at z = 12 is ahead of him and one at z = -30 behind. Victims such as 5000 are bare ids for
/// Commit, with nobody put there by the test.
/// </summary>
public sealed class PoliceTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for every case, each row of a theory included, so this square
    /// with its people, walls and points is not carried over from one to the next.
    /// </summary>
    private readonly Square square = new();

    private Ring Ring => square.Ring;

    public void Dispose() => square.Dispose();

    [Fact]
    public void A_blow_that_no_constable_sees_is_soon_forgotten_and_one_near_him_brings_him()
    {
        // Put adds somebody to the crowd, who is not in the registry until something wakes him;
        // Spawn gives a full character at once. The id stays the same across the change, which is
        // why it is kept here rather than an object.
        int constable = square.Put(Ring.Constable, 0, -30).GetInstanceID();
        Ring.Build(new(0, 2, -15), new(10, 4, 1));
        Strike();
        // Unseen, the blow is worth one point, which is below the first star at 10 and has to fade
        // within 10 s.
        Assert.Equal((1, 0), square.Wanted);
        Ring.Until(() => square.Wanted.Points == 0, 10);

        // The wall at z = -15 still lies between z = -12 and the constable's place at z = -30.
        // What has changed is the distance, 18 m instead of 30, and that turns one point into 11
        // and a star.
        Ring.PutHero(0, -12);
        Strike();
        Assert.Equal((11, 1), square.Wanted);
        // Find gives null as long as he is still a member of the crowd, and null == true is false,
        // so the wait goes on until he has been woken and is after the hero.
        Ring.Until(() => Ring.Registry.Find(constable)?.IsAfter(Ring.HeroId) == true, 2);

        void Strike()
        {
            // The victim stands 1.1 m ahead, within reach of a fist. A tenth of a second lets him
            // settle before the click, and the wait after it is needed because the blow lands
            // later than the button goes down.
            square.Put("NPC/Tourist1", Ring.Hero.X, Ring.Hero.Z + 1.1f);
            Ring.Run(0.1);
            square.Yard.Hold("MouseLeft", 0.05);
            Ring.Until(() => square.Wanted.Points > 0, 1);
        }
    }

    /// <summary>
    /// Told are those who hit a constable or a passer-by, or who fire at nothing with a constable 8
    /// m away. A gang member as victim, or a constable 45 m away from a shot at nothing, brings no
    /// word.
    /// </summary>
    [Theory]
    [InlineData(Ring.Constable, 8, true, true)]
    [InlineData(Ring.PasserBy, 8, true, true)]
    [InlineData(Ring.Gull, 8, true, false)]
    [InlineData(Ring.Constable, 8, false, true)]
    [InlineData(Ring.Constable, 45, false, false)]
    public void Whoever_breaks_the_law_during_a_quest_is_told_once_why_nothing_follows(string person, float away, bool isHurt, bool isTold)
    {
        // A passer-by or gang member who is to be hurt has to be a full character, while
        // constables, and whoever merely stands by, come from the crowd. Both ways end in an id
        // that Commit can take.
        int one = isHurt && person != Ring.Constable ? Ring.Spawn(person, 0, away).Id : square.Put(person, 0, away).GetInstanceID();
        Ring.Run(0.2);
        var tips = square.Yard.Find<HudTips>();
        int told = 0;
        for (int quest = 0; quest < 2; quest++)
        {
            // The first task freezes the criminal points, and the second keeps the quest going for
            // 60 s. That is longer than the 15 s of watching, so the freeze cannot run out before
            // the quest is aborted below.
            square.Yard.Begin("{ 'task': 'ChangeFreezeCriminalPoints' }, { 'task': 'EmptyWaitTask', 'waitTime': 60 }", id: $"Quest{quest}");
            square.Commit(isHurt ? Criminal.RangeHitNPC : Criminal.RangeHitEmpty, isHurt ? one : -1);
            bool wasTold = false;
            Ring.Run(15, () =>
            {
                bool isShown = tips.Shown?.GetTipName() == TipType.Lenience;
                // Counts the moments at which the tip appears, not the frames in which it stands
                // there. wasTold begins anew with each quest, so a tip left over from the first
                // would be counted again in the second.
                told += isShown && !wasTold ? 1 : 0;
                wasTold = isShown;
            });
            Assert.Equal((0, 0), square.Wanted);
            square.Yard.In(() => square.Yard.Quests.AbortCurrentQuest(needRestart: false));
            Ring.Run(3);
        }
        // The count runs over both quests, so 1 means that the second quest, with the same
        // offence, brought no second tip.
        Assert.Equal(isTold ? 1 : 0, told);
    }

    [Fact]
    public void A_chase_that_is_called_off_ends_with_a_word_and_constables_turn_their_backs()
    {
        NPCContainer[] squad = [Ring.Spawn("NPC/Police1Strong", -3, 12), Ring.Spawn("NPC/PoliceWithShield", 3, 12)];
        // The cheat adds one star per call, so three calls make three stars.
        for (int star = 0; star < 3; star++) Ring.Cheat("stars");
        Ring.Until(() => squad.All(one => one.IsAfter(Ring.HeroId)), 5);
        Ring.Do(square.Police.CallOff);
        Ring.Run(0.1);
        Assert.Equal((0, 0), square.Wanted);
        Assert.Contains(square.Yard.UrgentMessages.Shown, message => message.Text.Contains("let you go"));
        // Being no longer wanted is not enough: both have to change into the state in which they
        // walk away, rather than stand about or go on fighting.
        Ring.Until(() => squad.All(one => one.BehaviourController.CurrentStateName == "WalkOff"), 4);
    }

    /// <summary>
    /// Taking the sedan under a constable's eyes costs nothing, whereas the police car brings one
    /// star. Both rows have the same witness in the same place, so the car alone makes the
    /// difference.
    /// </summary>
    [Theory]
    [InlineData("Vehicle/Car/SedanB", 0)]
    [InlineData("Vehicle/Car/Police/Police", 1)]
    public void An_empty_car_is_taken_before_a_constable_without_a_star_unless_it_is_his(string car, int stars)
    {
        square.Put(Ring.Constable, 12, -8);
        Ring.TakeWheel(car);
        Ring.Run(0.1);
        Assert.Equal(stars, square.Wanted.Stars);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_constable_who_leaps_aside_only_minds_the_hero_if_it_was_from_him(bool isFromHero)
    {
        int constable = square.Put(Ring.Constable, 6, 12).GetInstanceID();
        bool isWarned = false;
        square.Yard.Hold("W+Shift", 1.5, () =>
        {
            // Runs in each frame while the hero sprints. The leap is sent once, when he has
            // covered 3 m and is really on his way; without the flag it would be sent again in
            // every later frame.
            if (isWarned || Ring.Hero.Z < 3) return;
            isWarned = true;
            square.Yard.Find<IUniversalDialer>().Dial<IEvadeCarCollision>(constable).JumpAside(constable, Vector3.UnitZ, forceJump: true, isFromHero);
        });
        // Without this check the row that expects no points would also pass if the leap had never
        // been sent.
        Assert.True(isWarned);
        Ring.Run(3);
        Assert.Equal(isFromHero, square.Wanted.Points > 0);
    }

    [Fact]
    public void Nobody_is_wanted_for_running_into_a_passer_by_however_often()
    {
        square.Put(Ring.Constable, 6, 6);
        int walker = square.Put(Ring.PasserBy, 0, 5, yaw: 0).GetInstanceID();
        square.Yard.Press("W");
        // The first collision is a real one: he walks on until the passer-by falls. The next check
        // makes sure that it did cost health, so that what follows is about harm and not about a
        // mere touch.
        Ring.Until(() => Ring.Registry.Find(walker) is { CurrentState: NPCState.Ragdoll }, 3);
        Ring.Run(0.3);
        var status = Ring.Registry.Find(walker)!.Status;
        Assert.True(status.CurrentHP < status.MaxHP);

        // Somebody who lies in the way is run into with each step.
        var player = square.Yard.Player;
        for (int step = 0; step < 10; step++)
        {
            // Ten collisions of 17 damage, 170 in all, are handed in directly with the hero as the
            // other party. That does not depend on where the body has rolled to, and the passer-by
            // has to be alive after them.
            Ring.Do(() => Ring.Registry.Find(walker)!.Hit(new()
            {
                OwnerId = walker, OtherId = player.GetPlayerID(), Damage = 17, DamageType = DamageType.Collision, HitDir = Vector3.UnitZ,
            }));
            Ring.Run(0.1);
        }
        Assert.Equal((false, (0, 0)), (status.IsDead, square.Wanted));
    }

    [Fact]
    public void Nobody_is_wanted_for_beating_a_gangster_who_has_begun_beside_a_car_and_a_passer_by()
    {
        square.Put(Ring.Constable, 12, -8);
        Ring.Cheat("spawn Vehicle/Car/SedanB 4.5");
        int walker = square.Put("NPC/Tourist1", 0.4f, 1.2f).GetInstanceID();
        var gull = Ring.Spawn("NPC/Story/Gull", -0.8f, 1.2f);
        Ring.Run(0.5);
        // The button is down for the first 0.1 s of every 0.4 s, which makes a row of single
        // clicks. Held down without a break it would be one press.
        void Click() => square.Yard.Press("MouseLeft", Ring.Now % 0.4 < 0.1);
        Ring.Until(() => gull.Status.IsDead, 25, Click);
        // Nobody stops at once.
        Ring.Run(1.5, Click);
        square.Yard.Press("MouseLeft", false);
        Assert.Equal((0, 0), square.Wanted);
        // He stood close beside the gang member and has to be frightened but unhurt, so the blows
        // that were meant for the other did not touch him.
        Assert.True(Ring.Registry.Find(walker) is { IsPanicking: true } one && one.Status.CurrentHP == one.Status.MaxHP);

        Ring.Run(1.5);
        Ring.PutHero(10, -10);
        // The counterproof: this gang member has not begun anything. Striking him near the
        // constable counts in full, 11 points and a star, so the earlier fight excuses nothing
        // against somebody new.
        square.Put(Ring.Gull, 10, -8.9f);
        Ring.Run(0.1);
        square.Yard.Hold("MouseLeft", 0.05);
        Ring.Until(() => square.Wanted == (11, 1), 1);
    }

    [Fact]
    public void Whom_a_gang_attacks_first_may_fire_at_it_until_it_is_over()
    {
        int police = square.Put(Ring.Constable, 12, -8).GetInstanceID();
        Ring.Cheat("freeze health on");
        int gull = Ring.Spawn("NPC/Story/Gull", 0, 6).Id;
        // The excuse hangs on the gang having begun, so the test waits for the attack itself
        // before any shot is fired. Frozen health keeps the hero on his feet through the 20 s that
        // follow.
        Ring.Until(() => square.Yard.Find<FightTurns>().IsAttacking(gull, Ring.HeroId), 8);
        Ring.Run(20);
        square.Commit(Criminal.RangeHitEmpty);
        square.Commit(Criminal.RangeHitNPC, gull);
        // A bike stands in the line of fire, and a patrol car drives into it.
        square.Commit(Criminal.RangeHitCar, victim: 5000);
        square.Commit(Criminal.RangeHitCar, victim: police);
        // A constable who comes to help walks into his punch.
        square.Commit(Criminal.MeleeHitNPC, victim: police);
        Assert.Equal((0, 0), square.Wanted);
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(gull));
        // Nine seconds after the last attacker has gone the excuse has run out, and the same shot
        // at nothing that was free before costs 11 points and a star.
        Ring.Run(9);
        square.Commit(Criminal.RangeHitEmpty);
        Assert.Equal((11, 1), square.Wanted);
    }

    [Fact]
    public void Whoever_helps_constables_against_a_gang_is_not_wanted_for_it()
    {
        var constable = Ring.Spawn(Ring.Constable, 12, 6);
        var gull = Ring.Spawn(Ring.Gull, 12, 12);
        // Both conditions matter: if the gang member were after the hero as well, the shots would
        // be excused as his own defence, and the test would say nothing about helping constables.
        Ring.Until(() => gull.IsAfter(constable.Id) && !gull.IsAfter(Ring.HeroId), 8);
        square.Commit(Criminal.RangeHitEmpty);
        Ring.Do(() => gull.Hit(new() { OwnerId = gull.Id, OtherId = Ring.HeroId, Damage = 5, DamageType = DamageType.Bullet }));
        Ring.Run(0.2);
        Assert.Equal((0, 0), square.Wanted);
    }

    [Fact]
    public void Who_keeps_striking_a_constable_in_a_brawl_means_him()
    {
        int police = square.Put(Ring.Constable, 12, -8).GetInstanceID();
        Ring.Cheat("freeze health on");
        int gull = Ring.Spawn("NPC/Story/Gull", 0, 6).Id;
        Ring.Until(() => square.Yard.Find<FightTurns>().IsAttacking(gull, Ring.HeroId), 8);
        // The first blow passes as an accident of the brawl, the second on the same constable a
        // second later does not. The total is 11 points, as for a single witnessed blow, so the
        // first one is not charged afterwards.
        square.Commit(Criminal.MeleeHitNPC, victim: police);
        Ring.Run(1);
        square.Commit(Criminal.MeleeHitNPC, victim: police);
        Assert.Equal((11, 1), square.Wanted);
    }

    [Fact]
    public void A_constable_who_comes_to_help_is_spared_by_his_fists()
    {
        Ring.Cheat("freeze health on");
        // The constable and the gang member stand side by side, 1.2 m apart and equally far ahead,
        // so that a swing at one could easily catch the other.
        var constable = Ring.Spawn(Ring.Constable, 0.5f, 1.2f);
        var gull = Ring.Spawn("NPC/Story/Gull", -0.7f, 1.2f);
        Ring.Until(() => square.Yard.Find<FightTurns>().IsAttacking(gull.Id, Ring.HeroId), 8);
        bool isHit = false;
        Ring.Until(() => gull.Status.IsDead, 25, () =>
        {
            square.Yard.Press("MouseLeft", Ring.Now % 0.4 < 0.1);
            // Gathered in each frame and never set back, so that one blow early in the fight still
            // shows at the end.
            isHit |= constable.Status.IsWasAttackedByID(Ring.HeroId, out _);
        });
        square.Yard.Press("MouseLeft", false);
        Assert.Equal((false, (0, 0)), (isHit, square.Wanted));
    }

    [Fact]
    public void A_shot_at_nobody_provokes_no_gang()
    {
        Ring.Cheat("freeze health on");
        // This shot comes before there is a gang member or a constable. It must not make the hero
        // the one who began, for then the attack that follows would excuse nothing.
        square.Commit(Criminal.RangeHitEmpty);
        int gull = Ring.Spawn("NPC/Story/Gull", 0, 6).Id;
        Ring.Until(() => square.Yard.Find<FightTurns>().IsAttacking(gull, Ring.HeroId), 8);
        // The witness comes in only now, so that the shot after the attack is the one he judges.
        square.Put(Ring.Constable, 12, -8);
        Ring.Run(0.1);
        square.Commit(Criminal.RangeHitEmpty);
        Assert.Equal((0, 0), square.Wanted);
    }

    [Fact]
    public void A_gang_that_a_quest_takes_away_excuses_no_more_shots()
    {
        Ring.Cheat("freeze health on");
        // The attack takes place while stars are frozen, and the attacker is taken away before
        // they thaw. Half a second later a shot already counts in full, so no excuse outlives the
        // freeze.
        Ring.Cheat("freeze stars on");
        int gull = Ring.Spawn("NPC/Story/Gull", 0, 6).Id;
        Ring.Until(() => square.Yard.Find<FightTurns>().IsAttacking(gull, Ring.HeroId), 8);
        square.Put(Ring.Constable, 12, -8);
        Ring.Run(0.1);
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(gull));
        Ring.Cheat("freeze stars off");
        Ring.Run(0.5);
        square.Commit(Criminal.RangeHitEmpty);
        Assert.Equal((11, 1), square.Wanted);
    }

    /// <summary>
    /// With fists alone no patrol is woken in the first 8 s, but one is within the next 5. If a
    /// shot was fired as well, the patrol is already awake after 8 s.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_follows_at_once_after_a_constable_who_was_beaten_without_a_gun(bool fires)
    {
        Ring.Cheat("freeze health on");
        Ring.Cheat("stars");
        int beaten = Ring.Spawn(Ring.Constable, 0, 12).Id;
        if (fires) square.Commit(Criminal.RangeHitEmpty);
        square.Commit(Criminal.KillNPC, beaten);
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(beaten));
        int patrol = square.Put(Ring.Constable, 0, -30).GetInstanceID();
        Ring.Run(8);
        Assert.Equal(fires, Ring.Registry.Find(patrol) != null);
        Ring.Until(() => Ring.Registry.Find(patrol) != null, 5);
    }

    [Fact]
    public void Whoever_beats_heavier_police_fast_has_some_air_before_the_next_ones()
    {
        Ring.Cheat("freeze health on");
        for (int star = 0; star < 3; star++) Ring.Cheat("stars");
        var (forces, set) = (square.Police.Forces, square.Police.Forces.SetOf(3));
        // There has to be room before each of them is spawned, so the pause does not begin until
        // the whole set has been beaten. It then lasts more than 15 s and is over after 21.
        for (int i = 0; i < set.SmartCopMaxCount; i++)
        {
            Assert.True(forces.HasRoomForSmartCops(set));
            int beaten = Ring.Spawn(Ring.Constable, i, 12).Id;
            square.Commit(Criminal.KillNPC, beaten);
            Ring.Do(() => Ring.People.ForcedRemoveObjectByID(beaten));
        }
        Ring.Run(15);
        Assert.False(forces.HasRoomForSmartCops(set));
        Ring.Run(6);
        Assert.True(forces.HasRoomForSmartCops(set));
    }

    /// <summary>A car that finds another one nearer to him goes home, so that none may be called for nothing.</summary>
    [Fact]
    public void For_a_single_star_nobody_else_is_called_after_a_driver_whom_one_follows_already()
    {
        var (forces, set) = (square.Police.Forces, square.Police.Forces.SetOf(1));
        Ring.Cheat("stars");
        Ring.Spawn(Ring.Constable, 0, -30, NPCBehaviourType.QuestActor1);
        // With one constable nearby there is still room for more while the hero is on foot. The
        // same constable fills the force as soon as the hero drives faster than 4 m/s, though
        // nobody has been added.
        Assert.True(forces.HasRoomForSmartCops(set));
        Ring.TakeWheel();
        square.Yard.Press("W");
        Ring.Until(() => square.Yard.Player.GetPlayerVelocity().Length() > 4, 4);
        Assert.False(forces.HasRoomForSmartCops(set));
    }

    [Fact]
    public void While_a_boss_fights_him_he_may_fire_as_long_as_it_takes()
    {
        square.Put(Ring.Constable, 12, -8);
        Ring.Cheat("freeze health on");
        Ring.Cheat("spawn Boss/Soldier 20");
        Ring.Run(25);
        square.Commit(Criminal.RangeHitEmpty);
        Assert.Equal((0, 0), square.Wanted);
        // The fight with the boss covers shots at nothing, even after 25 s, but not a shot that
        // hits somebody else: that is 11 points and a star at once.
        square.Commit(Criminal.RangeHitNPC, victim: 5000);
        Assert.Equal((11, 1), square.Wanted);
    }

    [Fact]
    public void Points_become_stars_and_fists_alone_end_at_two()
    {
        List<int> thresholds = [];
        for (int wreck = 0; wreck < 200; wreck++)
        {
            square.Commit(Criminal.KillCar);
            // Notes the points at the moment when a new star appears. As the list is as long as
            // the stars reached so far, a star is entered once, and the result is the row of
            // thresholds.
            if (square.Wanted.Stars > thresholds.Count) thresholds.Add(square.Wanted.Points);
        }
        Assert.Equal([10, 40, 100, 200, 340], thresholds);

        // This one is beyond earshot, and has to see it.
        Ring.Cheat("stars reset");
        square.Put(Ring.Constable, 0, 30);
        Ring.Run(0.1);
        square.Commit(Criminal.MeleeHitNPC, victim: 5000);
        // The second blow on the same victim adds nothing, so the total stays at 11, one above the
        // threshold of 10.
        square.Commit(Criminal.MeleeHitNPC, victim: 5000);
        Assert.Equal((11, 1), square.Wanted);
        square.Commit(Criminal.RangeHitNPC, victim: 5001);
        // Being shot and then killed is worth 6 points together for this second victim, which
        // makes 17.
        square.Commit(Criminal.KillNPC, victim: 5001);
        Assert.Equal((11 + 6, 1), square.Wanted);
        // Each blow has a victim of its own, because a repeated one would add nothing. Even so a
        // hundred of them stop at 41, one above the threshold of 40, and so never come near the
        // third star at 100.
        for (int victim = 0; victim < 100; victim++) square.Commit(Criminal.MeleeHitNPC, 6000 + victim);
        Assert.Equal((41, 2), square.Wanted);

        // The reset with a cooldown makes the police deaf to new crimes for about 5 s: a trespass
        // after 4.8 s is ignored, and one after 5.2 s counts.
        Ring.Do(() => square.Police.ResetCriminalPoints(sendStatistics: true, setCooldown: true));
        Ring.Run(4.8);
        square.Commit(Criminal.TrespassStrategicValueArea);
        Assert.Equal((0, 0), square.Wanted);
        Ring.Run(0.4);
        square.Commit(Criminal.TrespassStrategicValueArea);
        Assert.Equal((11, 1), square.Wanted);
    }

    [Fact]
    public void The_search_ends_30_seconds_after_he_left_the_circle_unless_a_constable_meets_him_and_being_beaten_ends_it_at_once()
    {
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        // At two stars the circle reaches about 65 m: he is inside at 64 and outside at 66.
        Ring.PutHero(0, 64);
        Assert.True(square.Police.PlayerInSearchRadius());
        Ring.PutHero(0, 66);
        Ring.Run(20);
        // The constable stands 39 m to the side and sees him, which moves the circle to where the
        // hero is now. Once he is removed and the hero is back at the origin, he is 66 m away from
        // there and outside again.
        int constable = Ring.Spawn(Ring.Constable, 39, 66, NPCBehaviourType.QuestActor1).Id;
        Ring.Until(square.Police.PlayerInSearchRadius, 0.6);
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(constable));
        Ring.PutHero(0, 0);
        // The whole time has to pass once more. If the 20 s from before the meeting still counted,
        // about 10 would be enough.
        Assert.Equal(29.5, Ring.Until(() => square.Wanted == (0, 0), 31), 0.2);

        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        Ring.Do(square.Yard.Player.CallDie);
        Ring.Until(() => square.Wanted == (0, 0), 5);
    }

    /// <summary>
    /// Each round is 12 s of hiding and a shot. Heard from 30 m, the shot starts the hiding anew
    /// and the star stays. At 60 m nobody hears it, the two rounds add up to some 24 s, and the
    /// star is gone.
    /// </summary>
    [Theory, InlineData(30, 1), InlineData(60, 0)]
    public void Whoever_fires_out_of_their_sight_has_to_hide_anew_if_one_of_them_hears_it(float away, int stars)
    {
        Ring.Cheat("give Weapon/Pistol/Pistol9mm");
        Ring.Cheat("stars");
        Ring.PutHero(0, 70);
        Ring.Build(new(0, 4, 60), new(60, 8, 1));
        Ring.Spawn(Ring.Constable, 0, 70 - away, NPCBehaviourType.QuestActor1);
        for (int i = 0; i < 2; i++)
        {
            Ring.Run(12);
            Ring.Shoot(() => Ring.Hero + new Vector3(0, 1, 20));
        }
        Assert.Equal(stars, square.Wanted.Stars);
    }

    /// <summary>The street is open, and the patrol neither comes nearer nor falls back.</summary>
    [Theory, InlineData(25, false), InlineData(36, true)]
    public void For_a_single_star_a_driver_with_a_lead_gets_out_of_sight_of_a_patrol_that_has_long_been_behind_him(float lead, bool isLost)
    {
        Ring.TakeWheel();
        Ring.Cheat("stars");
        Ring.Spawn(Ring.Constable, Ring.Hero.X, Ring.Hero.Z - lead, NPCBehaviourType.QuestActor1);
        Ring.Run(1);
        Assert.True(square.Police.IsPlayerSpotted());
        double lost = 0, before = Ring.Now;
        // Adds up the length of the frames in which nobody sees him. The right side is worked out
        // before either variable changes, so before still holds the time of the last frame there.
        Ring.Run(29, () => (lost, before) = (lost + (square.Police.IsPlayerSpotted() ? 0 : Ring.Now - before), Ring.Now));
        output.WriteLine($"Out of their sight for {lost:0.0} s");
        Assert.Equal(isLost, lost > 2.5);
    }

    [Fact]
    public void Whom_a_wall_hides_they_lose_and_look_for_where_they_saw_him_last()
    {
        Ring.Cheat("stars");
        var constable = Ring.Spawn(Ring.Constable, 0, 30);
        Ring.Until(() => constable.IsAfter(Ring.HeroId), 2);

        // The wall runs from z = -20 to 20 at x = -25 and is 8 m high, so the hero at (-32, 8) is
        // behind it as seen from the constable.
        Ring.Build(new(-25, 4, 0), new(1, 8, 40));
        Ring.PutHero(-32, 8);
        Ring.Until(() => !square.Police.IsPlayerSpotted(), 5);
        Ring.Until(() => constable.BehaviourController.CurrentStateName == "Search", 3);
        // He comes from z = 30 to below 16, towards where he last saw the hero, and the next check
        // makes sure that he did so without having him in sight.
        Ring.Until(() => constable.GetInstancePosition().Z < 16, 12);
        Assert.False(square.Police.IsPlayerSpotted());

        Ring.PutHero(-20, 0);
        Ring.Until(() => constable.IsAfter(Ring.HeroId), 2);
    }

    [Fact]
    public void Whoever_stays_round_the_corner_behind_which_he_has_run_is_found_there()
    {
        Ring.Cheat("stars");
        var constable = Ring.Spawn(Ring.Constable, 0, 34);
        Ring.Until(() => constable.IsAfter(Ring.HeroId), 2);
        Ring.Build(new(-7, 4, 0), new(1, 8, 50));
        Ring.PutHero(-14, -8);
        Ring.Until(() => !square.Police.IsPlayerSpotted(), 5);
        // The hero does not move, so it is the constable who has to come round the end of the wall
        // at z = 25 or -25 and find him within 12 s.
        double seconds = Ring.Until(square.Police.IsPlayerSpotted, 12);
        output.WriteLine($"Found after {seconds:0.0} s");
    }

    [Fact]
    public void Police_who_look_for_him_come_into_the_yard_in_which_he_stands()
    {
        // It is open only at the back.
        Ring.Build(new(0, 2, -10), new(21, 4, 1));
        foreach (int side in (int[])[-1, 1]) Ring.Build(new(side * 10, 2, 0), new(1, 4, 20));
        for (int star = 0; star < 2; star++) Ring.Cheat("stars");
        Ring.Run(4);
        // He starts behind the closed wall at z = -10, and the side walls reach to z = 10. The way
        // in therefore leads right round the yard, which is why he gets 25 s for it.
        var constable = Ring.Spawn(Ring.Constable, 0, -22, yaw: 0);
        double seconds = Ring.Until(() => constable.IsAfter(Ring.HeroId), 25);
        output.WriteLine($"There after {seconds:0.0} s");
    }

    [Fact]
    public void They_keep_seeing_whoever_runs_down_an_open_street_until_something_hides_him()
    {
        for (int star = 0; star < 2; star++) Ring.Cheat("stars");
        Ring.PutHero(0, -5);
        Ring.Do(() => Ring.Spawn(Ring.Constable, 0, -27).Status.FreezeAmount = 0.1f);
        Ring.Run(1);
        // This puts him 55 m from where the constable was spawned. Somebody already in sight stays
        // in sight at that distance, even after 8 s.
        Ring.PutHero(0, 28);
        Ring.Run(8);
        Assert.True(square.Police.IsPlayerSpotted());

        Ring.Build(new(0, 4, 20), new(30, 8, 1));
        Ring.Until(() => !square.Police.IsPlayerSpotted(), 5);
        // The wall ends at x = 15, and the line from (0, -27) to (25, 28) passes it at about x =
        // 21, so nothing stands between them. He still stays unseen: from some 60 m, somebody who
        // was lost is not picked up again.
        Ring.PutHero(25, 28);
        Ring.Run(8);
        Assert.False(square.Police.IsPlayerSpotted());
    }

    [Theory]
    [InlineData(2, true, PlayerGameCondition.Arresting)]
    [InlineData(2, false, PlayerGameCondition.Dead)]
    [InlineData(3, true, PlayerGameCondition.Dead)]
    public void A_constable_arrests_whom_he_beats_up_to_two_stars(int stars, bool isConstable, PlayerGameCondition fate)
    {
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        var player = square.Yard.Player;
        int attacker = Ring.Spawn(isConstable ? Ring.Constable : "NPC/Tourist1", 0, 30).Id;
        // The deadly blow is handed in directly while the attacker stands 30 m away, so that only
        // who he is and the number of stars decide between arrest and death.
        Ring.Do(() => player.HitMelee(new() { OwnerId = player.GetPlayerID(), OtherId = attacker, Damage = 1000, HitDir = Vector3.UnitZ }));
        Assert.Equal(fate, player.PlayerCurrentCondition());
    }

    /// <summary>
    /// The second blow arrests at one star if the hero has done nothing lately. A fresh blow of his
    /// own, a third star or the body of a robot each turn it into an ordinary blow that leaves him
    /// free.
    /// </summary>
    [Theory]
    [InlineData(1, false, "", PlayerGameCondition.Arresting)]
    [InlineData(1, true, "", PlayerGameCondition.Alive)]
    [InlineData(3, false, "", PlayerGameCondition.Alive)]
    [InlineData(1, false, "ArchetypePack/TransformerFireEngine", PlayerGameCondition.Alive)]
    public void Whoever_stands_there_is_held_by_the_first_blow_and_arrested_by_the_next_unless_he_is_a_robot(int stars, bool hasJustStruck, string form,
        PlayerGameCondition fate)
    {
        if (form != "") Ring.Cheat($"give {form}");
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        Ring.Run(5);
        Ring.Cheat("freeze health off");
        if (hasJustStruck) square.Commit(Criminal.MeleeHitNPC, 5);
        var player = square.Yard.Player;
        int constable = Ring.Spawn(Ring.Constable, 0, 30).Id;
        Strike();
        Assert.Equal(PlayerGameCondition.Alive, player.PlayerCurrentCondition());
        // The first blow merely holds him. The pause gives the second one a chance to count as a
        // blow of its own, as two at once would not show that a warning comes before the arrest.
        Ring.Run(2.6);
        Strike();
        // The second half of the pair says that full health goes with arrest: whoever is arrested
        // has lost nothing by either blow, and in the other rows the blows must have hurt.
        Assert.Equal((fate, fate == PlayerGameCondition.Arresting), (player.PlayerCurrentCondition(), player.GetPlayerHP() >= player.GetPlayerMaxHP()));

        void Strike()
            => Ring.Do(() => player.HitMelee(new() { OwnerId = player.GetPlayerID(), OtherId = constable, Damage = 8, HitDir = Vector3.UnitZ }));
    }

    [Theory]
    [InlineData(1, false, false, 12)]
    [InlineData(2, true, false, 25)]
    [InlineData(2, true, true, 35)]
    public void Constables_walk_up_to_whoever_stands_there_and_pull_a_driver_out_who_is_stuck_and_neither_is_hurt(int stars, bool drives, bool resists,
        double within)
    {
        if (drives)
        {
            Ring.TakeWheel();
            // Low walls 5 m before and behind the car leave it room to rock but not to get away.
            foreach (int side in (int[])[-1, 1]) Ring.Build(Ring.Hero + new Vector3(0, 0.5f, side * 5), new(8, 1, 1));
        }
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        // What he has done is no longer fresh.
        Ring.Run(4.5);
        Ring.Spawn(Ring.Constable, Ring.Hero.X - 14, Ring.Hero.Z, yaw: 90);
        var player = square.Yard.Player;
        float least = float.PositiveInfinity;
        double stoodAt = double.PositiveInfinity;
        double seconds = Ring.Until(() => player.PlayerCurrentCondition() == PlayerGameCondition.Arresting, within, () =>
        {
            least = MathF.Min(least, player.GetPlayerHP());
            bool rocks = resists && square.Yard.Actors.IsCurrentActorHasVehicle();
            // He resists by going forwards for 0.8 s and back for 0.8 s, over and over. Once he is
            // out of the car rocks is false, and both keys are let go.
            square.Yard.Press("W", rocks && Ring.Now % 1.6 < 0.8);
            square.Yard.Press("S", rocks && Ring.Now % 1.6 >= 0.8);
            // Keeps the first moment at which he is on his own feet. The time from there to the
            // arrest is checked below for drivers: at least 2.5 s to run for it and at most 12.
            if (square.Yard.Actor == "DefaultPlayerActor") stoodAt = Math.Min(stoodAt, Ring.Now);
        });
        output.WriteLine($"After {seconds:0.0} s, {Ring.Now - stoodAt:0.0} s of them on his feet");
        // Whom they have had to pull out can still run for it.
        if (drives) Assert.InRange(Ring.Now - stoodAt, 2.5, 12);
        Assert.Equal(player.GetPlayerMaxHP(), least);
    }

    [Fact]
    public void A_constable_calls_at_whoever_stands_there_and_leaves_him_time_to_run()
    {
        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        Ring.Run(4.5);
        int constable = Ring.Spawn(Ring.Constable, 0, -14, yaw: 0).Id;
        var player = square.Yard.Player;
        // From here the call is running. He waits 2.5 s of it and then runs, and 1.5 s later he
        // must be free and unhurt. As soon as he stands still again, he is to be arrested within
        // 12 s.
        Ring.Until(() => square.Police.LeavesTimeToRun(constable), 8);
        Ring.Run(2.5);
        square.Yard.Press("W");
        Ring.Run(1.5);
        Assert.Equal((PlayerGameCondition.Alive, player.GetPlayerMaxHP()), (player.PlayerCurrentCondition(), player.GetPlayerHP()));

        square.Yard.Press("W", false);
        Ring.Until(() => player.PlayerCurrentCondition() == PlayerGameCondition.Arresting, 12);
    }

    [Fact]
    public void Two_stars_bring_truncheons_to_whoever_steps_to_and_fro_and_guns_to_whoever_runs()
    {
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        var squad = ((float[])[-6, 0, 6]).Select(x => Ring.Spawn("NPC/Police1Strong", x, 26)).ToArray();
        double seconds = Ring.Until(() => squad.Any(one => Ring.DistanceOf(one) < 2), 14, () =>
        {
            // Half a second to the right and, from 1.5 s on, half a second to the left in every 3
            // s: he is in motion but stays where he is, which must not count as running away.
            square.Yard.Press("D", Ring.Now % 3 < 0.5);
            square.Yard.Press("A", Ring.Now % 3 is > 1.5 and < 2);
        });
        output.WriteLine($"One is there after {seconds:0.0} s");
        // One of the three may have a gun up at this point, but not more.
        Assert.InRange(squad.Count(one => one.Controller.IsAiming), 0, 1);
        square.Yard.Press("D", false);
        square.Yard.Press("A", false);
        square.Yard.Press("S");
        // Waits until the first of them would no longer try to talk, for the message about
        // shooting belongs to that change of mind.
        Ring.Until(() => !square.Police.WouldTalk(squad[0].Id), 8);
        Assert.True(IsTold("or they shoot"));

        // Whoever stops after all reads what threatens him now, and no longer what did.
        square.Yard.Press("S", false);
        Ring.Until(() => IsTold("or they arrest you"), 12);
        Assert.False(IsTold("or they shoot"));

        bool IsTold(string threat) => square.Yard.UrgentMessages.Shown.Any(message => message.Text.Contains(threat));
    }

    /// <summary>They come one after the other, and each finds him where the last one has left him.</summary>
    [Theory, InlineData(1, true, 60, 100), InlineData(2, true, 0, 0), InlineData(2, false, 60, 100)]
    public void A_beginner_who_only_stands_and_clicks_gets_away_with_it_for_one_star_but_not_for_two(int stars, bool clicks, float least, float most)
    {
        // One star brings three opponents of two kinds, two stars bring nine of three kinds. The
        // kinds take turns in the order of the list.
        string[] kinds = stars == 1 ? [Ring.Constable, "NPC/Police2Weak"] : ["NPC/Police1Strong", "NPC/Police2Weak", "NPC/PoliceSMG"];
        var (player, squad, next) = (square.Yard.Player, new List<NPCContainer>(), Ring.Now + 1);
        int count = stars == 1 ? 3 : 9;
        Ring.Cheat("freeze health off");
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        double end = Ring.Now + 150;
        // Goes on until he is arrested or down, or until all have come and all are beaten. The
        // count has to be asked too, since an empty squad also passes as beaten.
        while (IsFree() && (squad.Count < count || !squad.TrueForAll(one => one.Status.IsDead)))
        {
            if (clicks) square.Yard.Press("MouseLeft", Ring.Now % 0.33 < 0.08);
            // Without the clicks the fight action plays for him, and it gets Step as its own step
            // so that opponents keep arriving meanwhile. When nobody is standing there is nothing
            // to fight, and time just moves on.
            if (clicks || squad.TrueForAll(one => one.Status.IsDead)) Step();
            else square.Yard.World.Actions.Play("fight", new(["120"]), Step);
        }
        // An arrest counts as no health left. The row of 0 to 0 therefore asks for defeat, by
        // arrest or by death.
        float left = IsFree() ? player.GetPlayerHP() : 0;
        output.WriteLine($"{left:0} health left, {squad.Count(one => one.Status.IsDead)} beaten");
        Assert.InRange(left, least, most);

        bool IsFree() => player.PlayerCurrentCondition() == PlayerGameCondition.Alive && player.GetPlayerHP() > 0;

        void Step()
        {
            Assert.True(Ring.Now < end);
            square.Yard.Frame();
            // Nobody new comes while three are standing, before the set time, or after the last
            // one.
            if (squad.Count == count || Ring.Now < next || squad.Count(one => !one.Status.IsDead) > 2) return;
            // The remainder makes the sides alternate, 12 m to the left for the first, 12 m to the
            // right for the second, and so on, always beside where the hero is by then.
            squad.Add(Ring.Spawn(kinds[squad.Count % kinds.Length], Ring.Hero.X + (squad.Count % 2 * 2 - 1) * 12, Ring.Hero.Z + 8));
            // The first three come half a second apart as a group, and after them at least 7 s
            // pass between one and the next.
            next = Ring.Now + (squad.Count < 3 ? 0.5 : 7);
        }
    }

    [Theory, InlineData(2), InlineData(3)]
    public void Whoever_jogs_off_is_run_after_and_shot_at(int stars)
    {
        // A ring of his own, 1200 wide, because he runs in one direction for 30 s. He starts near
        // one end at z = -500 with the squad 12 m behind him.
        using var street = new Ring(width: 1200);
        street.PutHero(0, -500);
        for (int i = 0; i < stars; i++) street.Cheat("stars");
        var squad = Enumerable.Range(0, 6).Select(i => street.Spawn(i % 2 == 0 ? "NPC/Police1Strong" : "NPC/PoliceSMG", 4 * i - 10, -512)).ToArray();
        var player = street.Yard.Player;
        float health = player.GetPlayerHP();
        int hits = 0;
        street.Yard.Press("W");
        street.Run(30, () =>
        {
            // Counts frames in which health was lost, then heals him, so that he lasts the 30 s
            // and each loss is measured from the full amount. Two hits in the same frame count as
            // one.
            if (player.GetPlayerHP() < health) hits++;
            street.Do(() => player.HealPlayer(health));
        });
        float nearest = squad.Min(street.DistanceOf);
        output.WriteLine($"{hits} hits, the nearest is {nearest:0} m behind");
        Assert.InRange(nearest, 0, 30);
        Assert.InRange(hits, 1, 30);
    }

    [Fact]
    public void Whoever_has_a_third_star_is_warned_of_shots_once_somebody_is_there_who_fires()
    {
        for (int i = 0; i < 3; i++) Ring.Cheat("stars");
        Ring.Run(3);
        // Three stars alone bring no warning of shots as long as nobody is there to fire them.
        Assert.False(IsWarned());
        Ring.Spawn("NPC/Police1Strong", 0, 20);
        Ring.Until(IsWarned, 6);

        bool IsWarned() => square.Yard.UrgentMessages.Shown.Any(message => message.Text.StartsWith("They shoot", StringComparison.Ordinal));
    }

    [Theory, InlineData(8), InlineData(20)]
    public void Constables_fire_back_at_whoever_shoots_at_them(float distance)
    {
        Ring.Cheat("freeze health off");
        Ring.Cheat("give Weapon/Pistol/Pistol9mm");
        Ring.Cheat("give Ammo/9mm 200");
        Ring.Cheat("stars");
        Ring.Run(1);
        var pair = ((float[])[-5, 5]).Select(x => Ring.Spawn(Ring.Constable, x, distance)).ToArray();
        for (int i = 0; i < 9; i++)
        {
            // He aims 1.5 m to the side of the first constable, so being shot at, and not being
            // wounded, is what they answer. Between 1 and 75 health has to be left: they fire
            // back, but do not finish him.
            Ring.Shoot(() => Ring.At(0, 1, 0) + Ring.PlaceOf(pair[0]) + 1.5f * Vector3.UnitX);
            Ring.Run(1.2);
        }
        output.WriteLine($"Health {square.Yard.Player.GetPlayerHP():0}");
        Assert.InRange(square.Yard.Player.GetPlayerHP(), 1, 75);
    }

    [Fact]
    public void Whoever_comes_to_the_door_of_his_car_is_told_of_once_he_is_near_and_waits_there_without_a_step()
    {
        Ring.TakeWheel();
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        Ring.Run(4.5);
        // From the other side, so that he has to go round the car.
        var constable = Ring.Spawn(Ring.Constable, Ring.Hero.X + 10, Ring.Hero.Z, yaw: -90);
        Ring.Until(() => square.Yard.UrgentMessages.Shown.Any(message => message.Text.Contains("pull you out")), 6);
        // The warning comes when the constable is between 2 and 5 m away, neither while he is
        // still far off nor only when he has his hand on the door.
        Assert.InRange(Ring.DistanceOf(constable), 2, 5);
        Ring.Until(() => constable.BehaviourController.CurrentStateName == "Reach", 4);
        Ring.Run(1.5);
        var (place, way) = (Ring.PlaceOf(constable), 0f);
        // Sums the way from frame to frame. place on the right is still that of the last frame, so
        // steps to and fro add up too, where the distance between start and end would hide them.
        Ring.Run(4, () => (place, way) = (Ring.PlaceOf(constable), way + Vector3.Distance(place, Ring.PlaceOf(constable))));
        output.WriteLine($"{way:0.0} m");
        Assert.InRange(way, 0, 1);
    }

    /// <summary>Whatever shook the car before, and though it has not got far yet.</summary>
    [Fact]
    public void Whoever_drives_off_shakes_off_the_constable_at_his_door()
    {
        Ring.TakeWheel();
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        Ring.Run(4.5);
        var constable = Ring.Spawn(Ring.Constable, Ring.Hero.X - 8, Ring.Hero.Z, yaw: 90);
        Ring.Until(() => constable.BehaviourController.CurrentStateName == "Open", 12);
        // Drives off 1.1 s into the opening of the door, which is late on purpose: the car has
        // barely moved, and the constable must still be shaken off.
        Ring.Run(1.1);
        square.Yard.Press("S");
        Ring.Run(5);
        Assert.True(square.Yard.Actors.IsCurrentActorHasVehicle());
    }

    /// <summary>Whoever stands in traffic has time to find a gap.</summary>
    [Fact]
    public void For_a_single_star_a_driver_has_time_to_get_away_and_is_then_left_alone_for_half_a_minute()
    {
        Ring.TakeWheel();
        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        Ring.Run(4.5);
        foreach (int side in (int[])[-1, 1]) Ring.Spawn(Ring.Constable, Ring.Hero.X + side * 9, Ring.Hero.Z, yaw: -90 * side);
        var (messages, player) = (square.Yard.UrgentMessages, square.Yard.Player);
        Ring.Until(() => messages.Shown.Any(message => message.Text.Contains("pull you out")), 12);
        // He lets 6 s go by after the warning, then drives for just 1.6 s. That short way has to
        // buy him 27 s without being pulled out.
        Ring.Run(6);
        square.Yard.Hold("W", 1.6);
        Ring.Run(27, () => Assert.True(square.Yard.Actors.IsCurrentActorHasVehicle()));
        // He is still wanted and unhurt, so the quiet came from the patience of the constables and
        // not from a search that had ended.
        Assert.Equal((1, player.GetPlayerMaxHP()), (square.Wanted.Stars, player.GetPlayerHP()));
        double seconds = Ring.Until(() => !square.Yard.Actors.IsCurrentActorHasVehicle(), 45);
        output.WriteLine($"Pulled out {seconds:0.0} s later");
    }

    /// <summary>"Drive off!" would help nobody there.</summary>
    [Theory]
    [InlineData(1, 20)]
    [InlineData(2, 9)]
    public void Whoever_is_wedged_in_between_two_cars_is_told_by_whom_and_has_more_time(int stars, double atLeast)
    {
        Ring.TakeWheel();
        Ring.Cheat("spawn Vehicle/Car/SedanB 6");
        Ring.Cheat("spawn Vehicle/Car/SedanB -6");
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        Ring.Run(4.5);
        Ring.Spawn(Ring.Constable, Ring.Hero.X - 8, Ring.Hero.Z, yaw: 90);
        Ring.Until(() => square.Yard.UrgentMessages.Shown.Any(message => message.Text.StartsWith("A constable is about to pull you out")), 12);
        double seconds = Ring.Until(() => !square.Yard.Actors.IsCurrentActorHasVehicle(), 40);
        output.WriteLine($"Pulled out {seconds:0.0} s after the warning");
        Assert.True(seconds > atLeast);
    }

    [Fact]
    public void Whoever_is_wedged_in_a_row_without_a_gap_is_pulled_out_by_the_door_on_their_side()
    {
        Ring.TakeWheel();
        Ring.Cheat("spawn Vehicle/Car/SedanB 5.3");
        Ring.Cheat("spawn Vehicle/Car/SedanB -5.3");
        // The walls carry on the line of the three cars, from 8 to 38 m before and behind him.
        // Nobody can slip through to the other side, so the one who comes from +X has to use the
        // door there.
        foreach (int end in (int[])[-1, 1]) Ring.Build(Ring.Hero + new Vector3(0, 1, end * 23), new(1, 2, 30));
        for (int star = 0; star < 3; star++) Ring.Cheat("stars");
        Ring.Run(4.5);
        Ring.Spawn("NPC/PoliceSMG", Ring.Hero.X + 9, Ring.Hero.Z + 5, yaw: -90);
        output.WriteLine($"{Ring.Until(() => !square.Yard.Actors.IsCurrentActorHasVehicle(), 14):0.0} s");
    }

    /// <summary>A railing keeps them from him.</summary>
    [Fact]
    public void Whoever_is_called_at_and_stands_there_is_arrested_even_by_a_constable_who_does_not_get_to_him()
    {
        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        foreach (int side in (int[])[-1, 1])
        {
            // Four rails, 1.2 m high, close a square of 4 m round the hero. A constable can see
            // him and call at him over them but cannot reach him, so the arrest has to come
            // without a blow.
            Ring.Build(Ring.Hero + new Vector3(side * 2, 0.6f, 0), new(0.2f, 1.2f, 4));
            Ring.Build(Ring.Hero + new Vector3(0, 0.6f, side * 2), new(4, 1.2f, 0.2f));
        }
        Ring.Run(4.5);
        Ring.Spawn(Ring.Constable, 0, -9, yaw: 0);
        Ring.Until(() => square.Yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Arresting, 17);
    }

    [Fact]
    public void Whoever_is_attacked_by_somebody_else_leaves_the_driver_alone_beside_whom_he_stands()
    {
        Ring.TakeWheel();
        var gull = Ring.Spawn(Ring.Gull, Ring.Hero.X - 7, Ring.Hero.Z, yaw: 90);
        Ring.Until(() => IsWarned("A gang member"), 12);
        var constable = Ring.Spawn(Ring.Constable, Ring.Hero.X - 9, Ring.Hero.Z, yaw: 90);
        // The constable, who has nothing against the driver, strikes the gang member lightly. That
        // gives him a new enemy, and the 2.5 s after it leave time for the warning to go.
        Ring.Do(() => gull.Hit(new() { OwnerId = gull.Id, OtherId = constable.Id, Damage = 1, DamageType = DamageType.Blunt }));
        Ring.Run(2.5);
        Ring.Run(4, () => Assert.False(IsWarned("") || !square.Yard.Actors.IsCurrentActorHasVehicle()));

        bool IsWarned(string who) => square.Yard.UrgentMessages.Shown.Any(message => message.Text.StartsWith(who) && message.Text.Contains("pull you out"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_pulls_out_a_driver_who_is_not_wanted_or_not_any_more(bool wasWanted)
    {
        Ring.TakeWheel();
        for (int star = 0; wasWanted && star < 2; star++) Ring.Cheat("stars");
        if (wasWanted) Ring.Run(4.5);
        var constable = Ring.Spawn(Ring.Constable, Ring.Hero.X - 8, Ring.Hero.Z, yaw: 90);
        // If he was wanted, the chase is called off at the last moment, when the constable is
        // already opening the door. He has to let go, and the hero stays in the car for the next
        // 12 s.
        if (wasWanted) Ring.Until(() => constable.BehaviourController.CurrentStateName == "Open", 12);
        Ring.Do(square.Police.CallOff);
        Ring.Run(12, () => Assert.True(square.Yard.Actors.IsCurrentActorHasVehicle()));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_warning_that_they_pull_him_out_goes_as_soon_as_he_drives_off_or_no_longer_can(bool drowns)
    {
        Ring.TakeWheel();
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        Ring.Run(4.5);
        Ring.Spawn(Ring.Constable, Ring.Hero.X - 8, Ring.Hero.Z, yaw: 90);
        var messages = square.Yard.UrgentMessages;
        Ring.Until(IsWarned, 12);
        if (drowns)
        {
            Ring.Do(() =>
            {
                var flood = square.Yard.World.Scenes.Active.AddObject("Flood");
                flood.Transform.Position = square.Yard.Player.GetPlayerPosition();
                // A box of water 100 m wide, from 8 m below the hero to 2 m above him, takes him
                // and the car in at once.
                WaterHelper.AddTo(flood, [new(new(-50, -8, -50), new(50, 2, 50))]);
                square.Yard.Find<WaterManager>().Take(flood.Get<WaterHelper>());
            });
            Ring.Until(() => !IsWarned(), 2);
            // The warning must not come back either while he is in the water, so it is checked in
            // each frame for 6 s.
            Ring.Run(6, () => Assert.False(IsWarned()));
            return;
        }
        square.Yard.Press("W");
        double seconds = Ring.Until(() => !IsWarned(), 2);
        output.WriteLine($"Gone after {seconds:0.0} s");
        // At that moment he is doing between 3 and 6 m/s: the warning goes once the car is really
        // under way, well before it is fast.
        Assert.InRange(square.Yard.Player.GetPlayerVelocity().Length(), 3, 6);

        bool IsWarned() => messages.Shown.Any(message => message.Text.Contains("pull you out"));
    }

    [Fact]
    public void Nobody_is_safe_on_a_roof_that_constables_cannot_climb()
    {
        Ring.Build(new(0, 1.6f, 0), new(4, 3.2f, 4));
        Ring.PutHero(0, 0, height: 3.2f);
        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        Ring.Spawn(Ring.Constable, 0, -12, yaw: 0);
        var player = square.Yard.Player;
        double seconds = Ring.Until(() => player.GetPlayerHP() < player.GetPlayerMaxHP(), 30);
        output.WriteLine($"Hurt after {seconds:0.0} s");
        // Up there he is hurt but still free, so the constable got at him from below and did not
        // arrest him.
        Assert.Equal(PlayerGameCondition.Alive, player.PlayerCurrentCondition());
    }

    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(0, 2, 3)]
    [InlineData(12, 2, 2)]
    public void Whoever_rests_on_a_roof_is_soon_told_of_one_star_more_but_nobody_is_on_a_bridge(float ramp, int before, int stars)
    {
        const float height = 5;
        Ring.Build(new(0, height / 2, 0), new(10, height, 10));
        // Builds a ramp of slabs 0.4 m wide whose height falls evenly from 5 m at the roof to
        // nothing: at half its length it is 2.5 m. With a ramp of 0 the loop does not run, so
        // nothing is divided by zero.
        for (float step = 0; step < ramp; step += 0.4f)
            Ring.Build(new(5.2f + step, height * (1 - step / ramp) / 2, 0), new(0.4f, height * (1 - step / ramp), 4));
        Ring.PutHero(0, 0, height: height);
        for (int star = 0; star < before; star++) Ring.Cheat("stars");
        Ring.Spawn(Ring.Constable, 0, -14, yaw: 0);
        int most = 0;
        bool isTold = false;
        Ring.Run(50, () =>
        {
            // Keeps the highest number of stars in the 50 s, as a star may be gone again by the
            // end.
            most = Math.Max(most, square.Wanted.Stars);
            isTold |= square.Yard.UrgentMessages.Shown.Any(message => message.Text.Contains("come down"));
        });
        // Without a ramp one star more is added and he is told to come down. With one, constables
        // can walk up to him, and neither may happen.
        Assert.Equal((stars, stars > before), (most, isTold));
    }

    [Theory]
    [InlineData(false, "PoliceSMG", 6, 15)]
    [InlineData(false, "PoliceWithShield", 6, 15)]
    [InlineData(true, "PoliceSMG", 17, 60)]
    public void Whoever_only_stands_in_the_open_at_three_stars_soon_falls_and_who_keeps_moving_has_a_chance(bool moves, string kind, double least, double most)
    {
        Ring.Cheat("freeze health off");
        while (square.Wanted.Stars < 3) Ring.Cheat("stars");
        string[] squad = ["Police1Strong", "Police2Strong", "Police1Strong", "Police/Shotgun", kind, kind];
        for (int i = 0; i < squad.Length; i++) Ring.Spawn($"NPC/{squad[i]}", 4 * i - 10, 16);
        double start = Ring.Now;
        double seconds = Ring.Until(() => square.Yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Dead, 60, () =>
        {
            // Two seconds to the left and two to the right. Whoever stands falls after 6 to 15 s;
            // whoever moves like this lasts at least 17, but still falls within the minute.
            square.Yard.Press("A", moves && (Ring.Now - start) % 4 < 2);
            square.Yard.Press("D", moves && (Ring.Now - start) % 4 >= 2);
        });
        output.WriteLine($"Down after {seconds:0.0} s");
        Assert.InRange(seconds, least, most);
    }

    [Fact]
    public void For_a_single_star_nobody_waits_long_below_somebody_who_is_not_seen_up_there()
    {
        Ring.Build(new(0, 6, 0), new(10, 12, 10));
        Ring.PutHero(0, 0, height: 12);
        Ring.Cheat("stars");
        Ring.Spawn(Ring.Constable, 0, -14, yaw: 0);
        // The hero does not stir on his roof, so it is the circle that has to move away from him,
        // as they look for him elsewhere. After that the search ends as it does for anybody
        // outside it.
        double seconds = Ring.Until(() => !square.Police.PlayerInSearchRadius(), 40);
        output.WriteLine($"Out of the circle after {seconds:0.0} s");
        Ring.Until(() => square.Wanted == (0, 0), 25);
    }

    [Fact]
    public void Whoever_hides_within_the_circle_gets_away_in_the_end()
    {
        Ring.Cheat("stars");
        var constable = Ring.Spawn(Ring.Constable, 0, 20);
        Ring.Until(() => constable.IsAfter(Ring.HeroId), 2);
        // Four walls make a closed box of 6 m round (-30, 0), 8 m high, so nobody can see or reach
        // him though he is within the circle. It has to end all the same, but not before 35 s.
        foreach (var (x, z, wide, deep) in ((float, float, float, float)[])[(-30, -3, 6, 1), (-30, 3, 6, 1), (-33, 0, 1, 6), (-27, 0, 1, 6)])
            Ring.Build(new(x, 4, z), new(wide, 8, deep));
        Ring.PutHero(-30, 0);
        Assert.InRange(Ring.Until(() => square.Wanted == (0, 0), 70), 35, 70);
    }

    [Fact]
    public void Blasts_take_at_most_a_fifth_of_the_health_of_somebody_who_is_wanted_until_he_has_got_over_them()
    {
        Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        var player = square.Yard.Player;
        // Each row is a rest and the share of full health that the next blast may take. The first
        // takes a fifth, another at once takes nothing, 3 s give back half of the allowance, and 6
        // s all of it.
        foreach (var (rest, share) in ((float, float)[])[(0, 0.2f), (0, 0), (3, 0.1f), (6, 0.2f)])
        {
            if (rest > 0) Ring.Run(rest);
            float before = player.GetPlayerHP();
            Ring.Do(() => player.Explode(player.GetPlayerID(), -1, default, Vector3.UnitY, 500, DamageType.Explosion, 0, ForceMode.Impulse, default));
            int id = player.GetPlayerID();
            // The rocket itself, which also strikes him.
            Ring.Do(() => player.Hit(new() { OwnerId = id, OtherId = -1, Damage = 30, DamageType = DamageType.Explosion, HitDir = Vector3.UnitZ }));
            Assert.Equal(share, (before - player.GetPlayerHP()) / player.GetPlayerMaxHP(), 0.01f);
        }
    }

    [Fact]
    public void A_full_crowd_does_not_keep_the_constables_out()
    {
        square.Lay(spawns: true, -45, -32, -15, 15, 32, 45);
        var conditions = square.Yard.Find<IGameConditionManager>();
        // The number of constables that have to come at one, two, three, four and five stars.
        foreach (int constables in (int[])[2, 3, 5, 6, 10])
        {
            Ring.Cheat("stars");
            // The crowd has to be full first, or they could come simply because there was still
            // room.
            Ring.Until(conditions.MaxNpcInGameReached, 10);
            // They would throw him about, and he is to stand.
            double seconds = Ring.Until(() => square.Police.Forces.SmartCops >= constables, 30, () => Ring.Do(() =>
            {
                foreach (var npc in Ring.Registry) npc.Status.FreezeAmount = 0.1f;
            }));
            output.WriteLine($"{constables} after {seconds:0.0} s");
            // Once the number is reached no further one is asked for, so the force stops at its
            // size.
            Assert.False(square.Police.NeedSpawnPolicePedestrian(0, out _));
        }
    }

    [Fact]
    public void Whoever_was_hidden_for_a_moment_is_known_again_from_afar_only_after_a_longer_look()
    {
        Ring.Cheat("stars");
        Ring.Do(() => Ring.Spawn(Ring.Constable, 0, 34).Status.FreezeAmount = 0.1f);
        Ring.Run(1);
        Ring.Build(new(-25, 4, 0), new(1, 8, 40));
        Ring.PutHero(-32, 8);
        Ring.Until(() => !square.Police.IsPlayerSpotted(), 5);

        Ring.PutHero(0, 0);
        // At 34 m two seconds of plain view are not enough to know him again, but within 3 more he
        // has to be spotted.
        Ring.Run(2);
        Assert.False(square.Police.IsPlayerSpotted());
        Ring.Until(square.Police.IsPlayerSpotted, 3);
    }

    [Fact]
    public void Constables_come_from_behind_a_runner_or_on_the_other_pavement_and_none_comes_where_the_trail_is_cold()
    {
        for (int star = 0; star < 4; star++) Ring.Cheat("stars");
        int first = Ring.Spawn(Ring.Constable, 0, 6).Id;
        Ring.Run(1);
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(first));
        // The one who saw him is gone, 16 s go by, and the hero is then put 60 m away. There is
        // pavement all along, yet no constable may turn up near him, as nobody knows where he is.
        Ring.Run(16);
        Ring.PutHero(0, -60);
        square.Lay(spawns: true, -80, -60, -40, -20, 0, 20, 40, 60, 80);
        Ring.Run(4);
        Assert.DoesNotContain(Constables(), _ => true);

        // Somebody 6 m behind him now has him in sight, so the trail is fresh and others may come.
        Ring.Do(() => Ring.Spawn("NPC/PoliceSwat1", 0, -66).Status.FreezeAmount = 0.1f);
        square.Yard.Press("W");
        Ring.Run(1);
        HashSet<int> known = [.. Constables().Select(one => one.GetInstanceID())];
        int come = 0;
        Ring.Run(14, () =>
        {
            // Add is true only for an id that is not yet in the set, so this both picks out the
            // new ones and remembers them. Whoever was there before the 14 s is in the set
            // already.
            foreach (var one in Constables().Where(one => known.Add(one.GetInstanceID())))
            {
                come++;
                var place = one.GetInstancePosition();
                // He runs towards +Z. A new constable has to appear behind him, with 1 m to spare,
                // or more than 6 m to the side, but not in his way.
                Assert.True(place.Z < square.Yard.Place.Z + 1 || MathF.Abs(place.X - square.Yard.Place.X) > 6);
            }
        });
        // Without a single arrival the check above would have had nothing to look at.
        Assert.NotEqual(0, come);

        IEnumerable<PedestrianContainer> Constables() => square.Crowd.Held.ToArray().Where(one => one.IsPoliceman);
    }

    [Fact]
    public void Plain_constables_leave_whoever_has_three_stars_to_others()
    {
        Ring.Cheat("stars");
        var pursuer = Ring.Spawn(Ring.Constable, 0, 12);
        Ring.Until(() => pursuer.IsAfter(Ring.HeroId), 3);
        int patrol = square.Put(Ring.Constable, 0, -30).GetInstanceID();
        Ring.Cheat("stars");
        Ring.Cheat("stars");
        Ring.Run(4);
        // The pursuer, who had come from 12 m, has to be more than 15 m away, and the patrol at z
        // = -30 must still be an ordinary member of the crowd. Neither belongs to the force for
        // three stars.
        Assert.True(Vector3.Distance(pursuer.GetInstancePosition(), Ring.Hero) > 15);
        Assert.Equal((0, true), (square.Police.Forces.SmartCops, square.Crowd.IsContainsParentId(patrol)));
    }

    [Fact]
    public void Police_who_have_surrounded_somebody_come_round_the_car_that_hides_him()
    {
        Ring.Build(new(0, 3, 1.4f), new(40, 6, 1));
        // The hero stands between a wall behind him and a block the size of a car, 1.5 m high, in
        // front. All six begin on the far side of the block, so some have to walk round it to hit
        // him.
        Ring.Build(new(0, 0.75f, -1.4f), new(4.4f, 1.5f, 1.7f));
        for (int star = 0; star < 3; star++) Ring.Cheat("stars");
        Ring.Cheat("freeze health off");
        for (int i = 0; i < 6; i++) Ring.Spawn("NPC/PoliceSwat1", -7.5f + 3 * i, -9, yaw: 0);
        var player = square.Yard.Player;
        double seconds = Ring.Until(() => player.GetPlayerHP() < player.GetPlayerMaxHP(), 15);
        output.WriteLine($"Hurt after {seconds:0.0} s");
    }

    [Fact]
    public void Whoever_waits_is_found_however_late_the_first_constable_can_come()
    {
        Ring.Cheat("stars");
        Ring.Run(30);
        // With no pavement laid nobody could come for 30 s. The star has to outlast that, and once
        // there are places to spawn he is found within another 30 s.
        Assert.Equal((0, 1), (square.Police.Forces.SmartCops, square.Wanted.Stars));
        square.Lay(spawns: true, -45, -32, -15, 15, 32, 45);
        Ring.Until(square.Police.IsPlayerSpotted, 30);
    }

    [Fact]
    public void No_police_robot_comes_while_another_is_on_his_feet()
    {
        Ring.Do(() => square.Yard.Find<ITransformerManager>().SpawnTransformRobot(new("Transformer/TransformerPolice"), square.Yard.Place + 12 * Vector3.UnitZ,
            Quaternion.Identity));
        Ring.Run(0.1);
        for (int star = 0; star < 5; star++) Ring.Cheat("stars");
        Assert.False(square.Police.NeedSpawnPoliceTransformer(out _));
    }

    [Fact]
    public void Helicopters_tanks_and_robots_keep_their_delays()
    {
        var police = square.Police;
        Assert.False(police.NeedSpawnPoliceTank(out _) || police.NeedSpawnPoliceHelicopter(out _) || police.NeedSpawnPoliceTransformer(out _));
        for (int star = 0; star < 5; star++) Ring.Cheat("stars");
        // With three police cars about, a fourth is still wanted at five stars, and with four no
        // more.
        Assert.True(police.NeedSpawnPoliceCar(3, out _) && !police.NeedSpawnPoliceCar(4, out _));
        // Asking is not free of effects: a yes takes the turn and starts the delay, so the same
        // question straight after it gets a no. The robot is handled in the same way.
        Assert.True(police.NeedSpawnPoliceTank(out _) && !police.NeedSpawnPoliceTank(out _));
        Assert.True(police.NeedSpawnPoliceTransformer(out _) && !police.NeedSpawnPoliceTransformer(out _));

        Ring.Do(() => square.Yard.Find<IFactManager>().SendEvent(new DestroyedVehiclesManagerContainer(VehiclePrototype.Heli, Kindred.Gangster)));
        // The helicopter differs: it may be asked for twice, since its delay of 40 s starts with
        // the event that one has spawned and not with the question. The loss of a gangster's
        // helicopter holds nothing up.
        Assert.True(police.NeedSpawnPoliceHelicopter(out _) && police.NeedSpawnPoliceHelicopter(out _));
        Ring.Do(() => square.Yard.Find<IFactManager>().SendEvent(new HelicopterSpawnedContainer(1, IsPolice: true)));
        Assert.Equal(40, Ring.Until(() => police.NeedSpawnPoliceHelicopter(out _), 41), 0.1);
    }

    [Fact]
    public void Battle_zones_join_part_and_end()
    {
        var zones = square.Yard.Find<IBattlefieldManager>();
        int After(int creator, float x, BfSourceType kind = BfSourceType.NPCShoot)
        {
            // A source is known by its creator and kind: registering the same pair again moves it,
            // and another kind from the same creator adds a second one.
            zones.RegisterSource(creator, kind, new(x, 0, 0), 1);
            return zones.GetBattlefieldsCount();
        }
        // At 0, 5 and -5 there are three zones. Moving 1 to 1.5 joins it to 0, leaving two, and
        // the explosion at -10 is a third. The shot of 2 at -2 joins the middle, and at 20 it
        // stands alone again. Sources 2 apart still join.
        Assert.Equal([1, 2, 3, 2, 3, 2, 3],
            [After(0, 0), After(1, 5), After(2, -5), After(1, 1.5f), After(2, -10, BfSourceType.Explosion), After(2, -2), After(2, 20)]);
        // Sources that are not renewed lapse within 1.3 s, and their zones with them. Asking for
        // the members of a zone that is gone throws.
        Ring.Run(1.3);
        Assert.Equal(0, zones.GetBattlefieldsCount());
        Assert.Throws<KeyNotFoundException>(() => zones.GetBattlefieldMembers(1, []));
    }

    [Theory]
    [InlineData("NPC/Soldier1", FractionType.Army, true)]
    [InlineData(Ring.Gull, FractionType.Gangster, false)]
    public void Guarded_ground_wakes_only_its_owners_within_60_m(string guard, FractionType owner, bool isCrime)
    {
        var areas = square.Yard.Find<DangerAreaManager>();
        Ring.Do(() => areas.Take([new([new(-20, 10), new(20, 10), new(0, 40)], new(0, 100), owner, isCrime)]));
        // Two guards stand at z = 45 and 75, and a passer-by at 25, within the triangle itself.
        // All come from the crowd, so the registry is empty until one of them is woken.
        int[] ids = [.. new[] { (guard, 45f), (guard, 75f), (Ring.PasserBy, 25f) }.Select(one => square.Put(one.Item1, 0, one.Item2).GetInstanceID())];
        // Whoever is taken elsewhere right after a shot has left it behind.
        Ring.Do(() => areas.SetPlayerActivityPoint(new(0, 1, 20)));
        // The shot was inside, but at z = 30 the triangle ends at about x = 6.7, so at x = 15 he
        // is outside. Nobody may be woken or blame him for it.
        Ring.PutHero(15, 30);
        Assert.Equal((0, (0, 0)), (Ring.Registry.Count, square.Wanted));

        Ring.PutHero(0, 12);
        Ring.Run(1.5);
        Assert.Equal(isCrime ? (11, 1) : (0, 0), square.Wanted);
        Assert.Equal(isCrime, square.Yard.Find<IGameConditionManager>().IsPlayerInCriminalArea());
        // From z = 12 the first guard is 33 m away and the second 63, just beyond the 60. So the
        // first alone leaves the crowd to go after him, while the passer-by, who is nearer, does
        // not own the ground and stays.
        Assert.Equal([false, true, true], ids.Select(square.Crowd.IsContainsParentId));
        Assert.True(Ring.Registry.Find(ids[0])!.IsAfter(Ring.HeroId));
    }
}
