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
        (sorter ?? throw new InvalidOperationException("An index takes nothing more once it has been searched.")).Insert(area.Shape.EnvelopeInternal, values.Count);
        values.Add(value);
    }

    /// <summary>All entries whose bounding box intersects that of an area.</summary>
    public IList<T> Near(Area area) => Near(area.Shape.EnvelopeInternal);

    public IList<T> Near(Vector2 min, Vector2 max) => Near(new Envelope(min.X, max.X, min.Y, max.Y));

    private List<T> Near(Envelope bounds)
    {
        var tree = nodes ?? Flatten();
        var found = new List<T>();
        if (bounds.IsNull) return found;
        for (int i = 0; i < tree.Length;)
        {
            ref readonly var node = ref tree[i];
            bool isNear = node.MinX <= bounds.MaxX && node.MaxX >= bounds.MinX && node.MinY <= bounds.MaxY && node.MaxY >= bounds.MinY;
            if (isNear && node.Value >= 0) found.Add(values[node.Value]);
            i = isNear ? i + 1 : node.Next;
        }
        return found;
    }

    /// <summary>Ends the adding. Workers that search for the first time at once all wait for the same tree.</summary>
    private Node[] Flatten()
    {
        lock (gate)
        {
            nodes ??= sorter!.Flatten();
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
            var flat = new List<Node>();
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
