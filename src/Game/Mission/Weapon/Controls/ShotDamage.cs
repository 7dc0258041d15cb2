/*
 * Turns the ray results of one attack into damage, pushes, effects and sounds. DamageTargets walks
 * the list once: what has no owner is pushed and shows a surface effect, while an owned target
 * goes through Hit to the manager that the dialer finds for its ID. Flags gathered on the way lead
 * to at most one call of MarkHit after the loop. MarkHit can also be called alone, for hits that
 * were dealt elsewhere.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Applies the hits of one of the hero's attacks to the targets' owners, with feedback for the player.</summary>
internal sealed class ShotDamage(RandomSource random) : ISubBean
{
    /// <summary>Impulse with which a ray pushes a loose body, in newton seconds for each point of its damage.</summary>
    private const float PushPerDamage = 1.5f;

    /// <summary>
    /// Both effects are kept and reused; Show sets the position before each emission.
    /// </summary>
    private readonly SimplePointVFXParameters criticalHitVfxParams = new(VisualEffectType.CriticalHitEffect);
    private readonly SimplePointVFXParameters headShotVfxParams = new(VisualEffectType.HeadShotEffect);

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private SurfaceHits surfaceHits = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;

    /// <summary>
    /// Without needSoundHit the surface sound counts as already heard, and the hit mark appears
    /// without its sound.
    /// </summary>
    public void DamageTargets(List<ShotResult> results, RangedResultingWeapon weapon, float heat, bool needSoundHit)
    {
        // The pellets of one shot share one hit mark and one sound of impact.
        bool isMarked = false, isCritical = false, isSurfaceHeard = !needSoundHit;
        for (int i = 0; i < results.Count; i++)
        {
            var result = results[i];
            // Comes before the check for a miss, so the end of a missed ray counts as player
            // activity too.
            dangerAreaManager.SetPlayerActivityPoint(result.HitPosition);
            if (result.Missed) continue;
            surfaceHits.ShowFromAfar(result, weapon);
            float damage = ShotUtils.CalculateDamage(weapon, result.ShotHittable, result.RayLength, heat);
            if (result.ShotHittableID == RuntimeIDUtils.UndefinedID)
            {
                // A damage of 20 gives an impulse of 30 newton seconds along the shot. What has no
                // body is not pushed.
                result.RayHit.Body?.PushAt(result.ShootDirection.Unit() * (damage * PushPerDamage), result.HitPosition, ForceMode.Impulse);
                surfaceHits.Show(result, weapon.DmgType, withSound: !isSurfaceHeard);
                isSurfaceHeard = true;
                continue;
            }
            // Rolled for each result, so one pellet of a shot can be critical and the next not.
            // With a damage of 20 and a CritRate of 2, that pellet deals 40.
            bool isThisCritical = CheckCritShot(weapon);
            if (Hit(result, weapon, isThisCritical ? damage * weapon.CritRate : damage))
            {
                (isMarked, isCritical) = (true, isCritical || isThisCritical);
                if (isThisCritical) Show(criticalHitVfxParams, result.HitPosition);
            }
            // Stands outside the check of Hit, so a head shot that kills still gets its effect and
            // is counted. A result without a Hittable is passed over here.
            if (result.ShotHittable?.GetBodyPartType() != BodyPartType.Head) continue;
            Show(headShotVfxParams, result.HitPosition);
            gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Headshot, 1);
        }
        // One critical pellet among those that counted is enough to make the shared mark critical.
        if (isMarked) MarkHit(isCritical, needSoundHit);
    }

    /// <summary>Tells the player that he has hit somebody who is still alive.</summary>
    public void MarkHit(bool isCritical, bool withSound)
    {
        defaultUIController.ActivateHitMark(isCritical);
        if (withSound) soundManager.Play(isCritical ? SoundType.CriticalHitMark : SoundType.HitMark, 0);
    }

    /// <summary>
    /// A chance of 25 succeeds on rolls below 25, and a chance of 0 never does.
    /// </summary>
    private bool CheckCritShot(IWeapon weapon) => random.Range(0, 100) < weapon.CritChance;

    /// <summary>Hits a target, and answers whether it is alive to take it. A shield stops the shot.</summary>
    private bool Hit(in ShotResult result, RangedResultingWeapon weapon, float damage)
    {
        var manager = universalDialer.Dial<IHitReceiverManager>(result.ShotHittableID);
        // OwnerId is the one who is hit, and OtherId the one who shot.
        manager.Hit(new()
        {
            OwnerId = result.ShotHittableID,
            OtherId = playerManager.GetPlayerID(),
            Damage = damage,
            EquilibriumDamage = ShotUtils.CalculateEquilibriumDamage(weapon, result.ShotHittable),
            DamageType = weapon.DmgType,
            HitPos = result.HitPosition,
            HitDir = result.ShootDirection,
        });
        // The shield has already been given the damage above. The false answer only withholds the
        // hit mark and the critical effect.
        if (result.ShotHittable?.GetBodyPartType() == BodyPartType.Shield) return false;
        // One of the crowd has another owner by now.
        manager = universalDialer.Dial<IHitReceiverManager>(result.ShotHittableID);
        // This is the state after the damage, so a shot that kills answers false and sets no hit
        // mark.
        return manager.IsHitTargetLivelyAndNotDead(result.ShotHittableID, result.HitPosition, result.ShootDirection);
    }

    private void Show(SimplePointVFXParameters effect, Vector3 position)
    {
        effect.Set(position);
        vfxManager.EmitEffect(effect);
    }
}
