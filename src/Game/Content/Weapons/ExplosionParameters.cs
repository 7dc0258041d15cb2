using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A kind of explosion. Damage and force fall off linearly from its centre to its edge.</summary>
[Database("explosions", "Explosion")]
public sealed class ExplosionParameters : ContentInfo
{
    /// <summary>Radius in metres.</summary>
    public float Range { get; init; }

    public float MaxDamage { get; init; }

    /// <summary>Force at the centre. A negative one pulls inward.</summary>
    public float MaxForce { get; init; }

    public ForceMode ApplyForceMode { get; init; }
    public DamageType DmgType { get; init; }

    [SelectiveString("VisualEffect")]
    public string EffectType { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string SoundType { get; init; } = "None";

    public bool NeedCameraShakeEffect { get; init; }

    public static string NameOf(ExplosionType type) => $"ExplosionType/{type}";
}
