using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.Boss;

/// <summary>Plays the effects and sounds of hits on a boss.</summary>
[Singleton]
internal sealed class BossHitEffects : Component, IBean
{
    private const float MinDamageForHitSound = 1;

    /// <summary>Seconds from one cry to the next.</summary>
    private const float HurtSoundDelay = 4;

    /// <summary>Metres before his body at which a blow shows.</summary>
    private const float BeforeBody = 0.15f;

    [Inject] private NPCHitEffects bodies = null!;
    [Inject] private FightTurns turns = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    /// <summary>The effect of a hit while his guard is down, and of one that staggers him.</summary>
    private readonly SimplePointVFXParameters openHit = new(VisualEffectType.CriticalHitEffect);

    private double nextHurtSound;

    public void Show(BossContainer boss, in HitParams hit)
    {
        string wound = NPCHitEffects.EffectOf(boss.Info.HittableType, hit.DamageType);
        var (effect, sound) = hit.DamageType switch
        {
            DamageType.Blunt or DamageType.Slice or DamageType.Bullet => (wound, NPCHitEffects.SoundOf(boss.Info.HittableType, hit.DamageType)),
            DamageType.Collision => (null, hit.Damage > MinDamageForHitSound ? "Hit/BodyToBody" : null),
            DamageType.Dance => ("Hit/Dance", null),
            _ => (null, null),
        };
        bool isBlow = hit.DamageType is DamageType.Blunt or DamageType.Slice;
        var place = isBlow ? FindSurface(boss, hit) : hit.HitPos;
        if (boss.Info.HittableType == HittableType.Blood && boss.IsGuarded && (isBlow || hit.DamageType == DamageType.Bullet))
        {
            bodies.EmitImpactOnGuard(place, -hit.HitDir);
            if (isBlow) turns.StopBlow(hit.OtherId);
            return;
        }

        bodies.Show(effect, sound, place, -hit.HitDir);
        if (hit.Damage > 0 && (boss.IsOpen || hit.IsContainsOptionalCondition(HitCondition.Staggers)))
        {
            openHit.Set(place);
            vfxManager.EmitEffect(openHit);
        }

        if (hit.Damage <= MinDamageForHitSound || Clock.Now < nextHurtSound) return;
        nextHurtSound = Clock.Now + HurtSoundDelay;
        soundManager.Play(boss.Info.HurtSound, boss.Chest, 0);
    }

    /// <summary>Where a blow shows: on the player's side of a body so broad that it would hide the fist, and not behind the hero's back.</summary>
    private Vector3 FindSurface(BossContainer boss, in HitParams hit)
    {
        var middle = boss.Place.Position.WithY(hit.HitPos.Y);
        var seen = (cameraManager.GetGameCameraPosition() - middle).Flat().Unit();
        return middle + seen * (boss.Info.Radius + BeforeBody);
    }
}
