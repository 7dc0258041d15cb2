/*
 * Answers for the inventory and the medical kits with fixed values: nothing is used, nothing is
 * healed. PostResolved does the one live job, turning news from the slots manager into
 * ChangeClothEvent.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Equipment;

namespace Halyard.Game.Mission.Equipment;

/// <summary>The hero carries nothing that he could use. He does take on the clothes and forms that are equipped.</summary>
public sealed class EmptyPockets : Component, IStandIn, IInventoryManager, IMedKitHolder, IPostResolved
{
    private readonly EventController<InventoryEvent, InventoryEventParametrs> eventController = new();

    [Inject] private ISlotsManager slotsManager = null!;

    EventController<InventoryEvent, InventoryEventParametrs> IEventController<InventoryEvent, InventoryEventParametrs>.Events => eventController;

    public void PostResolved() => slotsManager.AddListener<SlotsEquipmentEvent>(news =>
    {
        // Raised both for putting on and for taking off; the event carries no data, so listeners
        // must look up the clothes themselves.
        if (news.EquipmentType == EquipmentType.Cloth) eventController.RaiseEvent<ChangeClothEvent>(default);
    }, EventContextType.Scene);

    public bool UseExtraUsable(string usableId) => false;

    public float GetInstantlyRestoredHP() => 0;

    public bool IsRegenActive() => false;
}
