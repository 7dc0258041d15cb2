using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Shop;

public interface IShopManager : IBean, IEventController<ShopLockEvent, ShopLockEventParametrs>
{
    bool IsLocked();

    int GetDiscountItemsCount();

    /// <summary>The weapon in the hero's hand, for which the shop opens.</summary>
    void SetCurrentWeaponName(string name);

    /// <summary>Draws other discounts than those of the day, until the next start.</summary>
    void ResetDiscount();
}
