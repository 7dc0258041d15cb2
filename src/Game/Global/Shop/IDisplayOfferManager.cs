/*
 * Shows offers on request; a caller can't count on one appearing, since NoShop ignores the call.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

public interface IDisplayOfferManager : IBean
{
    void ShowOffer(bool isForced);
}
