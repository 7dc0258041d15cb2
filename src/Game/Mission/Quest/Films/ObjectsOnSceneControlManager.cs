using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest.Films;

public enum SwitchObjectName { None = 0, PrisonJailBar = 1, PrisonDoor = 2 }

public readonly record struct SimpleSceneDecoration(SwitchObjectName SwitchObjectName, SceneObject ObjectToDisable);

/// <summary>Names the things of a location that films and quests may switch off.</summary>
public sealed class SceneModelHelper : Component
{
    public required SimpleSceneDecoration[] SimpleSceneDecorations { get; init; }

    public void SetObjectActive(SwitchObjectName name, bool value)
        => Array.Find(SimpleSceneDecorations, decoration => decoration.SwitchObjectName == name).ObjectToDisable?.IsActive = value;
}

public interface IObjectsOnSceneControlManager : IBean
{
    /// <summary>Does nothing where the location has no such thing.</summary>
    void SetObjectOnSceneActive(SwitchObjectName objectName, bool val);
}

public sealed class ObjectsOnSceneControlManager : Component, IObjectsOnSceneControlManager
{
    public void SetObjectOnSceneActive(SwitchObjectName objectName, bool val) => World.Scenes.FindComponent<SceneModelHelper>()?.SetObjectActive(objectName, val);
}
