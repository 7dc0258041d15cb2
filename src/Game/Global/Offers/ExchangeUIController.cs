/*
 * Exchanges gems for money at 100 for one. It holds the chosen number of gems, limits it to what
 * both balances allow, and sends each change to the view, whose slider and buttons call back here.
 * The same rate decides whether gems can cover a missing sum.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Offers;

public sealed class ExchangeUIController : BaseUIController, IExchangeUIController
{
    private const int ExchangeValue = 100, StepValue = 10;

    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopUIController shopUiController = null!;

    private int gemOutValue;

    /// <summary>The largest exchangeable number of gems: no more than he has, nor than would overflow his money.</summary>
    private int MostGems => Math.Min(storageManager.Gems, (int.MaxValue - storageManager.Money) / ExchangeValue);

    public void Exchange(bool buyAfterExchange)
    {
        // Limited again, since the balances may have changed after the choice was made.
        int gems = Math.Min(gemOutValue, MostGems);
        storageManager.ChangeItemCount(CurrencyInfo.Gems, -gems, false);
        storageManager.ChangeItemCount(CurrencyInfo.Money, gems * ExchangeValue, true);
        exchangeView.Close();
        if (buyAfterExchange) shopUiController.BuyItemAfterExchange(true);
    }

    public void UpdateGemOutValue(int value)
    {
        gemOutValue = Math.Clamp(value, 0, MostGems);
        exchangeView.UpdateView(gemOutValue, ExchangeValue, storageManager.Gems, storageManager.Money);
    }

    /// <summary>
    /// Steps may overshoot, as the limits are applied afterwards: with 45 gems, 40 goes to 45.
    /// </summary>
    public void Increase() => UpdateGemOutValue(gemOutValue + StepValue);

    public void Decrease() => UpdateGemOutValue(gemOutValue - StepValue);

    public int GetExchangeValue() => ExchangeValue;

    public bool EnoughGemToBuyItem(float shortfall, out int gems)
    {
        // Rounded up, so that 250 missing takes 3 gems. A shortfall of zero or less gives no gem
        // and thus false, which is why CanPay tests for that first.
        gems = (int)Math.Ceiling((double)shortfall / ExchangeValue);
        return gems >= 1 && storageManager.Gems >= gems;
    }

    public bool CanPay(Price price)
    {
        int shortfall = price.Amount - storageManager.GetItemCount(price.Currency);
        return shortfall <= 0 || (price.Currency == CurrencyInfo.Money && EnoughGemToBuyItem(shortfall, out _));
    }
}
