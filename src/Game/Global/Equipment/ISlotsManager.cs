using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The hero's equipment, skills and form; nobody else keeps them. Items are named by their records.</summary>
public interface ISlotsManager : IBean, IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParameters>
{
    /// <summary>Equips an item in place of whatever takes its slots. Records that can't be equipped are ignored.</summary>
    void EquipItem(string itemId);

    /// <summary>Unequips an item. Any form, or pack of forms, leads back to the hero's own.</summary>
    void UnequipItem(string itemId);

    bool IsItemEquipped(string itemId);

    /// <summary>Appends all equipped records, in the order of the content.</summary>
    /// <param name="itemIdForPreview">An item to try on: it comes last, and what it would displace is left out.</param>
    /// <param name="isModelPreview">For a mannequin, which also shows the weapons that the form blocks.</param>
    void GetAllEquippedItems(List<IInfo> allEquippedItems, string itemIdForPreview = "", bool isModelPreview = false);

    /// <summary>Appends the equipped clothes, in the order of the content.</summary>
    void GetAllEquippedClothes(List<ClothesInfo> equippedClothes);

    ClothesInfo? GetClothInSlot(ClothesSlot slot);

    SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot);

    /// <summary>Adds the active abilities, each with the index of its slot.</summary>
    void GetAllEquippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict);

    /// <summary>
    /// Finds what an ability, or a set with one, would replace on its key: another ability, or the set that this belongs to. Those of robots and monsters
    /// replace nothing.
    /// </summary>
    ShopItemInfo? FindRival(IInfo item);

    /// <summary>Puts an ability on top of the one in its slot until it is taken back. It is not saved, and neither owned nor displacing anything.</summary>
    void LendAbility(AbilityInfo ability);

    void TakeAbilityBack(AbilityInfo ability);

    /// <summary>Makes an item the default of its slots, for when they are free. Throws if they have a default already.</summary>
    void SetItemAsDefault(string itemName);

    /// <summary>The hero's form. It is not saved: every run starts in his own.</summary>
    ArchetypeInfo GetEquippedArchetype();

    /// <summary>Whether an item belongs to an event that is over; if so, it is unequipped.</summary>
    /// <param name="isServerTime">The date can be trusted, so the item stays locked for good.</param>
    bool CheckItemLock(string itemId, IReadOnlyList<string> inaccessibleItems, bool isServerTime);
}
