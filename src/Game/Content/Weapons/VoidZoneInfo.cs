using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A hazard zone: fire, acid, a dance floor.</summary>
[Database("hazard-zones", "VoidZoneNames")]
public sealed class VoidZoneInfo : ContentInfo
{
    public DamageType DamageType { get; init; }

    /// <summary>Lifetime in seconds.</summary>
    public float LifeTime { get; init; }

    public float TicPeriod { get; init; }
    public float DamagePerTic { get; init; }
    public Key<StatusEffectInfo> StatusEffectType { get; init; }

    [SelectiveString("VisualEffect")]
    public string EffectType { get; init; } = "";

    public int EffectsCount { get; init; }
    public float EffectsRadius { get; init; }

    /// <summary>Damage per tick by the seconds since its target entered. If set, it replaces the constant damage.</summary>
    public Curve? Damage { get; init; }

    [SelectiveString("SoundTypes")] public string StartSound { get; init; } = "None";
    [SelectiveString("SoundTypes")] public string ContinuousSound { get; init; } = "None";

    /// <summary>Bones that may carry its status effect; the nearest one does.</summary>
    public HumanBone[] AvailableBones { get; init; } = [];

    public bool CanAttachToBone => AvailableBones.Length > 0;
}
