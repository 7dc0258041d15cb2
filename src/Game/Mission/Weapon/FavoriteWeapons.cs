/*
 * Samples the weapons in the shoot and throw channels at a fixed interval and sends a count of one
 * for each, so that the sums stand for time held; OnStep feeds the timer, and the timer calls
 * Count.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Counts for the statistics how long each weapon is in the hero's hand.</summary>
internal sealed class FavoriteWeapons : Component, IBean
{
    private readonly SlowUpdateProc count;

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;

    /// <summary>
    /// Count adds 1 per call, so this interval is the unit of the totals. Changing one without the
    /// other skews them.
    /// </summary>
    public FavoriteWeapons() => count = new(Count, updateTime: 1);

    protected override void OnStep() => count.ProceedOnFixedUpdate(Clock.Step);

    /// <summary>
    /// Null means that the slot has no statistic, and Count passes over it.
    /// </summary>
    private static GameStatisticsType? StatisticOf(WeaponSlot slot) => slot switch
    {
        WeaponSlot.Melee => GameStatisticsType.FavoriteMelee,
        WeaponSlot.Pistol => GameStatisticsType.FavoritePistol,
        WeaponSlot.SubMachineGun => GameStatisticsType.FavoriteSMG,
        WeaponSlot.Shotgun => GameStatisticsType.FavoriteShotgun,
        WeaponSlot.MachineGun => GameStatisticsType.FavoriteHeavy,
        WeaponSlot.Launcher => GameStatisticsType.FavoriteRPG,
        WeaponSlot.Rifle => GameStatisticsType.FavoriteRifle,
        WeaponSlot.Throw => GameStatisticsType.FavoriteThrow,
        _ => null,
    };

    private void Count()
    {
        // An empty channel adds nothing; with both filled, one pass can send two events.
        foreach (var slot in (ReadOnlySpan<ShotSlot>)[ShotSlot.Shoot, ShotSlot.Throw])
            if (playerWeaponManager.GetEquippedWeapon(slot) is { } weapon && StatisticOf(weapon.WeaponSlot) is { } statistic)
                gameStatisticsManager.SendEventWithID(statistic, weapon.TitleKey, 1);
    }
}
