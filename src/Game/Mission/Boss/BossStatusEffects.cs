/*
 * Turns status effects on a boss into flames, a heated look and bursts of damage. Update and
 * Remove sort the effects by type and pass over kinds they don't know. Heat runs through SetHeat,
 * which shows the amount and, near full heat, sets off a burst that starts a cooling time.
 * IsIgnored reads that time, so the two must agree on the clock.
 */
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Boss;

/// <summary>Status effects of bosses: they burn, and are stunned at full heat.</summary>
[Singleton]
internal sealed class BossStatusEffects : Component, IBean
{
    private const float HeatParamValueToApplyDamage = 0.9f;

    /// <summary>Share of his full health that one burst of heat takes.</summary>
    private const float DamagePercent = 0.2f;

    /// <summary>Seconds after a heat burst in which he can't be heated, or five of them would end any fight within a minute.</summary>
    private const float CoolSeconds = 25;

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private BossManager bossManager = null!;

    public void Update(BossContainer boss, StatusEffectStuff stuff)
    {
        switch (stuff)
        {
            case BurningStatusEffectStuff fire: vfxManager.Begin(boss.Flames, fire.Effect, boss.Presenter.GetBoneTransform(HumanBone.Spine)); break;
            case HeatStatusEffectStuff heat: SetHeat(boss, heat.HeatAmount); break;
        }
    }

    public void Remove(BossContainer boss, StatusEffectStuff stuff)
    {
        if (stuff is BurningStatusEffectStuff) PutOut(boss);
        else if (stuff is HeatStatusEffectStuff) Show(boss, 0);
    }

    /// <summary>
    /// Heat is refused only while the time is below CoolUntil: after a burst at 100 seconds it
    /// counts again from 125. Burning is not held back by it.
    /// </summary>
    public bool IsIgnored(BossContainer boss, string effectType)
        => !boss.Status.Fights || (effectType == StatusEffectType.Heat && Clock.Now < boss.Status.CoolUntil);

    public void PutOut(BossContainer boss) => vfxManager.End(boss.Flames);

    private static void Show(BossContainer boss, float amount)
    {
        // The status clamps the amount to 0 to 1, and the presenter gets the clamped value, so 1.2
        // shows as 1.
        boss.Status.HeatAmount = amount;
        boss.Presenter.SetHeat(boss.Status.HeatAmount);
    }

    private void SetHeat(BossContainer boss, float amount)
    {
        Show(boss, amount);
        // An amount of 0.9 bursts, 0.85 is only shown.
        if (amount < HeatParamValueToApplyDamage || !boss.Status.Fights) return;
        // Set before the steps below, so that IsIgnored refuses new heat while they run.
        boss.Status.CoolUntil = Clock.Now + CoolSeconds;
        statusEffectManager.RemoveTargetStatusEffects(boss.Id);
        // His own colliders are ignored, as his loss is taken by Weaken below.
        explosionManager.InitExplosion(RuntimeIDUtils.UndefinedID, ExplosionType.HumanPuff, boss.Presenter.GetBoneTransform(HumanBone.Hips).Position,
            ignoredColliders: boss.Presenter.Model.Colliders);
        // Counts from full health, not from what is left: 1000 at most means 200 for each burst.
        bossManager.Weaken(boss, boss.Info.MaxHealth * DamagePercent);
    }
}
