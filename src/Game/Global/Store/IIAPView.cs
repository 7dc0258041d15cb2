using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

/// <summary>The store screen, a pop-up of the menu.</summary>
public interface IIAPView : IView
{
    /// <summary>Without products no door may lead here but the offer of free gems.</summary>
    bool HasProducts { get; }

    /// <param name="finish">Runs once, when the store is left.</param>
    void Open(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false);

    void ShowIAPs(IReadOnlyList<IAPInfo> entries);

    void SetAdsStatus(bool isReady);

    void TogglePackagesButton(bool isShown);

    IAPViewTab GetOpenedViewTab();

    void SwitchViewTab(IAPViewTab tab, Action? finish = null, bool needCloseAfterBuying = false);

    /// <summary>The notice that offers free gems; it goes when the player comes here.</summary>
    void SetFreeGemNotificationId(int id);
}

/// <summary>Presents one product.</summary>
public interface IIAPOfferView : IView
{
    /// <summary>Does nothing for a product that the store does not have.</summary>
    void Open(string productId);
}
