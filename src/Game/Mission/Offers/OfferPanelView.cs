/*
 * Sells one shop item at an offer's price in a pop-up that pauses the mission. AddTo builds the
 * widgets once, and each Open(offer) fills them again, pauses time and starts the deaf time. While
 * the panel is up, every frame compares the price with the purse. Buying and refusing end in
 * Close, which resumes time; too small a purse leads to the exchange, the store or a notice
 * instead, without closing the panel.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Quest.Dialogs;

namespace Halyard.Game.Mission.Offers;

public sealed class OfferPanelView : BannerView, IOfferPanelView, ITimeScaleChanger
{
    private const string KeyStringAttentionMessage = "WeaponTestOfferPanel/Warning";

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IExchangeUIController exchangeUiController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>It comes by itself, and a press that was meant for play must neither buy nor lose the offer.</summary>
    private readonly DeafTime deafTime = new();

    private IconVisual iapImage = null!;
    private Label title = null!, discountText = null!, oldPriceText = null!;
    private PushButton buyButton = null!, addCurrencyButton = null!;
    private ShopItemInfo offeredItem = null!;
    private Price price;

    /// <summary>
    /// What the purse lacks for the offer: a price of 500 with 350 in the purse gives 150, with 600
    /// it gives -100. Zero or less means affordable. It is read anew at each use, so currency
    /// gained while the panel is up counts at once.
    /// </summary>
    private int Shortfall => price.Amount - storageManager.GetItemCount(price.Currency);

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("WeaponOffer", 820);
        var view = cover.Add(new OfferPanelView());
        view.discountText = banner.AddLabel("Discount", "", Letters.Heading, Palette.RedDeep, wraps: true, align: TextAlign.Centre);
        view.iapImage = banner.AddIcon("Picture", "", Palette.Ink, 240);
        view.title = banner.AddLabel("Title", "", Letters.Figure, Palette.Ink, wraps: true, align: TextAlign.Centre);
        view.oldPriceText = banner.AddLabel("OldPrice", "", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        view.buyButton = answers.AddButton("Buy", "BUY", view.BuyButtonClick, Weight.Main, isOnCloth: true);
        view.buyButton.Area.Size = new(360, Metrics.ButtonHeight);
        view.addCurrencyButton = answers.AddButton("AddCurrency", "", view.OpenStore, icon: "plus", isOnCloth: true);
        view.addCurrencyButton.Area.Size = new(Metrics.ButtonHeight);
        var leaveButton = answers.AddButton("Leave", "NO", view.Refuse, isOnCloth: true);
        leaveButton.Area.Size = new(180, Metrics.ButtonHeight);
        // Open fetches this scope from the view's own object, so it has to sit on the cover beside
        // the view. NO is its first button, not BUY.
        cover.Add(new FocusScope { First = leaveButton });
    }

    public override void Open() => throw new NotSupportedException("Use method with WeaponOfferContainer parameter.");

    public void Open(OfferContainer offer)
    {
        // Leaves before anything is changed or paused, so an item already owned shows no panel and
        // needs no Close.
        if (storageManager.IsItemBought(offer.ItemName)) return;
        offeredItem = databaseManager.GetInfo<ShopItemInfo>(offer.ItemName);
        // Kept for the whole time the panel is up: this offer price is what gets charged, while
        // the item's own CurrencyPrice is only shown as the old one.
        price = offer.PriceOf(offeredItem);
        (iapImage.Icon, title.Text) = (offeredItem.Icon, localizationManager.Translate(offeredItem.TitleKey));
        discountText.Text = $"{offer.DiscountText}\n{localizationManager.Translate("OfferDiscount")}";
        oldPriceText.Text = localizationManager.Translate(new("Shop/Was"), [VelmorUtils.FormatNumber(offeredItem.CurrencyPrice)]);
        var look = buyButton.Object.Get<ButtonLook>();
        (look.Price, look.PriceIcon) = (price.Text, price.Icon);
        // The panel is reused for each offer, so what the scope kept from an earlier opening is
        // dropped.
        Object.Get<FocusScope>().Last = null;
        base.Open();
        // The pause is filed under this view, and Close must resume with the same key, or the
        // mission would stay paused.
        timeScaleManager.Pause(this);
        deafTime.Begin(World);
    }

    public override void Close()
    {
        base.Close();
        timeScaleManager.Resume(this);
    }

    public override void BackButtonClicked(bool isSceneContext) => ExitButtonClick();

    /// <summary>Updates the prices in each frame: the purse changes in the menus, of which a mission's pop-up hears nothing.</summary>
    protected override void OnFrame()
    {
        // The plus button shows only when something is lacking and the store has products to sell.
        addCurrencyButton.Object.IsActive = Shortfall > 0 && iapView.HasProducts;
        buyButton.Object.Get<ButtonLook>().IsTooDear = Shortfall > 0;
    }

    /// <summary>
    /// Also runs as the BUY answer of the question that ExitButtonClick asks. With too little, it
    /// tries in order: the exchange, if the price is in Money and gems can cover the gap; the
    /// store, if it has products; else a notice naming the missing amount. None of these closes the
    /// panel, so the hero can press again with a fuller purse.
    /// </summary>
    private void BuyButtonClick()
    {
        if (!deafTime.Hears(World)) return;
        if (Shortfall <= 0)
        {
            // A negative change takes the price out. Exactly enough will do: 500 of 500 leaves 0.
            storageManager.ChangeItemCount(price.Currency, -price.Amount, false);
            storageManager.GiveReward(new(new(offeredItem.GetName()), 1));
            Close();
        }
        else if (price.Currency == CurrencyInfo.Money && exchangeUiController.EnoughGemToBuyItem(Shortfall, out int gems))
            canvasManager.OpenGlobalView(GlobalView.Exchange, [new ExchangeConfig(gems, GoToSceneAfterExchange: true)]);
        else if (iapView.HasProducts) OpenStore();
        else yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("OK", null, true, price.ShortageKey, [(price with { Amount = Shortfall }).Text]));
    }

    private void Refuse()
    {
        if (deafTime.Hears(World)) Close();
    }

    /// <summary>Asks whoever leaves without an answer for one, unless he has too little money for it.</summary>
    private void ExitButtonClick()
    {
        // BUY could not be honoured with too small a purse, so no question is asked. Otherwise its
        // BUY goes through BuyButtonClick, which checks the purse again, and its NO goes straight
        // to Close.
        if (Shortfall > 0) Refuse();
        else if (deafTime.Hears(World))
            yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("BUY", BuyButtonClick, false, "NO", Close, true, KeyStringAttentionMessage));
    }

    private void OpenStore()
    {
        // The view is opened before its tab is chosen. Gems lead to the Gems tab, any other
        // currency to Credits; OpenSceneView is handed over as a callback.
        canvasManager.OpenGlobalView(GlobalView.IAPCredits);
        iapView.Open(price.Currency == CurrencyInfo.Gems ? IAPViewTab.Gems : IAPViewTab.Credits, canvasManager.OpenSceneView);
    }
}
