using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>
/// Clusters of a large mesh for culling and level of detail. The triangles of each material are sorted by grid cell, and within a cell from coarse to
/// fine: a view draws only the cells that it sees, and of each only the grains large enough to notice, still in one call.
/// </summary>
public sealed class MeshCells
{
    public const int Most = 64, Grains = 4;

    /// <summary>Upper limit of the faces' size in each grain, in metres. The first grain is always drawn.</summary>
    private static readonly float[] GrainSizes = [float.PositiveInfinity, 1.6f, 0.6f, 0.2f];

    /// <summary>First index of each grain of each cell of each submesh, and the end of the last.</summary>
    private readonly int[] starts;

    /// <summary>Cumulative triangle count of each cell up to each grain.</summary>
    private readonly int[] totals;

    private readonly ulong[] filled;

    /// <summary>For each submesh its share of the mesh's surface.</summary>
    private readonly float[] shares;

    private MeshCells(int parts, int cells)
    {
        starts = new int[parts * cells * Grains + 1];
        totals = new int[cells * Grains];
        filled = new ulong[parts * Grains];
        shares = new float[parts];
        Bounds = new Box[cells];
        Array.Fill(Bounds, Box.Empty);
    }

    /// <summary>Bounding boxes of the cells; empty for a cell without triangles.</summary>
    public Box[] Bounds { get; }

    /// <summary>The grain that holds faces of a size.</summary>
    public static int GrainOf(float size) => GrainsOver(size) - 1;

    /// <summary>The number of grains whose faces are larger than a size.</summary>
    public static int GrainsOver(float size)
    {
        int grains = 1;
        while (grains < Grains && GrainSizes[grains] > size) grains++;
        return grains;
    }

    /// <summary>Sorts triangles by cell and grain.</summary>
    /// <param name="parts">They follow each other without gaps, and stay where they are.</param>
    /// <param name="keys">For each triangle: its cell times <see cref="Grains"/>, plus its grain.</param>
    public static MeshCells Sort(
        ReadOnlySpan<Vertex> vertices, ReadOnlySpan<MeshPart> parts, ReadOnlySpan<int> indices, ReadOnlySpan<byte> keys, Span<int> sorted)
    {
        int highest = 0;
        foreach (byte key in keys) highest = Math.Max(highest, key);
        var cells = new MeshCells(parts.Length, highest / Grains + 1);
        Span<int> next = stackalloc int[cells.totals.Length];
        for (int part = 0; part < parts.Length; part++)
        {
            int first = parts[part].FirstIndex, end = first + parts[part].IndexCount;
            cells.MakeRoom(part, first, keys[(first / 3)..(end / 3)], next);
            cells.shares[part] = SurfaceOf(vertices, indices[first..end]);
            for (int i = first; i < end; i++)
            {
                int key = keys[i / 3];
                sorted[next[key]++] = indices[i];
                cells.Bounds[key / Grains] = cells.Bounds[key / Grains].With(vertices[indices[i]].Position);
            }
        }
        cells.starts[^1] = indices.Length;
        float surface = cells.shares.Sum();
        foreach (ref float share in cells.shares.AsSpan()) share /= surface;
        for (int key = 0; key < cells.totals.Length; key++)
            if (key % Grains > 0) cells.totals[key] += cells.totals[key - 1];
        return cells;
    }

    /// <summary>The share of the mesh's surface that a submesh has.</summary>
    public float ShareOf(int part) => shares[part];

    /// <summary>The index range of a submesh's first grains in a cell.</summary>
    public (int First, int End) RunOf(int part, int cell, int grains)
    {
        int first = (part * Bounds.Length + cell) * Grains;
        return (starts[first], starts[first + grains]);
    }

    public int TrianglesOf(int cell, int grains) => totals[cell * Grains + grains - 1];

    /// <summary>A bit mask of the cells in which a submesh has triangles of a grain.</summary>
    public ulong Filled(int part, int grain) => filled[part * Grains + grain];

    private static float SurfaceOf(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        float surface = 0;
        for (int i = 0; i < indices.Length; i += 3)
        {
            var corner = vertices[indices[i]].Position;
            surface += Vector3.Cross(vertices[indices[i + 1]].Position - corner, vertices[indices[i + 2]].Position - corner).Length();
        }
        return surface;
    }

    /// <summary>Counts the triangles of each grain of a submesh and reserves their ranges.</summary>
    private void MakeRoom(int part, int firstIndex, ReadOnlySpan<byte> keys, Span<int> firsts)
    {
        firsts.Clear();
        foreach (byte key in keys) firsts[key]++;
        for (int key = 0; key < firsts.Length; key++)
        {
            int triangles = firsts[key];
            totals[key] += triangles;
            if (triangles > 0) filled[part * Grains + key % Grains] |= 1ul << key / Grains;
            starts[part * firsts.Length + key] = firsts[key] = firstIndex;
            firstIndex += triangles * 3;
        }
    }
}
