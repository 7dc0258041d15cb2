using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.LoadScene;

/// <summary>
/// Loads missions and locations by name and raises events for every scene that is loaded or unloaded. A scene counts as loaded from the request on.
/// To start a game mode use <see cref="GameMode.IGameModeManager"/>.
/// </summary>
public interface ILoadSceneManager : IBean, IEventController<SceneEvent, SceneEventParameters>
{
    /// <summary>Whether the scene is available without a download. If not, the download starts with this call.</summary>
    bool IsSceneReady(string sceneName);

    bool IsAnyMissionSceneLoaded();

    bool IsAnyMissionSceneLoaded(out string missionSceneName);

    bool IsMissionSceneLoaded(string sceneName);

    bool IsLocationSceneLoaded(string sceneName);

    bool IsAnyLocationSceneLoaded();

    /// <summary>Requests a scene. Returns at once; the loading screen covers what follows.</summary>
    void LoadScene(string sceneName, LoadMode loadMode, bool activateAfterLoad);

    void UnloadScene(string sceneName);

    string GetCurrentLocationName();

    string GetCurrentMissionName();
}
