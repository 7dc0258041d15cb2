/*
 * Keeps the worn clothes, one form and one support item in memory, and raises an event for each
 * change. EquipItem and UnequipItem look the id up and hand the info to Change, which chooses what
 * to alter by the type of the info and then tells the listeners. The queries read the same three
 * fields, so a listener that asks during an event already sees the new state.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>Clothes, a form and something on the back can be put on, until the game ends. There is no room for anything else yet.</summary>
public sealed class SmallWardrobe : Component, IStandIn, ISlotsManager
{
    private readonly EventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs> eventController = new();
    private readonly List<ClothesInfo> worn = [];

    [Inject] private IDatabaseManager databaseManager = null!;

    private ArchetypeInfo? form;
    private SupportItemInfo? support;

    EventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs>
        IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParametrs>.Events => eventController;

    public void EquipItem(string itemId) => Change(databaseManager.GetInfo<IInfo>(itemId), isOn: true);

    public void UnequipItem(string itemId)
    {
        // Change clears the form or the support item without comparing it, so the id must be
        // checked here first. Otherwise taking off one form would also drop a different one.
        if (IsItemEquipped(itemId)) Change(databaseManager.GetInfo<IInfo>(itemId), isOn: false);
    }

    public bool IsItemEquipped(string itemId)
        => form?.GetName() == itemId || support?.GetName() == itemId || worn.Exists(clothes => clothes.GetName() == itemId);

    public void SetItemAsDefault(string itemId) { }

    public ArchetypeInfo GetEquippedArchetype() => form ?? databaseManager.GetInfo<ArchetypeInfo>(ArchetypeInfo.Default);

    /// <summary>
    /// The slot plays no part, since a single support item is kept.
    /// </summary>
    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot) => support;

    public void GetAllEquippedClothes(List<ClothesInfo> clothes)
    {
        clothes.AddRange(worn);
        // Results are appended and the caller's list is not cleared. A support item that names
        // clothes contributes them too, though they are not in the worn list.
        if (support is { ClothesName.IsNone: false }) clothes.Add(databaseManager.GetInfo(support.ClothesName));
    }

    private void Change(IInfo item, bool isOn)
    {
        switch (item)
        {
            case ClothesInfo clothes:
                // No two worn pieces may share a slot: a piece for slots A and B displaces one for
                // B and C. When taking off, this line alone does the work.
                worn.RemoveAll(other => other == clothes || other.OccupiedSlots.Intersect(clothes.OccupiedSlots).Any());
                if (isOn) worn.Add(clothes);
                Tell(EquipmentType.Clothes);
                break;
            case ArchetypeInfo archetype:
                form = isOn ? archetype : null;
                Tell(EquipmentType.Archetype);
                break;
            case SupportItemInfo pack:
                support = isOn ? pack : null;
                Tell(EquipmentType.Support);
                break;
        }

        void Tell(EquipmentType type) => eventController.RaiseEvent<SlotsEquipmentEvent>(new(type, item, isOn));
    }
}
