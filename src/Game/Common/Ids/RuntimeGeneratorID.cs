using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Ids;

[Singleton]
public sealed class RuntimeGeneratorID : Component, IRuntimeGeneratorID
{
    private const int End = int.MaxValue - 1;

    private int last;

    internal int Last { set => last = value; }

    /// <summary>The next id, from 1 up. Any thread may ask.</summary>
    public int GetUniqueID()
    {
        // After the one call that fails, the numbers start again.
        Interlocked.CompareExchange(ref last, -1, End);
        int next = Interlocked.Increment(ref last);
        return next < End ? next : throw new InvalidOperationException("ATTENTION! Read max id value!");
    }
}
