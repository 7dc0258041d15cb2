/*
 * Runs a coroutine up to its first yield when it starts, then resumes it in the frame pass or the
 * end-of-frame pass once its wait is over. Resume stores the yielded wait and its due time, which
 * IsDue checks in later passes. Stopped routines stay listed, marked as not running, until an
 * end-of-frame pass sweeps them out.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Time;

namespace Halyard.Engine.Routines;

/// <summary>Resumes coroutines when their waits are over, in the order in which they were started.</summary>
internal sealed class RoutineRunner(Clock clock, Failures failures)
{
    private readonly List<Routine> routines = [];

    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        if (!owner.IsRunning) throw new InvalidOperationException($"{owner} is inactive, so it can't start a routine.");
        var routine = new Routine(owner, steps);
        (owner.Routines ??= new()).Add(routine);
        // Listed before its first step, so routines which that step starts come after it.
        routines.Add(routine);
        Resume(routine);
        return routine;
    }

    public void AfterFrame() => Run(WaitKind.Frame);

    public void AtEndOfFrame() => Run(WaitKind.EndOfFrame);

    public static IEnumerator<Wait> Later(Wait wait, Action call)
    {
        yield return wait;
        call();
    }

    private void Run(WaitKind moment)
    {
        // Whatever starts during this walk waits for the next one.
        int count = routines.Count;
        for (int i = 0; i < count; i++)
            if (routines[i].IsRunning && IsDue(routines[i], moment)) Resume(routines[i]);
        // Removal waits for the end of the walk, as it would shift the indices there.
        if (moment == WaitKind.EndOfFrame) routines.RemoveAll(static routine => !routine.IsRunning);
    }

    private bool IsDue(Routine routine, WaitKind moment) => routine.WaitsFor.Kind switch
    {
        WaitKind.Seconds => moment == WaitKind.Frame && clock.Now >= routine.Due,
        WaitKind.RealSeconds => moment == WaitKind.Frame && clock.UnscaledNow >= routine.Due,
        // "Next frame" asked for in this frame, before routines had their turn, still means the next one.
        WaitKind.Frame => moment == WaitKind.Frame && clock.Frame >= routine.Due,
        var kind => kind == moment,
    };

    private void Resume(Routine routine)
    {
        try
        {
            if (!routine.Steps.MoveNext())
            {
                routine.Stop();
                return;
            }
            var wait = routine.Steps.Current;
            routine.WaitsFor = wait;
            // Two seconds yielded at game time 10 are due at 12. An end-of-frame wait gets a frame
            // number too, but IsDue ignores it, so it can end in the same frame.
            routine.Due = wait.Kind switch
            {
                WaitKind.Seconds => clock.Now + wait.Length,
                WaitKind.RealSeconds => clock.UnscaledNow + wait.Length,
                _ => clock.Frame + 1,
            };
        }
        catch (Exception error)
        {
            // An exception ends this routine alone, and the walk goes on to the next.
            routine.Stop();
            failures.Report($"A routine of {routine.Owner} failed and ends.", error);
        }
    }
}
