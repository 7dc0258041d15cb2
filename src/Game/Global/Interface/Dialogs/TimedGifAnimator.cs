/*
 * Shows a waiting panel with a flag going up, and hides it after two seconds of unscaled time. The
 * base class picks the frames; the countdown here starts over whenever the component is enabled.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A waiting panel that closes itself after a while.</summary>
public sealed class TimedGifAnimator : GifAnimator
{
    private const float Timer = 2;
    private const int Steps = 8;

    private float currentTime;

    public required SceneObject WaitingPanel { get; init; }

    /// <summary>Adds a panel with a flag that is hoisted, over and over.</summary>
    public static SceneObject AddPanelTo(SceneObject canvas)
    {
        var panel = canvas.AddBackdrop("Waiting", BackdropKind.Plate).Place(Spot.Middle, 0, 0, 200, 240);
        panel.Object.IsActive = false;
        var mast = panel.Object.AddArea("Mast").Fill(60, 32, 20, 32).Object.Add(new Mast());
        // Frames count down, so the share rises: frame 7 gives 0, frame 0 gives 1. The cast
        // matters, as integer division would give 0 for every frame below 7.
        panel.Object.Add(new TimedGifAnimator { WaitingPanel = panel.Object, Frames = Steps, ShowFrame = frame => mast.Share = 1 - (float)frame / (Steps - 1) });
        return panel.Object;
    }

    protected override void OnEnable() => currentTime = Timer;

    protected override void OnFrame()
    {
        currentTime -= Clock.UnscaledDelta;
        if (currentTime <= 0) WaitingPanel.IsActive = false;
        base.OnFrame();
    }
}
