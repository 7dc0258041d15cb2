/*
 * Puts an app's poster and a store button into a banner that VelmorAdsManager opens and closes.
 * AddTo attaches the view to the poster's object, Open sets the app that poster and button stand
 * for, and Close merely deactivates the object, so the same view can be opened again.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Adverts.InHouse;

/// <summary>The in-house banner. It lies beside the menus and handles neither focus nor the back key.</summary>
public sealed class AdsBannerView : Component, IBean
{
    [Inject] private IVelmorAdsManager velmorAdsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private AppInfo app = null!;

    public required PosterVisual Poster { get; init; }

    public static void AddTo(PosterVisual poster)
    {
        var view = poster.Object.Add(new AdsBannerView { Poster = poster });
        // The lambda reads app at the click and not when the button is made, so one button serves
        // whichever app was opened last. Before the first Open there is no app to read.
        var button = poster.Object.AddButton("Download", "Get it", () => view.velmorAdsManager.GoToStore(view.app.PackageName));
        Sewing.AreaOf(button).Place(Spot.Right, -264, 0, 240, Metrics.ButtonHeight);
    }

    public void Open(AppInfo shown)
    {
        (app, Object.IsActive) = (shown, true);
        Poster.Show(databaseManager.GetInfo(shown.Poster), localizationManager);
    }

    public void Close() => Object.IsActive = false;
}
