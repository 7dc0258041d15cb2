using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

/// <summary>The store screen, a pop-up of the menu.</summary>
public interface IIAPView : IView
{
    /// <summary>Whether there are products; without them only the offer of free gems may lead here.</summary>
    bool HasProducts { get; }

    /// <param name="finish">Runs once, when the store is left.</param>
    void Open(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false);

    void ShowIAPs(IReadOnlyList<IAPInfo> entries);

    void SetAdsStatus(bool isReady);

    void TogglePackagesButton(bool isShown);

    IAPViewTab GetOpenedViewTab();

    void SwitchViewTab(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false);

    /// <summary>Sets the notice that offers free gems; it is removed when the player comes here.</summary>
    void SetFreeGemNotificationId(int id);
}

/// <summary>The offer of a single product.</summary>
public interface IIAPOfferView : IView
{
    /// <summary>Opens the offer. Does nothing for a product that the store does not have.</summary>
    void Open(string productId);
}
