using Halyard.Engine;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Bindora;

/// <summary>
/// The container of one scene; its beans also see those of the <see cref="GlobalContext"/>. Scenes added beside another have no context.
/// </summary>
public sealed class SceneContext : BaseBindoraContext
{
    /// <summary>The scene with the global context, which is loaded first if necessary.</summary>
    public string GlobalContextSceneName { get; init; } = "";

    /// <summary>The scene context of the running world. Prefer injected fields.</summary>
    public static SceneContext Instance
        => World.Running?.Companion<LiveContexts>().Scene ?? throw new BindoraException("SceneContext is not initialized");

    /// <summary>Ends with the scene, and with it everything that was registered for it.</summary>
    public Lifetime Lifetime { get; private set; } = new();

    protected override void OnCreate()
    {
        var live = World.Companion<LiveContexts>();
        if (live.Scene is { } first)
            throw new BindoraException($"Bindora Context duplication: {this} of {Object.Scene} came while {first} of {first.Object.Scene} lives");
        live.Scene = this;
        Lifetime = live.SceneLifetime;

        bool isFirst = live.Global == null && GlobalContextSceneName != "";
        if (isFirst && World.Scenes.Load(GlobalContextSceneName, LoadMode.Added) != null) World.Scenes.Loaded += WaitForGlobalContext;
        else Begin(live.Global);
    }

    protected override void OnDestroy()
    {
        World.Scenes.Loaded -= WaitForGlobalContext;
        var live = World.Companion<LiveContexts>();
        if (live.Scene != this) return;
        live.Scene = null;
        live.SceneLifetime = new();
        Lifetime.End(World.Log);
    }

    private void WaitForGlobalContext(Scene scene, LoadMode mode)
    {
        if (scene.Name != GlobalContextSceneName) return;
        World.Scenes.Loaded -= WaitForGlobalContext;
        Begin(World.Companion<LiveContexts>().Global);
    }

    private void Begin(GlobalContext? global)
    {
        if (global != null) SetGlobalContext(global);
        InitBeans();
    }
}
