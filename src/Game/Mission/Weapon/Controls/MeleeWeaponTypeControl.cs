/*
 * Lets a melee weapon stand where a channel expects a weapon control and its ammunition; one
 * object plays both parts, so GetAmmo returns itself. PostInject builds the resulting weapon and
 * sets its damage for the first time. From Equip to Unequip a listener recalculates that damage
 * whenever the stats change. The remaining members are empty or return constants.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>
/// Holds a melee weapon on a fire channel, and updates its damage with the hero's stats. It fires nothing: the control mode strikes.
/// </summary>
internal sealed class MeleeWeaponTypeControl(MeleeWeaponInfo weapon) : IWeaponTypeControl, IWeaponAmmo, ISubBean, IPostInject
{
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private MeleeResultingWeapon resultingWeapon = null!;

    /// <summary>
    /// The resulting weapon needs the move records from the injected database, so it cannot be
    /// built before injection. UpdateStats ignores its argument, which is why default will do.
    /// </summary>
    public void PostInject()
    {
        resultingWeapon = new(weapon, Array.ConvertAll(weapon.MeleeFightMoveInfos, databaseManager.GetInfo));
        UpdateStats(default);
    }

    public void Equip(ShotSlot slot, IReadOnlyList<Transform>? muzzles, bool isAimed)
        => statsManager.AddListener<StatsRecalculateEvent>(UpdateStats, EventContextType.Scene);

    /// <summary>
    /// Has to name the same method and context as Equip, or the listener would stay registered.
    /// </summary>
    public void Unequip() => statsManager.RemoveListener<StatsRecalculateEvent>(UpdateStats, EventContextType.Scene);

    public WeaponType GetWeaponType() => WeaponType.Melee;

    public IWeaponAmmo GetAmmo() => this;

    public ResultingWeapon GetResultingWeapon() => resultingWeapon;

    public WeaponInfo GetRangeWeaponConfig() => weapon;

    public bool IsShow() => true;

    public void SetActive(bool value) { }

    public void InputChanged(bool state) { }

    public void Release() { }

    public void StopAttack() { }

    public void FixedUpdateProcess() { }

    public void UpdateProcess() { }

    public void SetModifier(IWeaponModifier? modifier) { }

    public bool IsHaveActivity() => false;

    public bool IsNeedShot() => false;

    public bool IsAiming() => false;

    public float Cooldown() => 0;

    public float TimeSinceLastShot() => 0;

    /// <summary>
    /// Blows cost nothing, so any count is granted and nothing is subtracted. The counts below stay
    /// at int.MaxValue; adding to them would overflow.
    /// </summary>
    public bool DecreaseAmmo(int count) => true;

    public int GetLoadedAmmo() => int.MaxValue;

    public int GetCartridgeClipSize() => int.MaxValue;

    public int GetTotalAmmo() => int.MaxValue;

    public bool StartReloading() => false;

    public bool IsReloading() => false;

    public bool IsAvailableToShoot() => false;

    private void UpdateStats(StatsRecalculateEventParameters _)
    {
        float own = statsManager.GetStatValue(databaseManager.GetInfo(weapon.StatFamily).DamageStat.Name);
        // Both bonuses are added before multiplying: 0.2 and 0.3 on a base of 50 give 1.5 * 50 =
        // 75. It starts from the weapon's base damage, so repeated calls do not pile up.
        resultingWeapon.Damage = (1 + own + statsManager.GetStatValue(StatTypes.MeleeDamage)) * weapon.Damage;
    }
}
