/*
 * Promotes the game's other apps: it picks a random one from the content database and hands it to
 * the banner or the full-screen view, whose Download buttons come back here through GoToStore. If
 * no app is picked, no interstitial opens and the banner is closed.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts.InHouse;

public sealed class VelmorAdsManager : Component, IVelmorAdsManager
{
    private const string OwnPackage = "com.velmor.halyard";

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private AdsFullScreenView fullScreenView = null!;
    [Inject] private AdsBannerView bannerView = null!;

    public required string StoreHost { get; init; }

    public void GoToStore(string packageName)
        => World.Companion<LocalServices>().OpenLink($"{StoreHost}/store/apps/details?id={Uri.EscapeDataString(packageName)}");

    public void ToggleBanner(bool show)
    {
        // PickApp runs only if show is true, so hiding draws no random number and logs no warning.
        // Showing an open banner again picks afresh and may change its app.
        if (show && PickApp() is { } app) bannerView.Open(app);
        else bannerView.Close();
    }

    public void ShowInterstitial()
    {
        if (PickApp() is { } app) fullScreenView.Open(app);
    }

    private AppInfo? PickApp()
    {
        AppInfo[] others = [.. databaseManager.GetAllInfoByType<AppInfo>().Where(app => app.PackageName != OwnPackage)];
        if (others.Length == 0) World.Log.Warn("Nothing to show. Add more apps to VelmorApps!");
        return others.Random(World.RandomFor("Adverts"));
    }
}
