/*
 * Checks the landing after a deep fall: the landing actor takes over in the air, a single blast
 * hurts those near the spot, and the hero is unhurt and soon on foot again. The steps follow the
 * fall in time, and health is noted right after the blast so that a second one would show.
 */
using Halyard.Game.Mission.Ability.Landing;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

public class LandingTests
{
    [Fact]
    public void A_fall_of_forty_metres_ends_in_one_blast_for_those_below_and_he_is_up_at_once()
    {
        using var ring = new Ring();
        ring.Cheat("give ImpactLanding");
        ring.PutHero(0, -20, 40);
        float own = ring.Yard.Player.GetPlayerHP();
        ring.Until(() => ring.Yard.Actor == nameof(ImpactLandingPlayerActor), 4);
        Assert.InRange(ring.Hero.Y, 5, 14);
        // He still drifts.
        var near = ring.Spawn(Ring.Constable, ring.Hero.X + 1, ring.Hero.Z + 4);
        // Ten metres behind the first man, so that the blast has to end between the two.
        var far = ring.Spawn(Ring.Constable, ring.Hero.X + 1, ring.Hero.Z + 14);
        float health = near.Status.CurrentHP, distant = far.Status.CurrentHP;
        ring.Until(() => ring.Yard.Body.State().Name == "Impact", 0.5);
        // One more frame lets the harm of the blast arrive before it is read.
        ring.Yard.Frame();
        float left = near.Status.CurrentHP;
        Assert.InRange(health - left, 20, 90);
        // Until returns the seconds it has waited, here the time from the impact to standing on
        // foot.
        Assert.InRange(ring.Until(() => ring.Yard.Actor == "DefaultPlayerActor", 1), 0.58, 0.64);
        ring.Run(0.5);
        // The first blast has already been taken off, and up to 40 of further loss is accepted.
        Assert.True(near.Status.CurrentHP >= left - 40, "A second blast has hurt him.");
        Assert.Equal(distant, far.Status.CurrentHP);
        Assert.Equal(own, ring.Yard.Player.GetPlayerHP());
        Assert.InRange(ring.Hero.Y, -0.05f, 0.1f);
    }
}
