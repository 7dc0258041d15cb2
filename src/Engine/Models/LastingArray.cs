using System.Runtime.CompilerServices;

namespace Halyard.Engine.Models;

/// <summary>
/// Makes arrays that stay for long. PERF: large ones lie in the heap of pinned objects, which no collection compacts. To move them took most of the time for
/// which the loading screen stands still at its end.
/// </summary>
internal static class LastingArray
{
    /// <summary>Bytes from which on the runtime keeps an array among the large objects.</summary>
    private const int Large = 85_000;

    /// <summary>An array with anything in it.</summary>
    public static T[] New<T>(int length) where T : unmanaged => GC.AllocateUninitializedArray<T>(length, pinned: (long)length * Unsafe.SizeOf<T>() >= Large);

    public static T[] Copy<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var copy = New<T>(values.Length);
        values.CopyTo(copy);
        return copy;
    }
}
