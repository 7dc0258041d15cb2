/*
 * Builds the screen of the escape game and shows what a caller tells it through IJailEscapeView.
 * AddTo creates the parts once; Open then resets them for a round, with the start panel on. During
 * the round the caller passes in progress, time and button state, which go to the clock, the bar
 * and the TapDial. ShowEscape ends the round by swapping those parts for the headline. The view
 * neither judges a tap nor counts time itself.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>
/// The order and the names both matter: TapDial treats everything from Bad upwards as a mistake,
/// and ShowTapResult builds its translation key from the name, as in "Tap/Good".
/// </summary>
public enum TapResult { Exellent = 0, Good = 1, Bad = 2, Awful = 3 }

public interface IJailEscapeView : IView
{
    void Open(float gameDuration);

    void ShowInfo(float progress, float timeLeft);

    /// <param name="time">The share of the button's life that is left; below 0 there is none.</param>
    void SetTapButtonState(float time);

    /// <summary>Puts a new button somewhere.</summary>
    void CreateTapButton();

    void ShowTapResult(TapResult tap);

    /// <summary>
    /// Open switches the panel on and nothing in the view switches it off, so the caller has to do
    /// that when the round begins.
    /// </summary>
    void ShowStartInfo(bool isActive);

    /// <summary>Clears the picture for the bars that fall and for him who sneaks out over them, below a headline.</summary>
    void ShowEscape();
}

public sealed class JailEscapeView : BaseView, IJailEscapeView, IBackButtonListener
{
    private const string Drop = "Drop";

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private GameClock clock = null!;
    private SimpleProgressBar progressBar = null!;
    private SceneObject hints = null!, startInfoPanel = null!;
    private Motions headline = null!;
    private KeyPrompt startKey = null!;
    private TapDial dial = null!;

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new JailEscapeView());
        screen.AddTouchLayer();
        // The size of this area limits where buttons appear, because TapDial picks their places
        // within its extent.
        view.dial = screen.AddArea("Taps").Place(Spot.Middle, 0, 20, 1000, 400).Object.Add(new TapDial());
        var hints = view.hints = screen.AddHintColumn();
        // Below where the discs appear.
        var area = hints.Get<Rectangle>();
        area.AnchorMax = area.AnchorMax with { Y = 0.24f };
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameTap }, "down", new(60, 220, 170), KeyLook.None).Toggle(true);
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameEnd }, "exit", new(60, 430), KeyLook.Hint, wordKey: "Give up").Toggle(true);

        view.clock = GameClock.AddTo(screen);
        view.progressBar = screen.AddArea("Progress").Place(Spot.Upper, 0, 158, 720, 48).Object.Add(new SimpleProgressBar { ShowsPercent = false, Thickness = 28 });

        view.headline = screen.AddLineOnDark("Headline", "MiniGame/JailEscape", Letters.Poster, Palette.Amber, Spot.Upper, 0, 90).Object.Parent!
            .Add(new Motions()).With(Drop, Global.Interface.Look.Moves.Dropped);

        // Over his legs, since his face and his hands on the bars are what one is to see.
        view.startInfoPanel = screen.AddArea("Start").Place(Spot.Lower, 0, 210, 1200, 190).Object;
        view.startInfoPanel.AddLineOnDark("Line", "Shake the bars", Letters.Heading, Palette.Cloth, Spot.Upper, 0, 0);
        view.startInfoPanel.AddLineOnDark("Line", "Tap when the ring meets the disc", Letters.Lead, Palette.Cloth, Spot.Upper, 0, 78);
        var key = view.startInfoPanel.AddColumn("Key", padding: new(14, 8)).Place(Spot.Upper, 0, 136, 0, 0).Fit().Object;
        key.Add(new Backdrop(BackdropKind.Dark));
        view.startKey = KeyPrompt.AddTo(key, InputType.MiniGameTap, null);
    }

    /// <summary>Opens the menu, since the HUD, which otherwise does so, is closed.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void Open(float gameDuration)
    {
        Open();
        // Needed on a second round, since ShowEscape has left the playing parts hidden and the
        // headline visible.
        ShowGame(true);
        dial.Clear();
        ShowInfo(0, gameDuration);
        startKey.Words = localizationManager.Translate("Start game");
        ShowStartInfo(true);
    }

    public void ShowInfo(float progress, float timeLeft)
    {
        // The cast drops the fraction, so 9.8 shows as 9, and anything below 0 shows as 0.
        clock.Show((int)MathF.Max(0, timeLeft));
        progressBar.Colour = clock.IsLate ? Palette.Red : Palette.Teal;
        progressBar.SetProgressPercent(progress);
    }

    public void SetTapButtonState(float time) => dial.Left = time;

    public void CreateTapButton() => dial.Place(World.RandomFor(nameof(Jail)));

    public void ShowTapResult(TapResult tap) => dial.Tell(tap, localizationManager.Translate($"Tap/{tap}"));

    public void ShowStartInfo(bool isActive) => startInfoPanel.IsActive = isActive;

    public void ShowEscape()
    {
        // Comes before the motion, because it is what makes the headline's object active.
        ShowGame(false);
        headline.Play(Drop);
    }

    /// <summary>
    /// The headline takes the opposite state of the other three, so it and the playing parts are
    /// not shown together.
    /// </summary>
    private void ShowGame(bool isOn)
        => (hints.IsActive, clock.IsShown, progressBar.Object.IsActive, headline.Object.IsActive) = (isOn, isOn, isOn, !isOn);
}
