using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop;

/// <summary>Kinds of purchases.</summary>
public enum BuyType { BuyItem = 0, BuyAmmo = 1, OrderDelivery = 2, BuyMaxAmmo = 3, BuyMaxItem = 4, BuyPack = 5, Rent = 6 }

/// <summary>The logic of the shop screen.</summary>
public interface IShopUIController : IUIController, IOpenViewSource
{
    /// <summary>All categories with a tab, in order.</summary>
    IReadOnlyList<ShopCategory> GetActiveCategories();

    /// <summary>Categories that are hidden while the device is offline.</summary>
    IReadOnlyList<ShopCategory> GetNetworkDependentCategories();

    /// <summary>Builds an item's card.</summary>
    ShopItemInfoView GetItemInfoView(string itemName);

    /// <param name="scrollAndRefreshSelected">Selects the first item, also if the category is open already.</param>
    void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected);

    void OnItemSelect(string itemName);

    /// <summary>Makes one purchase of an item free, at any level. An empty name ends it.</summary>
    void SetFreePrice(string itemName);

    /// <summary>Sorts an item to the top of the list.</summary>
    void AddPriorityItem(string itemName);

    void RemovePriorityItem(string itemName);

    /// <summary>Buys as the shop's buttons do. If currency is short, it offers the exchange or the store.</summary>
    void Buy(string itemName, BuyType type);

    /// <summary>Completes the purchase that lacked currency, once.</summary>
    /// <param name="offerMoreCurrency">Asks again if there is still too little.</param>
    void BuyItemAfterExchange(bool offerMoreCurrency);

    /// <summary>Equips an item, unless the running quest forbids it.</summary>
    void OnEquipItemByName(string itemName);

    /// <summary>Runs the action of a button.</summary>
    void Perform(ShopAction action, ShopItemInfoView card);

    void UpdateDiscount();

    void OnReadyButtonClicked();

    void OnCancelButtonClicked();
}
