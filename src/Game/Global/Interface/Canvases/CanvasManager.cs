/*
 * Switches between the global menu views and the view of the running scene. OpenGlobalView and
 * OpenSceneView are counterparts: each sets IsSceneView and changes time, sound, camera, light and
 * the pause event to match. The scene's canvas registers itself through SetSceneCanvas and is
 * dropped when a mission unloads. Panel managers register too, so that their held input can be
 * reset together.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Light;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Interface.Canvases;

public sealed class CanvasManager : Component, ICanvasManager, IPostResolved, ITimeScaleChanger, ISoundPauseChanger
{
    private readonly EventController<PauseEvent, PauseEventParameters> eventController = new();
    private readonly List<IPanelManager> activePanelManagers = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalCanvas globalCanvas = null!;
    [Inject] private IUICameraManager uiCameraManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILightManager lightManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    private ISceneCanvas? sceneCanvas;

    public bool IsSceneView { get; private set; }

    EventController<PauseEvent, PauseEventParameters> IEventController<PauseEvent, PauseEventParameters>.Events => eventController;

    public void PostResolved()
    {
        if (loadSceneManager.IsAnyMissionSceneLoaded()) TurnOffMenu();
        loadSceneManager.AddListener<UnloadSceneEvent>(scene =>
        {
            if (scene.SceneContainer.SceneType != SceneType.Mission) return;
            sceneCanvas = null;
            // Panel managers whose component has been destroyed with the mission are dropped;
            // those still alive, such as global ones, stay registered.
            activePanelManagers.RemoveAll(static manager => manager is Component { IsAlive: false });
        }, EventContextType.Global);
        // When the tutorial is due the menu is passed over: OpenSceneView calls ContinueGame,
        // which starts the tutorial.
        if (Lessons.IsTutorialDue(World, preferenceManager)) StartRoutine(OpenSceneViewNextFrame());
    }

    public void SetSceneCanvas(ISceneCanvas canvas) => sceneCanvas = canvas;

    public void OpenGlobalView(GlobalView type, object[]? parameters = null)
    {
        // The old value of IsSceneView decides this, so it must be read before the next line.
        // Going from one menu view to another makes no sound.
        if (IsSceneView) soundManager.PlayOneShotUI(SoundType.MenuOpen);
        IsSceneView = false;
        // Time stops only if there is a mission to pause. In the main menu it is resumed, which
        // also lifts a pause left from a mission that was quit.
        if (loadSceneManager.IsAnyMissionSceneLoaded()) timeScaleManager.Pause(this);
        else timeScaleManager.Resume(this);
        LivingSceneCanvas?.CloseSceneView();
        globalCanvas.OpenGlobalView(type, parameters);
        uiCameraManager.SetMenuCameraState(true);
        eventController.RaiseEvent<PauseActivateEvent>(default);
        soundManager.SetPause(this, true);
        lightManager.SwitchLight(LightType.Menu);
        // Each opening of a menu view through here also saves, so progress is kept if the player
        // quits from it.
        preferenceManager.EmergencySave();
    }

    public void OpenSceneView()
    {
        // Starts a mode if none is running and does nothing on return from a pause, so the same
        // call serves both the play and the resume button.
        gameModeManager.ContinueGame();
        timeScaleManager.Resume(this);
        TurnOffMenu();
        LivingSceneCanvas?.OpenSceneView();
        eventController.RaiseEvent<PauseDeactivateEvent>(default);
        soundManager.SetPause(this, false);
        lightManager.SwitchLight(LightType.Location);
    }

    public void OpenView(GlobalView type) => globalCanvas.OpenGlobalView(type, null);

    public void PanelManagerResolved(IPanelManager panelManager) => activePanelManagers.Add(panelManager);

    public void ResetAllActiveInputCallers()
    {
        World.Interface.LetGo();
        // Counting down stays valid if a manager takes itself off the list during its call;
        // counting up would then skip the next one.
        for (int i = activePanelManagers.Count - 1; i >= 0; i--) activePanelManagers[i].ResetActiveInputCallers();
    }

    public void OnOpenContentPanel() => LivingSceneCanvas?.OnOpenContentPanel();

    public void OpenWaitingPanel()
    {
        if (IsSceneView) LivingSceneCanvas?.OpenWaitingPanel();
        else globalCanvas.OpenWaitingPanel();
    }

    /// <summary>
    /// A destroyed canvas is still a reference that is not null, so it is checked here and treated
    /// as missing. Callers use ?. and do nothing without a canvas.
    /// </summary>
    private ISceneCanvas? LivingSceneCanvas => sceneCanvas is Component { IsAlive: false } ? null : sceneCanvas;

    private void TurnOffMenu()
    {
        IsSceneView = true;
        uiCameraManager.SetMenuCameraState(false);
        globalCanvas.CloseGlobalView();
    }

    private IEnumerator<Wait> OpenSceneViewNextFrame()
    {
        // Waits one frame, so that PostResolved returns before a mode begins to load.
        yield return Wait.NextFrame;
        OpenSceneView();
    }
}
