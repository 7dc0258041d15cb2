using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>The one authority on what the hero wears and carries, which skills he has and which form. Items are named by their records.</summary>
public interface ISlotsManager : IBean, IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParameters>
{
    /// <summary>Puts an item on in place of whatever takes its slots. Records that can't be worn are ignored.</summary>
    void EquipItem(string itemId);

    /// <summary>Takes an item off. Any form, or pack of forms, leads back to the hero's own.</summary>
    void UnequipItem(string itemId);

    bool IsItemEquipped(string itemId);

    /// <summary>Adds every equipped record, in the order of the content.</summary>
    /// <param name="itemIdForPreview">An item to try on: it comes last, and what it would displace is left out.</param>
    /// <param name="isModelPreview">For a mannequin, which also shows the weapons that the form blocks.</param>
    void GetAllEquippedItems(List<IInfo> allEquippedItems, string itemIdForPreview = "", bool isModelPreview = false);

    /// <summary>Adds what the hero wears, in the order of the content.</summary>
    void GetAllEquippedClothes(List<ClothesInfo> equippedClothes);

    ClothesInfo? GetClothInSlot(ClothesSlot slot);

    SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot);

    /// <summary>Adds the abilities in force, each with the index of its slot.</summary>
    void GetAllEquippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict);

    /// <summary>Makes an item the one that is put on when its slots are free. An error if they have a default already.</summary>
    void SetItemAsDefault(string itemName);

    /// <summary>The hero's form. It is not saved: every run begins in his own.</summary>
    ArchetypeInfo GetEquippedArchetype();

    /// <summary>Takes off an item of an event that is over, and says whether it is one.</summary>
    /// <param name="isServerTime">The date can be trusted, so the item stays locked for good.</param>
    bool CheckItemLock(string itemId, IReadOnlyList<string> inaccessibleItems, bool isServerTime);
}
