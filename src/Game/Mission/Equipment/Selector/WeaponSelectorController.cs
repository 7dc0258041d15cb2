/*
 * Connects the weapon selector with the weapons in the hero's Shoot slot. GetEquippedItems
 * describes what the selector can show, and SelectItem equips the choice and asks for the game
 * view. TakeInHand equips by name without changing the view. A switch lock governs all of this: it
 * blocks both ways of equipping and cuts the list down to the weapon in hand. Sound is paused from
 * OnOpen until OnClose.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Equipment.Selector;

public interface IWeaponSelectorController : IUIController, IOpenViewSource
{
    /// <summary>Puts the weapon of a slot into the hero's hand, unless he has to keep the one that he holds.</summary>
    void SelectItem(WeaponSlot slot);

    /// <summary>Whether he has to keep the weapon that he holds. Whoever has locked it then says why.</summary>
    bool Refuses(WeaponInfo wanted);

    /// <summary>Puts an equipped weapon into the hero's hand, unless he can't use it now.</summary>
    void TakeInHand(string weaponName);

    /// <summary>The weapons that he can switch between. Grenades have a key of their own.</summary>
    IReadOnlyList<EquippedItemData> GetEquippedItems();
}

public sealed class WeaponSelectorController : BaseUIController, IWeaponSelectorController, ISoundPauseChanger
{
    private readonly EventController<OpenViewEvent, OpenViewEventParameters> eventController = new();

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IWeaponSelectorView selectorView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    EventController<OpenViewEvent, OpenViewEventParameters> IEventController<OpenViewEvent, OpenViewEventParameters>.Events => eventController;

    /// <summary>
    /// Null while the Shoot slot holds nothing, which the callers have to allow for.
    /// </summary>
    private WeaponInfo? InHand => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);

    public override void OnOpen()
    {
        base.OnOpen();
        soundManager.SetPause(this, true);
        eventController.RaiseEvent<OpenViewEvent>(new(selectorView));
    }

    public override void OnClose()
    {
        base.OnClose();
        // Ends the pause that OnOpen began under the same key, so the two must stay paired.
        soundManager.SetPause(this, false);
    }

    public void SelectItem(WeaponSlot slot)
    {
        // While locked, or with no weapon in that slot, it returns before the event, so no change
        // of view is asked for.
        if (playerWeaponManager.IsSwitchLock(ShotSlot.Shoot)) return;
        // The pattern fails on an empty list and otherwise takes the first weapon, so further
        // weapons of the same slot can't be reached this way.
        if (playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.WeaponSlot == slot) is not [var first, ..]) return;
        playerWeaponManager.Equip(first, ShotSlot.Shoot);
        eventController.RaiseEvent<OpenViewEvent>(new(commonGameView));
    }

    public bool Refuses(WeaponInfo wanted)
    {
        // The weapon in hand is never refused, even under a lock, since keeping it needs no
        // switch.
        if (!playerWeaponManager.IsSwitchLock(ShotSlot.Shoot) || wanted == InHand) return false;
        // More than a question: a true answer has also passed the refusal on to the weapon
        // manager, so call it for a real attempt and not to test a state.
        playerWeaponManager.Refuse(wanted, ShotSlot.Shoot);
        return true;
    }

    public void TakeInHand(string weaponName)
    {
        if (playerWeaponManager.IsSwitchLock(ShotSlot.Shoot) || InHand?.GetName() == weaponName) return;
        var actor = currentActorProcessor.GetCurrentActor();
        // Unlike SelectItem, this also asks the current actor whether he can equip the weapon. If
        // the name is not found or he can't, the weapon in hand stays.
        if (playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.GetName() == weaponName && actor.IsCanEquip(weapon)) is [var wanted, ..])
            playerWeaponManager.Equip(wanted, ShotSlot.Shoot);
    }

    public IReadOnlyList<EquippedItemData> GetEquippedItems()
    {
        // Under a lock the list holds the kept weapon, or nothing if his hand is empty. That
        // weapon is not filtered, so a grenade in hand would be listed here.
        if (playerWeaponManager.IsSwitchLock(ShotSlot.Shoot)) return InHand is { } kept ? [GenerateEquippedDataByInfo(kept)] : [];
        return [.. playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.ShopCategory != ShopCategory.Grenade).Select(GenerateEquippedDataByInfo)];
    }

    private EquippedItemData GenerateEquippedDataByInfo(WeaponInfo weapon)
    {
        // Both stay uncounted for weapons that are not ranged, that have no ammunition type, or
        // while ammunition is infinite. The last is asked of the Shoot slot and not of the weapon,
        // so it hides the counts of the whole list at once.
        int loaded = EquippedItemData.NotCounted, total = EquippedItemData.NotCounted;
        if (weapon is RangeWeaponInfo { AmmoType.IsNone: false } ranged && !playerWeaponManager.IsInfinityAmmo(ShotSlot.Shoot))
        {
            // Loaded rounds are stored as an item of their own, apart from the reserve: 12 of the
            // cartridge and 48 of the ammunition type give 12 and 48. A stamina weapon gets the
            // first number, while its reserve stays uncounted.
            loaded = storageManager.GetItemCount(storageManager.GetAmmoTypeCartridge(weapon.GetName()));
            if (weapon is not IStaminaWeapon) total = storageManager.GetItemCount(ranged.AmmoType.Name);
        }

        return new(weapon == InHand, loaded, total, weapon);
    }
}
