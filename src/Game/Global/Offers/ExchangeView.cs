/*
 * Lets the player choose how many gems to exchange and shows both balances before and after.
 * Slider and buttons change nothing themselves: they call the controller, which limits the amount
 * and answers through UpdateView. The config given to Open lasts until Close and says whether a
 * purchase follows and whether play goes on. Balances paints the two lines from the numbers that
 * UpdateView hands it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.PopUp;

namespace Halyard.Game.Global.Offers;

public sealed class ExchangeView : BannerView, IExchangeView
{
    [Inject] private IExchangeUIController controller = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private Slider exchangeSlider = null!;
    private PushButton plusButton = null!, minusButton = null!, leaveButton = null!, exchangeButton = null!;
    private Label exchangeValueText = null!;
    private Balances balances = null!;
    private ExchangeConfig config = new(0);

    /// <summary>
    /// Build follows at once, because Open and UpdateView use the widgets it creates.
    /// </summary>
    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("Exchange", 860);
        cover.Add(new ExchangeUIController());
        cover.Add(new ExchangeView()).Build(cover, banner);
    }

    public override IUIController GetCurrentController() => controller;

    /// <summary>
    /// Opened without a config, it has nothing selected, and neither a purchase nor a return to
    /// play follows.
    /// </summary>
    public override void Open() => Open(new ExchangeConfig(0));

    public void Open(ExchangeConfig config)
    {
        this.config = config;
        // The controller answers with UpdateView, so the widgets have their numbers before the
        // base class opens the view.
        controller.UpdateGemOutValue(config.GemOutValue);
        // Whoever has pressed once too often while he bought something spends nothing here.
        Object.Get<FocusScope>().Last = config.GemOutValue > 0 ? leaveButton : exchangeSlider;
        base.Open();
    }

    /// <summary>
    /// The flag is read in the same assignment that resets the config, so it is still the old one.
    /// Leaving and exchanging both pass through here, and either leads back to play if the config
    /// asked for it.
    /// </summary>
    public override void Close()
    {
        (bool goesToScene, config) = (config.GoToSceneAfterExchange, new(0));
        base.Close();
        if (goesToScene) canvasManager.OpenSceneView();
    }

    public void UpdateView(int gemOutValue, int exchangeValue, int currentGemValue, int currentMoneyValue)
    {
        (exchangeSlider.Max, exchangeSlider.Value, exchangeSlider.IsInteractable) = (currentGemValue, gemOutValue, currentGemValue > 0);
        // At zero there is nothing to take away or exchange; with all gems chosen there is nothing
        // to add.
        exchangeButton.IsInteractable = minusButton.IsInteractable = gemOutValue > 0;
        plusButton.IsInteractable = gemOutValue < currentGemValue;
        exchangeValueText.Text = localizationManager.Translate(new("Exchange/Rate"), [exchangeValue]);
        // Changes are signed: 30 of 80 gems chosen, with 500 money, gives (80, -30) and (500,
        // 3000).
        balances.Show((currentGemValue, -gemOutValue), (currentMoneyValue, gemOutValue * exchangeValue));
    }

    private void Build(SceneObject cover, SceneObject banner)
    {
        banner.AddLabel("Title", "EXCHANGE", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        exchangeValueText = banner.AddLabel("Rate", "", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        balances = banner.AddGap(168).Object.Add(new Balances());
        var line = banner.AddLine("Amount", spacing: 12);
        line.Size = new(0, 72);
        minusButton = line.Object.AddButton("Less", "", () => controller.Decrease(), icon: "minus", isOnCloth: true);
        // The slider moves by single gems, while the buttons beside it use the controller's step
        // of 10.
        exchangeSlider = line.Object.AddRow("Gems", "", new Slider { Step = 1 }, slider => $"{slider.Value:0}", 72);
        exchangeSlider.Area.Grow = 1;
        exchangeSlider.Changed += value => controller.UpdateGemOutValue((int)value);
        plusButton = line.Object.AddButton("More", "", () => controller.Increase(), icon: "plus", isOnCloth: true);
        minusButton.Area.Size = plusButton.Area.Size = new(100, 72);
        var answers = banner.AddAnswers();
        leaveButton = answers.AddButton("Leave", "Back", Close, isOnCloth: true);
        // The config is read at the press, not when the button is built, so the one from the
        // latest Open counts.
        exchangeButton = answers.AddButton("Confirm", "EXCHANGE", () => controller.Exchange(config.BuyAfterExchange), Weight.Main, isOnCloth: true);
        cover.Add(new FocusScope());
    }

    /// <summary>Shows the player's balance before and after the exchange.</summary>
    private sealed class Balances : Visual
    {
        /// <summary>
        /// Balance before the exchange, and the signed amount it adds.
        /// </summary>
        private (int Now, int Change) gems, money;

        public void Show((int, int) gems, (int, int) money)
        {
            Set(ref this.gems, gems);
            Set(ref this.money, money);
        }

        /// <summary>
        /// Each line takes half the height less 4, which leaves a gap of 8. At a height of 168 the
        /// plates are 80 high and start at 0 and 88.
        /// </summary>
        public override void Paint(IPaper paper, Vector2 size)
        {
            PaintLine(0, "gem", gems, Palette.RedDeep);
            PaintLine(size.Y / 2 + 4, "money", money, Palette.TealDeep);

            void PaintLine(float top, string icon, (int Now, int Change) balance, Colour ofChange)
            {
                float height = size.Y / 2 - 4, y = top + height / 2;
                paper.Plate(new(0, top), new(size.X, height), Palette.ClothFolded);
                paper.Prize(icon, new(48, y), 48, hem: Metrics.Hem);
                paper.Text(VelmorUtils.FormatNumber(balance.Now), Letters.Label, new(96, y), Palette.ClothQuiet);
                // The sign is written separately and the number formatted without it; a change of
                // zero draws neither.
                string sign = balance.Change < 0 ? "-" : "+";
                if (balance.Change != 0) paper.Text(sign + VelmorUtils.FormatNumber(Math.Abs(balance.Change)), Letters.Label, new(size.X * 0.58f, y),
                    ofChange, TextAlign.End);
                paper.Icon("next", new(size.X * 0.67f, y), 26, Palette.ClothQuiet);
                // The balance afterwards, 50 for (80, -30). The controller's limit keeps the sum
                // for money within an int.
                paper.Text(VelmorUtils.FormatNumber(balance.Now + balance.Change), Letters.Figure, new(size.X - 28, y), Palette.Ink, TextAlign.End);
            }
        }
    }
}
