/*
 * Stands in for the shop's screen, catalogue, preview and offers at once, so that callers need no
 * null checks: requests do nothing, and queries give fixed answers that keep the shop shut.
 */
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Shop;

public sealed class NoShop : AbsentView, IShopView, IShopManager, IShopPreviewManager, IDisplayOfferManager
{
    /// <summary>
    /// A real controller, so that listeners can subscribe as usual; no method here raises an event
    /// on it.
    /// </summary>
    private readonly EventController<ShopLockEvent, ShopLockEventParametrs> eventController = new();

    EventController<ShopLockEvent, ShopLockEventParametrs> IEventController<ShopLockEvent, ShopLockEventParametrs>.Events => eventController;

    public void Open(string itemName) { }

    public void Open(object[] parameters) { }

    /// <summary>
    /// Constant, to match Open, which shows nothing.
    /// </summary>
    public bool IsLocked() => true;

    public int GetDiscountItemsCount() => 0;

    public void SetCurrentWeaponName(string name) { }

    public void ResetDiscount() { }

    public void SetActive(bool isActive) { }

    public void PreviewModel(PreviewCategory category) { }

    public void ChangePreviewModelByCategory(PreviewCategory category, ShopCategory shopCategory) { }

    public void AnimateMannequin(string animationName) { }

    public void StartTimeLine(ShopTimeLineType type) { }

    public void StopShow() { }

    public void SetUpMannequin() { }

    public void ShowOffer(bool isForced) { }
}
