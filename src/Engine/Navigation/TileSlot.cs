using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Navigation;

/// <summary>A tile's place in a mesh, with its connections and the scratch data of path searches.</summary>
internal sealed class TileSlot(int index, NavigationTile whole)
{
    private readonly List<TilePortal> passages = [];
    private int[] firstPassages = [];
    private Task<NavigationTile>? cutting;
    private int[]? notes;

    /// <summary>Index of the slot. It forms the upper half of a triangle's number in the mesh.</summary>
    public int Index { get; } = index;

    /// <summary>The tile without obstacles that may go away.</summary>
    public NavigationTile Whole { get; } = whole;

    public NavigationTile Current { get; private set; } = whole;

    /// <summary>
    /// Where a <see cref="PathSearch"/> keeps the note of each triangle. Through most tiles nobody ever looks for a way, so the list is made for the
    /// first who does.
    /// </summary>
    public int[] Notes => notes ??= new int[Current.TriangleCount];

    /// <summary>Whether an obstacle came or went since the tile was last cut.</summary>
    public bool IsStale { get; set; }

    public bool IsCutting => cutting != null;

    public bool IsBusy => IsStale || IsCutting;

    public int FirstPassage(int triangle) => triangle < firstPassages.Length ? firstPassages[triangle] : -1;

    public TilePortal PassageAt(int index) => passages[index];

    public void ClearPassages()
    {
        passages.Clear();
        if (firstPassages.Length != Current.TriangleCount) firstPassages = new int[Current.TriangleCount];
        Array.Fill(firstPassages, -1);
    }

    public void AddPassage(int triangle, int to, Vector3 left, Vector3 right)
    {
        passages.Add(new(to, left, right, firstPassages[triangle]));
        firstPassages[triangle] = passages.Count - 1;
    }

    public void StartCutting(List<(Area Outline, float Height)> obstacles)
    {
        IsStale = false;
        cutting = obstacles.Count == 0 ? Task.FromResult(Whole) : Task.Run(() => Whole.Without(obstacles));
    }

    /// <summary>Takes over a tile that a worker has finished; false if there was none.</summary>
    public bool TakeOver(bool wait)
    {
        if (cutting == null || (!wait && !cutting.IsCompleted)) return false;
        var done = cutting;
        cutting = null;
        Current = done.GetAwaiter().GetResult();
        if (notes?.Length < Current.TriangleCount) notes = null;
        return true;
    }
}
