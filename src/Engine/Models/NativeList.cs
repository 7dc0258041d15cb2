using System.Runtime.InteropServices;

namespace Halyard.Engine.Models;

/// <summary>A growing array outside the collected heap, whose large arrays would stay there until the next full collection each time it grows.</summary>
public sealed unsafe class NativeList<T> : IDisposable where T : unmanaged
{
    private const int LeastRoom = 64;

    private T* items;
    private int room;

    ~NativeList() => Free();

    public int Count { get; private set; }

    /// <summary>The items, until the next one is added.</summary>
    public Span<T> Span => new(items, Count);

    public void Add(T item)
    {
        if (Count == room) Grow(Count + 1);
        items[Count++] = item;
    }

    public void AddRange(ReadOnlySpan<T> added)
    {
        if (Count + added.Length > room) Grow(Count + added.Length);
        added.CopyTo(new(items + Count, added.Length));
        Count += added.Length;
    }

    /// <summary>Removes all items but keeps the memory.</summary>
    public void Clear() => Count = 0;

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Grow(int least)
    {
        int larger = Math.Max(Math.Max(least, LeastRoom), 2 * room);
        var moved = (T*)NativeMemory.Alloc((nuint)larger, (nuint)sizeof(T));
        // PERF: the GNU allocator would copy under its lock, and each thread that wants memory meanwhile would wait for that, also the one that draws.
        Span.CopyTo(new(moved, Count));
        NativeMemory.Free(items);
        items = moved;
        room = larger;
    }

    private void Free()
    {
        NativeMemory.Free(items);
        items = null;
        room = Count = 0;
    }
}
