/*
 * Calls Deliver at the interval given by the info rather than in every physics step. The abstract
 * base feeds the clock's step to a SlowUpdateProc, which calls back into Tick, and the sealed
 * controllers add only the record to deliver.
 */
using Halyard.Engine.Time;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>An effect that updates its target at an interval, beginning with its first physics step.</summary>
internal abstract class TickingStatusEffectController : StatusEffectController
{
    private readonly SlowUpdateProc slowStatusUpdateProc;

    protected TickingStatusEffectController(TickingStatusEffectInfo info, StatusEffectParameters parameters) : base(info, parameters)
        => slowStatusUpdateProc = new(Tick, info.TicDeltaTime);

    public override void FixedUpdateStatusEffect()
    {
        // Goes before the base update, so a tick that falls due in this step precedes whatever the
        // base does.
        slowStatusUpdateProc.ProceedOnFixedUpdate(Clock.Step);
        base.FixedUpdateStatusEffect();
    }

    protected virtual void Tick() => Deliver();
}

internal sealed class DanceStatusEffectController(DanceStatusEffectInfo info, StatusEffectParameters parameters)
    : TickingStatusEffectController(info, parameters)
{
    /// <summary>
    /// Set by an initializer, which C# runs before the base constructor, so the record exists by
    /// the time that constructor runs.
    /// </summary>
    protected override StatusEffectStuff Stuff { get; }
        = new DanceStatusEffectStuff(parameters.TargetID, parameters.OwnerID) { ForceForVehicle = info.VehicleForce };
}

internal sealed class TelekineticStatusEffectController(TelekineticStatusEffectInfo info, StatusEffectParameters parameters)
    : TickingStatusEffectController(info, parameters)
{
    protected override StatusEffectStuff Stuff { get; } = new TelekineticStatusEffectStuff(parameters.TargetID, parameters.OwnerID);
}
