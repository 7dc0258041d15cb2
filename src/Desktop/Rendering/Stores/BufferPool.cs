using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Lends native buffers, since fresh memory costs more than what is written into it. Any thread may call it.</summary>
internal sealed class BufferPool
{
    /// <summary>Bytes of the largest buffer that is kept: the pixels of a usual picture. A larger one would hardly be wanted again.</summary>
    private const int LargestKept = 4 << 20;

    private readonly List<NativeBuffer> spare = [];

    public NativeBuffer Take(int length)
    {
        lock (spare)
        {
            int known = spare.FindIndex(buffer => buffer.Length == length);
            if (known < 0) return new(length);
            var taken = spare[known];
            spare.RemoveAt(known);
            return taken;
        }
    }

    public void Return(NativeBuffer buffer)
    {
        if (buffer.Length > LargestKept) buffer.Dispose();
        else lock (spare) spare.Add(buffer);
    }

    /// <summary>Frees what is not lent.</summary>
    public void Clear()
    {
        lock (spare)
        {
            foreach (var buffer in spare) buffer.Dispose();
            spare.Clear();
        }
    }
}
