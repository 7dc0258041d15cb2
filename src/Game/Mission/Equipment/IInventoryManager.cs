using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Hud.Notices;

namespace Halyard.Game.Mission.Equipment;

/// <summary>Uses the hero's consumables, and raises an event when his equipment changes.</summary>
public interface IInventoryManager : IBean, IEventController<InventoryEvent, InventoryEventParameters>
{
    /// <summary>False if there is none, or if the player wants to decide for himself.</summary>
    bool UseExtraUsable(string usableId);

    /// <summary>Whether <see cref="UseExtraUsable"/> would use it.</summary>
    bool CanUseUsableItem(string usableId);

    /// <summary>Puts on another parachute that he owns, if the one on his back is used up.</summary>
    void ReplaceEmptyParachute();

    /// <summary>Heals the hero's companion with one of his medical kits; without one, leads to the shop.</summary>
    void UseMedKitForTeamMate();

    /// <summary>Offers to open the shop on an item. It does not open at once, since the key may be pressed in the middle of a fight.</summary>
    /// <param name="itemType">The item's content key.</param>
    /// <param name="isAnswer">Whether a key that the player has pressed asks for it, as <see cref="NoticeOffer.IsAnswer"/> says.</param>
    void OfferShop(string itemType, bool isAnswer = true);
}
