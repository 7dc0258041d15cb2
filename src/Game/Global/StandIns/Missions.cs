using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.StandIns;

public enum SceneType { Menu = 0, Shop = 10, Mission = 20, Location = 30 }

public sealed record SceneContainer(string SceneName, SceneType SceneType);

public abstract class SceneEvent : BaseEvent;

public abstract class BeforeLoadSceneEvent : SceneEvent;

public abstract class LoadSceneEvent : SceneEvent;

public abstract class UnloadSceneEvent : SceneEvent;

public readonly record struct SceneEventParametrs(Scene? Scene, SceneContainer? SceneContainer, LoadMode LoadMode);

public interface ILoadSceneManager : IBean, IEventController<SceneEvent, SceneEventParametrs>
{
    bool IsAnyMissionSceneLoaded();

    bool IsLocationSceneLoaded(string sceneName);
}

public interface IGameModeManager : IBean
{
    void ContinueGame();
}

public interface IGameConditionManager : IBean
{
    bool IsQuestActive();

    bool IsTutorialActive();

    bool PreparingForQuest();
}

/// <summary>There is one place, and nothing to do in it.</summary>
public sealed class NoMissions : Component, ILoadSceneManager, IGameModeManager, IGameConditionManager
{
    private readonly EventController<SceneEvent, SceneEventParametrs> eventController = new();

    EventController<SceneEvent, SceneEventParametrs> IEventController<SceneEvent, SceneEventParametrs>.Events => eventController;

    public bool IsAnyMissionSceneLoaded() => false;

    public bool IsLocationSceneLoaded(string sceneName) => false;

    public void ContinueGame() { }

    public bool IsQuestActive() => false;

    public bool IsTutorialActive() => false;

    public bool PreparingForQuest() => false;
}
