using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Offers;

/// <summary>Turns gems into money at a fixed rate.</summary>
public interface IExchangeUIController : IUIController
{
    /// <summary>Gives the chosen gems.</summary>
    /// <param name="buyAfterExchange">The shop then makes the purchase that lacked the money.</param>
    void Exchange(bool buyAfterExchange);

    void UpdateGemOutValue(int value);

    void Increase();

    void Decrease();

    /// <summary>Money for one gem.</summary>
    int GetExchangeValue();

    /// <summary>Whether the player has the gems that make up for missing money, and how many that takes.</summary>
    bool EnoughGemToBuyItem(float shortfall, out int gems);
}
