using Halyard.Engine.Objects;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Pools;

/// <summary>Links a pooled instance to its pool.</summary>
public sealed class PooledCopy(PoolConfig pool) : Component
{
    private Roster<Action<SceneObject>>? beforeReturn;
    private IInitable[]? initables;

    public PoolConfig Pool { get; } = pool;
    public bool IsInUse { get; private set; }

    /// <summary>Number of uses, so that what was planned in one use can't affect the next.</summary>
    public int Use { get; private set; }

    /// <summary>Calls back once, when this use ends.</summary>
    public bool AddBeforeReturn(Action<SceneObject> callback)
    {
        if (!IsInUse) return false;
        (beforeReturn ??= new()).Add(callback);
        return true;
    }

    internal void Init()
    {
        initables ??= [.. Object.Components.OfType<IInitable>()];
        foreach (var initable in initables) initable.Init();
    }

    internal void DeInit()
    {
        foreach (var initable in initables ?? []) initable.DeInit();
    }

    internal void BeginUse()
    {
        IsInUse = true;
        Use++;
    }

    /// <summary>Calls the listeners, the last one first, and deactivates the instance. An exception is logged and stops nothing.</summary>
    internal void EndUse()
    {
        // First of all, so that a listener who returns the copy himself does no harm.
        IsInUse = false;
        if (beforeReturn != null)
        {
            foreach (var callback in beforeReturn.LastToFirst())
            {
                try
                {
                    callback(Object);
                }
                catch (Exception error)
                {
                    World.Log.Error($"A callback failed before {Object} went back to its pool.", error);
                }
            }
            beforeReturn.Clear();
        }
        Object.IsActive = false;
    }

    protected override void OnDestroy() => Pool.Forget(this);
}
