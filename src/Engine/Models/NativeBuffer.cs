using System.Runtime.InteropServices;

namespace Halyard.Engine.Models;

/// <summary>Memory outside the collected heap, for large data that soon goes: there it would stay until the next full collection.</summary>
public sealed unsafe class NativeBuffer(int length) : IDisposable
{
    private void* start = NativeMemory.Alloc((nuint)length);

    ~NativeBuffer() => Free();

    public int Length => length;

    /// <summary>The memory, with whatever it held before; empty once it is freed.</summary>
    public Span<byte> Span => new(start, start == null ? 0 : length);

    /// <summary>Gives the end of the memory back. The system mostly leaves the rest where it is, so nothing is copied.</summary>
    public void Shrink(int size)
    {
        start = NativeMemory.Realloc(start, (nuint)size);
        length = size;
    }

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        NativeMemory.Free(start);
        start = null;
    }
}
