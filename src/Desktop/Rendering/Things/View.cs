using Halyard.Engine.Objects;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>A draw list: first a loose heap of meshes and entries, then batches of equal ones.</summary>
internal sealed class View
{
    private readonly List<Shape> shapes = [];
    private Shape[] heapShapes = new Shape[1024];
    private uint[] heapEntries = new uint[1024];
    private int heap;
    private Batch[] batches = new Batch[256];
    private int batchCount;
    private readonly List<(Batch Batch, uint Entry)> inCells = [];
    private readonly Dictionary<SceneObject, float> faded = [];
    private int tests;

    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>Clears the list, and drops the references to meshes, which would else outlive their scene.</summary>
    public void Clear()
    {
        Array.Clear(heapShapes, 0, heap);
        Array.Clear(batches, 0, batchCount);
        heap = 0;
        batchCount = 0;
        tests = 0;
        shapes.Clear();
        inCells.Clear();
        faded.Clear();
    }

    /// <summary>Replaces the list by these batches.</summary>
    public void Take(params ReadOnlySpan<Batch> shown)
    {
        Clear();
        shown.CopyTo(batches);
        batchCount = shown.Length;
    }

    /// <summary>Takes down how far a vehicle or prop has given way to the camera, for its lights and those who sit in it.</summary>
    public void Fade(SceneObject part, float opacity) => faded[part.Root] = MathF.Min(opacity, OpacityOf(part));

    /// <summary>How opaque the vehicle or prop is to which something belongs; 1 for all others.</summary>
    public float OpacityOf(SceneObject part) => faded.Count == 0 ? 1 : faded.GetValueOrDefault(part.Root, 1);

    /// <param name="entry">Where the thing's data begins; above it, how far it has faded; see <see cref="Entries"/>.</param>
    public void Add(Shape shape, uint entry, bool isOccluder)
    {
        if (heap == heapShapes.Length)
        {
            Array.Resize(ref heapShapes, heap * 2);
            Array.Resize(ref heapEntries, heap * 2);
        }
        heapShapes[heap] = shape;
        heapEntries[heap++] = entry;
        if (shape.Whole + shape.Odd == 0) shapes.Add(shape);
        if (Entries.IsOdd(entry)) shape.Odd++;
        else shape.Whole++;
        shape.HasSpecial |= Entries.IsSpecial(entry);
        shape.HasOccluder |= isOccluder;
    }

    /// <summary>Adds an instance. One of which only some cells are drawn is never batched.</summary>
    public void Add(Shape shape, uint entry, in CellChoice cells)
    {
        bool isOdd = Entries.IsOdd(entry), isOccluder = !isOdd && cells.Occluders.Seen != 0;
        inCells.Add((new(shape, 0, 1, isOdd)
        {
            Cells = cells, IsSpecial = Entries.IsSpecial(entry), IsOccluder = isOccluder,
            Test = cells.IsWorthTesting(shape.Cells!) ? ++tests : 0,
        }, entry));
    }

    /// <summary>Groups equal meshes into batches, at the end of the frame's entries.</summary>
    public void Sort(Entries entries)
    {
        int most = shapes.Count * 2 + inCells.Count;
        if (batches.Length < most) batches = new Batch[most * 2];
        foreach (var (batch, entry) in inCells)
        {
            batches[batchCount++] = batch with { First = entries.Count };
            entries.Add(1)[0] = entry;
        }
        int next = entries.Count;
        foreach (var shape in shapes)
        {
            if (shape.Whole > 0) batches[batchCount++] = new(shape, next, shape.Whole, IsOdd: false) { IsOccluder = shape.HasOccluder };
            shape.NextWhole = next;
            next += shape.Whole;
            if (shape.Odd > 0) batches[batchCount++] = new(shape, next, shape.Odd, IsOdd: true) { IsSpecial = shape.HasSpecial };
            shape.NextOdd = next;
            next += shape.Odd;
            (shape.Whole, shape.Odd, shape.HasSpecial, shape.HasOccluder) = (0, 0, false, false);
        }
        var row = entries.Add(heap);
        int first = entries.Count - heap;
        for (int i = 0; i < heap; i++)
        {
            var shape = heapShapes[i];
            uint entry = heapEntries[i];
            int place = Entries.IsOdd(entry) ? shape.NextOdd++ : shape.NextWhole++;
            row[place - first] = entry;
        }
    }
}
