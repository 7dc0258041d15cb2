/*
 * Keeps the equipped support items in a saved set and lets the current form veto them. Equip
 * refuses a wrong or repeated item, clears the slots that the new one needs, saves and only then
 * raises the event. EquipArchetype removes what the new form blocks. PostInject has to run first,
 * because it loads the set that the other methods read.
 */
using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The equipped support item. The clothes that show it are left to the <see cref="SlotsManager"/>.</summary>
internal sealed class SupportItemEquipmentHandler(SlotsManager slots) : EquipmentHandler(slots, EquipmentType.Support)
{
    private SavedItems<SupportItemInfo> equippedSupportItems = null!;

    public override void PostInject() => equippedSupportItems = Load<SupportItemInfo>("EquippedSupportItems");

    /// <summary>
    /// The slot travels through Find as an argument, so the lambda can be static and captures
    /// nothing. An item that fills several slots is found by each of them.
    /// </summary>
    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot)
        => equippedSupportItems.Find(slot, static (item, slot) => Array.IndexOf(item.ItemSlots, slot) >= 0);

    public bool IsClothesPartOfEquippedSupportItem(ClothesInfo info, [NotNullWhen(true)] out SupportItemInfo? support)
        => (support = equippedSupportItems.Find(info.GetName(), static (item, clothes) => item.ClothesName.Name == clothes)) != null;

    /// <summary>The equipped items that a form blocks.</summary>
    public List<SupportItemInfo> GetConflictArchetypeEquippedSupportItems(ArchetypeInfo form)
        => [.. equippedSupportItems.All.Where(item => form.IsBlockedItem(item.GetName()))];

    public override void Equip(IInfo info)
    {
        if (info is not SupportItemInfo item || IsEquipped(item.GetName()))
        {
            SendWrongEquipItemLog("TryEquipAsSupportItem", info);
            return;
        }

        if (EquippedArchetype.IsBlockedItem(item.GetName())) return;
        // One item may need several slots, so it can displace more than one: an item for slots A
        // and B removes the holder of A and then that of B.
        foreach (var slot in item.ItemSlots)
            if (GetSupportItemInSlot(slot) is { } displaced) equippedSupportItems.Remove(displaced);
        equippedSupportItems.Add(item);
        equippedSupportItems.Save();
        Raise(item, true);
    }

    public override void SetAsDefault(IInfo info) => SendWrongEquipItemLog("Try to set default support item", info);

    public override void UnEquip(IInfo info)
    {
        if (info is SupportItemInfo item && equippedSupportItems.Remove(item)) equippedSupportItems.Save();
    }

    public override bool IsEquipped(string itemId) => equippedSupportItems.Contains(itemId);

    public override void EquipArchetype(ArchetypeInfo info)
    {
        base.EquipArchetype(info);
        // The conflicts come as a new list, so UnEquip can take items out of the saved set during
        // the loop.
        foreach (var blocked in GetConflictArchetypeEquippedSupportItems(info)) UnEquip(blocked);
    }
}
