using System.Diagnostics;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Uploads resources in pieces, those in view before expected ones, and evicts what was not seen for long.</summary>
/// <param name="keptSeconds">For how long something stays that is not seen. Frames would be no measure: a slow machine has few, and mostly little memory.</param>
internal abstract class Store<T>(double keptSeconds) where T : Stored
{
    /// <summary>The upload queue. The first <see cref="Missed"/> are in view.</summary>
    private readonly List<T> queue = [];

    private readonly List<T> present = [];

    /// <summary>The frames of the last sweeps, to know which one was so long ago.</summary>
    private readonly Queue<(double Time, long Frame)> sweeps = [];

    /// <summary>What was last seen in this frame or before is evicted.</summary>
    private long lastEvicted = -1;

    public bool HasWork => queue.Count > 0;

    /// <summary>Number of resources in view that are not uploaded yet.</summary>
    public int Missed { get; private set; }

    protected IReadOnlyList<T> Queue => queue;

    /// <summary>Marks a resource as used in this frame, and queues its upload if necessary.</summary>
    public void Use(T stored, long frame)
    {
        stored.LastUsed = frame;
        if (stored.IsReady || stored.Need == Need.Seen) return;
        if (stored.Need == Need.Expected) queue.Remove(stored);
        stored.Need = Need.Seen;
        queue.Insert(Missed++, stored);
    }

    /// <summary>Queues an upload with low priority, before the resource is first seen.</summary>
    public void Expect(T stored)
    {
        if (stored.IsReady || stored.Need != Need.None) return;
        stored.Need = Need.Expected;
        queue.Add(stored);
    }

    /// <summary>Uploads the first of the queue, or a piece of it. False where there was nothing that could be uploaded.</summary>
    /// <param name="waits">Whether to wait for a worker that is still preparing it.</param>
    public bool Work(bool waits)
    {
        if (queue is not [var next, ..]) return false;
        if (!next.IsPresent) present.Add(next);
        next.IsPresent = true;
        if (!Send(next, waits)) return false;
        if (next.IsReady) Dequeue(0);
        return true;
    }

    /// <summary>Evicts what was not seen for long. False where that was too much for one frame, so that the next one goes on with it.</summary>
    /// <param name="frame">The present one.</param>
    /// <param name="time">The present one, too, in seconds.</param>
    /// <param name="patience">
    /// Milliseconds after which it stops. Whoever leaves a quarter at once leaves hundreds of meshes, and for a driver it takes longer to free those than a frame has.
    /// </param>
    public bool Sweep(long frame, double time, double patience)
    {
        long start = Stopwatch.GetTimestamp();
        sweeps.Enqueue((time, frame));
        while (sweeps.Peek().Time <= time - keptSeconds) lastEvicted = sweeps.Dequeue().Frame;
        for (int i = queue.Count - 1; i >= 0; i--)
        {
            if (IsKept(queue[i])) continue;
            // It may have been read ahead.
            if (!queue[i].IsPresent) Free(queue[i]);
            Dequeue(i);
        }
        for (int i = present.Count - 1; i >= 0; i--)
        {
            if (IsKept(present[i])) continue;
            Free(present[i]);
            present[i].IsPresent = false;
            present.RemoveAt(i);
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > patience) return false;
        }
        return true;
    }

    public virtual void Delete()
    {
        foreach (var stored in present.Union(queue)) Free(stored);
        present.Clear();
        queue.Clear();
        Missed = 0;
    }

    /// <summary>Uploads a piece. False where it would have had to wait.</summary>
    protected abstract bool Send(T stored, bool waits);

    protected abstract void Free(T stored);

    private bool IsKept(T stored) => !stored.IsDiscarded && (stored.IsLasting || stored.LastUsed > lastEvicted);

    private void Dequeue(int index)
    {
        queue[index].Need = Need.None;
        queue.RemoveAt(index);
        if (index < Missed) Missed--;
    }
}
