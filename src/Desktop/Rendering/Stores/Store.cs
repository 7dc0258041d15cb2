namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Sends things to the graphics card piece by piece, and takes off what nobody has seen for long.</summary>
internal abstract class Store<T>(int keptFrames) where T : Stored
{
    private readonly List<T> wanted = [];

    public bool HasWork => wanted.Count > 0;

    public int Waiting => wanted.Count;

    protected List<T> Present { get; } = [];

    /// <summary>Tells that the thing is seen in this frame, so that it is sent soon.</summary>
    public void Use(T stored, long frame)
    {
        stored.LastUsed = frame;
        if (stored.IsCurrent || stored.IsWanted) return;
        stored.IsWanted = true;
        wanted.Add(stored);
    }

    /// <summary>Sends what was asked for first, or a piece of it.</summary>
    public void Work()
    {
        var next = wanted[0];
        if (!next.IsPresent) Present.Add(next);
        next.IsPresent = true;
        Send(next);
        if (!next.IsCurrent) return;
        wanted.RemoveAt(0);
        next.IsWanted = false;
    }

    public void Sweep(long frame)
    {
        wanted.RemoveAll(static stored => stored.IsDiscarded);
        for (int i = Present.Count - 1; i >= 0; i--)
        {
            if (Present[i].IsLasting || (frame - Present[i].LastUsed < keptFrames && !Present[i].IsDiscarded)) continue;
            Free(Present[i]);
            Present[i].IsPresent = false;
            Present.RemoveAt(i);
        }
    }

    protected abstract void Send(T stored);

    protected abstract void Free(T stored);
}
