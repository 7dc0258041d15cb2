/*
 * Puts people through disturbances on a Ring and checks where they end up. The first test draws
 * deeds and victims from one seeded random source, lets a little time pass after each, and at the
 * end waits for those left to recover. The other two script the hero with one or two people, and
 * use the callback of Ring.Until to check or to steer while they wait for a state.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Tests.Mission.People;

/// <summary>What is done to people in the middle of something else.</summary>
public sealed class MayhemTests
{
    /// <summary>
    /// An index here is also a slot on the floor: Spawn puts kind i at x = 4 * i - 14, so the eight
    /// kinds stand 4 apart from -14 to 14.
    /// </summary>
    private static readonly string[] Kinds =
    [
        Ring.Gull, Ring.Constable, Ring.PasserBy, "NPC/OldWoman1", "NPC/PoliceWithShield", "NPC/PoliceWithJetpack", "NPC/Undead/Acid",
        "NPC/QuestActors/Zerurar",
    ];

    [Fact]
    public void Whatever_is_done_to_them_those_who_survive_get_up_again()
    {
        // The floor reaches 200 from the middle on each side, so that whoever is thrown about for
        // the whole test still lands on it.
        using var ring = new Ring(30, width: 400);
        ring.Cheat("freeze health on");
        // Direction, victim, deed and pause come from this one source, so one more draw or deed
        // changes everything that follows it.
        var (random, dialer, effects) = (new Random(1), ring.Yard.Find<IUniversalDialer>(), ring.Yard.Find<IStatusEffectManager>());
        // X and Z lie between -0.5 and 0.5 while Y is 0.2 before the scaling, so the vector never
        // has zero length and points at least slightly upwards.
        Vector3 Way() => Vector3.Normalize(new(random.NextSingle() - 0.5f, 0.2f, random.NextSingle() - 0.5f));
        HitParams Hit(NPCContainer npc, Vector3 at) => new() { OwnerId = npc.Id, OtherId = ring.HeroId, HitPos = at, HitDir = Way() };
        Action<NPCContainer, Vector3> Status(string type) => (npc, at) => effects.AddStatus(type, npc.Id, ring.HeroId, at);
        Action<NPCContainer, Vector3>[] deeds =
        [
            (npc, at) => dialer.Dial<IKickableManager>(npc.Id).Kick(npc.Id, new(default, Curve.Constant(450), Damage: 10), at, Way()),
            (npc, at) => dialer.Dial<IRopeDraggableManager>(npc.Id).Drag(npc.Id, at, Way() * 8),
            (npc, _) => dialer.Dial<ITelekinesisReactable>(npc.Id).Push(npc.Id, Way() * 10),
            (npc, _) => dialer.Dial<ITelekinesisReactable>(npc.Id).Grab(npc.Id, Way()),
            (npc, _) => dialer.Dial<IJumperReactableManager>(npc.Id).ApplyJumperForce(npc.Id, Vector3.UnitY * 12),
            (npc, _) => ring.People.JumpAside(npc.Id, Way(), forceJump: true, isHeros: true),
            (npc, at) => npc.HitMelee(Hit(npc, at) with { Damage = 10, EquilibriumDamage = 70 }),
            (npc, at) => npc.Hit(Hit(npc, at) with { Damage = 150, DamageType = DamageType.Bullet }),
            (npc, _) => ring.People.ForcedRemoveObjectByID(npc.Id),
            (npc, _) =>
            {
                // Control is taken away and handed back at once with the same status and model.
                // When it can't be taken, the turn does nothing.
                if (ring.People.TryRemoveNPCControl(npc.Id, out var status, out var model)) ring.People.TakeControlAboveNPC(model, status);
            },
            Status(StatusEffectType.Flame), Status(StatusEffectType.Freeze), Status(StatusEffectType.Heat), Status(StatusEffectType.Dance),
        ];
        NPCContainer Spawn(int i)
        {
            var npc = ring.Spawn(Kinds[i], 4 * i - 14, 20);
            ring.People.SetNPCCurrentHP(npc.Id, 400);
            return npc;
        }

        int[] ids = [.. Kinds.Select((_, i) => Spawn(i).Id)];
        for (int turn = 0; turn < 200; turn++)
        {
            int i = random.Next(ids.Length);
            // Somebody who has left the registry costs his slot this turn: one of the same kind
            // takes his place, and no deed is done.
            if (ring.Registry.Find(ids[i]) is { } npc) ring.Do(() => deeds[random.Next(deeds.Length)](npc, npc.GetInstancePosition()));
            else ids[i] = Spawn(i).Id;
            // The pause asked for is 0, 0.1 or 0.2 s, so deeds can also pile up on somebody who
            // has had no time to recover from the last.
            ring.Run(random.Next(3) * 0.1);
            foreach (var each in ring.Registry)
                Assert.True(Ring.PlaceOf(each) is { Y: > -0.5f and < 40 }, $"Turn {turn}: {each.Info} is at {Ring.PlaceOf(each)}.");
        }

        // Ids that are no longer registered give null, which OfType drops, so only those still
        // present are waited for.
        var down = ids.Select(ring.Registry.Find).OfType<NPCContainer>().ToList();
        // The callback shortens the list after each frame and the condition reads its length, so
        // each person needs to be found all right once, not all of them at the same moment.
        ring.Until(() => down.Count == 0, 25, () => down.RemoveAll(npc => npc.CurrentState == NPCState.None || ring.People.IsNPCAllRight(npc.Id)));
    }

    [Fact]
    public void A_brawler_does_not_walk_into_a_hero_who_is_getting_up()
    {
        using var ring = new Ring(30);
        ring.TakeWheel();
        var gull = ring.Spawn(Ring.Gull, -5, 6);
        ring.Until(() => ring.Yard.Actor == "RagdollPlayerActor", 14);
        ring.Run(1.5);
        // The distance is also checked on the frame that ends the wait, since Until runs the
        // callback before it asks again.
        ring.Until(() => ring.Yard.Actor == "DefaultPlayerActor", 8, () => Assert.InRange(ring.DistanceOf(gull), 0.5f, 3));
    }

    [Fact]
    public void The_companion_does_not_shove_the_hero()
    {
        using var ring = new Ring(30);
        var mate = ring.Spawn("NPC/QuestActors/Zerurar", 1.2f, 0, yaw: 0);
        var enemy = ring.Spawn(Ring.Gull, 0, 9, NPCBehaviourType.QuestActor1);
        ring.People.SetNPCCurrentHP(enemy.Id, 5000);
        ring.People.AddTargetForTeammate(enemy.Id);
        // Each time that he steps aside out of the hero's back, the hero stands in his way.
        for (int step = 0; step < 3; step++)
        {
            ring.Until(() => Ring.StateOf(mate) is "StepLeft" or "StepRight", 20, () =>
            {
                if (Ring.StateOf(mate) != "Hold") return;
                // The hero goes 2 from the companion on the level line to the enemy. With the
                // companion at (1.2, 0) and the enemy at (0, 9) that is about (0.94, 1.98).
                var line = Ring.PlaceOf(mate) + (Ring.PlaceOf(enemy) - Ring.PlaceOf(mate)).Flat().Unit() * 2;
                ring.PutHero(line.X, line.Z);
            });
            // This is the spot 1.4 to the side he is stepping to, so his step leads straight at
            // the hero.
            var aside = Ring.PlaceOf(mate) + mate.Presenter.GetTransform().Right * (Ring.StateOf(mate) == "StepLeft" ? -1.4f : 1.4f);
            ring.PutHero(aside.X, aside.Z);
            ring.Run(1);
            Assert.InRange((ring.Hero - aside).Flat().Length(), 0, 0.15f);
        }
    }
}
