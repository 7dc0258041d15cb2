using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>
/// A mesh builder. It collects faces, each with a surface and a colour, and turns them into a model. Corners of a face run clockwise as seen from
/// outside. What is added while <see cref="IsSolid"/> is set also becomes part of the collider. It holds native memory: whoever made it disposes it.
/// </summary>
/// <param name="isDrawn">Whether anybody will look at the model. Without that it stays empty, and only the collider is built.</param>
public sealed class MeshSketch(bool isDrawn = true) : IDisposable
{
    /// <summary>Size in metres of the cells in which a large model is drawn, unless an eighth of its own size is larger.</summary>
    private const float CellSize = 30;

    private const int MostCellsAcross = 8;

    private readonly Dictionary<string, Layer> layers = [];
    private readonly Dictionary<string, Layer> spareLayers = [];
    private readonly NativeList<int> indices = new();
    private readonly NativeList<byte> keys = new();
    private readonly NativeList<Vector3> solidPoints = new();
    private readonly NativeList<int> solidIndices = new();
    private readonly NativeList<Substance> solidSubstances = new();

    public bool IsSolid { get; set; }

    /// <summary>Takes the solid faces that are added while this is set, in place of the sketch's own collider.</summary>
    public MeshSketch? Bearer { get; set; }

    /// <summary>Faces added while this is set are invisible, but may be solid.</summary>
    public bool IsHidden { get; set; }

    /// <summary>Surface type of solid faces added while this is set, whatever their material.</summary>
    public Substance? MadeOf { get; set; }

    /// <summary>Faces added while this is set are left out from afar. Leaving them out must open no hole.</summary>
    public bool IsTrim { get; set; }

    /// <summary>Takes the size of what stands out from walls, whether it is solid or not.</summary>
    public List<Protrusion>? Protrusions { get; set; }

    /// <summary>The cell of the model that faces are added to. While it is never set, they are sorted by position.</summary>
    public int? Cell { get; set; }

    public bool IsEmpty => layers.Count == 0;

    private sealed class Layer : IDisposable
    {
        public readonly NativeList<Vertex> Vertices = new();
        public readonly NativeList<int> Indices = new();

        /// <summary>Cell and level of detail of each triangle.</summary>
        public readonly NativeList<byte> Keys = new();

        public void Clear()
        {
            Vertices.Clear();
            Indices.Clear();
            Keys.Clear();
        }

        public void Dispose()
        {
            Vertices.Dispose();
            Indices.Dispose();
            Keys.Dispose();
        }
    }

    /// <summary>Removes all faces but keeps the memory, so that a reused builder leaves no garbage.</summary>
    public void Clear()
    {
        foreach (var (surface, layer) in layers)
        {
            layer.Clear();
            // Each stays with its surface, or in the end all would be as large as the largest.
            spareLayers[surface] = layer;
        }
        layers.Clear();
        solidPoints.Clear();
        solidIndices.Clear();
        solidSubstances.Clear();
        (IsSolid, IsHidden, IsTrim, MadeOf, Cell, Bearer, Protrusions) = (false, false, false, null, null, null, null);
    }

    public void Dispose()
    {
        foreach (var layer in layers.Values.Concat(spareLayers.Values)) layer.Dispose();
        layers.Clear();
        spareLayers.Clear();
        indices.Dispose();
        keys.Dispose();
        solidPoints.Dispose();
        solidIndices.Dispose();
        solidSubstances.Dispose();
    }

    /// <summary>A flat face with texture coordinates.</summary>
    public void Face(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> texcoords)
        => Add(surface, colour, corners, texcoords, NormalOf(corners));

    /// <summary>The same with a colour for every corner.</summary>
    public void Face(string surface, ReadOnlySpan<Vector4> colours, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> texcoords)
    {
        Face(surface, Vector4.One, corners, texcoords);
        if (IsHidden || !isDrawn) return;
        var vertices = LayerOf(surface).Vertices.Span[^corners.Length..];
        for (int i = 0; i < corners.Length; i++) vertices[i].Colour = Numbers.PackShares(colours[i]);
    }

    /// <summary>A flat face that faces a direction, with corners in either order. The texture lies on it upright, at its true size.</summary>
    public void Plate(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, Vector3 towards)
    {
        var normal = NormalOf(corners);
        Span<Vector3> ordered = stackalloc Vector3[corners.Length];
        corners.CopyTo(ordered);
        if (Vector3.Dot(normal, towards) < 0)
        {
            ordered.Reverse();
            normal = -normal;
        }
        var right = Vector3.Cross(Vector3.UnitY, -normal).Unit();
        if (right == Vector3.Zero) right = Vector3.UnitX;
        var up = Vector3.Cross(-normal, right);
        float size = Surfaces.SizeOf(surface);
        Span<Vector2> texcoords = stackalloc Vector2[corners.Length];
        for (int i = 0; i < ordered.Length; i++) texcoords[i] = new(Vector3.Dot(ordered[i], right) / size, -Vector3.Dot(ordered[i], up) / size);
        Add(surface, colour, ordered, texcoords, normal);
    }

    /// <summary>An upright box without a floor, rotated to the right by some degrees. Its position is the middle of the floor.</summary>
    public void Box(string surface, Vector4 colour, Vector3 place, Vector3 size, float turn = 0, Vector4? top = null)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        Vector3 right = new Vector3(cos, 0, -sin) * (size.X / 2), ahead = new Vector3(sin, 0, cos) * (size.Z / 2);
        Prism(surface, colour, [place - right - ahead, place + right - ahead, place + right + ahead, place - right + ahead], size.Y, top);
    }

    /// <summary>A prism over a base polygon whose corners run counter-clockwise from above, with a lid.</summary>
    public void Prism(string surface, Vector4 colour, ReadOnlySpan<Vector3> floor, float height, Vector4? top = null)
    {
        Span<Vector3> lid = stackalloc Vector3[floor.Length];
        for (int i = 0; i < floor.Length; i++) lid[i] = floor[i] + new Vector3(0, height, 0);
        Loft(surface, colour, floor, lid);
        Plate(surface, top ?? colour, lid, Vector3.UnitY);
    }

    /// <summary>Joins two rings with the same number of corners, counter-clockwise from above.</summary>
    public void Loft(string surface, Vector4 colour, ReadOnlySpan<Vector3> low, ReadOnlySpan<Vector3> high)
    {
        for (int i = 0; i < low.Length; i++)
        {
            int next = (i + 1) % low.Length;
            ReadOnlySpan<Vector3> side = [low[i], high[i], high[next], low[next]];
            Plate(surface, colour, side, NormalOf(side));
        }
    }

    /// <summary>A patch of curved ground, with a normal and a colour for every corner.</summary>
    public void Ground(string surface, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> normals, ReadOnlySpan<Vector4> colours)
    {
        if (IsSolid) AddSolid(corners, Surfaces.SubstanceOf(surface));
        if (IsHidden || !isDrawn) return;
        var layer = LayerOf(surface);
        float size = Surfaces.SizeOf(surface);
        int first = layer.Vertices.Count;
        for (int i = 0; i < corners.Length; i++)
            layer.Vertices.Add(new(corners[i], normals[i], new(corners[i].X / size, -corners[i].Z / size), colours[i]));
        AddTriangles(layer, surface, first, corners);
    }

    /// <summary>A smooth surface through a grid of shared vertices. With rows going up and columns along x it faces ahead.</summary>
    public void Net(string surface, Vector4 colour, Vector3[,] points, Vector3[,] normals, Func<int, int, Vector2> texcoordAt)
    {
        int rows = points.GetLength(0), columns = points.GetLength(1);
        var layer = IsHidden || !isDrawn ? null : LayerOf(surface);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                layer?.Vertices.Add(new(points[row, column], normals[row, column], texcoordAt(row, column), colour));
                if (row == 0 || column == 0) continue;
                ReadOnlySpan<Vector3> corners = [points[row - 1, column - 1], points[row - 1, column], points[row, column], points[row, column - 1]];
                if (IsSolid) AddSolid(corners, Surfaces.SubstanceOf(surface));
                if (layer == null) continue;
                int last = layer.Vertices.Count - 1, below = last - columns;
                layer.Indices.AddRange([below - 1, below, last, below - 1, last, last - 1]);
                AddKeys(layer, surface, corners);
            }
    }

    /// <summary>Adds an invisible solid face, which stops bodies and cameras.</summary>
    public void AddSolid(ReadOnlySpan<Vector3> corners, Substance substance = Substance.Stone)
    {
        if (Bearer is { } bearer)
        {
            bearer.AddSolid(corners, MadeOf ?? substance);
            return;
        }
        int first = solidPoints.Count;
        solidPoints.AddRange(corners);
        AddFan(solidIndices, first, corners.Length);
        for (int i = 2; i < corners.Length; i++) solidSubstances.Add(MadeOf ?? substance);
    }

    /// <summary>Builds a model that can only be drawn: its vertices are packed.</summary>
    public Model Build(string name, Surfaces surfaces)
    {
        var buffer = new NativeBuffer(layers.Values.Sum(layer => layer.Vertices.Count) * Marshal.SizeOf<Vertex>());
        var vertices = MemoryMarshal.Cast<byte, Vertex>(buffer.Span);
        var parts = new MeshPart[layers.Count];
        indices.Clear();
        keys.Clear();
        int corner = 0, part = 0;
        foreach (var layer in layers.Values)
        {
            parts[part] = new(indices.Count, layer.Indices.Count, part);
            part++;
            foreach (int index in layer.Indices.Span) indices.Add(index + corner);
            keys.AddRange(layer.Keys.Span);
            layer.Vertices.Span.CopyTo(vertices[corner..]);
            corner += layer.Vertices.Count;
        }
        var bounds = Halyard.Engine.Box.Empty;
        foreach (ref readonly var vertex in vertices) bounds = bounds.With(vertex.Position);
        var order = new NativeBuffer(indices.Count * sizeof(int));
        var sorted = MemoryMarshal.Cast<byte, int>(order.Span);
        indices.Span.CopyTo(sorted);
        var cells = bounds.Size.Length() > 2 * CellSize ? SortIntoCells(vertices, bounds, parts, sorted) : null;
        var mesh = new Mesh(buffer, order) { Name = name, Parts = parts, Bounds = bounds, Cells = cells };
        return new()
        {
            Name = name,
            Nodes = [new(name, -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
            Parts = [new(name, 0, [mesh])],
            Materials = [.. layers.Keys.Select(surface => surfaces[surface])],
            Bounds = mesh.Bounds,
        };
    }

    /// <summary>The collider, or null if nothing is solid.</summary>
    public SolidMesh? BuildSolid() => solidIndices.Count == 0 ? null
        : new(solidPoints.Span, solidIndices.Span, solidSubstances.Span);

    private void Add(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> texcoords, Vector3 normal)
    {
        if (IsSolid) AddSolid(corners, Surfaces.SubstanceOf(surface));
        if (IsHidden || !isDrawn) return;
        var layer = LayerOf(surface);
        int first = layer.Vertices.Count;
        var vertex = new Vertex(default, normal, default, colour);
        for (int i = 0; i < corners.Length; i++) layer.Vertices.Add(vertex with { Position = corners[i], Texcoord = texcoords[i] });
        AddTriangles(layer, surface, first, corners);
    }

    private void AddTriangles(Layer layer, string surface, int first, ReadOnlySpan<Vector3> corners)
    {
        AddFan(layer.Indices, first, corners.Length);
        AddKeys(layer, surface, corners);
    }

    private void AddKeys(Layer layer, string surface, ReadOnlySpan<Vector3> corners)
    {
        // A light is seen from far beyond its size.
        int grain = IsTrim && surface != Surfaces.Lamplight ? MeshCells.GrainOf(MathF.Sqrt(SpanOf(corners).Length() / 2)) : 0;
        for (int i = 2; i < corners.Length; i++) layer.Keys.Add((byte)((Cell ?? 0) * MeshCells.Grains + grain));
    }

    private MeshCells SortIntoCells(ReadOnlySpan<Vertex> vertices, Halyard.Engine.Box bounds, MeshPart[] parts, Span<int> sorted)
    {
        if (Cell == null)
        {
            var cells = Vector3.Clamp(Vector3.Round(bounds.Size / CellSize), Vector3.One, new(MostCellsAcross));
            var corners = indices.Span;
            for (int i = 0; i < keys.Count; i++)
            {
                var middle = (vertices[corners[3 * i]].Position + vertices[corners[3 * i + 1]].Position + vertices[corners[3 * i + 2]].Position) / 3;
                var cell = Vector3.Min((middle - bounds.Min) / Vector3.Max(bounds.Size, Vector3.One) * cells, cells - Vector3.One);
                keys.Span[i] += (byte)(((int)cell.Z * (int)cells.X + (int)cell.X) * MeshCells.Grains);
            }
        }
        return MeshCells.Sort(vertices, parts, indices.Span, keys.Span, sorted);
    }

    private static void AddFan(NativeList<int> indices, int first, int corners)
    {
        for (int i = 2; i < corners; i++)
        {
            indices.Add(first);
            indices.Add(first + i - 1);
            indices.Add(first + i);
        }
    }

    private Layer LayerOf(string surface)
    {
        if (layers.TryGetValue(surface, out var layer)) return layer;
        return layers[surface] = spareLayers.GetValueOrDefault(surface) ?? new();
    }

    /// <summary>The normal of a clockwise polygon. Larger triangles have more weight, so that a tiny edge does no harm.</summary>
    public static Vector3 NormalOf(ReadOnlySpan<Vector3> corners) => SpanOf(corners).Unit();

    /// <summary>The sum of the cross products: it is perpendicular to the face and twice as long as its area.</summary>
    private static Vector3 SpanOf(ReadOnlySpan<Vector3> corners)
    {
        var sum = Vector3.Zero;
        for (int i = 2; i < corners.Length; i++) sum += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        return sum;
    }
}
