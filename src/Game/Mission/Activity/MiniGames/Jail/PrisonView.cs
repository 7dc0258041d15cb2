using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

public interface IPrisonView : IView
{
    void SetTimer(string time);

    /// <summary>Shows the price of leaving now; 0 for whoever has nothing, or has been paid for.</summary>
    void SetBribePrice(int price, string icon);

    void TurnEscapeButtonActive(bool isActive);
}

/// <summary>The screen of a prisoner: the remaining time, the price of leaving now, and the escape.</summary>
public sealed class PrisonView : BaseView, IPrisonView, IBackButtonListener
{
    /// <summary>What crosses a prisoner's mind, and the seconds that he gives to each thought.</summary>
    private static readonly string[] Thoughts = ["The Brig: time to think", "The Brig/Marks", "The Brig/Cake", "The Brig/Bed", "The Brig/Gulls"];

    private const double ThoughtSeconds = 8;

    [Inject] private ICanvasManager canvasManager = null!;

    private Label timerText = null!;
    private LocalizedText note = null!;
    private double nextThought;
    private int thought;
    private ShotButton fine = null!, escape = null!;

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new PrisonView());
        InputJoyStick.AddTo(screen.AddTouchLayer());
        var hints = screen.AddHintColumn();
        view.fine = ShotButton.AddTo(hints, new() { Type = InputType.Notice }, "money", new(60, 430), KeyLook.Hint);
        view.fine.Toggle(true);
        view.escape = ShotButton.AddTo(hints, new() { Type = InputType.Interact }, "exit", new(60, 220, 170), KeyLook.Hint, wordKey: "Break out");

        view.timerText = screen.AddLineOnDark("Time", "", Letters.Title, Palette.Cloth, Spot.Upper, 0, Metrics.Margin - 8);
        view.note = screen.AddLineOnDark("Note", Thoughts[0], Letters.Lead, Palette.Cloth, Spot.Upper, 0, Metrics.Margin + 98).Object.Get<LocalizedText>();
    }

    /// <summary>Opens the menu, since the HUD, which otherwise does so, is closed.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void SetTimer(string time) => timerText.Text = time;

    public void SetBribePrice(int price, string icon)
    {
        fine.Figure = price > 0 ? $"{price}" : "";
        fine.WordKey = price > 0 ? "Pay the fine" : "Nothing to pay: walk out";
        fine.SetSprite(icon);
    }

    public void TurnEscapeButtonActive(bool isActive) => escape.Toggle(isActive);

    protected override void OnFrame()
    {
        if (Clock.Now < nextThought) return;
        nextThought = Clock.Now + ThoughtSeconds;
        note.SetKey(Thoughts[thought++ % Thoughts.Length]);
    }
}
