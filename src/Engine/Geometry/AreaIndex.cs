using System.Numerics;
using NetTopologySuite.Geometries;
using NetTopologySuite.Index.Strtree;

namespace Halyard.Engine.Geometry;

/// <summary>
/// A spatial index of areas by their bounding boxes. Add all of them before the first query. It is a tree in arrays: the collector would have to follow every
/// node of one made of objects.
/// </summary>
public sealed class AreaIndex<T>
{
    private readonly List<T> values = [];
    private readonly Lock gate = new();
    private Sorter? sorter = new();

    /// <summary>Each node right before what lies under it. Null until the first query.</summary>
    private Node[]? nodes;

    public void Add(Area area, T value)
    {
        (sorter ?? throw new InvalidOperationException("An index takes nothing more once it has been searched.")).Insert(area.Bounds, values.Count);
        values.Add(value);
    }

    /// <summary>All entries whose bounding box intersects that of an area.</summary>
    public IList<T> Near(Area area) => area.Bounds is { IsNull: false } bounds ? Near(bounds.MinX, bounds.MinY, bounds.MaxX, bounds.MaxY) : [];

    public IList<T> Near(Vector2 min, Vector2 max) => Near(min.X, min.Y, max.X, max.Y);

    /// <summary>Whether a condition holds for an entry whose bounding box intersects a rectangle. It leaves nothing behind.</summary>
    /// <param name="asked">What the condition needs to know.</param>
    public bool Exists<TAsked>(Vector2 min, Vector2 max, TAsked asked, Func<T, TAsked, bool> holds)
    {
        for (int i = 0; FindNext(ref i, min.X, min.Y, max.X, max.Y) is var found and >= 0;)
            if (holds(values[found], asked)) return true;
        return false;
    }

    private List<T> Near(double minX, double minY, double maxX, double maxY)
    {
        var near = new List<T>();
        for (int i = 0; FindNext(ref i, minX, minY, maxX, maxY) is var found and >= 0;) near.Add(values[found]);
        return near;
    }

    /// <summary>Finds the next entry near a rectangle, from a node on, which becomes the one behind it. -1 if there is none.</summary>
    private int FindNext(ref int at, double minX, double minY, double maxX, double maxY)
    {
        var tree = nodes ?? Flatten();
        while (at < tree.Length)
        {
            ref readonly var node = ref tree[at];
            bool isNear = node.MinX <= maxX && node.MaxX >= minX && node.MinY <= maxY && node.MaxY >= minY;
            at = isNear ? at + 1 : node.Next;
            if (isNear && node.Value >= 0) return node.Value;
        }
        return -1;
    }

    /// <summary>Ends the adding. Workers that search for the first time at once all wait for the same tree.</summary>
    private Node[] Flatten()
    {
        lock (gate)
        {
            if (nodes != null) return nodes;
            values.TrimExcess();
            nodes = sorter!.Flatten();
            sorter = null;
            return nodes;
        }
    }

    /// <param name="Next">The node that follows all that lies under this one.</param>
    /// <param name="Value">Index of the entry, or -1 for a box around others.</param>
    private readonly record struct Node(double MinX, double MaxX, double MinY, double MaxY, int Next, int Value);

    private sealed class Sorter : STRtree<int>
    {
        public Node[] Flatten()
        {
            // Boxes around others come on top: one for each ten, one for each ten of those, and so on.
            var flat = new List<Node>(Count + Count / 8 + 1);
            if (!IsEmpty) Add(Root, flat);
            return [.. flat];
        }

        private static void Add(IBoundable<Envelope, int> from, List<Node> flat)
        {
            int place = flat.Count;
            flat.Add(default);
            var inner = from as AbstractNode<Envelope, int>;
            if (inner != null)
                foreach (var child in inner.ChildBoundables) Add(child, flat);
            // The empty box of an empty area is near nothing.
            var bounds = from.Bounds is { IsNull: false } box ? box : new Envelope(double.PositiveInfinity, double.PositiveInfinity, 0, 0);
            flat[place] = new(bounds.MinX, bounds.MaxX, bounds.MinY, bounds.MaxY, flat.Count, inner == null ? from.Item : -1);
        }
    }
}
