using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.LoadScene;

/// <summary>Looks up scenes and game modes.</summary>
[Singleton]
public sealed class ScenesDatabase : Component, IPostResolved
{
    [Inject] private readonly IDatabaseManager databaseManager = null!;
    private IReadOnlyList<SceneContainer> scenes = [];
    private IReadOnlyList<SceneLink> sceneLinks = [];

    public void PostResolved()
    {
        scenes = databaseManager.GetAllInfoByType<SceneContainer>();
        sceneLinks = databaseManager.GetAllInfoByType<SceneLink>();
    }

    /// <summary>The record of a scene; null for one that is no part of the game proper, such as a preview.</summary>
    public SceneContainer? GetSceneContainerByName(string sceneName) => scenes.FirstOrDefault(scene => scene.SceneName == sceneName);

    public SceneLink GetScenesForGameMode(string gameMode)
        => sceneLinks.FirstOrDefault(link => link.GameMode == gameMode)
            ?? throw new ArgumentException($"Not found scenes for game mode '{gameMode}'.");

    public string GetGameModeForMissionScene(string missionSceneName)
        => sceneLinks.FirstOrDefault(link => link.MissionScene.Name == missionSceneName)?.GameMode
            ?? throw new ArgumentException($"Not found game mode for mission scene '{missionSceneName}'.");
}
