using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.LoadScene;

/// <summary>
/// Loads missions and locations by name and tells of every scene that comes or goes. A scene counts as loaded from the moment it is
/// asked for. To start a game mode use <see cref="GameMode.IGameModeManager"/>.
/// </summary>
public interface ILoadSceneManager : IBean, IEventController<SceneEvent, SceneEventParameters>
{
    /// <summary>Whether nothing has to be downloaded before; the download begins with the question.</summary>
    bool IsSceneReady(string sceneName);

    bool IsAnyMissionSceneLoaded();

    bool IsAnyMissionSceneLoaded(out string missionSceneName);

    bool IsMissionSceneLoaded(string sceneName);

    bool IsLocationSceneLoaded(string sceneName);

    bool IsAnyLocationSceneLoaded();

    /// <summary>Returns at once; the loading screen covers what follows.</summary>
    void LoadScene(string sceneName, LoadMode loadMode, bool activateAfterLoad);

    void UnloadScene(string sceneName);

    string GetCurrentLocationName();

    string GetCurrentMissionName();
}
