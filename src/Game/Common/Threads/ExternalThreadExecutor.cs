/*
 * Runs queued work on one thread that starts with the first task. Run enqueues under the gate and
 * pulses it; Serve, on the worker, loops over Next, which waits on the same gate and takes global
 * tasks before those of scenes. The tasks themselves run outside the lock, so a slow one doesn't
 * block Run or StopAll. PostResolved must come first, because scene tasks and the worker read
 * contexts.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Threads;

[Singleton]
public sealed class ExternalThreadExecutor : Component, IExternalThreadExecutor, IPostResolved
{
    private readonly record struct Work(Action<ExecuteInfo> Action, Lifetime? Scene);

    // Guards both queues and wakes the worker.
    private readonly object gate = new();
    private readonly Queue<Work> globalTasks = new();
    private readonly Queue<Work> sceneTasks = new();
    private LiveContexts contexts = null!;
    private Thread? worker;
    private bool isEnding;

    public void Run(Action<ExecuteInfo> action, EventContextType contextType)
    {
        bool isOfScene = contextType == EventContextType.Scene;
        lock (gate)
        {
            (isOfScene ? sceneTasks : globalTasks).Enqueue(new(action, isOfScene ? contexts.SceneLifetime : null));
            if (worker == null)
            {
                // In the background, so that a stuck task can't keep the program from ending.
                worker = new(Serve) { IsBackground = true, Name = "Slow work" };
                worker.Start();
            }
            Monitor.Pulse(gate);
        }
    }

    public void StopAll()
    {
        lock (gate)
        {
            globalTasks.Clear();
            sceneTasks.Clear();
        }
    }

    public void PostResolved() => contexts = World.Companion<LiveContexts>();

    protected override void OnDestroy()
    {
        StopAll();
        lock (gate)
        {
            // Next checks this before the queues, so a waiting task no longer starts, but a
            // running one is not interrupted.
            isEnding = true;
            Monitor.Pulse(gate);
        }
    }

    private void Serve()
    {
        while (Next() is { } work)
        {
            try
            {
                // A global task has no scene of its own, so it gets the one that is current when
                // it starts.
                work.Action(new(work.Scene ?? contexts.SceneLifetime));
            }
            catch (Exception error)
            {
                World.Failures.ReportFromWorker("Slow work failed.", error);
            }
        }
    }

    /// <summary>Waits for the next task; null when the game ends.</summary>
    private Work? Next()
    {
        lock (gate)
        {
            while (!isEnding)
            {
                if (globalTasks.TryDequeue(out var work)) return work;
                // Tasks of an ended scene are discarded here, when their turn comes.
                while (sceneTasks.TryDequeue(out work))
                    if (work.Scene is not { IsOver: true }) return work;
                Monitor.Wait(gate);
            }
            return null;
        }
    }
}
