using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Offers;

public interface IExchangeView : IView
{
    /// <summary>Opens the screen with an amount preselected.</summary>
    void Open(ExchangeConfig config);

    /// <param name="gemOutValue">Gems chosen to give.</param>
    /// <param name="exchangeValue">Money for one gem.</param>
    void UpdateView(int gemOutValue, int exchangeValue, int currentGemValue, int currentMoneyValue);
}

/// <summary>Settings for opening the exchange.</summary>
/// <param name="GemOutValue">Gems to give.</param>
/// <param name="BuyAfterExchange">The purchase that lacked the money follows at once.</param>
/// <param name="GoToSceneAfterExchange">Play goes on afterwards.</param>
public sealed record ExchangeConfig(int GemOutValue, bool BuyAfterExchange = false, bool GoToSceneAfterExchange = false);
