/*
 * Keeps two counts and the end time of a running reload. Load sets the counts and has to come
 * before the first shot, since they start at zero. DecreaseAmmo takes from the clip,
 * StartReloading only sets the end time, and ProcessReloadTime moves the rounds once that time has
 * come. Changes to the counts after loading are announced through the owning control.
 */
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>
/// The clip and the reserve of one gun, and its reloading. Both counts are stored in the inventory, unless the channel has infinite ammunition: then
/// the inventory is neither read nor written.
/// </summary>
internal sealed class Magazine(WeaponTypeControl control, RangeWeaponInfo definition, Clock clock) : IWeaponAmmo, ISubBean
{
    /// <summary>
    /// Infinity lies after every clock time, so the check in ProcessReloadTime never passes while
    /// idle and needs no separate flag.
    /// </summary>
    private const double NotReloading = double.PositiveInfinity;

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    private double reloadStopTime = NotReloading;
    private bool isInfinite;

    /// <summary>Rounds in the clip.</summary>
    private int ammoCount;

    /// <summary>Rounds in reserve.</summary>
    private int cartridgeAmmo;

    /// <summary>The share of the running reload that has passed.</summary>
    public float ReloadProgress => Math.Clamp(1 - (float)(reloadStopTime - clock.Now) * control.Weapon.ReloadSpeed, 0, 1);

    /// <summary>
    /// Looked up on first use and then kept in the backing field.
    /// </summary>
    private string ClipItem => field ??= storageManager.GetAmmoTypeCartridge(definition.GetName());

    public int GetLoadedAmmo() => ammoCount;

    public int GetCartridgeClipSize() => control.Weapon.CartridgeClipSize;

    public int GetTotalAmmo() => ammoCount + cartridgeAmmo;

    public bool IsReloading() => reloadStopTime != NotReloading;

    public bool IsAvailableToShoot() => control.IsActive && ammoCount > 0 && !IsReloading();

    /// <summary>
    /// Takes all or nothing: with 3 rounds loaded, a request for 4 leaves the 3 and answers false.
    /// </summary>
    public bool DecreaseAmmo(int count)
    {
        if (ammoCount < count) return false;
        ammoCount -= count;
        if (!isInfinite) storageManager.SetItemCount(ClipItem, ammoCount, false);
        control.Raise<ChangeAmmoCountEvent>();
        return true;
    }

    /// <summary>
    /// Answers whether a reload is running afterwards. A second call during a reload gives true
    /// without moving its end or repeating the sound.
    /// </summary>
    public bool StartReloading()
    {
        if (!control.IsActive || cartridgeAmmo == 0 || ammoCount >= GetCartridgeClipSize()) return false;
        if (IsReloading()) return true;
        reloadStopTime = clock.Now + ShotUtils.GetRechargeTime(control.Weapon);
        soundManager.Play(definition.Shot.RechargeSound, playerManager.GetPlayerTransform(), 0);
        control.Raise<StartReloadEvent>();
        return true;
    }

    public void Load(bool withoutEnd)
    {
        isInfinite = withoutEnd;
        (ammoCount, cartridgeAmmo) = isInfinite ? (GetCartridgeClipSize(), GetCartridgeClipSize())
            : (storageManager.GetItemCount(ClipItem), storageManager.GetItemCount(definition.AmmoType.Name));
    }

    /// <summary>
    /// Rounds move only at the end of a reload, so dropping one leaves both counts as they were.
    /// </summary>
    public void DropReload() => reloadStopTime = NotReloading;

    /// <summary>Called once a physics step: finishes a reload whose time has come.</summary>
    public void ProcessReloadTime()
    {
        if (clock.Now >= reloadStopTime) FinishReloading();
    }

    /// <summary>
    /// Follows the reserve only; a change to the clip's own item is ignored.
    /// </summary>
    public void OnChangeItemCount(StorageEventParameters change)
    {
        if (isInfinite || change.ItemId != definition.AmmoType.Name) return;
        cartridgeAmmo = change.NewValue;
        control.Raise<ChangeAmmoCountEvent>();
    }

    private void FinishReloading()
    {
        // Cleared before the events are raised, so that their listeners no longer find the gun
        // reloading.
        reloadStopTime = NotReloading;
        // With a clip of 30, 12 loaded and 10 in reserve, room is 18 and 10 move, which leaves 22
        // and 0. Infinite ammunition moves all 18 and keeps its reserve. Max covers a clip size
        // that has sunk below the loaded count.
        int room = Math.Max(0, GetCartridgeClipSize() - ammoCount), moved = isInfinite ? room : Math.Min(room, cartridgeAmmo);
        ammoCount += moved;
        if (!isInfinite)
        {
            cartridgeAmmo -= moved;
            storageManager.SetItemCount(ClipItem, ammoCount, false);
            storageManager.SetItemCount(definition.AmmoType.Name, cartridgeAmmo, false);
        }
        control.Raise<ChangeAmmoCountEvent>();
        control.Raise<EndReloadEvent>();
    }
}
