using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Shop;

public sealed class NoExchange : AbsentView, IExchangeView
{
    public void Open(ExchangeConfig config) { }
}
