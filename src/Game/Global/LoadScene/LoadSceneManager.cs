/*
 * Carries out scene requests and remembers the current mission and location from the request on,
 * before the engine has a scene for them. LoadScene checks the request, raises
 * BeforeLoadSceneEvent and updates the two places; the Load routine then opens the loading screen,
 * clears old scenes if needed and waits for the engine. The engine's own events come back through
 * SceneLoaded and SceneUnloaded, which pass them on for scenes that the database knows.
 * PostResolved has to run first, as it subscribes to the engine and finds a mission that is
 * already open.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.NetworkResources;

namespace Halyard.Game.Global.LoadScene;

/// <summary>
/// Loads scenes. One that is loaded alone cancels every pending load, and the old scenes are unloaded as soon as the loading screen covers them.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(ScenesDatabase), typeof(ILoadingUIController))]
public sealed class LoadSceneManager : Component, ILoadSceneManager, IPostResolved
{
    /// <summary>Delay in real seconds for the loading screen to appear, while files are read already.</summary>
    public const float DelayBeforeMissionLoad = 1.5f;

    /// <summary>A requested scene; its objects come later.</summary>
    private readonly record struct Place(string Name, Scene? Scene);

    /// <summary>
    /// Stands for no scene. A place with a name but a null Scene is only requested, so the queries
    /// below test the name and not the scene.
    /// </summary>
    private static readonly Place Nowhere = new("", null);

    private readonly EventController<SceneEvent, SceneEventParameters> eventController = new();
    /// <summary>
    /// Scenes that the engine has begun to load but that still wait. Stopping the routines does not
    /// unload them, so CallOffLoads does it from this list.
    /// </summary>
    private readonly List<Scene> coming = [];

    [Inject] private readonly ScenesDatabase scenesDatabase = null!;
    [Inject] private readonly INetworkResourcesManager networkResourcesManager = null!;
    [Inject] private readonly ILoadingUIController loadingUiController = null!;
    private Place currentLoadedLocation = Nowhere;
    private Place currentLoadedMission = Nowhere;

    EventController<SceneEvent, SceneEventParameters> IEventController<SceneEvent, SceneEventParameters>.Events => eventController;

    public void PostResolved()
    {
        World.Scenes.Loaded += SceneLoaded;
        World.Scenes.Unloaded += SceneUnloaded;
        // The program may begin right in a mission.
        foreach (var scene in World.Scenes.All)
            if (scenesDatabase.GetSceneContainerByName(scene.Name)?.SceneType == SceneType.Mission) currentLoadedMission = new(scene.Name, scene);
    }

    public bool IsSceneReady(string sceneName)
    {
        string bundle = RecordOf(sceneName).BundleName;
        return bundle == "" || networkResourcesManager.GetSceneBundleDownloadedStatus(bundle, true);
    }

    public bool IsAnyMissionSceneLoaded() => currentLoadedMission.Name != "";

    public bool IsAnyMissionSceneLoaded(out string missionSceneName)
    {
        missionSceneName = currentLoadedMission.Name;
        return missionSceneName != "";
    }

    public bool IsMissionSceneLoaded(string sceneName) => currentLoadedMission.Name == sceneName;

    public bool IsLocationSceneLoaded(string sceneName) => currentLoadedLocation.Name == sceneName;

    public bool IsAnyLocationSceneLoaded() => currentLoadedLocation.Name != "";

    public string GetCurrentLocationName() => currentLoadedLocation.Name;

    public string GetCurrentMissionName() => currentLoadedMission.Name;

    public void LoadScene(string sceneName, LoadMode loadMode, bool activateAfterLoad)
    {
        var record = RecordOf(sceneName);
        // Checked before anything changes, so a refused request leaves pending loads and the
        // current places as they are.
        if (!IsSceneReady(sceneName)) throw new InvalidOperationException("Can't load a scene that is not downloaded");
        // Comes before the event, so that listeners no longer find a cancelled request as the
        // current mission or location.
        if (loadMode == LoadMode.Alone) CallOffLoads();
        eventController.RaiseEvent<BeforeLoadSceneEvent>(new(null, record, loadMode));
        // The Load routine unloads old scenes without announcing it, so the mission is announced
        // here, while its name is still the current one.
        if (loadMode == LoadMode.Alone && currentLoadedMission.Scene is { IsLoaded: true } mission) TellBeforeUnload(mission);
        if (record.SceneType == SceneType.Mission) currentLoadedMission = new(sceneName, null);
        if (record.SceneType == SceneType.Location)
        {
            // A location that is already current, even if only requested, gets no second load.
            if (IsLocationSceneLoaded(sceneName)) return;
            if (currentLoadedLocation.Scene != null) UnloadScene(currentLoadedLocation.Name);
            currentLoadedLocation = new(sceneName, null);
        }
        World.Scenes.Prepare(sceneName);
        StartRoutine(Load(record, loadMode, activateAfterLoad));
    }

    public void UnloadScene(string sceneName)
    {
        // A name that the engine does not find is ignored, but a found scene without a database
        // record makes TellBeforeUnload throw.
        if (World.Scenes.Find(sceneName) is not { } scene) return;
        TellBeforeUnload(scene);
        World.Scenes.Unload(scene);
    }

    protected override void OnDestroy()
    {
        // Without this, the engine's events would go on calling a destroyed component.
        World.Scenes.Loaded -= SceneLoaded;
        World.Scenes.Unloaded -= SceneUnloaded;
    }

    private SceneContainer RecordOf(string sceneName)
        => scenesDatabase.GetSceneContainerByName(sceneName) ?? throw new ArgumentException($"Not found scene with name: '{sceneName}' in database!");

    private void CallOffLoads()
    {
        // Ending the routines also means that a cancelled load raises no FailLoadSceneEvent.
        StopRoutines();
        foreach (var scene in coming)
            if (scene.State == SceneState.Waiting) World.Scenes.Unload(scene);
        coming.Clear();
        // Forgets a mission whose scene is not complete. A loaded one stays current until a new
        // request replaces it or SceneUnloaded clears it.
        if (currentLoadedMission.Scene is not { IsLoaded: true }) currentLoadedMission = Nowhere;
        if (currentLoadedLocation.Scene is not { IsLoaded: true }) currentLoadedLocation = Nowhere;
    }

    private IEnumerator<Wait> Load(SceneContainer record, LoadMode loadMode, bool activateAfterLoad)
    {
        loadingUiController.OpenLoading();
        if (loadMode == LoadMode.Alone)
        {
            // Gives the loading screen a frame to appear before the old scenes go.
            yield return Wait.NextFrame;
            foreach (var old in World.Scenes.All) World.Scenes.Unload(old);
        }
        if (record.SceneType == SceneType.Mission) yield return Wait.RealSeconds(DelayBeforeMissionLoad);

        var scene = World.Scenes.Load(record.SceneName, loadMode);
        if (scene != null)
        {
            coming.Add(scene);
            // From here on the place holds the scene itself, which lets SceneUnloaded compare
            // scenes instead of names.
            if (record.SceneType == SceneType.Mission) currentLoadedMission = new(record.SceneName, scene);
            if (record.SceneType == SceneType.Location) currentLoadedLocation = new(record.SceneName, scene);
            while (scene.State == SceneState.Waiting) yield return Wait.NextFrame;
            coming.Remove(scene);
        }
        // Covers both a null scene and one that stopped waiting without being loaded. The place is
        // cleared before listeners hear of the failure.
        if (scene is not { IsLoaded: true })
        {
            if (record.SceneType == SceneType.Mission) currentLoadedMission = Nowhere;
            if (record.SceneType == SceneType.Location) currentLoadedLocation = Nowhere;
            eventController.RaiseEvent<FailLoadSceneEvent>(new(null, record, loadMode));
        }
        else if (activateAfterLoad) World.Scenes.Active = scene;
    }

    private void SceneLoaded(Scene scene, LoadMode loadMode)
    {
        // A scene without a record loads without an event.
        if (scenesDatabase.GetSceneContainerByName(scene.Name) is { } record) eventController.RaiseEvent<LoadSceneEvent>(new(scene, record, loadMode));
    }

    private void SceneUnloaded(Scene scene)
    {
        if (scenesDatabase.GetSceneContainerByName(scene.Name) is not { } record) return;
        // Another scene of that name may be on its way.
        if (currentLoadedLocation.Scene == scene) currentLoadedLocation = Nowhere;
        // Cleared before the event, so listeners already read an empty name. If mission B is
        // requested while A unloads, the place holds B with a null Scene, does not match A and
        // stays.
        if (currentLoadedMission.Scene == scene) currentLoadedMission = Nowhere;
        // Alone is passed here whatever mode the scene was loaded with.
        eventController.RaiseEvent<UnloadSceneEvent>(new(scene, record, LoadMode.Alone));
    }

    private void TellBeforeUnload(Scene scene)
        => eventController.RaiseEvent<BeforeUnloadSceneEvent>(new(scene, RecordOf(scene.Name), LoadMode.Alone));
}
