/*
 * Plays out harm to people in a simulated mission: shots, blows, kicks, falls, water, fire and
 * dance, and what becomes of the bodies afterwards. A test builds its own Ring, puts people in it,
 * lets time pass with Run or Until, and compares what it reads with values noted before the harm.
 * Order matters: a starting height, place, health or statistic has to be read before the blow, and
 * a wait has to end before the state it leads to is checked. Run and Until also take a callback
 * that samples during the wait, for peaks and sums that the end state no longer shows.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Tests.Mission.People;

public sealed class HarmTests(ITestOutputHelper output)
{
    /// <summary>
    /// He starts with 72.8 health. If shots of one kind take equal health, four to the body means
    /// between 18.2 and 24.3 each, and three to the head means between 24.3 and 36.4. A change to
    /// his health or to the pistol's damage can shift these counts.
    /// </summary>
    [Theory, InlineData(false, 4), InlineData(true, 3)]
    public void A_passer_by_falls_to_pistol_shots_drops_loot_and_goes_back_to_the_pools(bool atHead, int expected)
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Pistol/Pistol9mm");
        ring.Run(1);
        var man = ring.Spawn(Ring.PasserBy, 0, 5, NPCBehaviourType.QuestActor1);
        // A passer-by has money on him three times out of five; this seed is one of them.
        ring.Yard.Find<PickupManager>().Random.Seed(1);
        // Taken while he is alive, because the end of the test asks the pools about this same
        // model after he has gone.
        var (model, zones) = (man.Presenter.GetModel(), man.Presenter.GetModel().Get<HitZones>());
        Assert.Equal(72.8, man.Status.CurrentHP, 0.05);
        int shots = 0;
        // The limit of nine ends the loop if he survives, and a count of nine then fails the check
        // below. The aim goes in as a function, so it can be read from where he is at that moment.
        for (; !man.Status.IsDead && shots < 9; shots++)
            ring.Shoot(() => atHead ? zones.HeadPosition : man.GetInstancePosition() + Vector3.UnitY * 1.1f);
        List<int> loot = [];
        ring.Yard.Find<IPickupManager>().GetIDsInSphereNonAlloc(man.GetInstancePosition(), 10, loot);
        Assert.Equal((expected, 1), (shots, loot.Count));

        var lying = man.Presenter.Object;
        // Until gives back the seconds it waited, so the body has to vanish after 7 to 9 seconds.
        Assert.Equal(8, ring.Until(() => man.CurrentState == NPCState.None, 12), 1.0);
        var pools = ring.Yard.Find<IPoolManager>();
        // Covers the model, the object he lay as and each part below the model, so a single child
        // still tied to a prefab is enough to fail.
        Assert.All([model, lying, .. model.AllBelow<Transform>().Select(part => part.Object)], thing => Assert.Null(pools.PrefabOf(thing)));
        Assert.Equal(0, ring.Registry.Count);
    }

    [Fact]
    public void Health_comes_back_two_seconds_after_the_last_blow_at_the_hero_also_if_that_has_missed_him()
    {
        using var ring = new Ring();
        ring.Run(1);
        Strike(10, HitCondition.None);
        ring.Run(1.5);
        Strike(0, HitCondition.IsMissed);
        float left = ring.Yard.Player.GetPlayerHP();
        // This is 3.4 seconds after the real blow but only 1.9 after the miss, so unchanged health
        // shows that the miss restarted the wait. Another 0.5 seconds makes 2.4, which leaves
        // about 0.4 seconds of healing and hence the small range.
        ring.Run(1.9);
        Assert.Equal(left, ring.Yard.Player.GetPlayerHP());
        ring.Run(0.5);
        Assert.InRange(ring.Yard.Player.GetPlayerHP(), left + 0.1f, left + 2);

        // OwnerId is the one who is struck and OtherId the one who strikes, as in the other blows
        // of this class.
        void Strike(float damage, HitCondition outcome)
        {
            var blow = new HitParams
            {
                OwnerId = ring.HeroId, OtherId = 9999, Damage = damage, DamageType = DamageType.Blunt, HitPos = ring.Yard.Place, HitDir = Vector3.UnitZ,
            };
            blow.ChangeOptionalCondition(outcome, true);
            ring.Do(() => ring.Yard.Player.HitMelee(blow));
        }
    }

    [Fact]
    public void A_man_who_is_kicked_off_a_roof_is_beaten_by_the_hero()
    {
        using var ring = new Ring(width: 16);
        ring.Cheat("give Kick");
        ring.PutHero(0, 5.8f);
        var man = ring.Spawn(Ring.PasserBy, 0, 7, NPCBehaviourType.Frozen);
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => man.Status.IsDead, 8);
        // The kick only sends him over the edge; the hero must still be named in the last hit when
        // the fall has killed him.
        Assert.Equal(ring.HeroId, man.Status.LastHit.DamagerId);
    }

    [Fact]
    public void A_man_who_is_kicked_into_the_water_is_beaten_by_the_hero_and_only_the_kick_is_a_crime()
    {
        using var ring = new Ring(width: 16);
        ring.Cheat("give Kick");
        ring.Do(() =>
        {
            var water = ring.Yard.World.Scenes.Active.AddObject("Water");
            // With the bounds below, the surface lies at -3 (-3 - 10 + 20 / 2), and the water
            // begins at Z 8.5 (30 - 43 / 2), which is 1.5 beyond the man at 7.
            water.Transform.Position = Ring.At(0, -3, 30);
            ring.Yard.Find<IWaterManager>().AddBounds(water.Add(new WaterBounds { Center = new(0, -10, 0), Size = new(60, 20, 43) }));
        });
        ring.PutHero(0, 5.8f);
        var man = ring.Spawn(Ring.PasserBy, 0, 7, NPCBehaviourType.Frozen);
        var statistics = ring.Yard.Find<IGameStatisticsManager>();
        double before = statistics.GetRate(GameStatisticsType.KillPeople);
        ring.Yard.Hold("F", 0.1);
        ring.Until(() => man.Status.IsDead, 8);
        Assert.Equal((ring.HeroId, DamageType.Water), (man.Status.LastHit.DamagerId, man.Status.LastHit.DamageType));
        // Kills are compared with the number before, but the criminal points with 1 outright, so a
        // further point for the drowning would fail here.
        Assert.Equal((before + 1, 1), (statistics.GetRate(GameStatisticsType.KillPeople), ring.Yard.Find<IPoliceManager>().CurrentCriminalPoints()));
    }

    [Fact]
    public void A_body_that_was_shattered_serves_the_next_man_whole()
    {
        using var ring = new Ring();
        var first = ring.Spawn("NPC/BossMaf", 0, 8, NPCBehaviourType.QuestActor1);
        var model = first.Presenter.GetModel();
        first.Status.FreezeAmount = 1;
        Assert.True(first.TryShatter(ring.HeroId));
        // His model has to be given back before the next people are spawned, or none of them could
        // receive it.
        ring.Until(() => first.CurrentState == NPCState.None, 12);
        // Select is lazy, so spawning stops at the man who gets the shattered model; if none of
        // the six gets it, First throws.
        var next = Enumerable.Range(0, 6).Select(i => ring.Spawn("NPC/BossMaf", 3 * i, 40, NPCBehaviourType.ChaseAndAttackPlayer))
            .First(npc => npc.Presenter.GetModel() == model);
        ring.Until(() => next.Controller.IsAiming, 8);
        Assert.True(model.IsActive);
        // A head 1.4 to 2.1 above his feet shows that the parts are back in place and he stands
        // upright.
        Assert.InRange(model.Get<HitZones>().HeadPosition.Y - next.GetInstancePosition().Y, 1.4f, 2.1f);
    }

    [Fact]
    public void Two_swings_of_the_bat_knock_a_man_down_and_he_gets_up_to_fight_on()
    {
        using var ring = new Ring();
        ring.Cheat("give Weapon/Melee/BaseballBat");
        ring.Cheat("freeze health on");
        ring.Run(1);
        var man = ring.Spawn(Ring.PasserBy, 0, 1.6f);
        // Set before health is noted below, since otherwise this change itself would disturb the
        // count of blows.
        ring.People.SetNPCCurrentHP(man.Id, 500);
        var (blows, health) = (0, man.Status.CurrentHP);
        ring.Yard.Press("MouseLeft");
        // The button stays down during the wait. A blow is counted at a sample where health is
        // lower than at the one before; the right side of the tuple is worked out with the old
        // health before both are replaced.
        ring.Until(() => man.CurrentState == NPCState.Ragdoll, 6,
            () => (blows, health) = (blows + (man.Status.CurrentHP < health ? 1 : 0), man.Status.CurrentHP));
        ring.Yard.Press("MouseLeft", false);
        Assert.Equal((2, "NPCRagdolled/Unconscious"), (blows, man.Unconscious.Type));

        // True when there is no ragdoll as well as when it has no bodies left.
        double lying = ring.Until(() => man.Ragdoll is not { Bodies.Length: > 0 }, 4);
        // The wait for Smart happens inside this text, so removing the output would also remove
        // that step of the test. The second figure adds both waits: 2.0 and then 1.5 would print
        // 3.5.
        output.WriteLine($"He rises after {lying:0.0} s, and stands after {lying + ring.Until(() => man.CurrentState == NPCState.Smart, 3):0.0} s.");
        Assert.Equal(VisualEffectType.None, man.Unconscious.Type);
        ring.Until(() => Ring.StateOf(man) == "Strike", 4);
    }

    [Fact]
    public void Whoever_lies_close_to_a_wall_gets_up_again()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.PasserBy, 0, 8);
        ring.Do(() => ring.People.DropNPCToRagdoll(man.Id, OrderExecute.Now, new(0, 0, 100), RuntimeIDUtils.UndefinedID));
        ring.Run(1.2);
        var hips = man.Ragdoll!.GetBoneTransform(HumanBone.Hips).Position;
        // Read as centre and size, the walls leave 0.12 free on either side of the hips (0.62 -
        // 0.5) and begin 0.2 above them (2.2 - 2), so they narrow the room he rises into without
        // cutting through his hips.
        foreach (float side in (float[])[-1, 1]) ring.Yard.Build(new(hips.X + side * 0.62f, hips.Y + 2.2f, hips.Z), new(1, 4, 6));
        ring.Until(() => man.CurrentState == NPCState.Smart, 8);
        Assert.False(man.Status.IsDead);
    }

    [Fact]
    public void A_kick_throws_a_man_some_metres_and_not_over_the_roofs()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.Gull, 0, 2, NPCBehaviourType.QuestActor1);
        ring.Run(0.3);
        var kick = new KickParameters(default, Curve.Constant(450), Damage: 10);
        ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IKickableManager>(man.Id).Kick(man.Id, kick, Ring.At(0, 1, 1.8f), Vector3.UnitZ));
        float fastest = 0;
        // Momentum over mass is the speed of the whole body's centre, so one flailing limb does
        // not pass for a fast throw. The peak is kept because he has slowed down by the end.
        ring.Run(2, () => fastest = MathF.Max(fastest, man.Ragdoll!.GetMomentum().Z / man.Ragdoll.Mass));
        output.WriteLine($"{fastest:0.0} m/s, {Ring.PlaceOf(man).Z - 2:0.0} m");
        Assert.InRange(fastest, 4, 9);
    }

    [Fact]
    public void A_man_who_is_kicked_dead_as_he_gets_up_falls_from_where_he_is()
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.Gull, 0, 2, NPCBehaviourType.Frozen);
        ring.Run(0.3);
        ring.Do(() => man.SetNextState(NPCState.Ragdoll));
        // Waits for the moment he begins to stand up; the next 0.3 seconds bring him partway,
        // neither lying nor upright.
        ring.Until(() => man.RagdollController!.GetStandUpState(), 15);
        ring.Run(0.3);
        // One point left makes the kick of 10 deadly.
        man.Status.CurrentHP = 1;
        float before = Head(), highest = 0;
        var kick = new KickParameters(default, Curve.Constant(450), Damage: 10);
        var place = man.GetInstancePosition();
        ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IKickableManager>(man.Id).Kick(man.Id, kick, place, Vector3.UnitZ));
        ring.Run(0.3, () => highest = MathF.Max(highest, Head()));
        output.WriteLine($"{before:0.00} m, then up to {highest:0.00} m");
        Assert.True(man.Status.IsDead);
        // If death put him into a standing pose, his head would jump above its height before the
        // kick; 0.1 is allowed for the push.
        Assert.InRange(highest, 0, before + 0.1f);

        float Head() => man.Presenter.GetAnimator().FindHead()!.Value.Y - Ring.At(0, 0, 0).Y;
    }

    [Fact]
    public void The_last_blow_holds_a_man_for_a_moment_and_then_throws_him_further_the_heavier_the_weapon()
    {
        float fist = ThrowWith("Weapon/Melee/Fist"), hammer = ThrowWith("Weapon/Melee/SledgeHammer");
        output.WriteLine($"{fist:0.0} m, {hammer:0.0} m");
        Assert.InRange(fist, 1, 4);
        Assert.InRange(hammer, fist + 1.5f, 9);

        // Damage is the same for both weapons, so the EquilibriumDamage read from the weapon's
        // data is what makes the throws differ. A ring for each call keeps the two bodies apart.
        static float ThrowWith(string weapon)
        {
            using var ring = new Ring();
            var man = ring.Spawn(Ring.Gull, 0, 2, NPCBehaviourType.QuestActor1);
            ring.Run(0.3);
            var start = Ring.PlaceOf(man);
            var info = ring.Yard.Find<IDatabaseManager>().GetInfo<MeleeWeaponInfo>(weapon);
            ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(man.Id).HitMelee(new()
            {
                OwnerId = man.Id, OtherId = ring.HeroId, Damage = 1000, EquilibriumDamage = info.EquilibriumDamage,
                DamageType = DamageType.Blunt, HitPos = Ring.At(0, 1.3f, 1.8f), HitDir = Vector3.UnitZ,
            }));
            // The hold: after 0.12 seconds he is already dead but may have moved at most 0.2 over
            // the ground. The throw is measured after two more seconds.
            ring.Run(0.12);
            Assert.True(man.Status.IsDead);
            Assert.InRange((Ring.PlaceOf(man) - start).Flat().Length(), 0, 0.2f);
            ring.Run(2);
            return Ring.PlaceOf(man).Z - start.Z;
        }
    }

    [Theory, InlineData(-0.8f), InlineData(0), InlineData(0.8f)]
    public void Whoever_is_cut_down_folds_and_lies_at_once(float aside)
    {
        using var ring = new Ring();
        var man = ring.Spawn(Ring.Gull, 0, 2, NPCBehaviourType.QuestActor1);
        ring.Run(0.3);
        float standing = Length(), shortest = standing;
        ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(man.Id).HitMelee(new()
        {
            OwnerId = man.Id, OtherId = ring.HeroId, Damage = 1000, EquilibriumDamage = 40, DamageType = DamageType.Slice,
            HitPos = Ring.At(0, 1.3f, 1.8f), HitDir = Vector3.UnitZ, Swing = new(aside, -0.3f, 0.5f),
        }));
        ring.Run(0.45, () => shortest = MathF.Min(shortest, Length()));
        output.WriteLine($"{shortest / standing:0.00} of his length, {Ring.PlaceOf(man):0.00}");
        // The shortest distance from head to foot during the fall counts, not the last. Someone
        // 1.60 long when standing must fold to 1.41 or less at some moment.
        Assert.InRange(shortest / standing, 0, 0.88f);
        Assert.InRange(Ring.PlaceOf(man).Y, 0, 0.3f);
        Assert.InRange(Ring.PlaceOf(man).Z, 2.5f, 5);

        float Length() => Vector3.Distance(man.Presenter.GetBoneTransform(HumanBone.Head).Position, man.Presenter.GetBoneTransform(HumanBone.LeftFoot).Position);
    }

    /// <summary>The railings of roofs are thin sheets as high as his hips: whoever bends over one would hang there.</summary>
    [Theory]
    [InlineData("Fist", 25)]
    [InlineData("BaseballBat", 70)]
    public void Whoever_is_beaten_before_a_railing_ends_up_on_the_ground(string weapon, float balance)
    {
        const float height = 1.05f, place = 2.6f;
        // The two triangles are listed twice, the second time in reverse order, so the sheet has
        // faces towards both sides.
        var railing = new SolidMesh([new(-6, 0, 0), new(-6, height, 0), new(6, height, 0), new(6, 0, 0)], [0, 1, 2, 0, 2, 3, 2, 1, 0, 3, 2, 0]);
        var left = new List<string>();
        for (int i = 0; i < 6; i++)
        {
            using var ring = new Ring();
            ring.Do(() =>
            {
                var thing = ring.Yard.World.Scenes.Active.AddObject("Railing");
                thing.Transform.Position = Ring.At(0, 0, place);
                thing.Add(new MeshCollider { Mesh = railing });
            });
            // Six distances, from 0.25 to 0.75 before the railing, because whether he catches on
            // it depends on where he bends.
            var man = ring.Spawn(Ring.Gull, 0, place - 0.25f - i * 0.1f, NPCBehaviourType.QuestActor1);
            ring.Run(0.3);
            ring.Do(() => ring.Yard.Find<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(man.Id).HitMelee(new()
            {
                OwnerId = man.Id, OtherId = ring.HeroId, Damage = 1000, EquilibriumDamage = balance, DamageType = DamageType.Blunt,
                HitPos = Ring.At(0, 1.3f, 1.8f), HitDir = Vector3.UnitZ,
            }));
            ring.Run(5);
            float highest = 0;
            // Looks at all the limbs, since the hips could be on the ground while a leg still
            // hangs on the railing. Failures are collected, so one run names each distance that
            // went wrong.
            foreach (var limb in man.Ragdoll!.Bodies) highest = MathF.Max(highest, limb.WorldCentreOfMass.Y - Ring.At(0, 0, 0).Y);
            output.WriteLine($"{weapon} {i}: hips at {Ring.PlaceOf(man):0.00}, highest limb {highest:0.00}");
            if (highest > 0.5f) left.Add($"{i}: {highest:0.00}");
        }

        Assert.Empty(left);
    }

    [Theory, InlineData(Ring.PasserBy, true), InlineData(Ring.Constable, false)]
    public void A_burning_civilian_runs_and_a_burning_constable_fights(string kind, bool runs)
    {
        using var ring = new Ring();
        var man = ring.Spawn(kind, 0, 10);
        var gull = ring.Spawn(Ring.Gull, 10, 10, NPCBehaviourType.QuestActor1);
        ring.Do(() => ring.Yard.Find<IStatusEffectManager>().AddStatus(StatusEffectType.Flame, man.Id, gull.Id, Ring.At(0, 1, 10)));
        float way = 0;
        // Speed divided by 60 is the way covered in one step at sixty steps a second. Running at 3
        // m/s for three seconds gives 9, which passes the 8 asked below.
        ring.Run(3, () => way += man.Controller.Presenter.Rigidbody.Velocity.Flat().Length() / 60);
        // The gull is given as the source of the fire, so his lost health shows that the constable
        // struck back, while the civilian must leave him unhurt.
        Assert.Equal((runs, runs, !runs), (Ring.StateOf(man) == "Burn", way > 8, gull.Status.CurrentHP < gull.Status.MaxHP));

        ring.Do(() => ring.People.DropNPCToRagdoll(man.Id, OrderExecute.Now, Vector3.UnitX * 300, -1));
        ring.Run(0.7);
        // The flames have to follow the body when it turns into a ragdoll and is thrown aside.
        Assert.InRange(Vector3.Distance(man.Flames.Parent!.Position, man.GetInstancePosition()), 0, 0.3f);
        Assert.InRange(Ring.PlaceOf(man).Y, 0, 0.8f);
    }

    [Fact]
    public void The_Bandleader_is_heard_by_everybody_near_the_hero()
    {
        using var ring = new Ring();
        ring.Cheat("give Ammo/DanceGunAmmo 50");
        ring.Cheat("give Weapon/Unique/DanceGun");
        ring.Run(3);
        var (near, far) = (ring.Spawn(Ring.Gull, 0, -3), ring.Spawn(Ring.Gull, 0, -12));
        ring.Yard.Hold("MouseLeft", 1);
        bool Dances(NPCContainer man) => ring.Yard.Find<IStatusEffectManager>().IsThisStatusActive(man.Id, StatusEffectType.Dance);
        // Three metres away is within hearing and twelve is not, and the hero who plays must not
        // dance himself.
        Assert.Equal((true, false, false), (Dances(near), Dances(far), ring.Yard.Find<IStatusEffectManager>().IsThisStatusActive(ring.HeroId, StatusEffectType.Dance)));
    }

    [Fact]
    public void A_dancer_stays_where_he_is_for_six_seconds()
    {
        using var ring = new Ring();
        var gull = ring.Spawn(Ring.Gull, 0, 30);
        ring.Run(2);
        ring.Do(() => ring.Yard.Find<IStatusEffectManager>().AddStatus(StatusEffectType.Dance, gull.Id, ring.HeroId, gull.GetInstancePosition()));
        ring.Run(0.7);
        var (place, health) = (Ring.PlaceOf(gull), ring.Yard.Player.GetPlayerHP());
        // The place is noted 0.7 seconds into the dance and checked throughout the wait, so
        // wandering off and coming back fails too. Those 0.7 seconds are added below: 5.3 + 0.7
        // gives the 6 expected.
        double seconds = ring.Until(() => !gull.Controller.IsDancing, 7, () => Assert.InRange(Vector3.Distance(place, Ring.PlaceOf(gull)), 0, 0.3f));
        Assert.Equal(6, seconds + 0.7, 0.2);
        Assert.Equal(health, ring.Yard.Player.GetPlayerHP());
        // Once the dance is over he must take up the fight again, not remain idle.
        ring.Until(() => gull.Controller.IsAiming, 5);
    }
}
