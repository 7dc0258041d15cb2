using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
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

    /// <summary>The damage of a tick by the seconds since its target came in. Where there is one, it takes the place of the even damage.</summary>
    public Curve? Damage { get; init; }

    [SelectiveString("SoundTypes")] public string StartSound { get; init; } = "None";
    [SelectiveString("SoundTypes")] public string ContinuousSound { get; init; } = "None";

    /// <summary>Its status effect sits on the nearest of these.</summary>
    public HumanBone[] AvailableBones { get; init; } = [];

    public bool CanAttachToBone => AvailableBones.Length > 0;
}
