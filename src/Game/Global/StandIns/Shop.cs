/*
 * Declares the contracts of the shop, its preview and its offers, and supplies absent versions of
 * the views. NoShop answers for the shop view, manager, preview and offers at once: it reports a
 * locked shop without discounts, and requests to show something do nothing.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

public abstract class ShopLockEvent : BaseEvent;

public readonly record struct ShopLockEventParametrs(bool IsLocked);

public interface IShopView : IView
{
    /// <summary>Opens the shop at an item or pack.</summary>
    void Open(string itemName);
}

public interface ICraftView : IView;

public interface IIAPView : IView;

public interface IExchangeView : IView;

/// <summary>
/// IsLocked tells the state now, and ShopLockEvent carries a later change of it.
/// </summary>
public interface IShopManager : IBean, IEventController<ShopLockEvent, ShopLockEventParametrs>
{
    bool IsLocked();

    int GetDiscountItemsCount();
}

/// <summary>The hero behind the menu, who shows clothes, weapons and moves.</summary>
public interface IShopPreviewManager : IBean
{
    void SetActive(bool isActive);

    void PreviewModel(PreviewCategory category);

    void ChangePreviewModelByCategory(PreviewCategory category, ShopCategory shopCategory);

    void AnimateMannequin(string animationName);

    void StartTimeLine(ShopTimeLineType type);

    void StopShow();
}

public interface IDisplayOfferManager : IBean
{
    void ShowOffer(bool isForced);
}

public sealed class NoCraft : AbsentView, ICraftView;

public sealed class NoStore : AbsentView, IIAPView;

public sealed class NoExchange : AbsentView, IExchangeView;

public sealed class NoShop : AbsentView, IShopView, IShopManager, IShopPreviewManager, IDisplayOfferManager
{
    /// <summary>
    /// Gives listeners something to subscribe to. The lock never changes here, so no event is
    /// raised.
    /// </summary>
    private readonly EventController<ShopLockEvent, ShopLockEventParametrs> eventController = new();

    EventController<ShopLockEvent, ShopLockEventParametrs> IEventController<ShopLockEvent, ShopLockEventParametrs>.Events => eventController;

    public void Open(string itemName) { }

    /// <summary>
    /// Agrees with Open, which does nothing: a caller that asks first is not led to a shop that
    /// won't appear.
    /// </summary>
    public bool IsLocked() => true;

    public int GetDiscountItemsCount() => 0;

    public void SetActive(bool isActive) { }

    public void PreviewModel(PreviewCategory category) { }

    public void ChangePreviewModelByCategory(PreviewCategory category, ShopCategory shopCategory) { }

    public void AnimateMannequin(string animationName) { }

    public void StartTimeLine(ShopTimeLineType type) { }

    public void StopShow() { }

    public void ShowOffer(bool isForced) { }
}
