namespace Halyard.Engine.Scenes;

/// <summary>Builds a scene from code.</summary>
/// <param name="name">What it is loaded by.</param>
/// <param name="build">Adds the scene's objects. It runs on the main thread, so slow work belongs into <see cref="Prepare"/>.</param>
public sealed class SceneBlueprint(string name, Action<Scene> build)
{
    public string Name { get; } = name;

    /// <summary>Optional background work before the build, such as reading files. The old scene runs on until it is done.</summary>
    public Func<World, Task>? Prepare { get; init; }

    /// <summary>Whether nothing works without this scene, so that the frame fails in which it can't be loaded.</summary>
    public bool IsVital { get; init; }

    internal void Build(Scene scene) => build(scene);
}
