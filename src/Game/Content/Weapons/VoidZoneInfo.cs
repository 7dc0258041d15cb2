using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Ground that does harm: fire, acid, a dance floor.</summary>
[Database("hazard-zones", "VoidZoneNames")]
public sealed class VoidZoneInfo : ContentInfo
{
    public DamageType DamageType { get; init; }

    /// <summary>Seconds.</summary>
    public float LifeTime { get; init; }

    public float TicPeriod { get; init; }
    public float DamagePerTic { get; init; }
    public Key<StatusEffectInfo> StatusEffectType { get; init; }

    [SelectiveString("VisualEffect")]
    public string EffectType { get; init; } = "";

    public int EffectsCount { get; init; }
    public float EffectsRadius { get; init; }
}
