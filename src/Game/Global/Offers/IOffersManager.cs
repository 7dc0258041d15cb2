using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Offers;

/// <summary>Finds guns worth offering: not owned, and better than the equipped one of their kind.</summary>
public interface IOffersManager : IBean
{
    /// <param name="availableList">Those that cost no more than the player's money or gems times the rate.</param>
    /// <param name="needMoneyList">The dearer ones.</param>
    void GetItems(out List<ShopItemInfo> availableList, out List<ShopItemInfo> needMoneyList, float percentRate);

    /// <summary>The cheapest one for each weapon slot, as far as it costs no more than the player's money times the multiplier.</summary>
    void GetItems(out List<ShopItemInfo> itemsList, float currencyMultiplier);
}

/// <summary>The pop-up in which a quest offers a discounted weapon. It pauses the game.</summary>
public interface IOfferPanelView : IView
{
    /// <summary>Opens the pop-up, but not for an item that the player owns.</summary>
    void Open(OfferContainer offer);
}
