/*
 * Covers the canvas with a promoted app's poster, stars and review count, and withholds the close
 * button for the first five seconds. AddTo creates the cover and Build lays out the widgets, which
 * Open then fills for the app it is given. ShowCountdown, run by Open and again on each frame,
 * works from SecondsShown, so the view keeps no timer of its own.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts.Posters;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts.InHouse;

/// <summary>The in-house interstitial: an app with its rating, which can be closed after a countdown.</summary>
public sealed class AdsFullScreenView : ModalScreen
{
    private const int Countdown = 5;

    [Inject] private IVelmorAdsManager velmorAdsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private PosterVisual poster = null!;
    private StarRow stars = null!;
    private Label feedback = null!, count = null!;
    private PushButton close = null!;
    private AppInfo app = null!;

    public static void AddTo(SceneObject canvas)
    {
        var cover = AddCover(canvas, "InHouseAdvert");
        cover.Add(new AdsFullScreenView()).Build(cover);
    }

    public void Open(AppInfo shown)
    {
        app = shown;
        SetShown(true);
        poster.Show(databaseManager.GetInfo(shown.Poster), localizationManager);
        stars.Rate = shown.Rate;
        feedback.Text = shown.FeedbackCount.ToString(CultureInfo.InvariantCulture);
        // Without this call, the number and button left by the previous showing would stay until
        // the next OnFrame.
        ShowCountdown();
    }

    public void Close() => SetShown(false);

    protected override void OnFrame() => ShowCountdown();

    private void ShowCountdown()
    {
        // The cast drops the fraction: after 0.4 seconds 5 is shown, after 4.9 still 1, and at 5.0
        // left is 0 and the button replaces the number.
        int left = Countdown - (int)SecondsShown;
        if (left > 0) count.Text = left.ToString(CultureInfo.InvariantCulture);
        // The old state is read before the swap, so that the button takes focus just in the frame
        // in which the count ends. Taking it on later frames too would pull focus back whenever
        // the player moved to Download.
        bool wasCounting = count.Object.IsActive;
        (count.Object.IsActive, close.Object.IsActive) = (left > 0, left <= 0);
        if (wasCounting && left <= 0) close.TakeFocus();
    }

    private void Download()
    {
        Close();
        velmorAdsManager.GoToStore(app.PackageName);
    }

    private void Build(SceneObject cover)
    {
        poster = cover.AddArea("Poster").Place(Spot.Middle, 0, -60, 1440, 820).Object.Add(new PosterVisual());
        var foot = cover.AddArea("Foot").Place(Spot.Middle, 0, 420, 1440, Metrics.ButtonHeight).Object;
        stars = foot.AddArea("Stars").Place(Spot.Left, 0, 0, 260, 48).Object.Add(new StarRow());
        feedback = foot.AddLabel("Feedback", "", Letters.Figure, Palette.InkQuiet);
        Sewing.AreaOf(feedback).Place(Spot.Left, 284, 0, 300, 48);
        Sewing.AreaOf(foot.AddButton("Download", "Get it", Download)).Place(Spot.Right, 320, 0, 280, Metrics.ButtonHeight);
        close = foot.AddButton("Close", "Back", Close, Weight.Main);
        Sewing.AreaOf(close).Place(Spot.Right, 0, 0, 280, Metrics.ButtonHeight);
        // The number lies exactly where the close button does; ShowCountdown keeps one of the two
        // active at a time.
        count = foot.AddLabel("Countdown", "", Letters.Title, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(count).Place(Spot.Right, 0, 0, 280, Metrics.ButtonHeight);
    }
}
