/*
 * Shows the player's money beside the menu screens, with buttons to get more, and leads back to
 * the menu or into play. Screens steer it from outside: they open it with a type, show or hide the
 * purse and mark the "+" buttons. The ways back depend on three pieces of state: the type, whether
 * the main menu is open, and whether the back key should lead straight to the mission. ShowWaysOut
 * must run whenever one of the first two changes, because it alone sets the two buttons.
 * BackButtonClicked checks the same two, so the key and the buttons agree.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>The toolbar beside every menu screen: the player's money with buttons to get more, and the way back.</summary>
public sealed class MenuToolbarView : BaseView, IMenuToolbarView
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMainUIView menuUIView = null!;
    [Inject] private IDisplayOfferManager displayOfferManager = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    private Rectangle purse = null!;
    private SceneObject videoCoinsPanel = null!;
    private PushButton continueButton = null!, goToMenuButton = null!;
    private IconButtonLook moneyIAPLook = null!, gemsIAPLook = null!;
    private ToolbarType currentType;
    /// <summary>
    /// The first is false while the main menu is open. The second concerns the back key alone; the
    /// button for the menu still leads to the menu.
    /// </summary>
    private bool canGoToMenu = true, returnsToPlay;

    public static MenuToolbarView AddTo(SceneObject canvas)
    {
        var toolbar = canvas.AddArea("Toolbar").Fill();
        // Stays inactive until the first Open, so that no toolbar lies over the game.
        toolbar.Object.IsActive = false;
        toolbar.Object.Add(new SafeAreaPanel());
        var view = toolbar.Object.Add(new MenuToolbarView());
        view.Build(toolbar.Object);
        return view;
    }

    public override ViewType GetViewType() => ViewType.Toolbar;

    /// <summary>
    /// Always returns to the default type, so a quest preparation that came before leaves nothing
    /// behind.
    /// </summary>
    public override void Open() => Open(ToolbarType.Default);

    public void Open(ToolbarType type)
    {
        // An open toolbar may be opened again just to change its type; the base method is then
        // left out and only the buttons are set anew.
        if (!IsOpened) base.Open();
        currentType = type;
        ShowWaysOut();
    }

    public override void Close()
    {
        base.Close();
        // The direct way back holds for one opening only. ReturnToPlay has to be called again for
        // the next.
        returnsToPlay = false;
    }

    /// <summary>Leaves the focus to the screen beside it.</summary>
    public override void OnFocus()
    {
        // Noted first, because the base method may take the focus away. It is given back only if
        // nobody holds it afterwards, so a new holder isn't disturbed.
        var held = World.Interface.Focus.Current;
        base.OnFocus();
        if (World.Interface.Focus.Current == null) held?.TakeFocus();
    }

    public void SetGoToMenuButtonStatus(bool isOpen)
    {
        canGoToMenu = isOpen;
        // Whoever has been to the menu comes back to it.
        if (!isOpen) returnsToPlay = false;
        ShowWaysOut();
    }

    public void ReturnToPlay() => returnsToPlay = true;

    public void ShowPurse(bool isShown, float inset = 0)
    {
        purse.Object.IsActive = isShown;
        // The purse hangs in the upper right corner, so an inset of 20 shifts it by -20, to the
        // left. The default of 0 puts it back.
        purse.Shift = new(-inset, 0);
    }

    public void ViewVideoCoinsSubPanel(bool isShown) => videoCoinsPanel.IsActive = isShown;

    public void ChangeOpenMoneyIAPButton(bool isOpened) => moneyIAPLook.IsOpen = isOpened;

    public void ChangeOpenGemsIAPButton(bool isOpened) => gemsIAPLook.IsOpen = isOpened;

    public void PlayButtonClick() => canvasManager.OpenSceneView();

    public void GoToMenuButtonClick()
    {
        menuUIView.Open();
        displayOfferManager.ShowOffer(false);
    }

    /// <summary>
    /// Does nothing on the main menu, which handles the key itself, or during quest preparation,
    /// where the player mustn't wander off.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        if (!canGoToMenu || currentType == ToolbarType.QuestPreparation) return;
        if (returnsToPlay) PlayButtonClick();
        else GoToMenuButtonClick();
    }

    /// <summary>Opens the store, or without one the exchange for gems.</summary>
    private void AddMoneyButtonClick()
    {
        if (iapView.HasProducts) iapView.Open(IAPViewTab.Credits);
        else exchangeView.Open();
    }

    /// <summary>Opens the store, or without one offers gems for adverts.</summary>
    private void AddGemsButtonClick()
    {
        if (iapView.HasProducts) iapView.Open(IAPViewTab.Gems);
        else videoCoinsManager.OpenGemsPopUp();
    }

    /// <summary>Shows the buttons that lead back, but not on the main menu, which has its own.</summary>
    private void ShowWaysOut()
        => continueButton.Object.IsActive = goToMenuButton.Object.IsActive = canGoToMenu && currentType != ToolbarType.QuestPreparation;

    private void Build(SceneObject toolbar)
    {
        const float size = 48;
        var scope = toolbar.Add(new FocusScope { TakesAny = false });
        purse = toolbar.AddLine("Purse", spacing: 14).Place(Spot.UpperRight, Metrics.Margin, 60, 0, size).Fit(height: false);
        var caption = purse.Object.AddLabel("Caption", "", Letters.Note, Palette.Cloth, align: TextAlign.End);
        caption.Hem = Metrics.Hem;
        // Lies above the row and is left out of its layout, so that a long caption doesn't push
        // the amounts aside.
        Sewing.AreaOf(caption).Place(Spot.UpperRight, 0, -40, 400, 32).IsLeftOut = true;
        moneyIAPLook = AddPurse(purse.Object, CurrencyInfo.Money, "money", Palette.Amber, "AddMoney", AddMoneyButtonClick);
        gemsIAPLook = AddPurse(purse.Object, CurrencyInfo.Gems, "gem", Palette.Teal, "AddGems", AddGemsButtonClick);
        // Switches off only the "+"; the amount of gems has its own area beside it and remains.
        gemsIAPLook.Object.IsActive = World.Companion<LocalServices>().OffersAdverts;
        goToMenuButton = AddButton(purse.Object, "GoToMenu", "Back", "list", GoToMenuButtonClick);
        continueButton = AddButton(purse.Object, "Play", "Continue", "play", PlayButtonClick);

        // The second row starts 48 + 16 = 64 below the top of the first, which leaves a gap of 16.
        // As a child of the purse it disappears with it, even if it is switched on itself.
        var coins = purse.Object.AddLine("Coins", spacing: 14).Place(Spot.UpperRight, 0, size + 16, 0, size).Fit(height: false);
        (coins.IsLeftOut, videoCoinsPanel) = (true, coins.Object);
        AddPurse(videoCoinsPanel, CurrencyInfo.VideoCoins, "ticket", Palette.Cloth, "AddVideoCoins", () => videoCoinsManager.OpenInfoPopUp());
        videoCoinsPanel.IsActive = purse.Object.IsActive = false;

        // Adds an amount with its icon and a "+" behind it. The look of the "+" is returned so
        // that the store can have it marked as open.
        IconButtonLook AddPurse(SceneObject line, string type, string icon, Colour colour, string buttonName, Action add)
        {
            var amount = line.AddArea(type).Fit().Object;
            amount.Add(new Purse { Icon = icon, Colour = colour });
            amount.Add(new AmountDisplay { Type = type, IsGlobalContext = true });
            return AddButton(line, buttonName, "", "plus", add).Object.Get<IconButtonLook>();
        }

        PushButton AddButton(SceneObject line, string name, string key, string icon, Action click)
        {
            var button = line.AddIconButton(name, key, icon, click);
            button.Area.Size = new(size);

            // Remembered, it would take the focus from the screen after every dialog.
            button.FocusChanged += control =>
            {
                scope.Last = null;
                caption.Text = control.IsFocused ? control.Caption : "";
            };
            return button;
        }
    }
}
