/*
 * Listens to the slots for a change of item and to the storage for a change of count, and lets
 * both end in Refresh, which hides the display or writes the count. The item is read from its slot
 * each time and not kept, so it cannot differ from what is equipped.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the equipped support item and how many are left. One that never runs out has no number.</summary>
public sealed class PlayerEquipmentSupportItemDisplay : Component, IPostResolved
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;

    private AmountLook look = null!;
    private Visitor visitor = null!;

    private SupportItemInfo? Item => slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack);

    public void PostResolved()
    {
        (look, visitor) = (Object.Get<AmountLook>(), Object.Get<Visitor>());
        // The look and the visitor must be set by now, as Refresh uses both.
        slotsManager.AddListener<SlotsEquipmentEvent>(_ => Refresh(), EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(CountChanged, EventContextType.Scene);
        Refresh();
    }

    private void CountChanged(StorageEventParameters news)
    {
        // With an empty slot the name is null, so the count of a named item changes nothing here.
        if (news.ItemId == Item?.GetName()) Refresh();
    }

    private void Refresh()
    {
        if (Item is not { } item)
        {
            visitor.Leave();
            return;
        }

        // Passing no change also clears the room beside the icon.
        look.Show(item.InfinityCount ? "" : VelmorUtils.FormatNumber(storageManager.GetItemCount(item.GetName())));
        visitor.Stay();
    }
}
