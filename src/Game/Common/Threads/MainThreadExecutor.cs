/*
 * Collects actions from other threads in two concurrent queues and works them off in OnFrame. Run
 * stores the current scene's lifetime with its action, and Next discards the action if that
 * lifetime is over by its turn. Global actions share the limit per frame and wait until the scene
 * queue is empty.
 */
using System.Collections.Concurrent;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Threads;

[Singleton]
public sealed class MainThreadExecutor : Component, IMainThreadExecutor, IPostResolved
{
    /// <summary>Largest number of actions a frame, so that many results at once can't hold it up.</summary>
    public const int RunsPerFrame = 5;

    private readonly ConcurrentQueue<(Action Action, Lifetime? Scene)> sceneRunnables = new();
    private readonly ConcurrentQueue<Action> globalRunnables = new();
    private volatile LiveContexts? contexts;

    /// <summary>
    /// Before PostResolved the lifetime is null, and Next never drops such an action.
    /// </summary>
    public void Run(Action runnable) => sceneRunnables.Enqueue((runnable, contexts?.SceneLifetime));

    public void RunGlobal(Action runnable) => globalRunnables.Enqueue(runnable);

    public void PostResolved() => contexts = World.Companion<LiveContexts>();

    protected override void OnFrame()
    {
        for (int run = 0; run < RunsPerFrame && Next() is { } action; run++)
            World.Failures.Guard(action, "Work that came back from another thread failed.");
    }

    /// <summary>The next action, those of the scene first.</summary>
    private Action? Next()
    {
        while (sceneRunnables.TryDequeue(out var next))
            if (next.Scene is not { IsOver: true }) return next.Action;
        return globalRunnables.TryDequeue(out var action) ? action : null;
    }
}
