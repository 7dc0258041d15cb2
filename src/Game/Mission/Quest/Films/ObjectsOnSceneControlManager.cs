using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest.Films;

public enum SwitchObjectName { None = 0, PrisonJailBar = 1, PrisonDoor = 2, HillKnot = 3, Hill = 4 }

public readonly record struct SimpleSceneDecoration(SwitchObjectName SwitchObjectName, SceneObject ObjectToDisable);

/// <summary>Names the objects of a location that cutscenes and quests may hide.</summary>
public sealed class SceneModelHelper : Component
{
    public required SimpleSceneDecoration[] SimpleSceneDecorations { get; init; }

    public SceneObject? Find(SwitchObjectName name) => Array.Find(SimpleSceneDecorations, decoration => decoration.SwitchObjectName == name).ObjectToDisable;
}

public interface IObjectsOnSceneControlManager : IBean
{
    /// <summary>Finds a switchable object of the location; null where it has none.</summary>
    SceneObject? Find(SwitchObjectName objectName);

    /// <summary>Finds the object that plays itself in a role of that name.</summary>
    SceneObject? FindPlayer(string role) => Enum.TryParse(role, out SwitchObjectName name) ? Find(name) : null;

    void SetObjectOnSceneActive(SwitchObjectName objectName, bool val) => Find(objectName)?.IsActive = val;
}

public sealed class ObjectsOnSceneControlManager : Component, IObjectsOnSceneControlManager
{
    public SceneObject? Find(SwitchObjectName objectName) => World.Scenes.FindComponent<SceneModelHelper>()?.Find(objectName);
}
