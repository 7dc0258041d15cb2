/*
 * Shows or hides the menus as a whole and opens the screen that is asked for. PostResolved opens
 * the main menu at the start; later OpenGlobalView and CloseGlobalView switch between menus and
 * play through CanvasComponent.IsEnabled, which PostResolved and OpenGlobalView also read to learn
 * whether the menus are shown. Both keep the toolbar and the advert banner in step with it.
 * CalculateSizeForBanner stands apart from this path and only shrinks the panels to make room for
 * the banner.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Interface.Canvases;

public sealed class GlobalCanvas : Component, IGlobalCanvas, IPostResolved
{
    /// <summary>Margin above and below the banner as a percentage of its height.</summary>
    private const float PercentageOfBannerSize = 20;

    [Inject] private IPanelManager panelManager = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IMapView mapView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IAchievementsView achievementsView = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;
    [Inject] private IDailyRewardView dailyRewardView = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IDisplayOfferManager displayOfferManager = null!;

    public static Vector2 BannerSize => new(720, 96);
    /// <summary>
    /// The percentage is added once to the height: 96 * (1 + 20 / 100) = 115.2.
    /// </summary>
    public static float BannerRoom => BannerSize.Y * (1 + PercentageOfBannerSize / 100);

    /// <summary>The area behind an advert banner.</summary>
    public required Rectangle BannerPanel { get; init; }

    /// <summary>Panels that fill the canvas, and are scaled down to stay clear of the banner.</summary>
    public required IReadOnlyList<Rectangle> PanelsForScale { get; init; }

    public required Canvas CanvasComponent { get; init; }
    public required SceneObject WaitingPanel { get; init; }

    public void PostResolved()
    {
        if (Object.Parent != null) throw new InvalidOperationException("Canvas should be root object");
        // The name is looked up when the function is called, not here.
        World.Report.Add("screen", () => CanvasComponent.IsEnabled ? panelManager.GetOpenedViewByImportance()?.GetViewObject()?.Name : "Play");
        // The program may begin right in a mission, which has closed the menu by now.
        if (!CanvasComponent.IsEnabled) return;
        menuToolbarView.Open();
        mainUIView.Open();
        adsManager.ToggleBanner(true);
    }

    public void OpenGlobalView(GlobalView type, object[]? parameters)
    {
        menuToolbarView.Open();
        // Has to come before the canvas is enabled, since a disabled canvas is the sign that the
        // player comes from play.
        if (!CanvasComponent.IsEnabled && type != GlobalView.Menu) menuToolbarView.ReturnToPlay();
        CanvasComponent.IsEnabled = true;
        // Parameters count only in the expected shape: at least one element, and for the exchange
        // an ExchangeConfig in front. Otherwise ScreenOf opens the same screen without them.
        if (type == GlobalView.Shop && parameters is [_, ..]) shopView.Open(parameters);
        else if (type == GlobalView.Exchange && parameters is [ExchangeConfig offer, ..]) exchangeView.Open(offer);
        else if (type == GlobalView.IAPCredits) OpenStore();
        else ScreenOf(type)?.Open();
        adsManager.ToggleBanner(type != GlobalView.Shop);
        displayOfferManager.ShowOffer(false);
    }

    public void CloseGlobalView()
    {
        CanvasComponent.IsEnabled = false;
        menuToolbarView.Close();
        panelManager.GetCurrentOpenedContentView()?.Close();
        adsManager.ToggleBanner(false);
    }

    public void CalculateSizeForBanner(bool showBanner)
    {
        BannerPanel.Object.IsActive = showBanner;
        float scale = showBanner ? 1 - BannerRoom / InterfaceSpace.ReferenceHeight : 1;
        // Scaling about the upper left corner frees a strip at the bottom but would also narrow
        // the panel. The right anchor therefore moves out to 1 / scale: at a scale of 0.9 it lies
        // at about 1.11, and 1.11 * 0.9 fills the width again.
        foreach (var panel in PanelsForScale)
        {
            (panel.Pivot, panel.AnchorMax) = (new(0, 1), new(1 / scale, 1));
            panel.Transform.LocalScale = new(scale, scale, 1);
        }
    }

    public void OpenWaitingPanel() => WaitingPanel.IsActive = true;

    /// <summary>Opens the store. It is a pop-up, so a screen has to lie behind it.</summary>
    private void OpenStore()
    {
        mainUIView.Open();
        iapView.Open(IAPViewTab.Gems);
    }

    /// <summary>
    /// Null for IAPCredits, which OpenGlobalView passes to OpenStore before it gets here.
    /// </summary>
    private IView? ScreenOf(GlobalView type) => type switch
    {
        GlobalView.Menu => mainUIView,
        GlobalView.Shop => shopView,
        GlobalView.Map => mapView,
        GlobalView.Achievements => achievementsView,
        GlobalView.DailyTasks => dailyTaskView,
        GlobalView.DailyRewards => dailyRewardView,
        GlobalView.Exchange => exchangeView,
        _ => null,
    };
}
