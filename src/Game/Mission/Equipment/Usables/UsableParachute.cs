using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Equipment.Usables;

/// <summary>
/// Takes a parachute from the inventory when its canopy has opened, and the empty pack from his back after the last one, where another kind takes its place
/// if he has one. The control modes open it.
/// </summary>
internal sealed class UsableParachute(InventoryManager inventory, string itemType) : BaseUsableItem(inventory, itemType), IPostInject
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    private bool hasOpened, isUsedUp;

    private bool IsWorn => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack)?.GetName() == ItemType;

    public override bool CanUse => IsPlayerAlive && !currentActorProcessor.GetCurrentActor().IsOnGround();

    // Only noted here: the mode that has just announced itself has yet to count what he carries.
    public void PostInject() => currentActorProcessor.AddListener<PlayerActorChangeEvent>(
        _ => hasOpened = currentActorProcessor.GetCurrentActor() is IParachutePlayerActor, EventContextType.Scene);

    public override bool UseItem()
    {
        if (!CanUse || !slotsManager.IsItemEquipped(ItemType)) return false;
        if (slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is { InfinityCount: false }) DecreaseItemCount();
        isUsedUp = ItemCount == 0;
        return true;
    }

    public override void ProcessUpdate()
    {
        if (hasOpened) UseItem();
        hasOpened = false;
        if (isUsedUp) ShowPack();
    }

    private void ShowPack()
    {
        // At the wheel his seat decides about it, and in the air it holds the canopy.
        if (currentActorProcessor.GetCurrentActor().IsPlayerVehicleDrive()
            || PlayerManager.GetCurrentPlayerPresenter() is not ComplexPlayerPresenter { Canopy: not { IsActive: true } } hero) return;
        Inventory.ReplaceEmptyParachute();
        isUsedUp = ItemCount == 0 && IsWorn;
        hero.ToggleBackpackAccessory(!isUsedUp);
    }
}
