/*
 * Shows a dust cloud and plays a sound at each step that the mech's legs report, and burns an
 * effect on each jet for a while after a jump. Steps arrive through an event that the constructor
 * subscribes to. Jump lights the jets, and repeated calls of Process put them out in time. End
 * unsubscribes and puts out jets that still burn.
 */
using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>Effects and sounds of a mech that the hero drives: its steps, and the rockets that lift it.</summary>
public sealed class MechEffects
{
    /// <summary>Seconds for which the rockets burn.</summary>
    private const float BurnSeconds = 0.9f;

    private readonly IVFXManager vfxManager;
    private readonly ISoundManager soundManager;
    private readonly Clock clock;
    private readonly MechVehicleParent mech;
    private readonly SimplePointVFXParameters dust = new(VisualEffectType.MechStomp);
    private readonly ParentedVFXParameters[] jets;
    /// <summary>
    /// Time of the last jump, or negative infinity while no jets burn.
    /// </summary>
    private double jumpedAt = double.NegativeInfinity;

    public MechEffects(IVFXManager vfxManager, ISoundManager soundManager, Clock clock, MechVehicleParent mech)
    {
        (this.vfxManager, this.soundManager, this.clock, this.mech) = (vfxManager, soundManager, clock, mech);
        jets = [.. mech.Jets.Select(jet => new ParentedVFXParameters(VisualEffectType.MechJump, jet))];
        mech.Legs.Stepped += Step;
    }

    public void Jump()
    {
        // Jumping again prolongs the burn: after jumps at 10 and 10.5 it lasts until 11.4.
        jumpedAt = clock.Now;
        foreach (var jet in jets) vfxManager.PlayEffect(jet);
    }

    public void Process()
    {
        if (clock.Now > jumpedAt + BurnSeconds) PutOut();
    }

    public void End()
    {
        mech.Legs.Stepped -= Step;
        PutOut();
    }

    private void PutOut()
    {
        // Process comes here on every call while nothing burns, so this keeps it from stopping the
        // jets again.
        if (double.IsNegativeInfinity(jumpedAt)) return;
        jumpedAt = double.NegativeInfinity;
        foreach (var jet in jets) vfxManager.StopEffect(jet);
    }

    private void Step(Vector3 place)
    {
        soundManager.Play(VehicleSounds.MechStep, place, 0);
        dust.Set(place);
        vfxManager.EmitEffect(dust);
    }
}
