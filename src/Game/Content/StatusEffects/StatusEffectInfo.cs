using Halyard.Engine.Maths;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A timed condition that can be put on a person, a vehicle or a prop. Its kinds are named in the table's class column.</summary>
[Database("status-effects", "StatusEffect")]
public class StatusEffectInfo : ContentInfo
{
    /// <summary>Duration in seconds, counted from the last application.</summary>
    public float DurationTime { get; init; }

    /// <summary>Whether it also applies to what the target carries.</summary>
    public bool ApplyToChildrenIds { get; init; }

    /// <summary>Effects that prevent it from starting on the same target.</summary>
    public Key<StatusEffectInfo>[] BlockingEffectNames { get; init; } = [];

    /// <summary>Effects that it removes when it starts.</summary>
    public Key<StatusEffectInfo>[] RemovableEffectNames { get; init; } = [];
}

/// <summary>A status effect that acts in ticks, the first of them at once.</summary>
public abstract class TickingStatusEffectInfo : StatusEffectInfo
{
    /// <summary>Interval between two ticks in seconds.</summary>
    public float TicDeltaTime { get; init; }
}

public readonly record struct VisualEffectBySize([SelectiveString("VisualEffect")] string EffectName, EffectSize Size);

/// <summary>A status effect that deals damage at each tick and shows a particle effect.</summary>
public abstract class HarmfulStatusEffectInfo : TickingStatusEffectInfo
{
    public float DamagePerTic { get; init; }

    [SelectiveString("VisualEffect")]
    public string VisualEffect { get; init; } = "None";

    /// <summary>Particle effects for larger targets.</summary>
    public VisualEffectBySize[] AlternativeEffects { get; init; } = [];

    public string GetEffectBySize(EffectSize size)
    {
        foreach (var effect in AlternativeEffects)
            if (effect.Size == size && effect.EffectName != "None") return effect.EffectName;
        return VisualEffect;
    }
}

public sealed class BurningStatusEffectInfo : HarmfulStatusEffectInfo;

public sealed class PoisonedStatusEffectInfo : HarmfulStatusEffectInfo;

public sealed class TelekineticStatusEffectInfo : TickingStatusEffectInfo;

public sealed class DanceStatusEffectInfo : TickingStatusEffectInfo
{
    public float VehicleForce { get; init; }
}

public sealed class FreezeStatusEffectInfo : StatusEffectInfo
{
    /// <summary>Ice cover by the depth of the freeze, both from 0 to 1.</summary>
    public Curve FreezeCurve { get; init; } = Curve.Constant(0);
}

public sealed class HeatStatusEffectInfo : StatusEffectInfo
{
    /// <summary>Heat glow by the level of heat, both from 0 to 1.</summary>
    public Curve HeatCurve { get; init; } = Curve.Constant(0);
}

public sealed class SlowingStatusEffectInfo : StatusEffectInfo
{
    /// <summary>Loss of speed as a fraction, by seconds since the start.</summary>
    public Curve SlowingEffect { get; init; } = Curve.Constant(0);
}
