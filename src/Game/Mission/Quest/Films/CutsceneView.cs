using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Quest.Dialogs;

namespace Halyard.Game.Mission.Quest.Films;

/// <summary>The interface of a cutscene: two black bars, and a way to skip.</summary>
public interface ICutsceneUIController : IBean
{
    bool OffersSkip { get; }

    void HideUi();

    void UnHideUi();

    /// <summary>Shows the button that skips a film. It may be called in every frame; the first call of a film counts.</summary>
    void ActivateSkipButton(Action onButtonClick);
}

/// <summary>The cutscene's view outside of the panels, which are all hidden meanwhile. Its open scope takes the keys from the hero.</summary>
public sealed class CutsceneView : Component, ICutsceneUIController, IUIHider
{
    private const float BarHeight = 104;

    [Inject] private IPanelManager panelManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private PushButton skipButton = null!;
    private SceneObject keys = null!;
    private FocusScope scope = null!;
    private readonly DeafTime deafTime = new();
    private Action? skip;
    private long shownInFrame;

    public bool OffersSkip => keys.IsActive && Object.IsActive;

    public static void AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Film");
        var view = screen.Add(new CutsceneView());
        foreach (float side in (ReadOnlySpan<float>)[0, 1])
        {
            var bar = screen.AddBackdrop("Bar", BackdropKind.Veil, thickness: 1);
            (bar.AnchorMin, bar.AnchorMax, bar.Pivot, bar.Size) = (new(0, side), new(1, side), new(0.5f, side), new(0, BarHeight));
        }
        view.skipButton = screen.AddArea("SkipFilm").Fill().Object.Add(new PushButton());
        view.skipButton.Click += view.GoOn;
        view.keys = StoryKeys.AddTo(screen, aboveFoot: 24, view.GoOn, () => view.skip?.Invoke());
        view.scope = screen.Add(new FocusScope { IsModal = true });
    }

    public void HideUi()
    {
        if (Object.IsActive) return;
        panelManager.HideUI(this);
        (keys.IsActive, Object.IsActive) = (false, true);
        deafTime.Begin(Clock.UnscaledNow);
        skipButton.TakeFocus();
    }

    public void UnHideUi()
    {
        if (!Object.IsActive) return;
        Object.IsActive = false;
        skip = null;
        panelManager.UnhideUI(this);
    }

    public void ActivateSkipButton(Action onButtonClick)
    {
        if (skip != null) return;
        skip = onButtonClick;
        keys.IsActive = true;
    }

    private void GoOn()
    {
        if (deafTime.Hears(Clock.UnscaledNow)) skip?.Invoke();
    }

    protected override void OnEnable() => (scope.IsOpen, shownInFrame) = (true, Clock.Frame);

    protected override void OnDisable() => scope.IsOpen = false;

    /// <summary>
    /// Opens the menu with the back key, until the prompt for it is there. Late in the frame, or the menu would take the same press; a press that closed
    /// the menu, or ended the talk before, does not count.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (!OffersSkip && Clock.Frame > shownInFrame && World.Interface.WasPressed(InterfaceKey.Back)) canvasManager.OpenGlobalView(GlobalView.Menu);
    }
}
