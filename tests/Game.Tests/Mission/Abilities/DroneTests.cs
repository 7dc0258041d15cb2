/*
 * Checks whom a drone shoots at and when: along with its owner's own fire, at a gangster who hits
 * him, but not at a constable who does. The harm is read from the health that a man loses. Harm
 * spawns a fresh target for this, with or without the fire button held, so that earlier wounds do
 * not count.
 */
using Halyard.Game.Common.Hits;
using Halyard.Game.Launch.Previews;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Abilities;

public class DroneTests
{
    [Fact]
    public void It_fires_while_he_does_and_again_after_a_swim()
    {
        using var ring = new Ring();
        ring.Cheat("give Drone");
        ring.Run(1.5);
        Assert.True(Harm(ring, isFiring: true) > 30);
        Assert.Equal(0, Harm(ring, isFiring: false));

        // One metre below the dock he is in the water, and the wait ends once the swimming actor
        // has taken over. Afterwards the drone has to fire again without being given anew.
        ring.Yard.Put(YardScene.Dock.X, YardScene.Dock.Y - 1, YardScene.Dock.Z);
        ring.Until(() => ring.Yard.Actor == nameof(SwimmingPlayerActor), 3);
        ring.Run(1);
        ring.PutHero(0, 0);
        ring.Run(1.5);
        Assert.True(Harm(ring, isFiring: true) > 30);
    }

    [Theory]
    [InlineData("NPC/StreetGangster1", true)]
    [InlineData(Ring.Constable, false)]
    public void It_fires_at_whoever_hits_him_but_not_at_the_police(string attacker, bool defends)
    {
        using var ring = new Ring();
        ring.Cheat("give Drone");
        ring.Run(1.5);
        var man = ring.Spawn(attacker, 0, 12);
        float health = man.Status.CurrentHP;
        // The blow is dealt directly and names the man as the other party, so he need not come
        // near. It has to happen within the world's scope.
        using (ring.Yard.World.Enter())
            ring.Yard.Player.HitMelee(new() { OwnerId = ring.Yard.Player.GetPlayerID(), OtherId = man.Id, Damage = 1, DamageType = DamageType.Blunt });
        ring.Run(1.5);
        Assert.Equal(defends, man.Status.CurrentHP < health);
    }

    /// <summary>To a man too far off for the hero's fists, who stays where the hero aims: a constable would come for a hero with stars.</summary>
    private static float Harm(Ring ring, bool isFiring)
    {
        var man = ring.Spawn(Ring.Constable, 0, 12, NPCBehaviourType.Frozen);
        float health = man.Status.CurrentHP, own = ring.Yard.Player.GetPlayerHP();
        if (isFiring) ring.Yard.Press("MouseLeft");
        // The first blow moves the camera.
        ring.Run(0.5);
        ring.Yard.Act("aim 0 61.2 12");
        ring.Run(0.8);
        ring.Yard.Press("MouseLeft", false);
        // The hero must come out unhurt, or the target was not as passive as the measurement
        // needs.
        Assert.Equal(own, ring.Yard.Player.GetPlayerHP());
        return health - man.Status.CurrentHP;
    }
}
