using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Moves.Selfie;

public interface ISelfieStickView : IView
{
    /// <summary>Forgets the last picture and what was said about it.</summary>
    void Clear();

    /// <summary>Shows one line about the last picture.</summary>
    void Tell(string text);

    /// <summary>Shows the last picture for a moment.</summary>
    void ShowPicture(Image picture);
}

/// <summary>The screen during a selfie: the shutter, the next pose, the way out, and where the last picture was saved.</summary>
public sealed class SelfieStickView : BaseView, ISelfieStickView, IBackButtonListener
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    /// <summary>Seconds for which news is shown: it stands over the next pose.</summary>
    private const float NewsSeconds = 2;

    private FreshPrint print = null!;
    private Label news = null!;
    private float newsLeft;

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new SelfieStickView());
        screen.AddTouchLayer();
        // The hero fills the right half of the picture.
        var hints = screen.AddHintColumn();
        var area = hints.Get<Rectangle>();
        (area.AnchorMin, area.AnchorMax) = (Vector2.Zero, area.AnchorMax with { Y = 0.25f });
        ShotButton.AddTo(hints, new() { Type = InputType.DoSelfie }, "phone", new(60, 220, 170), KeyLook.Hint, wordKey: "Take a picture").Toggle(true);
        ShotButton.AddTo(hints, new() { Type = InputType.Jump }, "stamina", new(60, 330), KeyLook.Hint, wordKey: "Another pose").Toggle(true);
        ShotButton.AddTo(hints, new() { Type = InputType.MiniGameEnd }, "exit", new(60, 430), KeyLook.Hint, wordKey: "Put it away").Toggle(true);

        view.print = screen.AddArea("Print").Fill().Object.Add(new FreshPrint());
        view.news = screen.AddLineOnDark("News", "", Letters.Lead, Palette.Cloth, Spot.Upper, 0, Metrics.Margin);
    }

    public override void Open()
    {
        base.Open();
        commonGameView.ShowNewsOn(Object);
    }

    public override void Close()
    {
        base.Close();
        commonGameView.ShowNewsOn(null);
    }

    public void Clear()
    {
        Tell("");
        print.Clear();
    }

    public void Tell(string text) => (news.Text, newsLeft) = (text, NewsSeconds);

    public void ShowPicture(Image picture) => print.Show(picture);

    /// <summary>Opens the menu, since the HUD, which otherwise does so, is closed.</summary>
    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    protected override void OnFrame()
    {
        if (newsLeft > 0 && (newsLeft -= Clock.UnscaledDelta) <= 0) news.Text = "";
    }
}
