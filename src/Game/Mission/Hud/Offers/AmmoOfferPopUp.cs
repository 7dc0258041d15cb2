/*
 * Works out how many rounds the player can buy for the equipped weapon, and buys them. Price and
 * BuyMaxNeededAmmo both rely on CalculateNeededAmmoForBuy, so the price told matches the sum taken
 * as long as weapon, money and stats stay the same. AmmoOf finds the ammunition, and its null
 * stops each of them.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud.Offers;

/// <summary>Buys ammunition for an empty weapon with one press: as much as it holds, or as the player can pay for.</summary>
internal sealed class AmmoOfferPopUp : ISubBean
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IStatsManager statsManager = null!;

    /// <summary>
    /// Asks for the price of a single round, not of a full load; ammunition without a price gives
    /// false.
    /// </summary>
    public bool IsEnoughMoneyForAmmoBuy(WeaponInfo? weapon)
        => AmmoOf(weapon) is { CurrencyPrice: > 0 } ammo && storageManager.GetItemCount(ammo.CurrencyName.Name) >= ammo.CurrencyPrice;

    /// <summary>What the rounds for the equipped weapon cost together.</summary>
    public int Price => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) is RangeWeaponInfo weapon && AmmoOf(weapon) is { } ammo
        ? CalculateNeededAmmoForBuy(weapon, ammo) * ammo.CurrencyPrice : 0;

    public void BuyMaxNeededAmmo()
    {
        if (playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) is not RangeWeaponInfo weapon || AmmoOf(weapon) is not { } ammo) return;
        int amount = CalculateNeededAmmoForBuy(weapon, ammo);
        // Without money for one round nothing is booked, counted or reloaded.
        if (amount <= 0) return;

        storageManager.ChangeItemCount(ammo.GetName(), amount, false);
        storageManager.ChangeItemCount(ammo.CurrencyName.Name, -amount * ammo.CurrencyPrice, false);
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.BuyAmmo, 1);
        // Comes after the rounds are in storage, so that the reload can find them.
        playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().StartReloading();
    }

    public int CalculateNeededAmmoForBuy(RangeWeaponInfo weaponInfo, ShopItemInfo ammoInfo)
    {
        int capacity = databaseManager.GetInfo(weaponInfo.StatFamily).CapacityOf(weaponInfo, statsManager);
        // Whole rounds only: 50 coins at a price of 20 pay for 2, and a weapon that holds 30 then
        // gets 2. A price of zero gives 0, which also avoids dividing by it.
        int affordable = ammoInfo.CurrencyPrice > 0 ? storageManager.GetItemCount(ammoInfo.CurrencyName.Name) / ammoInfo.CurrencyPrice : 0;
        return Math.Min(capacity, affordable);
    }

    /// <summary>
    /// Null for no weapon, for one that is not a RangeWeaponInfo, and for an ammunition type that
    /// is none.
    /// </summary>
    private AmmoInfo? AmmoOf(WeaponInfo? weapon)
        => weapon is RangeWeaponInfo { AmmoType: { IsNone: false } type } ? databaseManager.GetInfo(type) : null;
}
