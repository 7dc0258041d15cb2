using System.Runtime.CompilerServices;
using Halyard.Engine.Models;

namespace Halyard.Engine.Physics;

/// <summary>
/// A pool of large arrays, for the meshes of land that streams. PERF: these arrays are pinned, so only a full collection frees them, and a flight over a
/// city started one every twelve seconds. All worlds share the pool, because meshes are built before any world has them.
/// </summary>
internal static class SpareArrays<T> where T : unmanaged
{
    /// <summary>Bytes from which on an array is worth keeping, and those that wait at most.</summary>
    private const int Least = LastingArray.Large, Most = 8 << 20;

    private static readonly List<T[]> Waiting = [];

    private static long size;

    /// <summary>An array of that length or up to a quarter longer, with anything in it.</summary>
    public static T[] Take(int length)
    {
        if (SizeOf(length) >= Least)
        {
            lock (Waiting)
            {
                int best = -1;
                for (int i = 0; i < Waiting.Count; i++)
                    if (Waiting[i].Length >= length && Waiting[i].Length <= length + length / 4 && (best < 0 || Waiting[i].Length < Waiting[best].Length)) best = i;
                if (best >= 0) return TakeAt(best);
            }
        }
        return LastingArray.New<T>(length);
    }

    /// <summary>Takes an array that nobody reads any more. The ones that have waited longest make room for it.</summary>
    public static void Give(T[] array)
    {
        if (SizeOf(array.Length) is < Least or > Most) return;
        lock (Waiting)
        {
            Waiting.Add(array);
            size += SizeOf(array.Length);
            while (size > Most) TakeAt(0);
        }
    }

    public static void Clear()
    {
        lock (Waiting)
        {
            Waiting.Clear();
            size = 0;
        }
    }

    private static T[] TakeAt(int index)
    {
        var array = Waiting[index];
        Waiting.RemoveAt(index);
        size -= SizeOf(array.Length);
        return array;
    }

    private static long SizeOf(int length) => (long)length * Unsafe.SizeOf<T>();
}
