using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Lends native buffers, since fresh memory costs more than what is written into it. Any thread may call it.</summary>
internal sealed class BufferPool
{
    /// <summary>Bytes of the largest buffer that is kept: the pixels of a usual picture. A larger one would hardly be wanted again.</summary>
    private const int LargestKept = 4 << 20;

    /// <summary>Bytes of all that are kept: more would lie idle at the end of a loading screen, when memory is scarcest.</summary>
    private const int MostKept = 12 << 20;

    private readonly List<NativeBuffer> spare = [];
    private int kept;

    public NativeBuffer Take(int length)
    {
        lock (spare)
        {
            int known = spare.FindIndex(buffer => buffer.Length == length);
            if (known < 0) return new(length);
            var taken = spare[known];
            spare.RemoveAt(known);
            kept -= length;
            return taken;
        }
    }

    public void Return(NativeBuffer buffer)
    {
        lock (spare)
        {
            if (buffer.Length <= LargestKept && kept + buffer.Length <= MostKept)
            {
                spare.Add(buffer);
                kept += buffer.Length;
                return;
            }
        }
        buffer.Dispose();
    }

    /// <summary>Frees what is not lent.</summary>
    public void Clear()
    {
        lock (spare)
        {
            foreach (var buffer in spare) buffer.Dispose();
            spare.Clear();
            kept = 0;
        }
    }
}
