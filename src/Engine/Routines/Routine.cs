/*
 * Keeps what a coroutine needs between two steps: its enumerator, the wait it yielded last and
 * when that is due. Stopping only marks it and takes it off its owner's set; the runner drops it
 * later.
 */
using Halyard.Engine.Objects;

namespace Halyard.Engine.Routines;

/// <summary>A running coroutine of a component.</summary>
public sealed class Routine
{
    internal Routine(Component owner, IEnumerator<Wait> steps) => (Owner, Steps) = (owner, steps);

    public bool IsRunning { get; private set; } = true;

    internal Component Owner { get; }
    internal IEnumerator<Wait> Steps { get; }
    internal Wait WaitsFor { get; set; }
    /// <summary>
    /// Clock seconds for the two timed waits, a frame number for the others.
    /// </summary>
    internal double Due { get; set; }

    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Owner.Routines?.Forget(this);
    }
}

/// <summary>The coroutines of one component.</summary>
internal sealed class RoutineSet
{
    private readonly List<Routine> running = [];

    public void Add(Routine routine) => running.Add(routine);

    public void Forget(Routine routine) => running.Remove(routine);

    public void StopAll()
    {
        // Whoever stops takes itself off the list.
        while (running.Count > 0) running[^1].Stop();
    }
}
