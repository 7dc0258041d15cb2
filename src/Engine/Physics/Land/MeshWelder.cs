using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Engine.Models;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Builds the solver's meshes: joins corners at the same place, leaves out degenerate triangles and finds the neighbours of all others. PERF: the result is
/// that of the solver's own builder, but its tables were a fifth of all garbage while a city is loaded.
/// </summary>
internal static class MeshWelder
{
    /// <summary>Squared double area, in square metres, below which a triangle is degenerate.</summary>
    private const float LeastArea = 1e-12f;

    /// <param name="positions">The corners.</param>
    /// <param name="indices">Three for each triangle.</param>
    /// <param name="substances">One for each triangle, or none; they move to the places that their triangles get in the mesh.</param>
    /// <param name="count">Number of triangles that the mesh has. Its array may be longer.</param>
    public static TriangleMesh Weld(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> indices, Span<Substance> substances, out int count)
    {
        using var joinedRoom = new NativeBuffer(positions.Length * sizeof(int));
        using var foundRoom = new NativeBuffer(indices.Length / 3 * Unsafe.SizeOf<TriangleMesh.Triangle>());
        var joined = MemoryMarshal.Cast<byte, int>(joinedRoom.Span);
        var found = MemoryMarshal.Cast<byte, TriangleMesh.Triangle>(foundRoom.Span);
        var vertices = Join(positions, joined);
        count = 0;
        for (int i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (joined[indices[i]], joined[indices[i + 1]], joined[indices[i + 2]]);
            var span = JVector.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            if (span.LengthSquared() < LeastArea) continue;
            if (!substances.IsEmpty) substances[count] = substances[i / 3];
            found[count++] = new(a, b, c) { Normal = JVector.Normalize(span) };
        }
        FindNeighbours(found[..count]);
        var mesh = new TriangleMesh(ReadOnlySpan<JTriangle>.Empty);
        var triangles = SpareArrays<TriangleMesh.Triangle>.Take(count);
        found[..count].CopyTo(triangles);
        (VerticesOf(mesh), TrianglesOf(mesh)) = (vertices, triangles);
        return mesh;
    }

    /// <summary>Leaves a mesh without triangles, whose array the next one may get.</summary>
    public static void Empty(TriangleMesh mesh)
    {
        SpareArrays<TriangleMesh.Triangle>.Give(TrianglesOf(mesh));
        TrianglesOf(mesh) = [];
    }

    /// <summary>Numbers the places of all corners, and returns them.</summary>
    private static JVector[] Join(ReadOnlySpan<Vector3> positions, Span<int> joined)
    {
        using var room = new NativeBuffer(SlotsFor(positions.Length) * sizeof(int));
        var firsts = MemoryMarshal.Cast<byte, int>(room.Span);
        firsts.Fill(-1);
        int count = 0;
        for (int i = 0; i < positions.Length; i++)
        {
            int slot = positions[i].GetHashCode() & firsts.Length - 1;
            while (firsts[slot] >= 0 && positions[firsts[slot]] != positions[i]) slot = slot + 1 & firsts.Length - 1;
            if (firsts[slot] < 0) (firsts[slot], joined[i]) = (i, count++);
            else joined[i] = joined[firsts[slot]];
        }
        var vertices = LastingArray.New<JVector>(count);
        for (int i = positions.Length - 1; i >= 0; i--) vertices[joined[i]] = positions[i];
        return vertices;
    }

    private static void FindNeighbours(Span<TriangleMesh.Triangle> triangles)
    {
        using var room = new NativeBuffer(SlotsFor(triangles.Length * 3) * Unsafe.SizeOf<Edge>());
        var edges = MemoryMarshal.Cast<byte, Edge>(room.Span);
        edges.Fill(new(0, 0, -1));
        for (int i = 0; i < triangles.Length; i++)
        {
            var (a, b, c) = (triangles[i].IndexA, triangles[i].IndexB, triangles[i].IndexC);
            Add(edges, new(a, b, i));
            Add(edges, new(b, c, i));
            Add(edges, new(c, a, i));
        }
        foreach (ref var triangle in triangles)
        {
            triangle.NeighborA = SlotOf(edges, triangle.IndexC, triangle.IndexB).Triangle;
            triangle.NeighborB = SlotOf(edges, triangle.IndexA, triangle.IndexC).Triangle;
            triangle.NeighborC = SlotOf(edges, triangle.IndexB, triangle.IndexA).Triangle;
        }
    }

    private static void Add(Span<Edge> edges, Edge edge)
    {
        ref var slot = ref SlotOf(edges, edge.From, edge.To);
        if (slot.Triangle < 0) slot = edge;
    }

    /// <summary>The slot of an edge in a hash table, or the free one for it.</summary>
    private static ref Edge SlotOf(Span<Edge> edges, int from, int to)
    {
        int slot = HashCode.Combine(from, to) & edges.Length - 1;
        while (edges[slot].Triangle >= 0 && (edges[slot].From, edges[slot].To) != (from, to)) slot = slot + 1 & edges.Length - 1;
        return ref edges[slot];
    }

    /// <summary>The size of a hash table, of which at least a third stays free.</summary>
    private static int SlotsFor(int count) => (int)BitOperations.RoundUpToPowerOf2((uint)(count + count / 2 + 1));

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "vertices")]
    private static extern ref JVector[] VerticesOf(TriangleMesh mesh);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "indices")]
    private static extern ref TriangleMesh.Triangle[] TrianglesOf(TriangleMesh mesh);

    /// <summary>An edge and the first triangle that has it; without one the slot is free.</summary>
    private readonly record struct Edge(int From, int To, int Triangle);
}
