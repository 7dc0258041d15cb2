/*
 * Hits a spawned man with a freeze grenade, given by cheat and thrown with the key, and checks
 * where the field ends up and that the frozen man stays put.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Effects.Controllers;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Things;

/// <summary>What the hero's freeze grenade does to the man whom it hits.</summary>
public sealed class ThrownFieldTests
{
    [Fact]
    public void The_field_lies_at_the_feet_of_the_man_who_was_hit_and_ice_does_not_slide()
    {
        using var ring = new Ring();
        var zones = ring.Yard.Find<VoidZoneManager>();
        ring.Cheat("give Weapon/Throw/FreezeGrenade");
        ring.Cheat("give Ammo/FreezeGrenade 1");
        ring.Run(1.5);
        var man = ring.Spawn(Ring.Gull, 0, 9);
        // The aim is 0.65 m above his feet, so a field left at the point of the hit would miss the
        // tolerance of 0.1 m below.
        var thigh = man.GetInstancePosition() + Vector3.UnitY * 0.65f;
        ring.Yard.Act(FormattableString.Invariant($"aim {thigh.X} {thigh.Y} {thigh.Z}"));
        ring.Yard.Hold("G", 0.4);
        ring.Until(() => zones.DynamicCount == 1, 3);
        ring.Run(0.3);
        var field = ring.Yard.World.Scenes.AllComponents<VoidZoneRendererController>()
            .Single(effect => effect.ParticleSystem.Emitters.ToArray().Any(emitter => emitter.Count > 0));
        Assert.Equal(Ring.At(0, 0, 0).Y, field.Transform.Position.Y, 0.1);

        ring.Until(() => man.Status.FreezeAmount > 0.9f, 3);
        // His place is taken only once he is frozen above 0.9, so steps made while freezing do not
        // count as sliding.
        var frozenAt = Ring.PlaceOf(man);
        ring.Run(2);
        Assert.InRange((Ring.PlaceOf(man) - frozenAt).Flat().Length(), 0, 0.5f);
    }
}
