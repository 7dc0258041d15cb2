namespace Halyard.Desktop.Sound;

/// <summary>The thread that decodes streamed clips ahead of time.</summary>
internal sealed class StreamFeeder : IDisposable
{
    private const int RestMilliseconds = 40;

    private readonly List<ClipStream> streams = [];
    private readonly AutoResetEvent news = new(false);
    private readonly Thread thread;
    private volatile bool isOver;
    private volatile int rounds;

    public StreamFeeder()
    {
        thread = new(Work) { IsBackground = true, Name = "Music" };
        thread.Start();
    }

    public void Add(ClipStream stream)
    {
        lock (streams) streams.Add(stream);
        news.Set();
    }

    /// <summary>Blocks until every stream's queue is full, for mixing faster than in real time.</summary>
    public void CatchUp()
    {
        // The round that is under way may have passed a stream already.
        int last = rounds + 2;
        while (rounds < last)
        {
            news.Set();
            Thread.Sleep(0);
        }
    }

    /// <summary>Blocks until every stream has been closed; leave them before.</summary>
    public void Dispose()
    {
        isOver = true;
        news.Set();
        thread.Join();
        news.Dispose();
    }

    private void Work()
    {
        var now = new List<ClipStream>();
        while (true)
        {
            now.Clear();
            lock (streams) now.AddRange(streams);
            if (isOver && now.Count == 0) return;
            foreach (var stream in now)
            {
                if (stream.Feed()) continue;
                lock (streams) streams.Remove(stream);
            }
            rounds++;
            news.WaitOne(now.Count > 0 ? RestMilliseconds : Timeout.Infinite);
        }
    }
}
