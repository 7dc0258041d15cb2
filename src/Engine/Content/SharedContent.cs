using System.Collections.Concurrent;

namespace Halyard.Engine.Content;

/// <summary>
/// What this program has read from authored files, for its other worlds, none of which may change it. PERF: a run of tests makes a thousand worlds, which would
/// read the same files again and again. It goes when no world has it any more.
/// </summary>
public sealed class SharedContent<T> where T : class
{
    private readonly ConcurrentDictionary<string, (WeakReference<T> Content, (string Path, long Stamp)[] Files)> known = new();

    /// <param name="paths">All files that it is read from. The first is its key.</param>
    /// <param name="read">
    /// Reads it where no world has it, or where one of the files has changed. What is not sound is not shared, so that each world reads it and tells its faults.
    /// </param>
    public T Get(IEnumerable<string> paths, Func<(T Content, bool IsSound)> read)
    {
        (string Path, long Stamp)[] files = [.. paths.Select(path => (path, ContentFolder.StampOf(path)))];
        if (known.TryGetValue(files[0].Path, out var last) && last.Content.TryGetTarget(out var content) && files.AsSpan().SequenceEqual(last.Files)) return content;
        (content, bool isSound) = read();
        if (isSound) known[files[0].Path] = (new(content), files);
        return content;
    }
}
