using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>
/// Collects faces, each made of a surface and painted with a colour, and turns them into a model. Corners of a face are given clockwise
/// as one sees it from outside. What is drawn while <see cref="IsSolid"/> is set also stops whoever runs into it.
/// </summary>
internal sealed class MeshSketch
{
    private readonly Dictionary<string, Layer> layers = [];
    private readonly List<Vector3> solidPoints = [];
    private readonly List<int> solidIndices = [];
    private readonly List<Substance> solidSubstances = [];

    public bool IsSolid { get; set; }

    /// <summary>How solid faces sound while it is set, whatever their surface.</summary>
    public Substance? MadeOf { get; set; }

    public bool IsEmpty => layers.Count == 0;

    private sealed class Layer
    {
        public readonly List<Vector3> Positions = [];
        public readonly List<Vector3> Normals = [];
        public readonly List<Vector2> Texcoords = [];
        public readonly List<Vector4> Colours = [];
        public readonly List<int> Indices = [];
    }

    /// <summary>A flat face, and where its corners lie in the surface's picture.</summary>
    public void Face(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> texcoords)
        => Add(surface, colour, corners, texcoords, NormalOf(corners));

    /// <summary>A flat face turned towards a direction, in whatever order its corners come. The picture lies on it upright, at its true size.</summary>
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

    /// <summary>An upright box without a floor, turned to the right by some degrees. Its place is the middle of the floor.</summary>
    public void Box(string surface, Vector4 colour, Vector3 place, Vector3 size, float turn = 0, Vector4? top = null)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        Vector3 right = new Vector3(cos, 0, -sin) * (size.X / 2), ahead = new Vector3(sin, 0, cos) * (size.Z / 2);
        Prism(surface, colour, [place - right - ahead, place + right - ahead, place + right + ahead, place - right + ahead], size.Y, top);
    }

    /// <summary>Walls round a floor whose corners run counter-clockwise from above, and a lid.</summary>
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

    /// <summary>A piece of curved ground, with a normal for every corner.</summary>
    public void Ground(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector3> normals)
    {
        var layer = LayerOf(surface);
        float size = Surfaces.SizeOf(surface);
        int first = layer.Positions.Count;
        for (int i = 0; i < corners.Length; i++)
        {
            layer.Positions.Add(corners[i]);
            layer.Normals.Add(normals[i]);
            layer.Texcoords.Add(new(corners[i].X / size, -corners[i].Z / size));
            layer.Colours.Add(colour);
        }
        AddFan(layer.Indices, first, corners.Length);
        if (IsSolid) AddSolid(corners, Surfaces.SubstanceOf(surface));
    }

    /// <summary>Stops whoever runs into it, and cameras, without a face of its own.</summary>
    public void AddSolid(ReadOnlySpan<Vector3> corners, Substance substance = Substance.Stone)
    {
        int first = solidPoints.Count;
        solidPoints.AddRange(corners);
        AddFan(solidIndices, first, corners.Length);
        for (int i = 2; i < corners.Length; i++) solidSubstances.Add(MadeOf ?? substance);
    }

    public Model Build(string name, Surfaces surfaces)
    {
        Vector3[] positions = [.. layers.Values.SelectMany(layer => layer.Positions)];
        var indices = new int[layers.Values.Sum(layer => layer.Indices.Count)];
        var parts = new MeshPart[layers.Count];
        int vertex = 0, index = 0, part = 0;
        foreach (var layer in layers.Values)
        {
            parts[part] = new(index, layer.Indices.Count, part);
            part++;
            foreach (int corner in CollectionsMarshal.AsSpan(layer.Indices)) indices[index++] = corner + vertex;
            vertex += layer.Positions.Count;
        }
        var mesh = new Mesh
        {
            Name = name,
            Positions = positions,
            Normals = [.. layers.Values.SelectMany(layer => layer.Normals)],
            Texcoords = [.. layers.Values.SelectMany(layer => layer.Texcoords)],
            Colours = [.. layers.Values.SelectMany(layer => layer.Colours)],
            Indices = indices,
            Parts = parts,
            Bounds = Halyard.Engine.Box.Around(positions),
        };
        return new()
        {
            Name = name,
            Nodes = [new(name, -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
            Parts = [new(name, 0, [mesh])],
            Materials = [.. layers.Keys.Select(surface => surfaces[surface])],
            Bounds = mesh.Bounds,
        };
    }

    /// <summary>What stops a body, or none.</summary>
    public SolidMesh? BuildSolid() => solidIndices.Count == 0 ? null
        : new(CollectionsMarshal.AsSpan(solidPoints), CollectionsMarshal.AsSpan(solidIndices), CollectionsMarshal.AsSpan(solidSubstances));

    private void Add(string surface, Vector4 colour, ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> texcoords, Vector3 normal)
    {
        var layer = LayerOf(surface);
        int first = layer.Positions.Count;
        layer.Positions.AddRange(corners);
        layer.Texcoords.AddRange(texcoords);
        for (int i = 0; i < corners.Length; i++)
        {
            layer.Normals.Add(normal);
            layer.Colours.Add(colour);
        }
        AddFan(layer.Indices, first, corners.Length);
        if (IsSolid) AddSolid(corners, Surfaces.SubstanceOf(surface));
    }

    private static void AddFan(List<int> indices, int first, int corners)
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
        return layers[surface] = new();
    }

    /// <summary>Of corners that run clockwise. Large triangles count for more, so that a tiny edge does no harm.</summary>
    private static Vector3 NormalOf(ReadOnlySpan<Vector3> corners)
    {
        var sum = Vector3.Zero;
        for (int i = 2; i < corners.Length; i++) sum += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        return sum.Unit();
    }
}
