/*
 * Checks the hero's close attacks: kicks, blows with fist and weapon, stone spikes, the electric
 * glove and the exploding punch. Most tests build a ring, give an ability, spawn people at places
 * relative to the hero and press the key, and then wait for a drop in health or a state such as
 * Ragdoll. The health before a strike is always noted first, because the harm is read as the
 * difference. Frozen people hold their place where the aim or the distance matters, and the others
 * act by themselves. Several tests also bound the time between press and hit.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Particles;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>What he does with his foot, his fist and the ground.</summary>
public class StrikeTests
{
    [Fact]
    public void A_kick_turns_him_hurts_once_and_sends_a_man_a_few_metres_off_who_then_gets_up()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        // At 0.9 m aside and 1 m ahead he stands 42 degrees to the right, which is where the view
        // then turns.
        var man = ring.Spawn(Ring.PasserBy, 0.9f, 1);
        ring.Yard.Look(42, 0, 0.3);
        float stamina = ring.Yard.Player.GetPlayerStamina(), health = man.Status.CurrentHP;
        double start = ring.Now;

        ring.Yard.Press("F");
        ring.Until(() => man.Status.CurrentHP < health, 0.6);
        Assert.Equal(25, health - man.Status.CurrentHP, 0.5f);
        Assert.Equal(12, stamina - ring.Yard.Player.GetPlayerStamina(), 0.5f);
        // Height is dropped, since only the direction on the ground matters for the turn.
        var way = (man.GetInstancePosition() - ring.Yard.Place).Flat();
        Assert.InRange(Vectors.Angle(ring.Yard.Player.GetPlayerTransform().Forward, way), 0, 12);
        // The key stays down, so the next one follows as soon as it may. He looks away, or he would run up to the man first.
        ring.Yard.Look(-138, 0, 0.1);
        // The first kick has the same state name. Little progress, more than half a second after
        // the press, therefore marks the start of a second one.
        ring.Until(() => ring.Yard.Body.State() is { Name: "ForceKick", Progress: < 0.1f } && ring.Now - start > 0.5, 1);
        Assert.InRange(ring.Now - start, 0.8, 1);
        ring.Yard.Press("F", false);

        // He gets up by himself, and the state Smart shows that he is acting again.
        ring.Until(() => man.CurrentState == NPCState.Smart, 12);
        Assert.InRange(ring.DistanceOf(man), 2.5f, 9);
    }

    [Fact]
    public void He_is_told_that_he_lacks_boots_for_a_kick_until_he_has_them()
    {
        using var ring = new Ring();
        var notices = ring.Yard.Find<Notification>();
        // A key that he tries in a film says nothing afterwards.
        var (time, film) = (ring.Yard.Find<ITimeScaleManager>(), new Film());
        // The pause stands for a film, and the key is pressed and released within it. The same
        // object must end the pause that began it.
        ring.Yard.In(() => time.Pause(film));
        ring.Yard.Hold("F", 0.1);
        ring.Yard.In(() => time.Resume(film));
        ring.Yard.Run(0.1);
        Assert.Equal(SituationType.None, notices.Current);
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => notices.Current == SituationType.NoKick, 0.2);
        // Whoever leaves the shop without them is led there again as soon as he misses them.
        var key = ring.Yard.Find<NoticeKey>();
        // The first round sees the notice raised by the press above the loop, the second the one
        // raised by the press that ends the first round. Withdrawing it in between proves that a
        // new press brings it back.
        for (int press = 0; press < 2; press++)
        {
            Assert.Equal("Kick", key.Shown?.TitleKey);
            ring.Do(() => key.Withdraw(key.Shown!));
            ring.Yard.Hold("F", 0.1);
        }
        ring.Cheat("give Kick");
        // The answer has to vanish by itself once he owns what he lacked.
        ring.Until(() => notices.Current == SituationType.None, 0.1);
    }

    [Theory, InlineData(1, 3), InlineData(12, 2)]
    public void Whoever_only_kicks_misses_one_now_and_then_and_a_beginner_later(int level, int missed)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat($"level {level}");
        // Only the hero's own values are frozen, as the gull's health below still falls. That way
        // neither blows nor spent stamina can spoil a kick.
        ring.Cheat("freeze health on");
        ring.Cheat("freeze stamina on");
        for (int kick = 1; kick <= missed; kick++)
        {
            // Each kick gets a fresh opponent 9 m from the last, so nobody from an earlier round
            // is within reach.
            ring.Do(() => ring.PutHero(kick * 9, 0));
            var gull = ring.Spawn("NPC/Boxing/Gull", kick * 9, 1.7f);
            float health = gull.Status.CurrentHP;
            ring.Yard.Hold("F", 0.1);
            ring.Run(0.7);
            // Unchanged health means a miss. At level 1 the first two kicks must hit and the third
            // must miss, and at level 12 the second one misses already.
            Assert.Equal(kick == missed, gull.Status.CurrentHP == health);
        }
    }

    [Theory]
    [InlineData(0.5f, false), InlineData(1.2f, false), InlineData(2.2f, false)]
    [InlineData(0.3f, true), InlineData(1, true), InlineData(1.8f, true)]
    public void His_foot_meets_whom_he_kicks_from_any_distance_also_on_the_ground(float distance, bool lies)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        // A man who is to lie is spawned 4 m off, since the hero is moved to the wanted distance
        // only after the fall.
        var man = ring.Spawn(Ring.PasserBy, 0, lies ? 4 : distance, NPCBehaviourType.Frozen);
        if (lies)
        {
            ring.Do(() => man.SetNextState(NPCState.Ragdoll));
            // The fall shifts him, so his place is read after it and not taken from where he was
            // spawned.
            ring.Run(1);
            // He looks a little past him.
            ring.PutHero(Ring.PlaceOf(man).X, Ring.PlaceOf(man).Z - distance);
            ring.Yard.Look(25, 0, 0.1);
        }

        float health = man.Status.CurrentHP;
        ring.Yard.Press("F");
        ring.Until(() => man.Status.CurrentHP < health, 0.6);
        // Read in the moment of the hit, before the foot swings on.
        ring.Yard.Player.GetCurrentPlayerPresenter().GetBodyPartPosRot(HumanBone.RightFoot, out var foot, out _);
        // The distance from the foot to the nearest of seven bones. Bones are points inside the
        // body, hence the half metre that is allowed.
        float gap = new[] { HumanBone.Hips, HumanBone.Spine, HumanBone.Head, HumanBone.LeftLowerLeg, HumanBone.RightLowerLeg, HumanBone.LeftFoot, HumanBone.RightFoot }
            .Min(bone => Vector3.Distance(man.Presenter.GetBoneTransform(bone).Position, foot));
        Assert.InRange(gap, 0, 0.5f);
    }

    [Fact]
    public void He_runs_up_to_kick_again_whom_his_first_kick_threw_off()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        var man = ring.Spawn("NPC/Mafia1", 0, 1.3f, NPCBehaviourType.Frozen);
        float health = man.Status.CurrentHP;
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => man.Status.CurrentHP < health, 0.6);
        ring.Run(1);
        // He has to lie out of reach, or the next kick would need no run.
        Assert.InRange(ring.DistanceOf(man), 4, 5.5f);

        (health, float stride) = (man.Status.CurrentHP, 0);
        ring.Yard.Hold("F", 0.1);
        // The greatest speed on the way is kept, because he may already have slowed down when he
        // hits.
        ring.Until(() => man.Status.CurrentHP < health, 1.5, () => stride = MathF.Max(stride, ring.Yard.Body.Speed.Length()));
        // His legs carry him there.
        Assert.InRange(stride, 2, 8);
    }

    [Theory, InlineData(4, null), InlineData(5, NPCBehaviourType.Frozen)]
    public void He_runs_up_to_kick_an_enemy_who_stands_or_comes_some_metres_off(float distance, NPCBehaviourType? behaviour)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        // Without a given behaviour the gull acts by itself and comes nearer. The frozen one
        // leaves the whole way to the hero.
        var gull = ring.Spawn("NPC/Boxing/Gull", 0, distance, behaviour);
        ring.Run(0.3);
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => gull.CurrentState == NPCState.Ragdoll, 1.6);
    }

    [Theory, InlineData(1.9f), InlineData(3)]
    public void A_kick_turns_to_an_enemy_who_only_stands_beside_him(float distance)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        // Straight to his right, at no distance ahead, while the view still points forwards.
        var gull = ring.Spawn("NPC/Boxing/Gull", distance, 0, NPCBehaviourType.Frozen);
        ring.Run(0.3);
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => gull.CurrentState == NPCState.Ragdoll, 1.6);
    }

    [Fact]
    public void Blows_at_the_air_do_not_root_whoever_walks()
    {
        using var ring = new Ring();
        var start = ring.Hero;
        ring.Yard.Press("W");
        ring.Yard.Hold("MouseLeft", 3);
        // Between 1 and 3 m/s over three seconds. Blows that hold him to the spot would leave him
        // short of the lower bound.
        Assert.InRange(Vector3.Distance(start, ring.Hero), 3, 9);
    }

    [Fact]
    public void Whoever_comes_into_the_game_with_a_gun_in_his_hand_can_run_up_to_a_kick_as_well()
    {
        // Both yards share this folder, and through it the second one gets what was given in the
        // first.
        string folder = Directory.CreateTempSubdirectory().FullName;
        // The first yard is disposed of at the end of this statement, before the second opens the
        // same folder.
        using (var before = new Yard(60, folder))
            foreach (string line in (string[])["give Kick", "give Weapon/Pistol/Pistol9mm"]) before.World.Commands.Run(line);
        using var yard = new Yard(60, folder);
        // A floor of 60 by 60 m whose top lies at height 0, where he is put.
        yard.Build(new(0, -0.5f, 0), new(60, 1, 60));
        yard.Put(0, 0.05f, 0);
        yard.World.Commands.Run("spawn NPC/Boxing/Gull 4");
        yard.Run(0.3);
        yard.Hold("F", 0.1);
        yard.Run(1.6);
        List<NPCState> states = [];
        foreach (var gull in yard.Find<NPCRegistry>()) states.Add(gull.CurrentState);
        // Comparing the whole list also proves that the gull is the only one there.
        Assert.Equal([NPCState.Ragdoll], states);
    }

    [Fact]
    public void A_tap_of_the_key_flashes_from_his_eyes_once()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give ArchetypePack/Superhero");
        yard.Run(1);
        // The lowest value within the second is what counts, as stamina may have risen again by
        // its end.
        float full = yard.Player.GetPlayerStamina(), least = full;
        yard.Hold("3", 0.1);
        yard.Run(1, () => least = MathF.Min(least, yard.Player.GetPlayerStamina()));
        // The price of one flash. A look that went on after the tap would cost more.
        Assert.InRange(full - least, 2.5f, 6.5f);
    }

    [Theory, InlineData(0.2), InlineData(0.8)]
    public void Whoever_gets_up_can_be_kicked_down_again(double after)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        var man = ring.Spawn(Ring.PasserBy, 0, 4, NPCBehaviourType.Frozen);
        ring.Do(() => man.SetNextState(NPCState.Ragdoll));
        // A missing ragdoll controller counts as not getting up yet.
        ring.Until(() => man.RagdollController?.GetStandUpState() == true, 8);
        ring.Run(after);
        // Bones are given in the world, but PutHero takes places in the ring, so the ring's origin
        // is subtracted. He then stands 1.2 m short of the hips.
        var hips = man.Presenter.GetBoneTransform(HumanBone.Hips).Position - Ring.At(0, 0, 0);
        ring.PutHero(hips.X, hips.Z - 1.2f);
        float health = man.Status.CurrentHP;
        ring.Yard.Press("F");
        ring.Until(() => man.Status.CurrentHP < health, 0.6);
    }

    [Theory, InlineData(0.05), InlineData(0.3), InlineData(0.45), InlineData(0.6)]
    public void A_kick_during_a_blow_comes_right_after_it(double after)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat("give Weapon/Melee/BaseballBat");
        var man = ring.Spawn("NPC/Boss/Soldier", 0, 1.5f, NPCBehaviourType.Frozen);
        ring.Run(0.3);
        float stamina = ring.Yard.Player.GetPlayerStamina(), health = man.Status.CurrentHP;
        var harm = new List<float>();
        // Two clicks 0.3 s apart start a row of blows, and the kick is pressed at four different
        // moments after them.
        ring.Yard.Hold("MouseLeft", 0.06, Count);
        ring.Run(0.3, Count);
        ring.Yard.Hold("MouseLeft", 0.06, Count);
        ring.Run(after, Count);
        ring.Yard.Hold("F", 0.06, Count);
        // A drop of more than 10 marks the kick, which costs 12.
        ring.Until(() => ring.Yard.Player.GetPlayerStamina() < stamina - 10, 0.8, Count);
        ring.Run(0.1, Count);
        // A blow that landed meanwhile would show his foot and be felt as the bat.
        Assert.Equal(25, harm[^1], 0.5f);

        // Notes each loss by itself, whatever dealt it. Health is carried along on each call, so
        // the next loss is counted from there.
        void Count()
        {
            if (man.Status.CurrentHP < health) harm.Add(health - man.Status.CurrentHP);
            health = man.Status.CurrentHP;
        }
    }

    [Theory, InlineData(0, true), InlineData(40, true), InlineData(120, false)]
    public void A_flower_pot_at_his_feet_is_kicked_also_if_he_looks_past_it(float aside, bool flies)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat("spawn Prop/Pot 0.8");
        ring.Yard.Look(aside, 0, 0.3);
        ring.Yard.Hold("F", 0.1);
        ring.Run(0.8);
        // The count is 1 once the pot has been sent flying and 0 while it stands untouched.
        // Looking 40 degrees past it still counts as meaning it, 120 does not.
        Assert.Equal(flies ? 1 : 0, ring.Yard.Find<PDOManager>().DynamicCount);
    }

    [Fact]
    public void A_kick_at_nobody_goes_where_the_player_looks()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Yard.Look(90, 0, 0.3);
        ring.Yard.Hold("F", 0.1);
        ring.Run(0.3);
        // A view turned by 90 degrees points along x, and his body must have followed it to within
        // 10 degrees.
        Assert.InRange(Vectors.Angle(ring.Yard.Player.GetPlayerTransform().Forward, Vector3.UnitX), 0, 10);
    }

    [Fact]
    public void Kicks_and_blows_cannot_keep_a_boss_on_the_ground()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat("give Weapon/Melee/BaseballBat");
        var boss = ring.Spawn("NPC/Boss/Soldier", 0, 1.5f);
        bool hasFallen = false;
        // Ends as soon as the boss has hurt him, for which there are 14 s. Meanwhile he attacks
        // without a break.
        ring.Until(() => ring.Yard.Player.GetPlayerHP() < ring.Yard.Player.GetPlayerMaxHP(), 14, () =>
        {
            hasFallen |= boss.CurrentState == NPCState.Ragdoll;
            // The first 0.02 s of each second bring a kick and those of each half second a blow.
            // At a full second both conditions hold, and the order lets the kick win: a kick at
            // 3.0, a blow at 3.5.
            if (ring.Now % 1 < 0.02) ring.Yard.Press("F");
            else if (ring.Now % 0.5 < 0.02) ring.Yard.Press("MouseLeft");
        });
        // Without a fall the test would prove nothing, since the boss would never have had to get
        // up.
        Assert.True(hasFallen);
    }

    [Theory]
    [InlineData(90, 90, 1.5f)]
    [InlineData(180, 180, 1.5f)]
    [InlineData(-90, -90, 1.7f)]
    [InlineData(40, 0, 1.5f)]
    [InlineData(-60, 0, 1.5f)]
    [InlineData(140, 90, 1.3f)]
    public void A_kick_goes_to_whoever_stands_where_the_player_looks_or_beside_that(float side, float view, float distance)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        // Turns the forward direction by the angle and stretches it. 90 degrees and 1.5 m give x
        // 1.5 and z 0.
        var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(side)) * distance;
        var man = ring.Spawn(Ring.PasserBy, way.X, way.Z, NPCBehaviourType.Frozen);
        // The view may differ from the man's direction: by nothing in the first three cases, then
        // by 40, 60 and 50 degrees.
        ring.Yard.Look(view, 0, 0.3);
        float health = man.Status.CurrentHP;
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => man.Status.CurrentHP < health, 1);
    }

    [Fact]
    public void Whoever_is_too_spent_for_a_kick_is_told_so_once_a_press()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Run(0.3);
        // Spends his stamina, so that the next kick cannot be paid for.
        ring.Do(() => ring.Yard.Player.ConfirmStaminaAction(StaminaActionType.Kick, 100));
        // Holds the starting times of the refusal sounds. One sound seen over many frames has one
        // time and counts once, while a new one adds another.
        var answers = new HashSet<long>();
        ring.Yard.Press("F");
        ring.Run(0.5, Listen);
        // The key was down for half a second, yet only one answer may come.
        Assert.Single(answers);
        ring.Yard.Press("F", false);
        ring.Run(0.1, Listen);
        ring.Yard.Press("F");
        ring.Run(0.3, Listen);
        Assert.Equal(2, answers.Count);
        // He may also run out of breath while the key is down.
        ring.Yard.Press("F", false);
        ring.Do(() => ring.Yard.Player.AddStamina(100));
        ring.Run(0.1);
        ring.Yard.Press("F");
        ring.Run(0.5, Listen);
        // With stamina restored the press leads to a kick and adds no refusal.
        Assert.Equal(2, answers.Count);
        ring.Do(() => ring.Yard.Player.ConfirmStaminaAction(StaminaActionType.Kick, 100));
        ring.Run(1, Listen);
        // The key is still down from before. Running out of breath gives one more answer, not one
        // for each kick that fails.
        Assert.Equal(3, answers.Count);

        // Runs again and again while time passes, as a short sound could be over between two
        // single looks.
        void Listen()
            => answers.UnionWith(ring.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name == "ui/refused").Select(voice => voice.Start));
    }

    [Fact]
    public void Whoever_is_kicked_knocks_over_the_attacker_behind_him_and_no_passer_by()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat("freeze health on");
        const string Boxer = "NPC/Boxing/Gull";
        // The second boxer stands right behind the first, and the passer-by a little farther and
        // half a metre aside, still close to the way of whoever flies.
        NPCContainer[] men = [ring.Spawn(Boxer, 0, 1.3f), ring.Spawn(Boxer, 0, 2.6f), ring.Spawn(Ring.PasserBy, 0.5f, 3.2f, NPCBehaviourType.Frozen)];
        ring.Run(0.6);
        ring.Yard.Press("F");
        // The second boxer is out of the kick's way, so he falls because the first one is thrown
        // against him.
        ring.Until(() => men[1].CurrentState == NPCState.Ragdoll, 1.5);
        ring.Run(0.5);
        Assert.Equal((NPCState.Ragdoll, NPCState.Smart), (men[0].CurrentState, men[2].CurrentState));
    }

    [Fact]
    public void A_kick_between_two_attackers_meets_one_of_them()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        ring.Cheat("freeze health on");
        NPCContainer[] men = [ring.Spawn(Ring.Gull, -2.2f, 1.6f), ring.Spawn(Ring.Gull, 2.2f, 1.6f)];
        // They come by themselves, and the kick has to wait until both are within reach.
        ring.Until(() => men.All(man => ring.DistanceOf(man) < 1.7f), 15);
        // The direction of each man as seen from the hero, as an angle on the ground.
        float[] sides = [.. men.Select(man => (man.GetInstancePosition() - ring.Yard.Place).Yaw())];
        float gap = Numbers.TurnBetween(sides[0], sides[1]);
        Assert.InRange(MathF.Abs(gap), 60, 140);
        // Looks midway between them, where nobody stands. With men at -50 and 50 degrees the gap
        // is 100 and the view goes to 0.
        ring.Yard.Look(sides[0] + gap / 2, 0, 0.02);
        float health = men.Sum(man => man.Status.CurrentHP);
        ring.Yard.Press("F");
        // The sum falls whichever of the two is hit, and either will do.
        ring.Until(() => men.Sum(man => man.Status.CurrentHP) < health, 0.8);
    }

    [Theory, InlineData(1.2f, 0.9f, NPCBehaviourType.Frozen), InlineData(0.2f, -1.4f, null)]
    public void A_kick_is_for_an_enemy_beside_him_or_an_attacker_behind_him_before_it_is_for_whatever_stands_ahead(float x, float z, NPCBehaviourType? behaviour)
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        NPCContainer other = ring.Spawn(Ring.PasserBy, 0, 1.2f, NPCBehaviourType.Frozen), gull = ring.Spawn("NPC/Boxing/Gull", x, z, behaviour, 0);
        ring.Cheat("freeze health on");
        ring.Run(0.3);
        // Only the gull behind him has to be attacking to come first, so the test waits for its
        // turn. The frozen one beside him is never waited for.
        if (behaviour == null) ring.Until(() => ring.Yard.Find<FightTurns>().IsAttacking(gull.Id, ring.HeroId), 2);
        float health = gull.Status.CurrentHP, otherHealth = other.Status.CurrentHP;
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => gull.Status.CurrentHP < health, 0.8);
        // The passer-by stands straight ahead and within reach, and must still be left alone.
        Assert.Equal(otherHealth, other.Status.CurrentHP);
    }

    [Fact]
    public void Whoever_stands_over_somebody_who_lies_steps_back_and_kicks_him_without_turning_round()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.Constable, 0, 1.5f, NPCBehaviourType.Frozen);
        ring.Do(() => man.SetNextState(NPCState.Ragdoll));
        ring.Run(0.9);
        // Puts him 10 cm past the middle of the fallen man, so close that he has to make room
        // before he can strike.
        ring.PutHero(man.Presenter.GetSourcePosition().X, man.Presenter.GetSourcePosition().Z + 0.1f);
        ring.Run(0.05);
        var before = ring.Yard.Player.GetPlayerTransform().Forward;
        float health = man.Status.CurrentHP;
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.CurrentHP < health, 1.2);
        // Turning round to face the man would give an angle far beyond 45 degrees.
        Assert.InRange(Vectors.Angle(ring.Yard.Player.GetPlayerTransform().Forward, before), 0, 45);
        // Half a metre to one metre away shows that he has stepped back and not slid off.
        Assert.InRange((man.Presenter.GetSourcePosition() - ring.Yard.Place).Flat().Length(), 0.5f, 1);
    }

    [Fact]
    public void A_blow_takes_him_to_somebody_who_lies_five_metres_off()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.Constable, 0, 4.2f, NPCBehaviourType.Frozen);
        ring.Do(() => man.SetNextState(NPCState.Ragdoll));
        ring.Run(0.9);
        // The fall moves him, so the distance is checked before it is relied on.
        Assert.InRange(ring.DistanceOf(man), 4.3f, 5.5f);
        float health = man.Status.CurrentHP;
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.CurrentHP < health, 2.5);
    }

    [Theory, InlineData("BaseballBat"), InlineData("SledgeHammer"), InlineData("Machete"), InlineData("BigKnife")]
    public void A_weapon_comes_down_on_somebody_who_lies_and_the_hit_shows_where_it_lands(string weapon)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/" + weapon);
        ring.Run(1.5);
        var man = ring.Spawn(Ring.Constable, 0, 1.5f, NPCBehaviourType.Frozen);
        ring.Do(() => man.SetNextState(NPCState.Ragdoll));
        ring.Run(0.9);
        float health = man.Status.CurrentHP;
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.CurrentHP < health, 2);
        // The hand must be low when the harm is done, between 0.2 and 0.9 m above the hero's feet.
        // A swing at standing height would stay above that.
        Assert.InRange(ring.Yard.Body.GetBone(HumanBone.RightHand).Transform.Position.Y - ring.Yard.Place.Y, 0.2f, 0.9f);
        ring.Run(0.05);
        // Collects the effects that have live particles right after the hit, with heights measured
        // from his feet.
        float[] heights = [.. ring.Yard.World.Scenes.AllComponents<ParticleSystem>()
            .Where(effect => effect.Count > 0)
            .Select(effect => effect.Transform.Position.Y - ring.Yard.Place.Y)];
        // Needed because the check of all heights would pass on an empty list.
        Assert.NotEmpty(heights);
        Assert.All(heights, height => Assert.InRange(height, -0.1f, 0.7f));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_weapon_springs_back_from_a_guard_and_else_goes_through_with_its_blow(bool isGuarded)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/Machete");
        ring.Run(1.5);
        var gull = ring.Spawn("NPC/Boxing/Gull", 0, 1.5f, NPCBehaviourType.Frozen);
        // Enough health to outlast the blow, so that death cannot change what the weapon does.
        ring.Do(() => ring.People.SetNPCCurrentHP(gull.Id, 500));
        // The guard is raised for two seconds, which covers the blow.
        if (isGuarded) ring.Do(() => ring.Yard.Find<FightTurns>().RaiseGuard(gull.Id, gull.Presenter.GetTransform(), ring.Now, ring.Now + 2));
        float health = gull.Status.CurrentHP;
        ring.Yard.Press("MouseLeft");
        // Health falls in both cases, so a guard lessens a blow at most. What tells them apart is
        // the weapon's movement.
        ring.Until(() => gull.Status.CurrentHP < health, 2);
        var hero = ring.Yard.Player.GetCurrentPlayerPresenter().GetAnimator();
        double contact = hero.State().Progress;
        ring.Run(0.2);
        // An attack that goes through only gains progress. A value more than 0.1 below that at the
        // contact means that the movement has run backwards.
        Assert.Equal(isGuarded, hero.State().Progress < contact - 0.1);
    }

    [Fact]
    public void The_very_blow_that_meets_a_shield_springs_back_from_it()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/Machete");
        ring.Run(1.5);
        ring.Spawn("NPC/PoliceWithShield", 0, 1.5f, NPCBehaviourType.QuestActor1);
        var hero = ring.Yard.Player.GetCurrentPlayerPresenter().GetAnimator();
        ring.Yard.Press("MouseLeft");
        // Catches the blow once it has begun, so that its own name can be remembered.
        ring.Until(() => hero.State().Name.StartsWith("meleeAttack", StringComparison.Ordinal), 1);
        var (blow, farthest) = (hero.State().Name, 0.0);
        // Progress has to fall within the same state. A following state would also start low,
        // which is why the name is compared as well.
        ring.Until(() => hero.State().Name == blow && hero.State().Progress < farthest - 0.05, 1.2,
            () => farthest = Math.Max(farthest, hero.State().Progress));
    }

    [Fact]
    public void A_click_during_a_blow_that_drives_somebody_back_is_kept_for_the_next_one()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/BaseballBat");
        ring.Run(1.5);
        var fight = ring.Yard.Find<DefaultPlayerActor>().Fight;
        var gull = ring.Spawn("NPC/Boxing/Gull", 0, 1.6f);
        ring.Do(() => ring.People.SetNPCCurrentHP(gull.Id, 500));
        // Waits until the gull strikes itself, so that the hero's blow meets it in the middle of
        // its attack.
        ring.Until(() => gull.Presenter.GetAnimator().State().Name.StartsWith("meleeAttack", StringComparison.Ordinal), 4);
        ring.Run(0.15);
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Until(() => fight.IsRecovering, 1);
        // This click falls into the end of the first blow and is the last one. The next blow must
        // follow from it with no further press.
        ring.Yard.Hold("MouseLeft", 0.06);
        ring.Until(() => fight.IsDrawingBack, 1);
    }

    [Fact]
    public void A_blade_that_meets_somebody_who_stands_passes_above_the_one_who_lies_beside_him()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/Machete");
        ring.Run(1.5);
        // The one who is to lie is spawned first and gets 0.9 s to fall before the other is placed
        // beside him.
        var fallen = ring.Spawn(Ring.Constable, -0.5f, 1.2f, NPCBehaviourType.Frozen);
        ring.Do(() => fallen.SetNextState(NPCState.Ragdoll));
        ring.Run(0.9);
        var standing = ring.Spawn(Ring.Constable, 0.4f, 1.3f, NPCBehaviourType.Frozen);
        ring.Run(0.1);
        float low = fallen.Status.CurrentHP, high = standing.Status.CurrentHP;
        ring.Yard.Press("MouseLeft");
        ring.Until(() => standing.Status.CurrentHP < high, 2);
        // The blade travels on after the hit, and the rest of its way must miss the fallen man
        // too.
        ring.Run(0.2);
        Assert.Equal(low, fallen.Status.CurrentHP);
    }

    /// <summary>Within his reach, and a step beyond it.</summary>
    [Theory]
    [InlineData("SledgeHammer", 1.5f, 0.4, 0.56)]
    [InlineData("SledgeHammer", 3, 0.4, 0.62)]
    [InlineData("BaseballBat", 2.6f, 0.35, 0.6)]
    [InlineData("Fist", 1.5f, 0.2, 0.36)]
    public void A_blow_lands_soon_after_the_press_however_heavy_it_is(string weapon, float ahead, double soonest, double latest)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/" + weapon);
        ring.Run(1.5);
        var man = ring.Spawn(Ring.PasserBy, 0, ahead);
        // Only a moment, because the passer-by is not frozen and could leave his place.
        ring.Run(0.05);
        float health = man.Status.CurrentHP;
        double start = ring.Now;
        ring.Yard.Press("MouseLeft");
        ring.Until(() => man.Status.CurrentHP < health, 2);
        // The step towards a man 3 m off may cost the hammer only 0.06 s more than a blow at 1.5
        // m.
        Assert.InRange(ring.Now - start, soonest, latest);
    }

    [Fact]
    public void Stones_come_up_where_the_player_looks()
    {
        using var ring = new Ring();
        ring.Cheat("give StoneSpikes");
        // Seven metres behind him, so stones in the direction he faces at the press would miss.
        var man = ring.Spawn(Ring.Constable, 0, -7);
        ring.Run(0.3);
        float health = man.Status.CurrentHP;
        ring.Yard.Press("3");
        // The view turns only after the press, so the direction must be taken later than that.
        ring.Yard.Look(180, 0, 0.5);
        ring.Until(() => man.Status.CurrentHP < health, 3);
    }

    [Fact]
    public void Stones_come_up_two_seconds_after_the_press_one_row_after_the_other_and_a_jump_keeps_them_down()
    {
        using var ring = new Ring();
        ring.Cheat("give StoneSpikes");
        // The health of this one is beyond the blow.
        NPCContainer[] men = [.. new[] { 3, 7, 11, 15, 20 }.Select(ahead => ring.Spawn(Ring.Constable, 0, ahead, NPCBehaviourType.Frozen))];
        ring.Run(0.3);
        float[] health = [.. men.Select(man => man.Status.CurrentHP)];
        float stamina = ring.Yard.Player.GetPlayerStamina(), own = ring.Yard.Player.GetPlayerHP();

        ring.Yard.Hold("3", 0.1);
        ring.Run(1);
        // Comes about 1.1 s after the press, before the stones are due at two seconds. The two
        // seconds after it would show them if the jump had failed to stop them.
        ring.Yard.Hold("Space", 0.1);
        ring.Run(2);
        // The jump has its price.
        Assert.InRange(ring.Yard.Player.GetPlayerStamina(), stamina - 10, stamina);
        // Exactly the same health for all five, so not a single stone has come up.
        Assert.Equal(health, men.Select(man => man.Status.CurrentHP));

        double start = ring.Now;
        ring.Yard.Press("3");
        // The men are waited for in turn from near to far, and each time is taken when its own man
        // is hurt.
        var times = men[..4].Select((man, i) =>
        {
            ring.Until(() => man.Status.CurrentHP < health[i], 2.5);
            // A loss of at least 140, or death for whoever has less than that.
            Assert.True(man.Status.CurrentHP <= Math.Max(0, health[i] - 140), $"{man.Status.CurrentHP} of {health[i]}");
            return ring.Now - start;
        }).ToArray();
        Assert.InRange(times[0], 2, 2.1);
        // Three gaps between four men, so about 0.09 to 0.13 s from one man to the next.
        Assert.InRange(times[3] - times[0], 0.28, 0.4);
        // Counted from before the first try, so the try that the jump ended may not have cost the
        // full price as well.
        Assert.Equal(45, stamina - ring.Yard.Player.GetPlayerStamina(), 1f);
        ring.Run(1);
        Assert.Equal(health[4], men[4].Status.CurrentHP);
        Assert.Equal(own, ring.Yard.Player.GetPlayerHP());
    }

    [Fact]
    public void A_fall_ends_the_strike_of_a_glove_that_he_holds_as_a_weapon_and_it_works_again_afterwards()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Gadget/ElectroGlove");
        var man = ring.Spawn(Ring.Constable, 0, 12, NPCBehaviourType.Frozen);
        ring.Run(1);
        // The first press only takes the glove up.
        Press();
        ring.Run(1.2);
        // Shows that the glove works before the fall, or its failure later would mean nothing.
        Strike();

        // Strike and this step share the variable, so a fresh man put into it becomes the next
        // target.
        man = ring.Spawn(Ring.Constable, 0, 12, NPCBehaviourType.Frozen);
        ring.Run(1);
        float health = man.Status.CurrentHP;
        Press();
        // Throws him over right after the press, while the strike is still on its way.
        ring.Yard.Do("push 0 2 -6");
        ring.Run(1);
        Assert.Equal(health, man.Status.CurrentHP);

        // He must be on foot again before he is put back, facing the place of the next target.
        ring.Until(() => ring.Yard.Actor == "DefaultPlayerActor", 10);
        ring.PutHero(0, 0);
        ring.Run(1);
        Strike();

        man = ring.Spawn(Ring.Constable, 0, 12, NPCBehaviourType.Frozen);
        ring.Run(1);
        // A bracelet changes his stats.
        ring.Cheat("give Clothes/Accessory/Bracelet1");
        Strike();

        // Reads health anew on each call, so it works with whichever man is the target by then.
        void Strike()
        {
            float before = man.Status.CurrentHP;
            Press();
            ring.Until(() => man.Status.CurrentHP < before, 1);
        }

        void Press()
        {
            ring.Yard.Hold("MouseLeft", 0.1);
            ring.Run(0.1);
        }
    }

    [Fact]
    public void The_glove_throws_back_whoever_runs_at_him()
    {
        using var ring = new Ring();
        ring.Cheat("give ElectroGlove");
        var gull = ring.Spawn("NPC/Story/Gull", 0, 14);
        // He is still running when the strike starts, which is what this test needs.
        ring.Until(() => ring.DistanceOf(gull) < 7, 8);
        float health = gull.Status.CurrentHP;
        // The aim goes to the chest, 1.2 m above the ground he stands on.
        var chest = gull.GetInstancePosition() + Vector3.UnitY * 1.2f;
        ring.Yard.Act(FormattableString.Invariant($"aim {chest.X} {chest.Y} {chest.Z}"));
        ring.Yard.Press("3");
        float pressed = ring.DistanceOf(gull);
        ring.Until(() => gull.Status.CurrentHP < health, 1);
        float struck = ring.DistanceOf(gull);
        // Between press and strike he has come at least 0.8 m nearer, so he was running at the
        // hero until he was hit.
        Assert.InRange(pressed - struck, 0.8f, 4);
        ring.Run(0.6);
        // Now the difference has the other sign, for he has been thrown away from the hero.
        Assert.InRange(ring.DistanceOf(gull) - struck, 0.8f, 12);
    }

    [Theory]
    [InlineData("ElectroGlove", "3", 14, 0.4)]
    [InlineData("PunchWithExplosion", "1", 4, 0.6)]
    public void A_blast_from_the_fist_spares_him(string ability, string key, float ahead, double after)
    {
        using var ring = new Ring();
        ring.Cheat("give " + ability);
        var near = ring.Spawn(Ring.PasserBy, 1, ahead);
        // Twelve metres behind the first one, to show that the blast has an end.
        var far = ring.Spawn(Ring.PasserBy, 1, ahead + 12);
        ring.Run(0.3);
        float own = ring.Yard.Player.GetPlayerHP(), health = near.Status.CurrentHP, distant = far.Status.CurrentHP;
        double start = ring.Now;
        ring.Yard.Press(key);
        ring.Until(() => near.Status.CurrentHP < health - 20, 1);
        // The harm must come at the ability's own moment, with a tenth of a second to spare, and
        // not at once with the press.
        Assert.InRange(ring.Now - start, after, after + 0.1);
        ring.Run(1);
        Assert.Equal(distant, far.Status.CurrentHP);
        Assert.Equal(own, ring.Yard.Player.GetPlayerHP());
    }

    /// <summary>
    /// Has no content of its own. It only serves as the identity under which time is paused and
    /// resumed.
    /// </summary>
    private sealed class Film : ITimeScaleChanger;
}
