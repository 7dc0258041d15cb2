using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>All renderers of one kind that can be seen now. The order means nothing and changes when one of them leaves.</summary>
public sealed class ShownSet<T> where T : Renderer
{
    private readonly List<T> all = [];

    public ReadOnlySpan<T> All => CollectionsMarshal.AsSpan(all);

    public int Count => all.Count;

    internal void Add(T renderer)
    {
        renderer.Slot = all.Count;
        all.Add(renderer);
    }

    internal void Remove(T renderer)
    {
        int slot = renderer.Slot;
        var last = all[^1];
        all[slot] = last;
        last.Slot = slot;
        all.RemoveAt(all.Count - 1);
    }
}
