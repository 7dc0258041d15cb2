using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>What is seen and heard where a shot meets scenery, whoever fired it.</summary>
public static class SurfaceHits
{
    /// <summary>A directed effect.</summary>
    public static string GetEnvironmentEffect(DamageType damageType, Substance substance) => damageType switch
    {
        DamageType.Energy or DamageType.EyeLaser => "Hit/Energy",
        DamageType.Fire or DamageType.Heat => "Hit/Flame",
        DamageType.Ice or DamageType.Water => "Hit/Spray",
        DamageType.Dance => VisualEffectType.DanceHit,
        _ => substance == Substance.Metal ? VisualEffectType.HitSparks : VisualEffectType.HitDust,
    };

    public static string GetSound(DamageType damageType, Substance substance)
        => damageType != DamageType.Bullet ? "None" : substance == Substance.Metal ? "Hit/Bullet/Metal" : SoundType.BulletOnStone;
}
