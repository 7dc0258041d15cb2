using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>All visible renderers of one kind. The order means nothing and changes when one of them is removed.</summary>
public sealed class ShownSet<T> where T : Renderer
{
    private readonly List<T> all = [];
    private readonly List<int> versions = [];

    public ReadOnlySpan<T> All => CollectionsMarshal.AsSpan(all);

    /// <summary>The versions of the same renderers in one array, so that checking thousands for changes stays in the cache.</summary>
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
