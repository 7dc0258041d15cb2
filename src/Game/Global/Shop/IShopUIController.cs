using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop;

/// <summary>The kinds of purchase that can wait for more currency.</summary>
public enum BuyType { BuyItem = 0, BuyAmmo = 1, OrderDelivery = 2, BuyMaxAmmo = 3, BuyMaxItem = 4, BuyPack = 5 }

/// <summary>The logic of the shop screen: what it lists, and what its buttons do.</summary>
public interface IShopUIController : IUIController, IOpenViewSource
{
    /// <summary>All categories that the screen has a tab for, in its order.</summary>
    IReadOnlyList<ShopCategory> GetActiveCategories();

    /// <summary>Those of them that are hidden now, because the device is offline.</summary>
    IReadOnlyList<ShopCategory> GetNetworkDependentCategories();

    /// <summary>A card with the item's present state.</summary>
    ShopItemInfoView GetItemInfoView(string itemName);

    /// <param name="scrollAndRefreshSelected">Selects the first item, also if the category is open already.</param>
    void OnCategorySelect(ShopCategory category, bool scrollAndRefreshSelected);

    void OnItemSelect(string itemName);

    /// <summary>Makes one purchase of an item free, at any level. An empty name ends it.</summary>
    void SetFreePrice(string itemName);

    /// <summary>Lists an item first.</summary>
    void AddPriorityItem(string itemName);

    void RemovePriorityItem(string itemName);

    /// <summary>Buys as the shop's buttons do: where currency is short, it offers the exchange or the store.</summary>
    void Buy(string itemName, BuyType type);

    /// <summary>Makes the purchase that lacked currency, once.</summary>
    /// <param name="offerMoreCurrency">Asks again if there is still too little.</param>
    void BuyItemAfterExchange(bool offerMoreCurrency);

    /// <summary>Equips an item, unless the running quest forbids it.</summary>
    void OnEquipItemByName(string itemName);

    /// <summary>Does what a button of the item panel stands for.</summary>
    void Perform(ShopAction action, ShopItemInfoView card);

    void UpdateDiscount();

    void OnReadyButtonClicked();

    void OnCancelButtonClicked();
}
