using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using SharpGLTF.Schema2;

namespace Halyard.Engine.Models;

/// <summary>Merges the primitives of a glTF mesh, one for each material, into one mesh.</summary>
internal sealed class MeshBuilder
{
    private readonly List<Vector3> positions = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Vector2> texcoords = [];
    private readonly List<Vector4> colours = [];
    private readonly List<byte> paints = [];
    private readonly List<JointWeights> weights = [];
    private readonly List<int> indices = [];
    private readonly List<MeshPart> parts = [];
    private readonly List<MeshShape> shapes = [];

    /// <param name="material">Index of the material. Primitives with the same one must follow each other, and become one submesh.</param>
    /// <param name="paint">Number of the paint above it, or 0.</param>
    public void Add(MeshPrimitive primitive, int material, byte paint, string[] shapeNames)
    {
        int first = positions.Count, firstIndex = indices.Count;
        foreach (var position in primitive.GetVertexAccessor("POSITION").AsVector3Array()) positions.Add(GltfSpace.Convert(position));
        int count = positions.Count - first;
        foreach (var (a, b, c) in primitive.GetTriangleIndices()) indices.AddRange([first + a, first + c, first + b]);
        if (parts.Count > 0 && parts[^1].Material == material) parts[^1] = parts[^1] with { IndexCount = indices.Count - parts[^1].FirstIndex };
        else parts.Add(new(firstIndex, indices.Count - firstIndex, material));
        paints.AddRange(Enumerable.Repeat(paint, count));

        if (primitive.GetVertexAccessor("NORMAL") is { } normalData)
            foreach (var normal in normalData.AsVector3Array()) normals.Add(GltfSpace.Convert(normal).Unit());
        else AddFlatNormals(first, firstIndex);
        if (primitive.GetVertexAccessor("TEXCOORD_0") is { } texcoordData) texcoords.AddRange(texcoordData.AsVector2Array());
        else texcoords.AddRange(Enumerable.Repeat(Vector2.Zero, count));
        AddColours(primitive, first, count);
        AddWeights(primitive);
        AddShapes(primitive, shapeNames, first);
    }

    public Mesh Build(string name) => new()
    {
        Name = name,
        Positions = [.. positions],
        Normals = [.. normals],
        Texcoords = [.. texcoords],
        Colours = [.. colours],
        Paints = paints.Exists(paint => paint > 0) ? [.. paints] : [],
        Weights = weights.Count == positions.Count ? [.. weights] : [],
        Indices = [.. indices],
        Parts = [.. parts],
        Shapes = [.. shapes],
        Bounds = positions.Count > 0 ? Box.Around(CollectionsMarshal.AsSpan(positions)) : new(Vector3.Zero, Vector3.Zero),
    };

    private void AddFlatNormals(int first, int firstIndex)
    {
        var sums = new Vector3[positions.Count - first];
        for (int i = firstIndex; i < indices.Count; i += 3)
        {
            var corner = positions[indices[i]];
            var normal = Vector3.Cross(positions[indices[i + 1]] - corner, positions[indices[i + 2]] - corner);
            for (int k = 0; k < 3; k++) sums[indices[i + k] - first] += normal;
        }
        foreach (var sum in sums) normals.Add(sum.Unit());
    }

    private void AddColours(MeshPrimitive primitive, int first, int count)
    {
        if (primitive.GetVertexAccessor("COLOR_0") is { } data)
        {
            while (colours.Count < first) colours.Add(Vector4.One);
            colours.AddRange(data.AsColorArray(1));
        }
        else if (colours.Count > 0) colours.AddRange(Enumerable.Repeat(Vector4.One, count));
    }

    private void AddWeights(MeshPrimitive primitive)
    {
        var joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        var shares = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        if (joints == null || shares == null) return;
        for (int i = 0; i < joints.Count; i++)
        {
            var share = shares[i];
            float sum = share.X + share.Y + share.Z + share.W;
            weights.Add(new((byte)joints[i].X, (byte)joints[i].Y, (byte)joints[i].Z, (byte)joints[i].W, sum > 0 ? share / sum : Vector4.UnitX));
        }
    }

    private void AddShapes(MeshPrimitive primitive, string[] names, int first)
    {
        for (int i = 0; i < primitive.MorphTargetsCount; i++)
        {
            var target = primitive.GetMorphTargetAccessors(i);
            var offsets = target["POSITION"].AsVector3Array();
            var turns = target.TryGetValue("NORMAL", out var normalData) ? normalData.AsVector3Array() : null;
            int[] moved = [.. Enumerable.Range(0, offsets.Count).Where(corner => offsets[corner] != Vector3.Zero)];
            shapes.Add(new(
                i < names.Length ? names[i] : $"Shape{i}",
                [.. moved.Select(corner => first + corner)],
                [.. moved.Select(corner => GltfSpace.Convert(offsets[corner]))],
                [.. moved.Select(corner => turns == null ? Vector3.Zero : GltfSpace.Convert(turns[corner]))]));
        }
    }
}
