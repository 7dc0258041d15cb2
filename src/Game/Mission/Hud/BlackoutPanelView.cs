using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Effects;

namespace Halyard.Game.Mission.Hud;

public sealed class BlackoutPanelView : BaseView, IBlackoutPanelView, IBackButtonListener
{
    private const float FramesPerSecond = 60;

    /// <summary>How much faster the text fades in than the light fades out.</summary>
    private const float HasteOfWords = 4;

    /// <summary>How much faster the displays fade out than the text fades in, so that none of them lies over it.</summary>
    private const float HasteOfDisplays = 5;

    /// <summary>Seconds for which it stays dark before the picture comes, and in which it comes.</summary>
    private const float NightSeconds = 0.4f, DawnSeconds = 0.8f;

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    private Group panel = null!, words = null!, displays = null!;
    private Label mainText = null!;
    private BloodEmitter lastBlow = null!;
    private double endTime;
    private double? dawnsAt;
    private float speed;
    private float light = 1;
    private float silence = 1;

    /// <param name="screens">Holds all displays.</param>
    public static void AddTo(SceneObject canvas, SceneObject screens)
    {
        var cover = canvas.AddArea("Blackout").Fill();
        cover.Object.IsActive = false;
        var view = cover.Object.Add(new BlackoutPanelView());
        view.panel = cover.Object.AddBackdrop("Darkness", BackdropKind.Veil, thickness: 1).Fill().Object.Add(new Group());
        view.lastBlow = cover.Object.AddArea("LastBlow").Fill().Object.Add(new BloodEmitter());
        view.mainText = cover.Object.AddLabel("Words", "", Letters.Heading, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.mainText).Place(Spot.Middle, 0, 0, 1500, 120);
        view.words = view.mainText.Object.Add(new Group());
        view.displays = screens.Add(new Group());
    }

    public override ViewType GetViewType() => ViewType.PopUp;

    public override bool IsOverlapFocus() => false;

    public void BackButtonClicked(bool isSceneContext) => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void MakeScreenDark(float duration, string message, float speed)
    {
        Open();
        (endTime, dawnsAt, this.speed, light, silence) = (Clock.Now + duration, null, speed * FramesPerSecond, 1, 1);
        lastBlow.Stop();
        ChangeMessage(message);
        Show();
    }

    public void Dawn()
    {
        Open();
        (dawnsAt, light, silence) = (Clock.UnscaledNow + NightSeconds, 0, 0);
        lastBlow.Stop();
        ChangeMessage("");
        Show();
    }

    public void ShowLastBlow(Colour color, Vector3 from)
    {
        // Whatever still hits him where he lies was not what felled him.
        if (light == 1) lastBlow.Emit(color, from);
    }

    public void ChangeMessage(string message) => mainText.Text = message.Length > 0 ? localizationManager.Translate(message) : "";

    protected override void OnFrame()
    {
        if (dawnsAt is { } dawn)
        {
            light = silence = Math.Clamp((float)(Clock.UnscaledNow - dawn) / DawnSeconds, 0, 1);
            Show();
            if (light == 1) Close();
            return;
        }
        if (Clock.Now >= endTime)
        {
            Close();
            return;
        }
        // Game time stands still in a pause, but the light fades as fast in slow motion as ever.
        if (Clock.Scale == 0) return;
        float fading = MathF.Exp(-speed * Clock.UnscaledDelta);
        light *= fading;
        silence *= MathF.Pow(fading, HasteOfWords);
        Show();
    }

    protected override void OnDisable() => displays.Opacity = 1;

    private void Show() => (panel.Opacity, words.Opacity, displays.Opacity) = (1 - light, 1 - silence, MathF.Pow(silence, HasteOfDisplays));
}
