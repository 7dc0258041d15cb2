using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Jitter2.Collision.Shapes;

namespace Halyard.Engine.Physics;

/// <summary>
/// Triangles prepared for collisions, front faces clockwise. Preparing takes about 1 µs a triangle, so large meshes are built on a worker; many
/// colliders may share one. Most of that time goes into a tree that only queries need: far from everybody it is never built.
/// </summary>
public sealed class SolidMesh
{
    private const float Margin = 0.001f;

    private Substance[] substances;
    private readonly Lazy<TriangleTree> tree;
    private Vector3[]? hull;

    /// <param name="positions">The corners.</param>
    /// <param name="indices">Three for each triangle.</param>
    /// <param name="substances">One for each triangle; none where the collider says it for all.</param>
    public SolidMesh(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> indices, ReadOnlySpan<Substance> substances = default)
    {
        Bounds = Box.Around(positions);
        for (int i = 0; i < positions.Length; i++)
            if (!positions[i].IsFinite()) throw new ArgumentException($"Corner {i} of a solid mesh is {positions[i]}.", nameof(positions));
        this.substances = LastingArray.Copy(substances);
        Triangles = MeshWelder.Weld(positions, indices, this.substances, out int count);
        TriangleCount = count;
        tree = new(BuildTree);
    }

    public Box Bounds { get; }

    /// <summary>Number of triangles, without degenerate ones.</summary>
    public int TriangleCount { get; private set; }

    internal TriangleMesh Triangles { get; }

    internal TriangleTree Tree => tree.Value;

    /// <summary>The convex hull, which a moving mesh has as its shape.</summary>
    internal Vector3[] Hull => hull ??= FindHull();

    public (Vector3 A, Vector3 B, Vector3 C) CornersOf(int triangle)
    {
        ref readonly var corners = ref Triangles.Indices[triangle];
        return (Triangles.Vertices[corners.IndexA], Triangles.Vertices[corners.IndexB], Triangles.Vertices[corners.IndexC]);
    }

    /// <summary>Does what the first query would have to wait for, on a worker of a game that somebody plays.</summary>
    public void Complete() => _ = Tree;

    /// <summary>Frees the memory that waits for further meshes.</summary>
    public static void FreeSpareMemory()
    {
        SpareArrays<TriangleMesh.Triangle>.Clear();
        TriangleTree.FreeSpareMemory();
    }

    /// <summary>Leaves its memory to other meshes. From now on nothing meets it.</summary>
    internal void Empty()
    {
        (TriangleCount, substances) = (0, []);
        MeshWelder.Empty(Triangles);
        if (tree.IsValueCreated) tree.Value.Empty();
    }

    internal SolidMesh Stretched(Vector3 scale)
    {
        var stretched = new Vector3[Triangles.Vertices.Length];
        for (int i = 0; i < stretched.Length; i++) stretched[i] = Triangles.Vertices[i] * scale;
        // In a mirror front faces become back faces.
        bool isMirrored = scale.X * scale.Y * scale.Z < 0;
        int[] indices = new int[TriangleCount * 3];
        for (int i = 0; i < TriangleCount; i++)
        {
            ref readonly var corners = ref Triangles.Indices[i];
            var (first, second) = isMirrored ? (corners.IndexB, corners.IndexA) : (corners.IndexA, corners.IndexB);
            (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (first, second, corners.IndexC);
        }
        return new(stretched, indices);
    }

    /// <summary>The surface type of the first triangle on a short line, if the mesh has any.</summary>
    internal Substance? SubstanceOn(Vector3 from, Vector3 to)
    {
        if (substances.Length == 0) return null;
        Substance? found = null;
        var walk = Tree.Along(from, to - from, Vector3.Zero);
        walk.Reach = 1;
        while (walk.MoveNext())
            if (new TriangleColumn(Triangles, walk.Current, 0).Meets(from, to - from, out float share) && share < walk.Reach)
                (walk.Reach, found) = (share, substances[walk.Current]);
        return found;
    }

    private TriangleTree BuildTree()
    {
        using var room = new NativeBuffer(TriangleCount * Unsafe.SizeOf<Box>());
        var boxes = MemoryMarshal.Cast<byte, Box>(room.Span);
        for (int i = 0; i < boxes.Length; i++)
        {
            var (a, b, c) = CornersOf(i);
            var box = Box.Around([a, b, c]);
            // A ray down the seam between two triangles must find at least one of them.
            boxes[i] = new(box.Min - new Vector3(Margin), box.Max + new Vector3(Margin));
        }
        return new(boxes);
    }

    private Vector3[] FindHull()
    {
        var found = new List<Vector3>();
        for (int x = -2; x <= 2; x++)
        for (int y = -2; y <= 2; y++)
        for (int z = -2; z <= 2; z++)
        {
            if (Math.Max(Math.Abs(x), Math.Max(Math.Abs(y), Math.Abs(z))) != 2) continue;
            // A little off the axes, so that a flat side answers with its corners and not with one of them by chance.
            var direction = new Vector3(x + 0.01f, y + 0.02f, z + 0.03f);
            Vector3 outermost = Triangles.Vertices[0];
            foreach (Vector3 position in Triangles.Vertices)
                if (Vector3.Dot(position, direction) > Vector3.Dot(outermost, direction)) outermost = position;
            if (!found.Contains(outermost)) found.Add(outermost);
        }
        return [.. found];
    }
}
