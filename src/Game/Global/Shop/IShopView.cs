using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Shop;

public interface IShopView : IView
{
    /// <summary>Opens the shop at an item or pack.</summary>
    void Open(string itemName);

    /// <summary>
    /// Opens the shop at a category or an item's record. With several categories only those are shown; a text in second place names the item.
    /// <see cref="ShopCategory.QuestPrepare"/> among them adds the buttons that start or cancel the prepared quest.
    /// </summary>
    void Open(object[] parameters);

    void UpdateCategoryButtons(ShopCategory category);

    /// <summary>Shows the tabs of categories with items, and marks the discounted ones.</summary>
    void UpdateCategories(IReadOnlySet<ShopCategory> listed, IReadOnlySet<ShopCategory> discounted);

    /// <param name="scrollAndRefreshSelected">Goes back to the top of the list.</param>
    void UpdateItemList(IReadOnlyList<ShopItemInfoView> cards, bool scrollAndRefreshSelected);

    /// <param name="card">None hides the panel.</param>
    /// <param name="previewModel">False leaves the preview as it is.</param>
    void UpdateItem(ShopItemInfoView? card, bool previewModel);
}
