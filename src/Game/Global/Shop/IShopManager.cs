using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop;

/// <summary>A discounted item that a quest offers.</summary>
/// <param name="Discount">The share that is taken off the price.</param>
public sealed record OfferContainer(string ItemName, float Discount)
{
    public string DiscountText => $"- {Math.Ceiling((decimal)Discount * 100):0}%";

    /// <summary>The discounted price. Money is rounded down to what one would write on a tag; gems are not.</summary>
    public int GetPrice(int fullPrice, bool isGems)
    {
        int rest = (int)Math.Ceiling(fullPrice * Math.Round(1 - (decimal)Discount, 2));
        return isGems ? rest : rest - rest % (rest > 100 ? 50 : 10);
    }

    public Price PriceOf(ShopItemInfo item)
        => new(item.CurrencyName.Name, GetPrice(item.CurrencyPrice, item.CurrencyName.Name == CurrencyInfo.Gems));
}

/// <summary>The shop's catalogue: categories, daily discounts, recommendations and the lock.</summary>
public interface IShopManager : IBean, IEventController<ShopLockEvent, ShopLockEventParameters>
{
    /// <summary>A new list of a category's visible items, in the order of the content.</summary>
    List<ShopItemInfo> GetCategoryItems(ShopCategory category);

    /// <summary>Sets the weapon in the hero's hand, whose ammunition is recommended.</summary>
    void SetCurrentWeaponName(string name);

    List<ShopItemInfo> GetRecommendedItems();

    /// <summary>Draws new discounts, until the next start.</summary>
    void ResetDiscount();

    /// <summary>The daily discounts as fractions of the price; empty while the date is unknown.</summary>
    /// <param name="canBuyMore">Leaves out what the player has already.</param>
    IReadOnlyDictionary<ShopItemInfo, float> GetDiscountItems(bool canBuyMore);

    /// <summary>The categories with discounts that he can use at his level.</summary>
    HashSet<ShopCategory> GetDiscountCategories();

    /// <summary>The number of these discounts.</summary>
    int GetDiscountItemsCount();

    /// <summary>The discount of an item; 0 if it has none or can't be bought again.</summary>
    float GetDiscount(ShopItemInfo info);

    /// <summary>Sets the items that the running quest needs; they come first among the recommendations.</summary>
    void SetQuestItemsSuggestion(IReadOnlyList<string> itemNames);

    void ResetQuestItems();

    bool IsQuestItem(string itemName);

    /// <summary>Opens the offer panel of the running mission.</summary>
    void SuggestOffer(OfferContainer offer);

    /// <summary>The event of an item outside its sale window, or null.</summary>
    EventItemContainer? GetEventItemContainer(string itemName);

    bool IsLocked();

    void SetLock(bool value);

    /// <summary>Shows or hides an item that is listed only on request.</summary>
    void DisplayItemRequiringRequest(string itemName, bool show);

    int GetDefaultWeaponRating();
}
