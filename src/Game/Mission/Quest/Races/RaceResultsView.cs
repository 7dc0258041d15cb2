/*
 * Pauses the game behind a list of race results until the player continues. The controller's
 * ShowResults keeps the callback, pauses time and sound, closes the game view and passes the
 * translated title to the view, which rebuilds its rows and opens. The button and the back button
 * both end in OnContinueClick, which undoes those steps and then runs the callback. AddTo puts
 * controller and view on the same cover and has to run before results can be shown.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Quest.Races;

/// <param name="Name">Translated.</param>
/// <param name="Time">From the start to the finish; empty for whoever has not arrived.</param>
public readonly record struct RaceResult(string Name, string Time);

/// <summary>Shows the results of a race, and pauses the game meanwhile.</summary>
public interface IRaceResultsUIController : IUIController
{
    /// <param name="titleKey">Text key of the race's name.</param>
    /// <param name="results">The winner first.</param>
    /// <param name="action">Runs once, after the game has been handed back.</param>
    void ShowResults(string titleKey, IReadOnlyList<RaceResult> results, int player, Action action);

    void OnContinueClick();
}

public sealed class RaceResultsUIController : BaseUIController, IRaceResultsUIController, ITimeScaleChanger, ISoundPauseChanger
{
    [Inject] private RaceResultsView raceResultsView = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>
    /// Set only while results await an answer, so it also tells OnContinueClick whether there is
    /// anything to close.
    /// </summary>
    private Action? continueAction;

    public void ShowResults(string titleKey, IReadOnlyList<RaceResult> results, int player, Action action)
    {
        continueAction = action;
        timeScaleManager.Pause(this);
        soundManager.SetPause(this, true);
        commonGameView.Close();
        // The player's place counts from zero, so 0 is the winner and 1, the second, already hears
        // the losing music.
        soundManager.Play(player == 0 ? "Music/Won" : "Music/Lost", 0);
        raceResultsView.ShowResults(localizationManager.Translate(titleKey), results, player);
    }

    public void OnContinueClick()
    {
        if (continueAction is not { } action) return;
        // Cleared before the callback runs: a second press then returns at once, and a callback
        // that shows new results does not lose its own action.
        continueAction = null;
        raceResultsView.Close();
        commonGameView.Open();
        soundManager.SetPause(this, false);
        timeScaleManager.Resume(this);
        action();
    }
}

public sealed class RaceResultsView : BaseView, IBean, IBackButtonListener
{
    [Inject] private IRaceResultsUIController raceResultsUiController = null!;

    private SceneObject resultsText = null!;
    private Label title = null!;

    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("RaceResults", 800);
        cover.Add(new RaceResultsUIController());
        var view = cover.Add(new RaceResultsView());
        view.title = banner.AddLabel("Title", "", Letters.Title, Palette.Ink, align: TextAlign.Centre);
        view.resultsText = banner.AddColumn("Places", spacing: 8).Fit(width: false).Object;
        // The lambda reads the controller when clicked, not while the dialog is being built.
        var close = banner.AddAnswers().AddButton("CloseRaceResults", "Continue", () => view.raceResultsUiController.OnContinueClick(), Weight.Main);
        cover.Add(new FocusScope { First = close });
    }

    public override IUIController? GetCurrentController() => raceResultsUiController;

    public override ViewType GetViewType() => ViewType.PopUp;

    public void BackButtonClicked(bool isSceneContext) => raceResultsUiController.OnContinueClick();

    public void ShowResults(string race, IReadOnlyList<RaceResult> results, int player)
    {
        title.Text = race;
        // Rows of an earlier race go first; the array is a copy, so destroying children can't
        // disturb the loop.
        foreach (var old in resultsText.Children.ToArray()) old.Destroy();
        foreach (var (place, (name, time)) in results.Index())
        {
            // With player 1, the second row is coloured and reads "2", then name and time; an
            // index outside the list colours none.
            var row = resultsText.AddLabel($"Place{place + 1}", "", Letters.Heading, place == player ? Palette.TealDeep : Palette.Ink, wraps: true);
            row.Text = $"{place + 1}     {name}     {time}";
        }
        Open();
    }
}
