using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>The prompts of a talk or film: one key goes on, the other one pauses the game, or skips all of it when it is held.</summary>
public sealed class StoryKeys : Component, IPostResolved
{
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private HoldPrompt skipPrompt = null!;
    private SceneObject nextPrompt = null!;

    /// <summary>Whether the key that was pressed last leads to the menu in play, too. The gamepad's B only goes back, and does nothing here unless it is held.</summary>
    private bool isMenuKey;

    /// <summary>Whether one press goes on.</summary>
    public bool OffersNext
    {
        get => nextPrompt.IsActive;
        set => nextPrompt.IsActive = value;
    }

    /// <summary>Adds them to a screen.</summary>
    /// <param name="aboveFoot">Distance from the lower edge of the screen.</param>
    /// <param name="goOn">What one press does.</param>
    /// <param name="nextSkips">Whether that skips all of it. Holding the other key does so at any time, too, but two prompts for one thing would confuse.</param>
    public static StoryKeys AddTo(SceneObject screen, float aboveFoot, Action goOn, Action skip, bool nextSkips = false)
    {
        var keys = screen.Add(new StoryKeys());
        var row = screen.AddLine("Keys", spacing: 8).Place(Spot.LowerRight, Metrics.Margin, aboveFoot, 0, 0).Fit().Object;
        keys.nextPrompt = row.AddHints(new Hint(InterfaceKey.Choose, nextSkips ? "Skip" : "Continue", goOn)).Object;
        keys.skipPrompt = row.AddArea("SkipAll").Fit().Object
            .Add(new HoldPrompt { KeyAction = nameof(InterfaceKey.Back), Situation = KeySituations.Menu, Done = skip, Pressed = keys.Pause });
        if (nextSkips) (keys.skipPrompt.Object.Add(new Group()).Opacity, Sewing.AreaOf(keys.skipPrompt).IsLeftOut) = (0, true);
        return keys;
    }

    public void PostResolved()
    {
        Write();
        localizationManager.AddListener<LanguageChangedEvent>(_ => Write(), EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        var keys = World.Input.Bindings;
        if (keys.Find(nameof(InterfaceKey.Back), KeySituations.Menu)?.WasPressed(World.Input) == true)
            isMenuKey = keys.Find(nameof(InterfaceKey.Back))?.WasPressed(World.Input) == true;
    }

    protected override void OnDisable() => commonGameView.NoteStoryEnd();

    private void Write() => skipPrompt.Words = localizationManager.Translate("HoldToSkip");

    private void Pause()
    {
        if (isMenuKey) canvasManager.OpenGlobalView(GlobalView.Menu);
    }
}
