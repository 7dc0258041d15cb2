using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>What is seen and heard where a shot meets scenery, whoever fired it.</summary>
public static class SurfaceHits
{
    /// <summary>How often a bullet is heard to glance off what is hard.</summary>
    private const float RicochetChance = 0.2f;

    /// <summary>A directed effect.</summary>
    public static string GetEnvironmentEffect(DamageType damageType, Substance substance) => damageType switch
    {
        DamageType.Energy or DamageType.EyeLaser => "Hit/Energy",
        DamageType.Fire or DamageType.Heat => "Hit/Flame",
        DamageType.Ice or DamageType.Water => "Hit/Spray",
        DamageType.Dance => VisualEffectType.DanceHit,
        _ => substance == Substance.Metal ? VisualEffectType.HitSparks : VisualEffectType.HitDust,
    };

    public static string GetSound(DamageType damageType, Substance substance, RandomSource random)
    {
        if (damageType != DamageType.Bullet) return "None";
        if (substance is Substance.Metal or Substance.Stone && random.Range(0f, 1) < RicochetChance) return "Hit/Ricochet";
        return substance == Substance.Metal ? "Hit/Bullet/Metal" : SoundType.BulletOnStone;
    }
}
