using System.Runtime.CompilerServices;

namespace Halyard.Engine.Models;

/// <summary>
/// Makes arrays that stay for long. PERF: most lie in the heap of pinned objects, which no collection compacts. To move them took most of the time for which the
/// loading screen stands still at its end.
/// </summary>
public static class LastingArray
{
    /// <summary>Bytes from which on an array is pinned: small ones that are freed would leave gaps that nothing fits.</summary>
    public const int Large = 85_000;

    /// <summary>The same for what hardly ever goes before the world does.</summary>
    private const int LargeForGood = 2000;

    /// <summary>An array with anything in it.</summary>
    public static T[] New<T>(int length) where T : unmanaged => New<T>(length, Large);

    /// <summary>The same for movements.</summary>
    public static T[] NewForGood<T>(int length) where T : unmanaged => New<T>(length, LargeForGood);

    public static T[] Copy<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var copy = New<T>(values.Length);
        values.CopyTo(copy);
        return copy;
    }

    private static T[] New<T>(int length, int leastPinned) where T : unmanaged
        => GC.AllocateUninitializedArray<T>(length, pinned: (long)length * Unsafe.SizeOf<T>() >= leastPinned);
}
