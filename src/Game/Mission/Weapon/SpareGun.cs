using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Finds a loaded gun for a hero whose own has run dry: first among those that he can switch between, then among all that he owns.</summary>
internal sealed class SpareGun : ISubBean
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private readonly List<IInfo> owned = [];

    /// <summary>Whether a gun takes rounds from the inventory, and neither it nor the reserve has any left.</summary>
    public bool IsDry(WeaponInfo weapon) => NeedsRounds(weapon) && !HasRounds(weapon);

    /// <summary>The best of the equipped guns that have rounds.</summary>
    public WeaponInfo? FindAmong(List<WeaponInfo> equipped) => equipped.Where(IsLoadedGun).MaxBy(static gun => gun.WeaponRating);

    /// <summary>Equips the best of the other guns that have rounds, in place of whatever has its slot.</summary>
    public void Fetch(IPlayerActor actor)
    {
        var form = slotsManager.GetEquippedArchetype();
        if (form.OverrideWeapon || gameConditionManager.WeaponChangeLocked()) return;
        owned.Clear();
        storageManager.GetAllItems(owned);
        var best = owned.OfType<WeaponInfo>().Where(gun => IsLoadedGun(gun) && actor.IsCanEquip(gun) && !form.IsBlockedItem(gun.GetName()))
            .MaxBy(static gun => gun.WeaponRating);
        if (best != null) slotsManager.EquipItem(best.GetName());
    }

    /// <summary>A launcher is no spare gun: whoever pulls the trigger on somebody beside him would blow up himself.</summary>
    private bool IsLoadedGun(WeaponInfo weapon) => NeedsRounds(weapon) && weapon.WeaponSlot != WeaponSlot.Launcher
        && weapon.ShopCategory is not (ShopCategory.Grenade or ShopCategory.VehicleWeapon) && HasRounds(weapon);

    private static bool NeedsRounds(WeaponInfo weapon) => weapon is RangeWeaponInfo { AmmoType.IsNone: false } and not IStaminaWeapon;

    private bool HasRounds(WeaponInfo weapon) => storageManager.GetItemCount(storageManager.GetAmmoTypeCartridge(weapon.GetName())) > 0
        || storageManager.GetItemCount(((RangeWeaponInfo)weapon).AmmoType.Name) > 0;
}
