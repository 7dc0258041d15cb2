using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>Effects and sounds of shots that hit scenery, whoever fired them.</summary>
internal sealed class SurfaceHits : Component, IBean
{
    /// <summary>How often a bullet is heard to glance off what is hard.</summary>
    private const float RicochetChance = 0.2f;

    private readonly SimpleDirectedVFXParameters effect = new();

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    public void Show(in ShotResult shot, DamageType damageType, bool withSound = true)
    {
        var substance = shot.RayHit.Substance;
        effect.Set(EffectOf(damageType, substance));
        effect.Set(shot.HitPosition, shot.SurfaceNormal);
        vfxManager.EmitEffect(effect);
        if (withSound) soundManager.Play(SoundOf(damageType, substance), shot.HitPosition, 0);
    }

    private static string EffectOf(DamageType damageType, Substance substance) => damageType switch
    {
        DamageType.Energy or DamageType.EyeLaser => "Hit/Energy",
        DamageType.Fire or DamageType.Heat => "Hit/Flame",
        DamageType.Ice or DamageType.Water => "Hit/Spray",
        DamageType.Dance => VisualEffectType.DanceHit,
        _ => substance == Substance.Metal ? VisualEffectType.HitSparks : VisualEffectType.HitDust,
    };

    private string SoundOf(DamageType damageType, Substance substance)
    {
        if (damageType != DamageType.Bullet) return "None";
        if (substance is Substance.Metal or Substance.Stone && World.Random.Range(0f, 1) < RicochetChance) return "Hit/Ricochet";
        return substance == Substance.Metal ? "Hit/Bullet/Metal" : SoundType.BulletOnStone;
    }
}
