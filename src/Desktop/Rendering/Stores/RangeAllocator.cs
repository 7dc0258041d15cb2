/*
 * Hands out index ranges from a list of free ones kept in ascending order; callers must remember
 * each count, since Free needs it back with the index.
 */
namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Allocates and frees ranges of a fixed buffer. Adjacent free ranges are merged.</summary>
internal sealed class RangeAllocator(int size)
{
    private readonly List<(int First, int Count)> free = [(0, size)];

    public int Size { get; private set; } = size;

    /// <summary>Index of the allocated range, or -1 where no room is left.</summary>
    public int Take(int count)
    {
        // The lowest range with enough room is taken, and cut from its front.
        for (int i = 0; i < free.Count; i++)
        {
            var (first, room) = free[i];
            if (room < count) continue;
            if (room == count) free.RemoveAt(i);
            else free[i] = (first + count, room - count);
            return first;
        }
        return -1;
    }

    public void Free(int first, int count)
    {
        if (count == 0) return;
        int next = 0;
        while (next < free.Count && free[next].First < first) next++;
        // Joining the right neighbour first lets the left one absorb both: with (0, 4) and (8, 4)
        // free, Free(4, 4) leaves (0, 12).
        if (next < free.Count && free[next].First == first + count)
        {
            count += free[next].Count;
            free.RemoveAt(next);
        }
        if (next > 0 && free[next - 1].First + free[next - 1].Count == first) free[next - 1] = (free[next - 1].First, free[next - 1].Count + count);
        else free.Insert(next, (first, count));
    }

    public void Grow(int size)
    {
        // The added tail begins at the old Size, so Size must change afterwards.
        Free(Size, size - Size);
        Size = size;
    }
}
