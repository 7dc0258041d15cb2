/*
 * Turns a hit into a sound, a visual effect and sometimes a stagger animation. Show does the work
 * and keeps the cooldowns; the subclasses only choose sound and effect for a damage type through
 * GetEffect. PostInject loads the stagger clips and has to run before Show, which picks one at
 * random.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Shows a hit on the hero: an effect and a sound at the point of impact, and now and then a stagger.</summary>
public abstract class HitVisualizer : ISubBean, IPostInject
{
    /// <summary>Seconds between two coughs; under steady fire he would do nothing but cough and reel.</summary>
    private const float CoughRepeatTime = 1, HitAnimationCooldown = 2;

    /// <summary>
    /// Cough has a sound but no visual effect of its own.
    /// </summary>
    protected static readonly Effect EmptyEffect = new("None", VisualEffectType.None), Cough = new("Hit/PoisonGas", VisualEffectType.None);

    private readonly SimpleDirectedVFXParameters hitVFXParams = new();

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private IReadOnlyList<HitAnimationInfo> hitAnimationDataBase = [];
    /// <summary>
    /// Negative infinity lets the first hit stagger and the first acid hit cough without a wait.
    /// </summary>
    private double lastHitAnimationTime = double.NegativeInfinity;
    private double lastCoughTime = double.NegativeInfinity;

    public void PostInject() => hitAnimationDataBase = databaseManager.GetAllInfoByType<HitAnimationInfo>();

    public void Show(float damage, DamageType damageType, Vector3 hitPosition, Vector3 hitDirection)
    {
        // Hits without damage leave no trace and don't touch the cooldowns.
        if (Numbers.Approximately(damage, 0)) return;
        var body = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        // Both cooldowns are measured on the animator's clock, so they keep to its time.
        var (now, random) = (body.Clock.Now, body.World.Random);
        // Whoever staggers lets his arms fall, also those that hold a car.
        if (abilityManager.IsCanShot() && now - lastHitAnimationTime > HitAnimationCooldown && random.Range(0, 100) < playerManager.GetHitProbability())
        {
            // Set only when he does stagger, so a failed draw doesn't start the cooldown. The hit
            // probability works as a percentage: 25 lets about one in four otherwise fitting hits
            // through.
            lastHitAnimationTime = now;
            // The clip has to be in its state before the trigger below starts it.
            body.SetClip(PlayerAnimationsContainer.SimpleMeleeHitAnimationStateName, random.Pick(hitAnimationDataBase).HitAnim);
            body.Pull(PlayerAnimationsContainer.MeleeHitHash);
        }
        if (damageType == DamageType.Acid)
        {
            // Leaves after the stagger, which acid can still cause. Acid hits at 10, 10.5 and 11.2
            // cough at the first and the last.
            if (now - lastCoughTime <= CoughRepeatTime) return;
            lastCoughTime = now;
        }
        var effect = GetEffect(damageType);
        hitVFXParams.Set(effect.VFXName);
        // Reversed, so that the effect points back to where the hit came from.
        hitVFXParams.Set(hitPosition, -hitDirection);
        vfxManager.EmitEffect(hitVFXParams);
        soundManager.Play(effect.SoundName, hitPosition, 0);
    }

    /// <summary>
    /// Called for each hit that gets past the checks in Show. Types without a reaction should give
    /// EmptyEffect, whose names are passed on like any others.
    /// </summary>
    protected abstract Effect GetEffect(DamageType damageType);

    protected readonly record struct Effect(string SoundName, string VFXName);
}

/// <summary>Hit effects for human bodies.</summary>
public sealed class PlayerHumanHitVisualizer : HitVisualizer
{
    /// <summary>
    /// Acid gives Cough here as in the other bodies; Show limits it by damage type, not by the
    /// effect returned.
    /// </summary>
    protected override Effect GetEffect(DamageType damageType) => damageType switch
    {
        DamageType.Blunt => new(SoundType.MeleeOnBody, VisualEffectType.HitBlood),
        DamageType.Slice => new("Hit/Melee/BodyWeaponSlice", VisualEffectType.HitBlood),
        DamageType.Bullet => new(SoundType.BulletOnBody, VisualEffectType.HitBlood),
        DamageType.Acid => Cough,
        _ => EmptyEffect,
    };
}

/// <summary>Hit effects for a body of stone.</summary>
public sealed class StoneHitVisualizer : HitVisualizer
{
    /// <summary>
    /// Stone makes no difference between blunt and slicing blows.
    /// </summary>
    protected override Effect GetEffect(DamageType damageType) => damageType switch
    {
        DamageType.Blunt or DamageType.Slice => new(SoundType.MeleeOnStone, VisualEffectType.HitStone),
        DamageType.Bullet => new(SoundType.BulletOnStone, VisualEffectType.HitStone),
        DamageType.Acid => Cough,
        _ => EmptyEffect,
    };
}

/// <summary>Hit effects for robots.</summary>
public sealed class TransformerHitVisualizer : HitVisualizer
{
    /// <summary>
    /// Bullets and blows share one effect on metal.
    /// </summary>
    protected override Effect GetEffect(DamageType damageType) => damageType switch
    {
        DamageType.Blunt or DamageType.Slice or DamageType.Bullet => new("Hit/MetalBarrel", VisualEffectType.HitSparks),
        DamageType.Acid => Cough,
        _ => EmptyEffect,
    };
}
