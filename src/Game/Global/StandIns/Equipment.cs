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

/// <summary>Clothes can be put on, one for each part of the body, until the game ends. There is no room for anything else yet.</summary>
public sealed class ClothesOnly : Component, ISlotsManager
{
    private readonly List<ClothesInfo> worn = [];

    [Inject] private IDatabaseManager databaseManager = null!;

    public void EquipItem(string itemId)
    {
        if (databaseManager.GetInfo<IInfo>(itemId) is not ClothesInfo clothes) return;
        worn.RemoveAll(other => other.OccupiedSlots.Intersect(clothes.OccupiedSlots).Any());
        worn.Add(clothes);
    }

    public void UnequipItem(string itemId) => worn.RemoveAll(clothes => clothes.GetName() == itemId);

    public bool IsItemEquipped(string itemId) => worn.Exists(clothes => clothes.GetName() == itemId);

    public void SetItemAsDefault(string itemId) { }

    public ArchetypeInfo? GetEquippedArchetype() => null;

    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot) => null;

    public void GetAllEquippedClothes(List<ClothesInfo> clothes) => clothes.AddRange(worn);
}
