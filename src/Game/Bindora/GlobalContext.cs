using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>The container of the whole game. It lives in a scene of its own, which it and its beans outlive.</summary>
public sealed class GlobalContext : BaseBindoraContext
{
    /// <summary>The global context of the running world. Prefer injected fields.</summary>
    public static GlobalContext Instance
        => World.Running?.Companion<LiveContexts>().Global ?? throw new NotInitializedException("GlobalContext is not initialized");

    protected override void OnCreate()
    {
        var live = World.Companion<LiveContexts>();
        if (live.Global != null)
        {
            World.Log.Warn($"{this} is not needed: {live.Global} runs already.");
            Object.Destroy();
            return;
        }
        live.Global = this;
        InitBeans();
        Object.Keep();
    }

    protected override void ClaimHolder(SceneObject holder)
    {
        // Copies of templates lie below the context and go with it.
        if (holder.Parent == null) holder.Keep();
    }

    protected override void OnDestroy()
    {
        var live = World.Companion<LiveContexts>();
        if (live.Global == this) live.Global = null;
    }
}
