using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Global.StandIns;

/// <summary>What the hero wears and carries.</summary>
public interface ISlotsManager : IBean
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

/// <summary>There are no slots yet.</summary>
public sealed class NothingWorn : Component, ISlotsManager
{
    public void EquipItem(string itemId) { }

    public void UnequipItem(string itemId) { }

    public bool IsItemEquipped(string itemId) => false;

    public void GetAllEquippedClothes(List<ClothesInfo> clothes) { }

    public void SetItemAsDefault(string itemId) { }

    public ArchetypeInfo? GetEquippedArchetype() => null;

    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot) => null;
}
