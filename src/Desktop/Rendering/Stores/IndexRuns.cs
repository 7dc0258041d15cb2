using System.Runtime.InteropServices;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Index ranges of a mesh that are drawn together. Adjacent ones are merged.</summary>
internal sealed class IndexRuns
{
    private readonly List<(int First, int Count)> runs = [];

    public int Count => runs.Count;

    public ReadOnlySpan<(int First, int Count)> All => CollectionsMarshal.AsSpan(runs);

    public void Add(int first, int end)
    {
        if (first == end) return;
        if (runs is [.., var last] && last.First + last.Count == first) runs[^1] = (last.First, end - last.First);
        else runs.Add((first, end - first));
    }

    /// <summary>Takes the share of other runs that lies in a range.</summary>
    public void AddWithin(IndexRuns others, int start, int limit)
    {
        foreach (var (first, count) in others.All)
            if (first < limit && first + count > start) Add(Math.Max(first, start), Math.Min(first + count, limit));
    }

    public void Clear() => runs.Clear();
}
