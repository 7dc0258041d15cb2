/*
 * Manages two saved sets, the hero's own weapons and the defaults, beside an unsaved list of
 * weapons that the current form brings. If the form overrides weapons, its list is the active one;
 * otherwise the active ones are his own, less those the form blocks. Events describe the active
 * weapons, so a change of form raises them for the old set and then for the new. A change in
 * storage can swap a form's gun for a better grade. PostInject must load the sets before anything
 * else is called.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Equipment;

/// <summary>The hero's weapons, one in a slot. A form may block some of them or replace them; his own are kept meanwhile.</summary>
internal sealed class WeaponEquipmentHandler(SlotsManager slots) : EquipmentHandler(slots, EquipmentType.Weapon)
{
    private const string Operation = "TryEquipAsWeapon";

    [Inject] private IStorageManager storageManager = null!;

    private SavedItems<WeaponInfo> equippedWeapons = null!, defaultWeapons = null!;

    /// <summary>The weapons of the form.</summary>
    private List<WeaponInfo> formWeapons = [];

    public override void PostInject()
    {
        (equippedWeapons, defaultWeapons) = (Load<WeaponInfo>("EquippedWeapons"), Load<WeaponInfo>("DefaultWeapons"));
        formWeapons = WeaponsOf(EquippedArchetype);
        storageManager.AddListener<StorageChangeCountEvent>(change => TakeBetterGrade(change.ItemId), EventContextType.Global);
    }

    /// <summary>
    /// Looks only at his own weapons, even while the form replaces them. Slot conflicts are
    /// therefore judged by what he will have again afterwards.
    /// </summary>
    public WeaponInfo? GetWeaponInSlot(WeaponSlot slot) => InSlot(equippedWeapons, slot);

    public override void Equip(IInfo info)
    {
        if (info is not WeaponInfo weapon)
        {
            SendWrongEquipItemLog(Operation, info);
            return;
        }

        if (GetWeaponInSlot(weapon.WeaponSlot) is { } displaced)
        {
            equippedWeapons.Remove(displaced);
            // While the form overrides weapons, the displaced one was not active, so nobody is
            // told that it has gone.
            if (!EquippedArchetype.OverrideWeapon) Raise(displaced, false);
        }

        equippedWeapons.Add(weapon);
        equippedWeapons.Save();
        // The weapon is stored even if the form forbids it, and becomes active with a later form
        // that allows it. Only a weapon that is active now is announced.
        if (IsAllowed(weapon)) Raise(weapon, true);
    }

    public override void SetAsDefault(IInfo info)
    {
        if (info is not WeaponInfo weapon)
        {
            SendWrongEquipItemLog(Operation, info);
            return;
        }

        // Setting the same default twice is harmless and changes nothing. A different default for
        // an occupied slot throws, so each slot has at most one default weapon.
        if (defaultWeapons.Contains(weapon.GetName())) return;
        if (InSlot(defaultWeapons, weapon.WeaponSlot) is { } present) throw DefaultConflict(weapon, present.GetName());
        defaultWeapons.Add(weapon);
        defaultWeapons.Save();
        TryEquipDefaults();
    }

    public override void UnEquip(IInfo info)
    {
        if (info is not WeaponInfo weapon || !equippedWeapons.Remove(weapon)) return;
        equippedWeapons.Save();
        Raise(weapon, false);
    }

    public override bool IsEquipped(string itemId)
    {
        // Under an overriding form only its own guns count as equipped; a saved weapon of the hero
        // gives false until the form changes.
        if (!EquippedArchetype.OverrideWeapon) return equippedWeapons.Contains(itemId);
        foreach (var weapon in formWeapons)
            if (weapon.GetName() == itemId) return true;
        return false;
    }

    public override void EquipArchetype(ArchetypeInfo info)
    {
        // The old weapons must be announced as gone before the base call changes the form, because
        // GetActualEquippedWeapons depends on the form. The new list has to be ready before the
        // second loop reads it.
        foreach (var weapon in GetActualEquippedWeapons()) Raise(weapon, false);
        base.EquipArchetype(info);
        formWeapons = WeaponsOf(info);
        foreach (var weapon in GetActualEquippedWeapons()) Raise(weapon, true);
    }

    public override bool HaveSlotsConflictWith(IInfo info) => info is WeaponInfo weapon && GetWeaponInSlot(weapon.WeaponSlot) != null;

    /// <summary>The active weapons.</summary>
    public List<WeaponInfo> GetActualEquippedWeapons() => EquippedArchetype.OverrideWeapon ? formWeapons : [.. equippedWeapons.All.Where(IsAllowed)];

    private static WeaponInfo? InSlot(SavedItems<WeaponInfo> set, WeaponSlot slot) => set.Find(slot, static (weapon, slot) => weapon.WeaponSlot == slot);

    /// <summary>Whether the form allows this weapon of his own.</summary>
    private bool IsAllowed(WeaponInfo weapon) => !EquippedArchetype.OverrideWeapon && !EquippedArchetype.IsBlockedItem(weapon.GetName());

    /// <summary>The weapons of a form. It lists plain guns; the best grade that the player has crafted replaces each.</summary>
    private List<WeaponInfo> WeaponsOf(ArchetypeInfo form) =>
    [
        .. form.Weapons.Select(plain => DatabaseManager.GetInfo<WeaponInfo>(DatabaseManager.GetInfo(plain).BestGrade(storageManager.IsItemBought))),
    ];

    /// <summary>Replaces a plain gun of the form as soon as the player has crafted a better one.</summary>
    private void TakeBetterGrade(string item)
    {
        // Storage reports changes of all sorts of items, so anything that is not a weapon is
        // dropped before the list is worked out again.
        if (!EquippedArchetype.OverrideWeapon || DatabaseManager.FindInfo<WeaponInfo>(item) == null) return;
        var (before, now) = (formWeapons, WeaponsOf(EquippedArchetype));
        if (before.SequenceEqual(now)) return;
        // Only the differences are announced. If the form had A and B, and B now has the better
        // grade B2, B goes off and B2 comes on while A hears nothing. The list is swapped between
        // the loops, so IsEquipped agrees with each event as it is raised.
        foreach (var weapon in before.Except(now)) Raise(weapon, false);
        formWeapons = now;
        foreach (var weapon in now.Except(before)) Raise(weapon, true);
    }

    private void TryEquipDefaults()
    {
        // Defaults fill only empty slots, so a weapon that the hero already carries is not
        // displaced by one. Equip alters the equipped set and not the defaults, which keeps this
        // loop valid.
        foreach (var weapon in defaultWeapons.All)
            if (!HaveSlotsConflictWith(weapon)) Equip(weapon);
    }
}
