/*
 * Gives the exchange screen its own injectable type, which CurrencyShortage opens with an
 * ExchangeConfig.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Shop;

public interface IExchangeView : IView;
