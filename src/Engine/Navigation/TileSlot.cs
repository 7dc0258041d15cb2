using System.Buffers;
using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Navigation;

/// <summary>A tile's place in a mesh, with its connections and the scratch data of path searches.</summary>
/// <param name="index">Its place in the list of all.</param>
/// <param name="whole">The tile without obstacles that may go away.</param>
/// <param name="join">Adds its passages to the neighbours.</param>
internal sealed class TileSlot(int index, NavigationTile whole, Action<TileSlot> join)
{
    private readonly List<TilePortal> passages = [];
    private int[]? firstPassages;
    private Task<NavigationTile>? cutting;
    private int[]? notes;
    private bool isJoined;

    /// <summary>Index of the slot. It forms the upper half of a triangle's number in the mesh.</summary>
    public int Index { get; } = index;

    /// <summary>The tile without obstacles that may go away.</summary>
    public NavigationTile Whole { get; } = whole;

    public NavigationTile Current { get; private set; } = whole;

    /// <summary>
    /// Where a <see cref="PathSearch"/> keeps the note of each triangle. Through most tiles nobody ever looks for a way, so the list is made for the
    /// first who does.
    /// </summary>
    public int[] Notes => notes ??= ArrayPool<int>.Shared.Rent(Current.TriangleCount);

    /// <summary>Whether an obstacle came or went since the tile was last cut.</summary>
    public bool IsStale { get; set; }

    /// <summary>When a stale tile is cut, by the clock; null until that is known.</summary>
    public double? CutAt { get; set; }

    public bool IsCutting => cutting != null;

    /// <summary>The first passage out of a triangle to another tile, or -1. They are found for the first who looks for a way through here.</summary>
    public int FirstPassage(int triangle)
    {
        if (!isJoined) Join();
        return firstPassages![triangle];
    }

    public TilePortal PassageAt(int index) => passages[index];

    /// <summary>Forgets the passages after a change of the tile or a neighbour.</summary>
    public void Part() => isJoined = false;

    public void AddPassage(int triangle, int to, Vector3 left, Vector3 right)
    {
        passages.Add(new(to, left, right, firstPassages![triangle]));
        firstPassages[triangle] = passages.Count - 1;
    }

    public void StartCutting(List<(Area Outline, float Height)> obstacles)
    {
        (IsStale, CutAt) = (false, null);
        cutting = obstacles.Count == 0 ? Task.FromResult(Whole) : Task.Run(() => Whole.Without(obstacles));
    }

    /// <summary>Takes over a tile that a worker has finished; false if there was none.</summary>
    public bool TakeOver(bool wait)
    {
        if (cutting == null || (!wait && !cutting.IsCompleted)) return false;
        var done = cutting;
        cutting = null;
        Current = done.GetAwaiter().GetResult();
        if (notes?.Length < Current.TriangleCount) GiveBack(ref notes);
        return true;
    }

    /// <summary>Gives back its lists when the tile leaves. PERF: a drive passes dozens, and each takes some kilobytes for the first who looks for a way.</summary>
    public void Leave()
    {
        GiveBack(ref notes);
        GiveBack(ref firstPassages);
        isJoined = false;
    }

    private static void GiveBack(ref int[]? list)
    {
        if (list != null) ArrayPool<int>.Shared.Return(list);
        list = null;
    }

    private void Join()
    {
        isJoined = true;
        passages.Clear();
        if (firstPassages?.Length < Current.TriangleCount) GiveBack(ref firstPassages);
        firstPassages ??= ArrayPool<int>.Shared.Rent(Current.TriangleCount);
        Array.Fill(firstPassages, -1);
        join(this);
    }
}
