using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Shop;

public interface IShopView : IView
{
    /// <summary>Opens the shop at an item or pack.</summary>
    void Open(string itemName);

    /// <summary>Opens the shop at the category or item that the parameters describe.</summary>
    void Open(object[] parameters);
}
