using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Halyard.Engine.Logging;
using Halyard.Engine.Time;

namespace Halyard.Engine.Objects;

/// <summary>
/// Handles exceptions of the game's callbacks and workers. Each is logged and ends only the callback or the work that threw it. For players a
/// component that failed rests for a while, the longer the more often it does, so that one slip costs them neither their game nor its speed.
/// </summary>
public sealed class Failures(Clock clock, Log log)
{
    /// <summary>Seconds of the first and of the longest rest.</summary>
    public const double FirstRest = 1, LongestRest = 64;

    private sealed class Rest
    {
        public double Length { get; set; } = FirstRest;
        public double End { get; set; }
    }

    private readonly ConditionalWeakTable<Component, Rest> rests = [];
    private readonly ConcurrentQueue<Exception> ofWorkers = new();
    private bool anyRests;

    /// <summary>Raised after a failure was logged.</summary>
    public event Action<Exception>? Happened;

    public Exception? First { get; private set; }

    public Exception? Last { get; private set; }

    public int Count { get; private set; }

    /// <summary>Whether failed components rest. Developers and tests see every failure.</summary>
    public bool AreForgiven { get; set; }

    /// <summary>Reports an exception after which the game goes on.</summary>
    public void Report(string complaint, Exception error)
    {
        log.Error(complaint, error);
        Add(error);
    }

    /// <summary>Reports an exception of another thread. It is logged at once and counts in the next frame.</summary>
    public void ReportFromWorker(string complaint, Exception error)
    {
        log.Error(complaint, error);
        ofWorkers.Enqueue(error);
    }

    /// <summary>Runs work on a worker. Where it fails, that is reported, and the task ends with the substitute.</summary>
    /// <param name="complaint">Says what has failed. Only then is it asked for.</param>
    public Task<T> Work<T>(Func<T> work, T substitute, Func<string> complaint) => Task.Run(() =>
    {
        try
        {
            return work();
        }
        catch (Exception error)
        {
            ReportFromWorker(complaint(), error);
            return substitute;
        }
    });

    /// <summary>Counts what workers have reported since the last frame.</summary>
    internal void TakeOverFromWorkers()
    {
        while (ofWorkers.TryDequeue(out var error)) Add(error);
    }

    internal void Report(Component component, string callback, Exception error)
    {
        if (AreForgiven)
        {
            var rest = rests.GetOrCreateValue(component);
            // One that has worked longer than it would rest now is none that always fails.
            if (clock.RealNow > rest.End + rest.Length) rest.Length = FirstRest;
            (rest.End, rest.Length) = (clock.RealNow + rest.Length, Math.Min(rest.Length * 2, LongestRest));
            anyRests = true;
        }
        Report($"{component} failed in {callback}.", error);
    }

    /// <summary>Whether a component is to be left alone because of its last failure.</summary>
    internal bool IsResting(Component component) => anyRests && rests.TryGetValue(component, out var rest) && clock.RealNow < rest.End;

    /// <summary>Calls what may fail without stopping anything else.</summary>
    public void Guard(Action call, string complaint)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Report(complaint, error);
        }
    }

    private void Add(Exception error)
    {
        First ??= error;
        Last = error;
        Count++;
        Happened?.Invoke(error);
    }
}
