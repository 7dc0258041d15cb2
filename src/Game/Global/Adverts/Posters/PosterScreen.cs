/*
 * Runs a full-screen poster and tells a callback whether it was watched to the end. AddTo builds
 * the cover, Show stores the callback and starts the poster, and OnFrame moves the mast until time
 * runs out or back is pressed. Time, back key, hint and Skip meet in End, while Hide drops the
 * callback untold.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Adverts.Posters;

/// <summary>The local network's full-screen advert: a poster for five seconds, which the back key leaves early.</summary>
public sealed class PosterScreen : ModalScreen
{
    public const float Seconds = 5;

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ISoundManager sounds = null!;
    private PosterVisual visual = null!;
    private Mast mast = null!;
    private LocalizedHints hints = null!;
    /// <summary>
    /// Set while an advert awaits its outcome and null after Hide, so a second End tells nobody.
    /// </summary>
    private Action<bool>? over;

    public static void AddTo(SceneObject canvas)
    {
        var cover = AddCover(canvas, "Advert");
        var screen = cover.Add(new PosterScreen());
        screen.visual = cover.AddArea("Poster").Place(Spot.Middle, 0, -36, 1440, 860).Object.Add(new PosterVisual());
        screen.mast = cover.AddArea("Countdown").Place(Spot.Middle, 790, -36, 100, 860).Object.Add(new Mast());
        screen.hints = cover.AddHints().Object.Get<LocalizedHints>();
    }

    /// <param name="watched">Told whether the player stayed to the end.</param>
    public void Show(PosterInfo poster, bool isRewarded, Action<bool> watched)
    {
        over = watched;
        SetShown(true);
        visual.Show(poster, localizationManager);
        hints.Hints = [new(InterfaceKey.Back, isRewarded ? "Leave without reward" : "Skip advert", () => End(false))];
        sounds.PlayOneShotUI(SoundType.AdvertJingle);
    }

    public void Hide()
    {
        over = null;
        SetShown(false);
    }

    /// <summary>Ends the advert without a reward, like the back key.</summary>
    public void Skip()
    {
        if (IsActive()) End(false);
    }

    protected override void OnFrame()
    {
        mast.Share = SecondsShown / Seconds;
        // Rounding up makes 4.2 remaining seconds read 5, and the lower bound of 1 keeps a 0 from
        // showing in the frame in which time runs out.
        mast.Figure = Math.Max(1, MathF.Ceiling(Seconds - SecondsShown)).ToString(CultureInfo.InvariantCulture);
        // Time is tested before the key: if back is pressed in the very frame in which the five
        // seconds are up, the advert counts as watched.
        if (SecondsShown >= Seconds) End(true);
        else if (WasBackPressed) End(false);
    }

    private void End(bool isWatched)
    {
        // Copied first because Hide clears the field. The callback runs last, so it may call Show
        // again without this call hiding the new advert.
        var told = over;
        Hide();
        told?.Invoke(isWatched);
    }
}
