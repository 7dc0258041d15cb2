/*
 * Wires adverts into the game and into the tour of its screens. The first AddTo registers the
 * cheat and the reports, then adds either DisabledAdsManager alone or the views and services that
 * AdsManager works with. The second AddTo lists the posters and the in-house advert as stops of
 * the tour, and relies on the views that the first one added.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts.InHouse;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts;

/// <summary>Rewarded adverts, banners and interstitials.</summary>
internal sealed class AdvertsSubject : Subject
{
    /// <summary>Sorting order of adverts, above menus and loading screen.</summary>
    private const int Order = 300;

    /// <summary>Left margin of a banner as a fraction of the screen's width.</summary>
    private const float BannerShiftPercentage = 0.05f;

    public override void AddTo(GameSetup game)
    {
        game.Cheats.Add(new AdsCheat());
        // The reports allow for a missing manager or screen: the first two then give null, the
        // third false.
        game.Report<IAdsManager>("adverts.rewardReady", ads => ads?.IsRewardReady());
        game.Report<IAdsManager>("adverts.interstitial", ads => ads?.GetInterstitialState().ToString());
        game.Report<PosterScreen>("adverts.showing", screen => screen?.IsActive() == true);
        if (!game.World.Companion<LocalServices>().OffersAdverts)
        {
            // Takes the place of AdsManager as the IAdsManager, so that users of the interface
            // still find one. No views or other advert services are added in this case.
            game.Services.Add(new DisabledAdsManager());
            return;
        }
        var canvas = game.AddCanvas("AdvertCanvas", Order);
        AdsResetter.AddTo(canvas);
        PosterScreen.AddTo(canvas);
        AdsFullScreenView.AddTo(canvas);
        // Both banners get the same place on the game's own canvas, not on the advert canvas.
        // AdsManager.UpdateBanner sees to it that only one source is switched on.
        AdsBannerView.AddTo(AddBanner(game.Canvas, "InHouseBanner"));
        game.Services.Add(new LocalAdService { Banner = AddBanner(game.Canvas, "NetworkBanner") });
        game.Services.Add(new VelmorAdsManager { StoreHost = "store.invalid" });
        game.Services.Add(new AdsManager { UnitIds = new("local/banner0001", "local/interstitial0002", "local/rewarded0003") });
    }

    public override void AddTo(ScreenTour tour)
    {
        // Has to come before the lookups, because the views exist only where adverts are offered.
        if (!tour.Services.OffersAdverts) return;
        var (content, screen, inHouse) = (tour.Get<IDatabaseManager>(), tour.Get<PosterScreen>(), tour.Get<AdsFullScreenView>());
        tour.Clear = screen.Skip;
        foreach (var poster in content.GetAllInfoByType<PosterInfo>())
            tour.Add("advert-" + Path.GetFileName(poster.Emblem), () => screen.Show(poster, isRewarded: true, _ => { }), close: screen.Hide, seconds: 3);
        // Takes the first AppInfo, so the content must hold at least one.
        tour.Add("advert-in-house", () => inHouse.Open(content.GetAllInfoByType<AppInfo>()[0]), close: inHouse.Close, seconds: 6);
    }

    private static PosterVisual AddBanner(SceneObject canvas, string name)
    {
        var size = GlobalCanvas.BannerSize;
        // Half of the spare height goes below the banner: with room for 100 and a height of 80, it
        // sits 10 above the edge.
        var area = canvas.AddArea(name).Place(Spot.LowerLeft, 0, (GlobalCanvas.BannerRoom - size.Y) / 2, size.X, size.Y);
        // Equal anchors keep the banner's size fixed while its margin follows the screen: 5% of a
        // width of 1920 is 96.
        area.AnchorMin = area.AnchorMax = new(BannerShiftPercentage, 0);
        area.Object.IsActive = false;
        return area.Object.Add(new PosterVisual());
    }
}
