using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Quest.Dialogs;

namespace Halyard.Game.Mission.Quest.Films;

/// <summary>The interface of a cutscene: two black bars, and a way to skip.</summary>
public interface ICutsceneUIController : IBean
{
    bool OffersSkip { get; }

    /// <param name="skip">Skips the film. Holding the back key does so from the first frame on.</param>
    void HideUi(Action skip);

    void UnHideUi();

    /// <summary>Lets a single press skip the film, too, and offers that. It may be called in every frame.</summary>
    void ActivateSkipButton();
}

/// <summary>The cutscene's view outside of the panels, which are all hidden meanwhile. Its open scope takes the keys from the hero.</summary>
public sealed class CutsceneView : Component, ICutsceneUIController, IUIHider
{
    private const float BarHeight = 104;

    [Inject] private IPanelManager panelManager = null!;

    private PushButton skipButton = null!;
    private StoryKeys keys = null!;
    private FocusScope scope = null!;
    private readonly DeafTime deafTime = new();
    private Action? skip;

    public bool OffersSkip => keys.OffersNext && Object.IsActive;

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
        view.keys = StoryKeys.AddTo(screen, aboveFoot: 24, view.GoOn, () => view.skip?.Invoke(), nextSkips: true);
        view.scope = screen.Add(new FocusScope { IsModal = true });
    }

    public void HideUi(Action skip)
    {
        this.skip = skip;
        if (Object.IsActive) return;
        panelManager.HideUI(this);
        (keys.OffersNext, Object.IsActive) = (false, true);
        deafTime.Begin(World);
        skipButton.TakeFocus();
    }

    public void UnHideUi()
    {
        if (!Object.IsActive) return;
        Object.IsActive = false;
        skip = null;
        panelManager.UnhideUI(this);
    }

    public void ActivateSkipButton() => keys.OffersNext = true;

    private void GoOn()
    {
        if (deafTime.Hears(World) && OffersSkip) skip?.Invoke();
    }

    protected override void OnEnable() => scope.IsOpen = true;

    protected override void OnDisable() => scope.IsOpen = false;
}
