using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>How the points of a time window are announced.</summary>
public enum EffectAddition { Simple = 0, Super = 1, SuperPuper = 2 }

public interface ITreadmillView : IView
{
    void Open(TreadmillParameters rules, Cadence cadence);

    /// <param name="timeInt">Whole seconds left.</param>
    /// <param name="totalCoins">Points of the closed windows.</param>
    /// <param name="currentCoins">Points of this one.</param>
    /// <param name="multiply">What each of them counts.</param>
    /// <param name="streak">Steps in a row that were in time.</param>
    /// <param name="isFalling">Whether he is about to be thrown off.</param>
    void ShowInfo(int timeInt, int totalCoins, int currentCoins, int multiply, int streak, bool isFalling);

    /// <summary>Ends a window: what its points come to flies to the total.</summary>
    void ShowAddition(EffectAddition effect, int points, int multiply);

    /// <summary>Shows how well a tap met its step.</summary>
    /// <param name="isEarly">Whether it came before the foot landed, and not after.</param>
    void ShowTap(int step, StepTiming timing, bool isEarly);
}

/// <summary>The screen of a runner: the steps that come, his points with the stars they earn, and the time.</summary>
public sealed class TreadmillView : BaseView, ITreadmillView, IBackButtonListener
{
    private const string AdviceKey = "Tap as each foot lands";

    /// <summary>Time windows after whose pay he reads what the yellow lines mean.</summary>
    private const int ExplainedWindows = 2;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private GameClock clock = null!;
    private Label additionText = null!, record = null!;
    private Motions addition = null!;
    private LocalizedText advice = null!;
    private StarLine stars = null!;
    private BeatTrack track = null!;

    /// <summary>Windows that have been paid since he began to run here, as long as the yellow lines are still explained.</summary>
    private int paid;

    /// <summary>The best score so far, until he has beaten it.</summary>
    private int? best;

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new TreadmillView());
        screen.AddTouchLayer();
        var hints = screen.AddHintColumn();
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameTap }, "up", new(60, 220, 170), KeyLook.Hint, wordKey: "Run: tap in step").Toggle(true);
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameEnd }, "exit", new(60, 430), KeyLook.Hint, wordKey: "Get off").Toggle(true);

        view.clock = GameClock.AddTo(screen);
        view.stars = screen.AddArea("Stars").Place(Spot.Upper, 20, 150, 860, 56).Object.Add(new StarLine());
        view.record = screen.AddLineOnDark("Record", "", Letters.Lead, Palette.Cloth, Spot.Upper, 0, 216);
        view.track = screen.AddArea("Pace").Place(Spot.Lower, 90, 40, 1180, 96).Object.Add(new BeatTrack());
        view.advice = screen.AddLineOnDark("Advice", AdviceKey, Letters.Lead, Palette.Cloth, Spot.Lower, 0, 158).Object.Get<LocalizedText>();
        view.additionText = screen.AddLabel("Addition", "", Letters.Title, Palette.Amber, align: TextAlign.Centre);
        view.additionText.Hem = Metrics.Hem;
        Sewing.AreaOf(view.additionText).Place(Spot.Lower, 0, 210, 500, 90);
        view.additionText.Object.Add(new Group());
        view.addition = view.additionText.Object.Add(new Motions())
            .With($"{EffectAddition.Simple}", Fly(0.5f)).With($"{EffectAddition.Super}", Fly(0.8f)).With($"{EffectAddition.SuperPuper}", Fly(1.2f));

        // It can be read before it sets off for the beginning of the bar.
        static Motion Fly(float scale) => new(1.3f, static t => t * t * t) { IsBackward = true, Opacity = 0.1f, Scale = scale, Shift = new(-360, 640) };
    }

    /// <summary>Opens the menu, since the HUD, which otherwise does so, is closed.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void Open(TreadmillParameters rules, Cadence cadence)
    {
        int record = preferenceManager.LoadValue(TreadmillProcessor.BestScoreKey, 0);
        best = record > 0 ? record : null;
        stars.Begin(rules.RewardContainer.StarThreshold.GetAllScores(), record);
        (this.record.Text, this.record.Colour) = (localizationManager.Translate(new("Best so far"), [record]), Palette.Cloth);
        this.record.Object.Parent!.IsActive = record > 0;
        track.Begin(cadence);
        additionText.Text = "";
        advice.SetKey(AdviceKey);
        advice.Object.Parent!.IsActive = true;
        Open();
    }

    public void ShowInfo(int timeInt, int totalCoins, int currentCoins, int multiply, int streak, bool isFalling)
    {
        clock.Show(timeInt);
        int reached = stars.Reached;
        stars.Total = totalCoins;
        if (stars.Reached > reached) soundManager.PlayOneShotUI(SoundType.CollectibleFound);
        if (totalCoins > best) CelebrateRecord();
        track.Show(currentCoins, multiply, streak, isFalling);
    }

    private void CelebrateRecord()
    {
        best = null;
        (record.Text, record.Colour) = (localizationManager.Translate("New best"), Palette.Amber);
        soundManager.PlayOneShotUI(SoundType.Reward);
    }

    public void ShowAddition(EffectAddition effect, int points, int multiply)
    {
        if (points == 0) return;
        additionText.Text = multiply > 1 ? $"{points} x{multiply} = +{points * multiply}" : $"+{points}";
        addition.Play($"{effect}");
        track.Pay(points * multiply);
        if (paid <= ExplainedWindows) advice.SetKey(paid++ < ExplainedWindows ? "Treadmill/Bank" : AdviceKey);
        // Whoever has got there knows how.
        if (effect == EffectAddition.SuperPuper && paid > ExplainedWindows) advice.Object.Parent!.IsActive = false;
    }

    public void ShowTap(int step, StepTiming timing, bool isEarly)
        => track.Press(step, timing, timing == StepTiming.Exact ? "" : localizationManager.Translate(isEarly ? "Treadmill/Early" : "Treadmill/Late"));
}
