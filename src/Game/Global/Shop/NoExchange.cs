/*
 * Takes the exchange's place where there is none: its refusal sends CurrencyShortage on to the
 * store.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Shop;

public sealed class NoExchange : AbsentView, IExchangeView, IExchangeUIController
{
    public void Open(ExchangeConfig config) { }

    public bool EnoughGemToBuyItem(float shortfall, out int gems)
    {
        gems = 0;
        return false;
    }
}
