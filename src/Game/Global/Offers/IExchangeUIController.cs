using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop.Cards;

namespace Halyard.Game.Global.Offers;

/// <summary>Exchanges gems for money at a fixed rate.</summary>
public interface IExchangeUIController : IUIController
{
    /// <summary>Exchanges the selected number of gems.</summary>
    /// <param name="buyAfterExchange">The shop then makes the purchase that lacked the money.</param>
    void Exchange(bool buyAfterExchange);

    void UpdateGemOutValue(int value);

    void Increase();

    void Decrease();

    /// <summary>Money for one gem.</summary>
    int GetExchangeValue();

    /// <summary>Whether the player has enough gems to make up for missing money, and their number.</summary>
    bool EnoughGemToBuyItem(float shortfall, out int gems);

    /// <summary>Whether the player can pay a price. Gems that can be exchanged count as money.</summary>
    bool CanPay(Price price);
}
