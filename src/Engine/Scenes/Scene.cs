using Halyard.Engine.Objects;

namespace Halyard.Engine.Scenes;

public enum LoadMode { Alone = 0, Added = 1 }

public enum SceneState { Waiting, Loaded, Unloaded, Failed }

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(World world, string name) => (World, Name) = (world, name);

    public World World { get; }
    public string Name { get; }
    public SceneState State { get; internal set; }
    public bool IsLoaded => State == SceneState.Loaded;

    /// <summary>Objects without a parent, in the order in which they were added.</summary>
    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    public SceneObject AddObject(string name) => new(World, this, null, name);

    /// <summary>The first component of a class or interface in the scene, root by root, depth first.</summary>
    public T? Find<T>(bool withInactive = false) where T : class
    {
        foreach (var root in RootList)
            if (root.FindBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    public void Collect<T>(List<T> into, bool withInactive = false) where T : class
    {
        foreach (var root in RootList) root.CollectBelow(into, withInactive);
    }

    public override string ToString() => Name;

    internal void AddRoot(SceneObject root) => RootList.Add(root);
}
