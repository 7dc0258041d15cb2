using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>How the points of a time window are announced.</summary>
public enum EffectAddition { Simple = 0, Super = 1, SuperPuper = 2 }

public interface ITreadmillView : IView
{
    void Open(TreadmillParameters rules);

    /// <param name="timeInt">Whole seconds left.</param>
    /// <param name="totalCoins">Points of the closed windows.</param>
    /// <param name="currentCoins">Taps of this one.</param>
    /// <param name="multiply">What each of them counts.</param>
    /// <param name="rate">Taps a second.</param>
    void ShowInfo(int timeInt, int totalCoins, int currentCoins, int multiply, float rate);

    void ShowAddition(EffectAddition effect, int points);

    /// <summary>Shows one more step.</summary>
    void Tap();
}

/// <summary>The screen of a runner: his pace, his points with the stars they earn, and the time.</summary>
public sealed class TreadmillView : BaseView, ITreadmillView, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private GameClock clock = null!;
    private Label additionText = null!;
    private Motions addition = null!;
    private StarLine stars = null!;
    private PaceGauge gauge = null!;

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new TreadmillView());
        screen.AddTouchLayer();
        var hints = screen.AddHintColumn();
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameTap }, "up", new(60, 220, 170), KeyLook.Hint, wordKey: "Run: tap fast").Toggle(true);
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameEnd }, "exit", new(60, 430), KeyLook.Hint, wordKey: "Get off").Toggle(true);

        view.clock = GameClock.AddTo(screen);
        view.stars = screen.AddArea("Stars").Place(Spot.Upper, 20, 150, 860, 56).Object.Add(new StarLine());
        view.gauge = screen.AddArea("Pace").Place(Spot.Lower, 70, 40, 960, 84).Object.Add(new PaceGauge());
        view.additionText = screen.AddLabel("Addition", "", Letters.Title, Palette.Amber, align: TextAlign.Centre);
        view.additionText.Hem = Metrics.Hem;
        Sewing.AreaOf(view.additionText).Place(Spot.Lower, 0, 190, 500, 90);
        view.additionText.Object.Add(new Group());
        view.addition = view.additionText.Object.Add(new Motions())
            .With($"{EffectAddition.Simple}", Pop(0.8f)).With($"{EffectAddition.Super}", Pop(1.5f)).With($"{EffectAddition.SuperPuper}", Pop(2.4f));

        static Motion Pop(float scale) => new(0.9f, static t => t * t) { IsBackward = true, Opacity = 0, Scale = scale, Shift = new(0, 120) };
    }

    /// <summary>Opens the menu, since the HUD, which otherwise does so, is closed.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void Open(TreadmillParameters rules)
    {
        stars.Begin(rules.RewardContainer.StarThreshold.GetAllScores());
        gauge.Begin(rules);
        additionText.Text = "";
        Open();
    }

    public void ShowInfo(int timeInt, int totalCoins, int currentCoins, int multiply, float rate)
    {
        clock.Show(timeInt);
        stars.Total = totalCoins;
        gauge.Show(currentCoins, multiply, rate);
    }

    public void ShowAddition(EffectAddition effect, int points)
    {
        additionText.Text = $"+{points}";
        addition.Play($"{effect}");
        soundManager.PlayOneShotUI(effect == EffectAddition.Simple ? SoundType.SliderTick : SoundType.ButtonClick);
    }

    public void Tap() => gauge.Step();
}
