using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Shop;

public interface IShopManager : IBean, IEventController<ShopLockEvent, ShopLockEventParametrs>
{
    bool IsLocked();

    int GetDiscountItemsCount();
}
