/*
 * Adds to the base weapon what a gun needs: stats that may change during play, settings passed
 * through from the definition, and hooks for firing. The hooks here suit a plain gun with one
 * muzzle and no special resource; subclasses such as the eye lasers or the ability gadget override
 * them.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon;

/// <summary>The run-time copy of a gun.</summary>
public class RangedResultingWeapon(RangeWeaponInfo definition) : ResultingWeapon(definition), IRangeWeapon, IRangedModable
{
    /// <summary>
    /// Settable stats are copied once, at construction. A later change to one stays with this
    /// weapon and doesn't reach the definition.
    /// </summary>
    public float FireRate { get; set; } = definition.FireRate;
    public float Stability { get; set; } = definition.Stability;
    public int CartridgeClipSize { get; set; } = definition.CartridgeClipSize;
    public float ReloadSpeed { get; set; } = definition.ReloadSpeed;
    public int ExplosiveBulletChance { get; set; } = definition.ExplosiveBulletChance;
    public ExplosionType ExplosiveBulletType { get; set; } = definition.ExplosiveBulletType;
    public int RicochetCount { get; set; } = definition.RicochetCount;
    public int ChainShotCount { get; set; } = definition.ChainShotCount;
    public float ChainShotRange { get; set; } = definition.ChainShotRange;
    public WeaponIKSettings? WeaponIKSettings { get; } = definition.WeaponIKSettings;

    /// <summary>
    /// Unlike the stats above, these are read from the definition at each call and can't be set
    /// here.
    /// </summary>
    public ShotPlan Shot => definition.Shot;
    public float OverclockBorder => definition.OverclockBorder;
    public float OverclockDamage => definition.OverclockDamage;
    public bool SkipAim => definition.SkipAim;
    public string? ReloadAnimation => definition.ReloadAnimation;
    public float ThrowUpDelay => definition.ThrowUpDelay;
    public bool IsConsumableWeapon => definition.IsConsumableWeapon;

    /// <summary>Resource that it spends in place of rounds, if any.</summary>
    public virtual IWeaponAmmo? GetAmmo() => null;

    /// <summary>Called after each attack.</summary>
    public virtual void OnAttack() { }

    /// <summary>
    /// Counterpart of OnAttack. Override it when an attack leaves something switched on, as the
    /// lasers do with their animation and the gadget with its ability's input.
    /// </summary>
    public virtual void StopAttack() { }

    /// <summary>Adds the points of the hero's body from which its shots leave.</summary>
    public virtual void FindMuzzles(IPlayerPresenter presenter, List<Transform> muzzles)
    {
        // Appends without clearing the list, and adds nothing when the presenter has no muzzle, so
        // callers must cope with an empty list.
        if (presenter.GetMuzzleTransform() is { } muzzle) muzzles.Add(muzzle);
    }
}
