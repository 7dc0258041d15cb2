/*
 * Moves the game between the menu and its modes, each made of a mission scene and a location
 * scene. RunGameMode loads the mission alone, SceneArrived then adds the location, and GoToMenu
 * undoes the choice. Failures set a flag that ShowMenu turns into a message once the menu is
 * there. OnFrame watches for a loading screen that stays open with nothing left to load. The
 * override of the spawn position is only kept here for whoever asks.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.GameMode;

/// <summary>Loads the mission of a mode alone and then its location. A failure leads to the menu.</summary>
[Singleton]
[PostResolveDependency(typeof(ILoadSceneManager), typeof(ScenesDatabase), typeof(IPreferenceManager))]
public sealed class GameModeManager : Component, IGameModeManager, IPostResolved
{
    public const string MenuScene = "Menu";

    private const string FailureKey = "LoadingFailed";

    /// <summary>Seconds for which the loading screen may stay while nothing is being loaded.</summary>
    private const float Patience = 20;

    [Inject] private readonly ScenesDatabase scenesDatabase = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    [Inject] private readonly ILoadingUIController loadingUiController = null!;
    [Inject] private readonly ICanvasManager canvasManager = null!;
    [Inject] private readonly IMessageView messageView = null!;
    [Inject] private readonly ILocalizationManager localizationManager = null!;
    [Inject] private readonly IGlobalQuestManager globalQuestManager = null!;
    private string currentGameMode = GameModeType.None;
    /// <summary>
    /// Set while a mode chosen by RunGameMode is current, so that the arrival of its mission knows
    /// which location to add. It is null in the menu and after a start right in a mission.
    /// </summary>
    private SceneLink? lastSceneLink;
    private bool hasFailed;
    private float idleTime;
    /// <summary>
    /// Tells whether the stored position is to be used. Pop clears only this flag; the values stay
    /// behind, so check with Peek before calling Pop.
    /// </summary>
    private bool isSpawnPositionOverride;
    private Vector3 spawnPosition;
    private Quaternion spawnRotation = Quaternion.Identity;

    public void PostResolved()
    {
        World.Report.Add("mode", () => currentGameMode == GameModeType.None ? MenuScene : currentGameMode);
        loadSceneManager.AddListener<LoadSceneEvent>(SceneArrived, EventContextType.Global);
        loadSceneManager.AddListener<FailLoadSceneEvent>(SceneFailed, EventContextType.Global);
        // The program may begin right in a mission.
        if (!loadSceneManager.IsAnyMissionSceneLoaded(out string mission)) return;
        currentGameMode = scenesDatabase.GetGameModeForMissionScene(mission);
        // The location is loaded directly, because the mission is already there and its arrival
        // can't be waited for. The link is not stored, so a mission event can't load the location
        // a second time.
        LoadLocation(scenesDatabase.GetScenesForGameMode(currentGameMode));
    }

    public void ContinueGame()
    {
        if (currentGameMode != GameModeType.None) return;
        RunGameMode(Lessons.IsTutorialDue(World, preferenceManager) ? GameModeType.Tutorial : GameModeType.GlobalGame);
    }

    public void RunGameMode(string modeType)
    {
        // Asking for the current mode does nothing, so a mode can't be restarted this way without
        // going through another or the menu.
        if (currentGameMode == modeType) return;
        if (modeType == GameModeType.None)
        {
            GoToMenu();
            return;
        }
        var link = scenesDatabase.GetScenesForGameMode(modeType);
        // Who quits half way begins it again next time.
        if (currentGameMode == GameModeType.Tutorial) globalQuestManager.PassTutorial();
        // The place takes longest, so it comes before all that the mission reads.
        World.Scenes.Prepare(link.LocationScene.Name);
        // The link and the mode are stored only after this call returns. If it throws, both still
        // describe what was there before.
        loadSceneManager.LoadScene(link.MissionScene.Name, LoadMode.Alone, false);
        lastSceneLink = link;
        currentGameMode = modeType;
    }

    public string CurrentGameMode() => currentGameMode;

    public void PushOverrideSpawnPosition(Vector3 position, Quaternion rotation)
    {
        (spawnPosition, spawnRotation) = (position, rotation);
        isSpawnPositionOverride = true;
    }

    public void PopOverrideSpawnPosition(out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (spawnPosition, spawnRotation);
        isSpawnPositionOverride = false;
    }

    public bool PeekOverrideSpawnPosition() => isSpawnPositionOverride;

    /// <summary>Leaves a loading screen that nobody will close, since the place behind it has failed.</summary>
    protected override void OnFrame()
    {
        bool isIdle = loadingUiController.IsOpened && !World.Scenes.IsBusy && !World.Preload.IsBusy;
        // Any frame with loading under way, or with the screen closed, starts the count again, so
        // only unbroken idle time adds up. Unscaled time keeps it running while the game is
        // paused. At 19.99 seconds a frame of 0.02 gives 20.01 and ends the wait.
        idleTime = isIdle ? idleTime + Clock.UnscaledDelta : 0;
        if (idleTime < Patience) return;
        idleTime = 0;
        // Must come before GoToMenu, which resets the mode that this message names.
        World.Log.Error($"{(currentGameMode == GameModeType.None ? MenuScene : currentGameMode)} was loaded but never began.");
        hasFailed = true;
        GoToMenu();
    }

    private void SceneArrived(SceneEventParameters loaded)
    {
        if (loaded.SceneContainer.SceneType == SceneType.Menu) ShowMenu();
        else if (loaded.SceneContainer.SceneType == SceneType.Mission && lastSceneLink is { } link) LoadLocation(link);
    }

    private void LoadLocation(SceneLink link)
    {
        try
        {
            loadSceneManager.LoadScene(link.LocationScene.Name, LoadMode.Added, true);
        }
        catch (Exception error)
        {
            World.Log.Error($"Mode {link.GameMode} can't be played.", error);
            hasFailed = true;
            GoToMenu();
        }
    }

    private void SceneFailed(SceneEventParameters failed)
    {
        hasFailed = true;
        // If the menu itself failed, loading it again could fail for ever, so its view is opened
        // without the scene.
        if (failed.SceneContainer.SceneType == SceneType.Menu) ShowMenu();
        else GoToMenu();
    }

    private void GoToMenu()
    {
        // Forgetting the link keeps a mission that still arrives from adding its location to the
        // menu.
        lastSceneLink = null;
        currentGameMode = GameModeType.None;
        loadSceneManager.LoadScene(MenuScene, LoadMode.Alone, false);
    }

    private void ShowMenu()
    {
        loadingUiController.CloseLoading();
        canvasManager.OpenGlobalView(GlobalView.Menu);
        // The flag waits for the menu, since the failure may happen scenes earlier, and is cleared
        // so that the message appears once.
        if (hasFailed) messageView.OpenWithMessage(localizationManager.Translate(FailureKey));
        hasFailed = false;
    }
}
