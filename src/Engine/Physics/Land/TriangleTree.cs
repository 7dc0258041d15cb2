using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Physics;

/// <summary>A bounding volume hierarchy (BVH) of a mesh's triangles. Built once, on a worker; read by any thread.</summary>
internal sealed class TriangleTree
{
    private const int LeafSize = 3, Bins = 16;

    private Node[] nodes;
    private readonly int[] order;

    /// <param name="triangles">The bounding box of each.</param>
    public TriangleTree(ReadOnlySpan<Box> triangles)
    {
        order = LastingArray.New<int>(triangles.Length);
        for (int i = 0; i < order.Length; i++) order[i] = i;
        // Each triangle might get a leaf of its own.
        using var room = new NativeBuffer(2 * triangles.Length * Unsafe.SizeOf<Node>());
        var found = MemoryMarshal.Cast<byte, Node>(room.Span);
        int count = Math.Min(triangles.Length, 1);
        if (count > 0) Divide(found, ref count, 0, triangles, 0, triangles.Length);
        nodes = SpareArrays<Node>.Take(count);
        found[..count].CopyTo(nodes);
    }

    /// <summary>Leaves nothing to be found, and the memory to the next tree.</summary>
    public void Empty()
    {
        SpareArrays<Node>.Give(nodes);
        nodes = [];
    }

    public static void FreeSpareMemory() => SpareArrays<Node>.Clear();

    /// <summary>All triangles whose bounding box overlaps another one.</summary>
    public BoxWalk Within(Box box) => new(this, box);

    /// <summary>
    /// All triangles that a moving box may hit, roughly the nearest first. After a hit the caller shortens <see cref="RayWalk.Reach"/>.
    /// </summary>
    public RayWalk Along(Vector3 from, Vector3 way, Vector3 half) => new(this, from, way, half);

    private void Divide(Span<Node> found, ref int taken, int at, ReadOnlySpan<Box> triangles, int first, int count)
    {
        var (around, middles) = (Box.Empty, Box.Empty);
        for (int i = first; i < first + count; i++)
        {
            around = around.With(triangles[order[i]]);
            middles = middles.With(triangles[order[i]].Centre);
        }
        int half = count > LeafSize ? Part(triangles, middles, first, count) : 0;
        if (half == 0)
        {
            found[at] = new(around.Min, around.Max, first, count);
            return;
        }
        int children = taken;
        taken += 2;
        found[at] = new(around.Min, around.Max, children, 0);
        Divide(found, ref taken, children, triangles, first, half);
        Divide(found, ref taken, children + 1, triangles, first + half, count - half);
    }

    /// <summary>
    /// Splits triangles by the surface area heuristic, since the chance that a ray hits a box grows with its surface. Streets have long thin
    /// triangles; split in the middle, half of them would lie in its way. Returns the size of the first half.
    /// </summary>
    private int Part(ReadOnlySpan<Box> triangles, Box middles, int first, int count)
    {
        Span<Box> bins = stackalloc Box[Bins];
        Span<int> counts = stackalloc int[Bins];
        Span<float> after = stackalloc float[Bins];
        float best = float.PositiveInfinity;
        int bestAxis = 0, bestBin = 0;
        for (int axis = 0; axis < 3; axis++)
        {
            if (middles.Size[axis] <= 0) continue;
            bins.Fill(Box.Empty);
            counts.Clear();
            for (int i = first; i < first + count; i++)
            {
                int bin = BinOf(triangles[order[i]], middles, axis);
                bins[bin] = bins[bin].With(triangles[order[i]]);
                counts[bin]++;
            }
            var (box, number) = (Box.Empty, 0);
            for (int bin = Bins - 1; bin > 0; bin--)
            {
                (box, number) = (box.With(bins[bin]), number + counts[bin]);
                after[bin] = number * Surface(box);
            }
            (box, number) = (Box.Empty, 0);
            for (int bin = 1; bin < Bins; bin++)
            {
                (box, number) = (box.With(bins[bin - 1]), number + counts[bin - 1]);
                float cost = number * Surface(box) + after[bin];
                if (number == 0 || number == count || cost >= best) continue;
                (best, bestAxis, bestBin) = (cost, axis, bin);
            }
        }
        // All in one place: any half will do.
        if (bestBin == 0) return count / 2;
        int end = first;
        for (int i = first; i < first + count; i++)
        {
            if (BinOf(triangles[order[i]], middles, bestAxis) >= bestBin) continue;
            (order[i], order[end]) = (order[end], order[i]);
            end++;
        }
        return end - first;
    }

    private static int BinOf(Box triangle, Box middles, int axis)
        => Math.Clamp((int)((triangle.Centre[axis] - middles.Min[axis]) / middles.Size[axis] * Bins), 0, Bins - 1);

    private static float Surface(Box box)
    {
        if (box.IsEmpty) return 0;
        var size = box.Size;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    /// <summary>A node: with a count a leaf with the triangles from <paramref name="First"/> on; without one the parent of two more nodes.</summary>
    private readonly record struct Node(Vector3 Min, Vector3 Max, int First, int Count);

    /// <summary>The stack of nodes still to be visited. Each level leaves one behind, and a thousand million triangles have 30.</summary>
    [InlineArray(64)]
    private struct Waiting
    {
        private int first;
    }

    /// <summary>The distance at which the ray enters each node on the stack.</summary>
    [InlineArray(64)]
    private struct Entries
    {
        private float first;
    }

    public ref struct BoxWalk
    {
        private readonly TriangleTree tree;
        private readonly Box box;
        private Waiting waiting;
        private int count;
        private int next;
        private int end;

        public BoxWalk(TriangleTree tree, Box box)
        {
            (this.tree, this.box) = (tree, box);
            if (tree.nodes.Length > 0) waiting[count++] = 0;
        }

        public readonly int Current => tree.order[next - 1];

        public readonly BoxWalk GetEnumerator() => this;

        public bool MoveNext()
        {
            while (next == end)
            {
                if (count == 0) return false;
                ref readonly var node = ref tree.nodes[waiting[--count]];
                if (!box.Overlaps(new(node.Min, node.Max))) continue;
                if (node.Count > 0) (next, end) = (node.First, node.First + node.Count);
                else
                {
                    waiting[count++] = node.First;
                    waiting[count++] = node.First + 1;
                }
            }
            next++;
            return true;
        }
    }

    public ref struct RayWalk
    {
        private readonly TriangleTree tree;
        private readonly BoxPath path;
        private Waiting waiting;
        private Entries entries;
        private int count;
        private int next;
        private int end;

        public RayWalk(TriangleTree tree, Vector3 from, Vector3 way, Vector3 half)
        {
            this.tree = tree;
            path = new(from, way, half);
            // PERF: clearing what is written before it is read would cost as much as a short walk.
            Unsafe.SkipInit(out waiting);
            Unsafe.SkipInit(out entries);
            if (tree.nodes.Length > 0) Wait(0, Enter(tree.nodes[0]));
        }

        /// <summary>The remaining length of the ray, in lengths of its direction.</summary>
        public float Reach { get; set; } = float.MaxValue;

        public readonly int Current => tree.order[next - 1];

        public bool MoveNext()
        {
            while (next == end)
            {
                if (count == 0) return false;
                count--;
                // Something nearer has been met since this half began to wait.
                if (entries[count] > Reach) continue;
                ref readonly var node = ref tree.nodes[waiting[count]];
                if (node.Count > 0)
                {
                    (next, end) = (node.First, node.First + node.Count);
                    continue;
                }
                float one = Enter(tree.nodes[node.First]), other = Enter(tree.nodes[node.First + 1]);
                // The nearer half waits on top, to be looked at first.
                if (one < other)
                {
                    Wait(node.First + 1, other);
                    Wait(node.First, one);
                }
                else
                {
                    Wait(node.First, one);
                    Wait(node.First + 1, other);
                }
            }
            next++;
            return true;
        }

        private void Wait(int node, float entry)
        {
            if (entry > Reach) return;
            waiting[count] = node;
            entries[count++] = entry;
        }

        private readonly float Enter(in Node node) => path.Enter(node.Min.AsVector128Unsafe(), node.Max.AsVector128Unsafe());
    }
}
