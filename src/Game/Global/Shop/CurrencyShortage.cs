using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Shop;

/// <summary>Leads the player to where he can get the currency that a purchase lacks: the adverts, the exchange or the store.</summary>
internal sealed class CurrencyShortage : ISubBean
{
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private IExchangeUIController exchangeUIController = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IYesNoView yesNoView = null!;

    /// <param name="price">What he can't pay.</param>
    /// <param name="bought">Called when the store has sold him enough. The exchange completes the purchase by itself.</param>
    /// <param name="giveUp">Called with what is missing where neither has anything for him.</param>
    public void Cover(Price price, Action bought, Action<Price> giveUp)
    {
        if (price.Currency == CurrencyInfo.VideoCoins)
        {
            videoCoinsManager.OpenInfoPopUp();
            return;
        }
        bool isGems = price.Currency == CurrencyInfo.Gems;
        var missing = price with { Amount = price.Amount - storageManager.GetItemCount(price.Currency) };
        if (!isGems && exchangeUIController.EnoughGemToBuyItem(missing.Amount, out int gems)) exchangeView.Open(new ExchangeConfig(gems, BuyAfterExchange: true));
        else if (!iapView.HasProducts) giveUp(missing);
        else
            yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("GET", OpenStore, true, price.Icon, "NO", null, false, null, missing.ShortageKey, "warning")
                with { Values = [missing.Text] });

        void OpenStore() => iapView.Open(isGems ? IAPViewTab.Gems : IAPViewTab.Credits, bought, needCloseAfterBuying: true);
    }
}
