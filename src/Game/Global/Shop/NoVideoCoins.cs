/*
 * Accepts the report of a watched advert but pays nothing for it.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

public sealed class NoVideoCoins : Component, IStandIn, IVideoCoinsManager
{
    public void CompleteAdsViewing() { }
}
