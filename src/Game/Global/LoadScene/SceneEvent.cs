using Halyard.Engine.Scenes;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.LoadScene;

public abstract class SceneEvent : BaseEvent;

/// <summary>Raised when a scene is requested; the one that it replaces is still there. The payload has no scene yet.</summary>
public abstract class BeforeLoadSceneEvent : SceneEvent;

/// <summary>Raised when a scene is complete.</summary>
public abstract class LoadSceneEvent : SceneEvent;

public abstract class BeforeUnloadSceneEvent : SceneEvent;

/// <summary>Raised when the objects of a scene are gone.</summary>
public abstract class UnloadSceneEvent : SceneEvent;

/// <summary>Raised when a scene could not be loaded; nothing of it is left.</summary>
public abstract class FailLoadSceneEvent : SceneEvent;

public readonly record struct SceneEventParameters(Scene? Scene, SceneContainer SceneContainer, LoadMode LoadMode);
