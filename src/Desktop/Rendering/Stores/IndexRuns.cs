using System.Runtime.InteropServices;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Stretches of a mesh's indices that are to be drawn together. One that goes on where the last ends only makes that longer.</summary>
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

    public void Clear() => runs.Clear();
}
