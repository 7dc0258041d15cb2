using Halyard.Engine.Maths;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

/// <summary>What he does with his foot, his fist and the ground.</summary>
public class StrikeTests
{
    [Fact]
    public void A_kick_turns_him_hurts_once_and_sends_a_man_a_few_metres_off_who_then_gets_up()
    {
        using var ring = new Ring();
        ring.Cheat("give Kick");
        var man = ring.Spawn(Ring.PasserBy, 0.9f, 1);
        ring.Yard.Look(42, 0, 0.3);
        float stamina = ring.Yard.Player.GetPlayerStamina(), health = man.Status.CurrentHP;
        double start = ring.Now;

        ring.Yard.Press("F");
        ring.Until(() => man.Status.CurrentHP < health, 0.6);
        Assert.Equal(25, health - man.Status.CurrentHP, 0.5f);
        Assert.Equal(12, stamina - ring.Yard.Player.GetPlayerStamina(), 0.5f);
        Assert.InRange(Vectors.Angle(ring.Yard.Player.GetPlayerTransform().Forward, new(0.9f, 0, 1)), 0, 12);
        // The key stays down, so the next one follows as soon as it may.
        ring.Until(() => ring.Yard.Body.State() is { Name: "ForceKick", Progress: < 0.1f } && ring.Now - start > 0.5, 1);
        Assert.InRange(ring.Now - start, 0.8, 1);
        ring.Yard.Press("F", false);

        ring.Until(() => man.CurrentState == NPCState.Smart, 12);
        Assert.InRange(ring.DistanceOf(man), 2.5f, 9);
    }
}
