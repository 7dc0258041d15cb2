using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>What the hero wears and carries.</summary>
public interface ISlotsManager : IBean, IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs>
{
    void EquipItem(string itemId);

    void UnequipItem(string itemId);

    bool IsItemEquipped(string itemId);

    void SetItemAsDefault(string itemId);

    /// <summary>The hero's form.</summary>
    ArchetypeInfo? GetEquippedArchetype();

    SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot);

    /// <summary>Adds what the hero wears, in the order in which it is put on.</summary>
    void GetAllEquippedClothes(List<ClothesInfo> clothes);
}
