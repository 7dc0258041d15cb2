using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>All renderers of one kind that can be seen now. The order means nothing and changes when one of them leaves.</summary>
public sealed class ShownSet<T> where T : Renderer
{
    private readonly List<T> all = [];
    private readonly List<int> versions = [];

    public ReadOnlySpan<T> All => CollectionsMarshal.AsSpan(all);

    /// <summary>The versions of the same renderers, side by side, so that looking for changes among thousands takes no way to each.</summary>
    public ReadOnlySpan<int> Versions => CollectionsMarshal.AsSpan(versions);

    public int Count => all.Count;

    internal void Add(T renderer)
    {
        renderer.Slot = all.Count;
        all.Add(renderer);
        versions.Add(renderer.Version);
    }

    internal void Remove(T renderer)
    {
        int slot = renderer.Slot;
        var last = all[^1];
        all[slot] = last;
        last.Slot = slot;
        versions[slot] = versions[^1];
        all.RemoveAt(all.Count - 1);
        versions.RemoveAt(versions.Count - 1);
        renderer.Slot = -1;
    }

    internal void Changed(T renderer) => versions[renderer.Slot] = renderer.Version;
}
