using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests;

internal static class TestMission
{
    /// <summary>
    /// Runs a scene with the given beans. Those on root objects with a <see cref="SingletonAttribute"/> class are found; list others as presets of the context.
    /// </summary>
    public static SceneContext Begin(this TestWorld test, Action<Scene> build, SceneContext? context = null)
    {
        context ??= new();
        test.World.Scenes.Register(new("Mission", scene =>
        {
            scene.AddObject("Context").Add(context);
            build(scene);
        }));
        test.World.Scenes.Load("Mission", LoadMode.Alone);
        test.World.Frame(0);
        return context;
    }
}
