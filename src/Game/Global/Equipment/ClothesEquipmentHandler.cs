/*
 * Keeps the worn clothes and the defaults as two saved sets, in which a piece may occupy several
 * slots. PutOn clears the slots that a new piece needs, and TryEquipDefaults then fills what has
 * become free. Both sets are null until PostInject has loaded them.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The equipped clothes: one piece in a slot, and the default clothes wherever nothing else is.</summary>
internal sealed class ClothesEquipmentHandler(SlotsManager slots) : EquipmentHandler(slots, EquipmentType.Cloth)
{
    private const string Operation = "TryEquipAsClothes";

    private SavedItems<ClothesInfo> equippedClothes = null!, defaultClothes = null!;

    public override void PostInject() => (equippedClothes, defaultClothes) = (Load<ClothesInfo>("EquippedClothes"), Load<ClothesInfo>("DefaultClothes"));

    public ClothesInfo? GetClothesInSlot(ClothesSlot slot) => InSlot(equippedClothes, slot);

    public override void Equip(IInfo info)
    {
        if (info is not ClothesInfo clothes) SendWrongEquipItemLog(Operation, info);
        // A small piece that displaces a large one must not leave the rest of him bare.
        else if (PutOn(clothes)) TryEquipDefaults();
    }

    public override void UnEquip(IInfo info)
    {
        // Remove is false for a piece that is not worn, so there is no event and no save.
        if (info is not ClothesInfo clothes || !equippedClothes.Remove(clothes)) return;
        equippedClothes.Save();
        Raise(clothes, false);
        // A default piece that is taken off comes back here, unless the form blocks it.
        TryEquipDefaults();
    }

    public override void SetAsDefault(IInfo info)
    {
        if (info is not ClothesInfo clothes)
        {
            SendWrongEquipItemLog(Operation, info);
            return;
        }

        if (defaultClothes.Contains(clothes.GetName())) return;
        // Checks the slots before anything is added, so a conflict leaves the defaults as they
        // were.
        foreach (var slot in clothes.OccupiedSlots)
            if (InSlot(defaultClothes, slot) is { } present) throw DefaultConflict(clothes, present.GetName());
        defaultClothes.Add(clothes);
        defaultClothes.Save();
        TryEquipDefaults();
    }

    public override bool IsEquipped(string itemId) => equippedClothes.Contains(itemId);

    public override void EquipArchetype(ArchetypeInfo info)
    {
        base.EquipArchetype(info);
        // ToList is needed because UnEquip changes the set during the loop. The form is switched
        // first, since UnEquip puts on defaults and PutOn asks the form what it blocks.
        foreach (var blocked in equippedClothes.All.Where(clothes => info.IsBlockedItem(clothes.GetName())).ToList()) UnEquip(blocked);
    }

    public override bool HaveSlotsConflictWith(IInfo info) => info is ClothesInfo clothes && clothes.OccupiedSlots.Any(slot => GetClothesInSlot(slot) != null);

    private static ClothesInfo? InSlot(SavedItems<ClothesInfo> set, ClothesSlot slot)
        => set.Find(slot, static (clothes, slot) => Array.IndexOf(clothes.OccupiedSlots, slot) >= 0);

    /// <summary>
    /// Returns false, with nothing changed, if the form blocks the piece.
    /// </summary>
    private bool PutOn(ClothesInfo clothes)
    {
        if (EquippedArchetype.IsBlockedItem(clothes.GetName())) return false;
        foreach (var slot in clothes.OccupiedSlots)
        {
            // A displaced piece that covers two of these slots is removed at the first and no
            // longer found at the second, so it gets one event. A piece that is already worn
            // displaces itself and is put on again.
            if (GetClothesInSlot(slot) is not { } displaced) continue;
            equippedClothes.Remove(displaced);
            Raise(displaced, false);
        }

        equippedClothes.Add(clothes);
        equippedClothes.Save();
        Raise(clothes, true);
        return true;
    }

    private void TryEquipDefaults()
    {
        // A default that needs two slots is skipped if one of them is taken, so PutOn displaces
        // nothing here.
        foreach (var clothes in defaultClothes.All)
            if (!HaveSlotsConflictWith(clothes)) PutOn(clothes);
    }
}
