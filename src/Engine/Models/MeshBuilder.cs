/*
 * Gathers the vertices, triangles, skinning weights and morph targets of several glTF primitives
 * into one set of arrays and hands them to a single mesh. The constructor measures the primitives
 * and allocates; each call of Add fills the next free stretch, and Build passes the arrays on. Two
 * running counters hold the state between calls, so Add must get exactly the primitives that the
 * constructor counted: more would overrun the arrays, fewer would leave zeroed vertices and
 * indices at the end.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using SharpGLTF.Schema2;

namespace Halyard.Engine.Models;

/// <summary>
/// Merges the triangles of a glTF mesh, one primitive for each material, into one mesh. PERF: hundreds of models are read before a scene begins, so
/// each array is made once, in its full length.
/// </summary>
internal sealed class MeshBuilder
{
    private readonly Vector3[] positions;
    private readonly Vector3[] normals;
    private readonly Vector2[] texcoords;
    private readonly Vector4[] colours;
    private readonly JointWeights[] weights;
    private readonly int[] indices;
    private readonly List<MeshPart> parts = [];
    private readonly List<MeshShape> shapes = [];
    private byte[] paints = [];
    private int corners;
    /// <summary>
    /// Number of indices written so far, and so the place of the next one, not of the last.
    /// </summary>
    private int lastIndex;

    /// <param name="primitives">All that will be added.</param>
    public MeshBuilder(IReadOnlyCollection<MeshPrimitive> primitives)
    {
        int count = primitives.Sum(CornersOf);
        (positions, normals, texcoords) = (new Vector3[count], new Vector3[count], new Vector2[count]);
        // A primitive without indices gets one for each vertex.
        indices = new int[primitives.Sum(primitive => primitive.IndexAccessor?.Count ?? CornersOf(primitive))];
        // One coloured primitive is enough for colours, as the others can be filled with white.
        // Weights need all primitives to have them; otherwise the array stays empty and the mesh
        // counts as not skinned.
        colours = primitives.Any(primitive => primitive.GetVertexAccessor("COLOR_0") != null) ? new Vector4[count] : [];
        weights = primitives.All(primitive => primitive.GetVertexAccessor("WEIGHTS_0") != null) ? new JointWeights[count] : [];
    }

    /// <param name="primitive">Its vertices and triangles are added.</param>
    /// <param name="material">Index of the material. Primitives with the same one must follow each other, and become one submesh.</param>
    /// <param name="paint">Number of the paint above it, or 0.</param>
    /// <param name="shapeNames">Names of the morph targets.</param>
    public void Add(MeshPrimitive primitive, int material, byte paint, string[] shapeNames)
    {
        // Where this primitive begins; the steps below fill from here up to the counters, which
        // the next two lines advance.
        int first = corners, firstIndex = lastIndex;
        foreach (var position in primitive.GetVertexAccessor("POSITION").AsVector3Array()) positions[corners++] = GltfSpace.Convert(position);
        AddTriangles(primitive, first);
        // Stretches a submesh over the new indices: one that starts at 0 with 300 indices grows to
        // 360 when 60 more follow.
        if (parts.Count > 0 && parts[^1].Material == material) parts[^1] = parts[^1] with { IndexCount = lastIndex - parts[^1].FirstIndex };
        else parts.Add(new(firstIndex, lastIndex - firstIndex, material));
        if (paint > 0)
        {
            // Made at the first painted primitive, so an unpainted mesh keeps an empty array and
            // vertices added before stay 0.
            if (paints.Length == 0) paints = new byte[positions.Length];
            paints.AsSpan(first..corners).Fill(paint);
        }

        if (primitive.GetVertexAccessor("NORMAL") is { } normalData)
        {
            int next = first;
            foreach (var normal in normalData.AsVector3Array()) normals[next++] = GltfSpace.Convert(normal).Unit();
        }
        else AddFlatNormals(first, firstIndex);
        primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array().CopyTo(texcoords, first);
        // Vertex colours multiply the material's, so zeros left here would turn the primitive
        // black.
        if (primitive.GetVertexAccessor("COLOR_0") is { } colourData) colourData.AsColorArray(1).CopyTo(colours, first);
        else if (colours.Length > 0) colours.AsSpan(first..corners).Fill(Vector4.One);
        if (weights.Length > 0) AddWeights(primitive, first);
        AddShapes(primitive, shapeNames, first);
    }

    public Mesh Build(string name) => new()
    {
        Name = name,
        Positions = positions,
        Normals = normals,
        Texcoords = texcoords,
        Colours = colours,
        Paints = paints,
        Weights = weights,
        Indices = indices,
        Parts = [.. parts],
        Shapes = [.. shapes],
        Bounds = positions.Length > 0 ? Box.Around(positions) : new(Vector3.Zero, Vector3.Zero),
    };

    private static int CornersOf(MeshPrimitive primitive) => primitive.GetVertexAccessor("POSITION").Count;

    /// <summary>
    /// Shifts indices from the primitive's own count to the merged one, then swaps two of each
    /// triangle: with 100 vertices before it, 0, 1, 2 becomes 100, 102, 101.
    /// </summary>
    private void AddTriangles(MeshPrimitive primitive, int first)
    {
        int start = lastIndex;
        if (primitive.IndexAccessor is { } order)
            foreach (uint corner in order.AsIndicesArray()) indices[lastIndex++] = first + (int)corner;
        else
            for (int corner = first; corner < corners; corner++) indices[lastIndex++] = corner;
        // Our space is a mirror of theirs, so each triangle is turned round.
        for (int i = start; i + 2 < lastIndex; i += 3) (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
    }

    /// <summary>
    /// Sums the cross products of the triangles at each vertex, so larger triangles count for more
    /// and shared vertices come out smooth. It needs the indices already turned round, or the
    /// normals would point inwards, and starts from the array's zeros.
    /// </summary>
    private void AddFlatNormals(int first, int firstIndex)
    {
        for (int i = firstIndex; i + 2 < lastIndex; i += 3)
        {
            var corner = positions[indices[i]];
            var normal = Vector3.Cross(positions[indices[i + 1]] - corner, positions[indices[i + 2]] - corner);
            for (int k = 0; k < 3; k++) normals[indices[i + k]] += normal;
        }
        for (int i = first; i < corners; i++) normals[i] = normals[i].Unit();
    }

    private void AddWeights(MeshPrimitive primitive, int first)
    {
        var joints = primitive.GetVertexAccessor("JOINTS_0").AsVector4Array();
        var shares = primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array();
        for (int i = 0; i < joints.Count; i++)
        {
            var (joint, share) = (joints[i], shares[i]);
            float sum = share.X + share.Y + share.Z + share.W;
            // Scales the shares to add up to 1, as JointWeights expects: 0.5 and 0.3 become 0.625
            // and 0.375. A vertex without any weight hangs wholly on its first joint.
            weights[first + i] = new((byte)joint.X, (byte)joint.Y, (byte)joint.Z, (byte)joint.W, sum > 0 ? share / sum : Vector4.UnitX);
        }
    }

    /// <summary>
    /// Each primitive adds shapes of its own, so a name can occur once for each primitive.
    /// </summary>
    private void AddShapes(MeshPrimitive primitive, string[] names, int first)
    {
        for (int i = 0; i < primitive.MorphTargetsCount; i++)
        {
            var target = primitive.GetMorphTargetAccessors(i);
            var offsets = target["POSITION"].AsVector3Array();
            var turns = target.TryGetValue("NORMAL", out var normalData) ? normalData.AsVector3Array() : null;
            // Keeps only vertices whose position moves; one whose normal alone changes is left
            // out.
            int[] moved = [.. Enumerable.Range(0, offsets.Count).Where(corner => offsets[corner] != Vector3.Zero)];
            shapes.Add(new(
                i < names.Length ? names[i] : $"Shape{i}",
                Array.ConvertAll(moved, corner => first + corner),
                Array.ConvertAll(moved, corner => GltfSpace.Convert(offsets[corner])),
                Array.ConvertAll(moved, corner => turns == null ? Vector3.Zero : GltfSpace.Convert(turns[corner]))));
        }
    }
}
