using Halyard.Engine.Maths;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A timed condition that can be put on a person, a vehicle or a prop. Its kinds are named in the table's class column.</summary>
[Database("status-effects", "StatusEffect")]
public class StatusEffectInfo : ContentInfo
{
    /// <summary>Seconds that it lasts after it was last applied.</summary>
    public float DurationTime { get; init; }

    /// <summary>Whether what the target carries gets it too.</summary>
    public bool ApplyToChildrenIds { get; init; }

    /// <summary>It does not start on a target that has one of these.</summary>
    public Key<StatusEffectInfo>[] BlockingEffectNames { get; init; } = [];

    /// <summary>It ends these when it starts.</summary>
    public Key<StatusEffectInfo>[] RemovableEffectNames { get; init; } = [];
}

/// <summary>An effect that acts in ticks, the first of them at once.</summary>
public abstract class TickingStatusEffectInfo : StatusEffectInfo
{
    /// <summary>Seconds between two ticks.</summary>
    public float TicDeltaTime { get; init; }
}

public readonly record struct VisualEffectBySize([SelectiveString("VisualEffect")] string EffectName, EffectSize Size);

/// <summary>An effect that hurts at each tick and is seen on its target.</summary>
public abstract class HarmfulStatusEffectInfo : TickingStatusEffectInfo
{
    public float DamagePerTic { get; init; }

    [SelectiveString("VisualEffect")]
    public string VisualEffect { get; init; } = "None";

    /// <summary>The looks for larger targets.</summary>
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
    /// <summary>The amount of ice by the depth of the freeze, both from 0 to 1.</summary>
    public Curve FreezeCurve { get; init; } = Curve.Constant(0);
}

public sealed class HeatStatusEffectInfo : StatusEffectInfo
{
    /// <summary>The amount of glow by the level of heat, both from 0 to 1.</summary>
    public Curve HeatCurve { get; init; } = Curve.Constant(0);
}

public sealed class SlowingStatusEffectInfo : StatusEffectInfo
{
    /// <summary>The share of speed that is lost, by seconds since it began.</summary>
    public Curve SlowingEffect { get; init; } = Curve.Constant(0);
}
