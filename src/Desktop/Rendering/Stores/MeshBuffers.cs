using System.Numerics;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>
/// Makes buffers for vertices and indices, and fills large ones again that evicted meshes have left: a driver clears whatever is new, and for some megabytes that
/// can take longer than a frame has.
/// </summary>
internal sealed unsafe class MeshBuffers(GL gl)
{
    /// <summary>Bytes of the smallest buffer that is kept.</summary>
    private const int LeastKept = 1 << 18;

    /// <summary>Bytes up to which buffers are made ahead, and that all kept ones have together while a loading screen stands, when memory is scarcest.</summary>
    private const int MostStocked = 32 << 20;

    /// <summary>The same in play. Whoever drives fast leaves whole quarters behind some seconds before the next ones come and fill the same buffers.</summary>
    private const int MostKept = 64 << 20;

    /// <summary>
    /// The same at all times where the processor draws: the buffers then lie in the system's memory, and to make one takes little of frames that are so long.
    /// </summary>
    private const int MostWithoutCard = 8 << 20;

    /// <summary>
    /// Sizes of buffers that are made ahead: mostly that of a full section of vertices, which fits what the ground and houses of the city's tiles take.
    /// </summary>
    private static readonly int[] StockSizes = [7 << 18, 7 << 18, 7 << 16, 7 << 18, 7 << 18, 7 << 16, 13 << 16];

    /// <summary>The oldest first.</summary>
    private readonly List<MeshBuffer> spare = [];

    private int kept;
    private int mostKept = MostStocked;
    private int stocked;

    /// <summary>Number of large buffers made so far, each of which took long.</summary>
    public int LargeMade { get; private set; }

    /// <summary>Tells whether a loading screen stands, behind which fewer buffers are kept, and whether there is no graphics card.</summary>
    public void Follow(bool isCovered, bool isDrawnByProcessor)
    {
        mostKept = isDrawnByProcessor ? MostWithoutCard : isCovered ? MostStocked : MostKept;
        Shrink();
    }

    /// <summary>A buffer for so many bytes, with anything in it.</summary>
    public MeshBuffer Take(int size)
    {
        int best = -1;
        for (int i = 0; i < spare.Count; i++)
            if (spare[i].Size >= size && spare[i].Size / 2 <= size && (best < 0 || spare[i].Size < spare[best].Size)) best = i;
        return best >= 0 ? Remove(best) : Make(size);
    }

    public void Return(MeshBuffer buffer)
    {
        if (buffer.Size < LeastKept)
        {
            gl.DeleteBuffer(buffer.Id);
            return;
        }
        spare.Add(buffer);
        kept += buffer.Size;
        Shrink();
    }

    /// <summary>Makes a buffer for later; false where there are enough. Called while a loading screen hides what that takes.</summary>
    public bool StockUp()
    {
        int size = StockSizes[stocked % StockSizes.Length];
        if (kept + size > Math.Min(mostKept, MostStocked)) return false;
        Return(Make(size));
        stocked++;
        return true;
    }

    public void Delete()
    {
        while (spare.Count > 0) gl.DeleteBuffer(Remove(0).Id);
    }

    private void Shrink()
    {
        while (kept > mostKept) gl.DeleteBuffer(Remove(0).Id);
    }

    private MeshBuffer Make(int size)
    {
        // Few sizes fit more meshes. This makes none an eighth larger than it need be.
        if (size >= LeastKept && (1 << (BitOperations.Log2((uint)size) - 3)) is var unit)
        {
            size = (size + unit - 1) / unit * unit;
            LargeMade++;
        }
        uint buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null, BufferUsageARB.StaticDraw);
        return new(buffer, size);
    }

    private MeshBuffer Remove(int index)
    {
        var buffer = spare[index];
        spare.RemoveAt(index);
        kept -= buffer.Size;
        return buffer;
    }
}
