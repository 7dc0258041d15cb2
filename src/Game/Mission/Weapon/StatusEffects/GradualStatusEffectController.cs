using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>An effect with a strength that changes all the time: it updates its target at once, and then in every physics step.</summary>
internal abstract class GradualStatusEffectController(StatusEffectInfo info, StatusEffectParameters parameters)
    : StatusEffectController(info, parameters)
{
    public override void InitStatusEffect()
    {
        base.InitStatusEffect();
        Measure();
        Deliver();
    }

    public override void FixedUpdateStatusEffect()
    {
        base.FixedUpdateStatusEffect();
        if (IsComplete) return;
        Measure();
        Deliver();
    }

    /// <summary>Writes the present strength into the update record.</summary>
    protected abstract void Measure();
}

/// <summary>An effect that gets stronger with each application, and fades over its duration.</summary>
internal abstract class DeepeningStatusEffectController(StatusEffectInfo info, StatusEffectParameters parameters, float step)
    : GradualStatusEffectController(info, parameters)
{
    private int applications = 1;

    /// <summary>How strong it is by now, from 0 to 1.</summary>
    protected float Depth => MathF.Min(1, applications * step) * Remaining;

    public override void ResetStatusEffect()
    {
        base.ResetStatusEffect();
        applications++;
    }

    public override bool RemoveStatusEffect()
    {
        applications = 0;
        return base.RemoveStatusEffect();
    }
}

internal sealed class FreezeStatusEffectController(FreezeStatusEffectInfo info, StatusEffectParameters parameters)
    : DeepeningStatusEffectController(info, parameters, FreezeEffectStep)
{
    private const float FreezeEffectStep = 0.1f;

    protected override FreezeStatusEffectStuff Stuff { get; } = new(parameters.TargetID, parameters.OwnerID);

    protected override void Measure() => Stuff.FreezeAmount = info.FreezeCurve[Depth];
}

internal sealed class HeatStatusEffectController(HeatStatusEffectInfo info, StatusEffectParameters parameters)
    : DeepeningStatusEffectController(info, parameters, HeatEffectStep)
{
    private const float HeatEffectStep = 0.01f;

    protected override HeatStatusEffectStuff Stuff { get; } = new(parameters.TargetID, parameters.OwnerID);

    protected override void Measure() => Stuff.HeatAmount = info.HeatCurve[Depth];
}

/// <summary>An effect that grows with the time since it began; a new application only extends it.</summary>
internal sealed class SlowingStatusEffectController(SlowingStatusEffectInfo info, StatusEffectParameters parameters)
    : GradualStatusEffectController(info, parameters)
{
    private readonly double startTime = parameters.Clock.Now;

    protected override SlowingStatusEffectStuff Stuff { get; } = new(parameters.TargetID, parameters.OwnerID) { DurationTime = info.DurationTime };

    protected override void Measure() => Stuff.SlowingAmount = info.SlowingEffect[(float)(Now - startTime)];
}
