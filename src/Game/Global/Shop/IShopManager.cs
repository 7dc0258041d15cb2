using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop;

/// <summary>An item that a quest offers cheaper.</summary>
/// <param name="Discount">The share that is taken off the price.</param>
public sealed record OfferContainer(string ItemName, float Discount);

/// <summary>The shop's catalogue: what is on which shelf, today's discounts, recommendations and the lock.</summary>
public interface IShopManager : IBean, IEventController<ShopLockEvent, ShopLockEventParameters>
{
    /// <summary>A new list of what a shelf shows now, in the order of the content.</summary>
    List<ShopItemInfo> GetCategoryItems(ShopCategory category);

    /// <summary>The weapon in the hero's hand, which is recommended for its ammunition.</summary>
    void SetCurrentWeaponName(string name);

    List<ShopItemInfo> GetRecommendedItems();

    /// <summary>Draws other discounts than those of the day, until the next start.</summary>
    void ResetDiscount();

    /// <summary>Today's discounts as shares of the price; none while the date is unknown.</summary>
    /// <param name="canBuyMore">Leaves out what the player has already.</param>
    IReadOnlyDictionary<ShopItemInfo, float> GetDiscountItems(bool canBuyMore);

    HashSet<ShopCategory> GetDiscountCategories(bool canBuyMore);

    int GetDiscountItemsCount() => GetDiscountItems(true).Count;

    /// <summary>0 for what is not discounted or can't be bought again.</summary>
    float GetDiscount(ShopItemInfo info);

    /// <summary>What the running quest needs; it comes first among the recommendations.</summary>
    void SetQuestItemsSuggestion(IReadOnlyList<string> itemNames);

    void ResetQuestItems();

    bool IsQuestItem(string itemName);

    /// <summary>Opens the offer panel of the running mission.</summary>
    void SuggestOffer(OfferContainer offer);

    /// <summary>None unless the item belongs to an event and is outside its sale window.</summary>
    EventItemContainer? GetEventItemContainer(string itemName);

    bool IsLocked();

    void SetLock(bool value);

    /// <summary>Lists or hides an item that is shown only on request.</summary>
    void DisplayItemRequiringRequest(string itemName, bool show);

    int GetDefaultWeaponRating();
}
