using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Models;

/// <summary>Skinning weights of a vertex: up to four joints and their weights, a byte each, packed as the graphics card reads them.</summary>
public readonly record struct JointWeights(uint Joints, uint Shares)
{
    /// <param name="shares">The weights, which add up to 1.</param>
    public JointWeights(byte joint0, byte joint1, byte joint2, byte joint3, Vector4 shares)
        : this(joint0 | (uint)joint1 << 8 | (uint)joint2 << 16 | (uint)joint3 << 24, Numbers.PackShares(shares))
    {
    }

    /// <summary>All the weight on one joint.</summary>
    public static JointWeights Of(int joint) => new((byte)joint, 0, 0, 0, Vector4.UnitX);
}

/// <summary>A submesh: a range of indices with one material.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount, int Material);

/// <summary>A run of a large mesh's triangles with vertices that no other run uses, so that each can have small buffers of its own.</summary>
public readonly record struct MeshSection(int FirstIndex, int EndIndex, int FirstVertex, int EndVertex);

/// <summary>A morph target (blend shape), such as closed eyes: offsets of a few vertices.</summary>
public sealed record MeshShape(string Name, int[] Corners, Vector3[] Offsets, Vector3[] NormalOffsets);

/// <summary>Vertex and index data; front faces are clockwise. Shared by everything that shows it, and not changed once it is shown.</summary>
public sealed class Mesh
{
    /// <summary>
    /// Most vertices of a section, so that two bytes are enough for an index. A driver may clear the whole memory of a new buffer at once, which takes it too
    /// long for one frame where that is much more; but each section takes draw calls of its own.
    /// </summary>
    private const int MostInSection = ushort.MaxValue;

    /// <summary>The empty mesh, which replaces a detail from far away.</summary>
    public static Mesh Nothing { get; } = new()
    {
        Name = "Nothing",
        Positions = new Vector3[3],
        Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
        Texcoords = new Vector2[3],
        Indices = [0, 1, 2],
        Parts = [],
        Bounds = new(Vector3.Zero, Vector3.Zero),
    };

    /// <summary>Bytes of vertices from which on it is worth while to read them again.</summary>
    private const int LeastStored = 1 << 13;

    private NativeBuffer? packed;

    /// <summary>
    /// The indices of a mesh that will only be drawn. PERF: each tile of a city brings a megabyte of them, which lives until it is uploaded. On the heap that
    /// was a third of all that is allocated in play, and collections copied it while all threads stood.
    /// </summary>
    private NativeBuffer? packedIndices;

    /// <summary>Whether meshes of other worlds have the same arrays.</summary>
    private bool isShared;

    /// <summary>Where the arrays lie while they are not in memory, and their lengths.</summary>
    private (MeshFile.Place Place, int Vertices, int Indices, int Weights)? stored;

    /// <summary>The answers of <see cref="HasFoliage"/> for the roughness map that was last asked about.</summary>
    private Foliage? foliage;

    public Mesh()
    {
    }

    /// <summary>A mesh that will only be drawn, of packed vertices and whole numbers as indices. It takes over both buffers.</summary>
    [SetsRequiredMembers]
    public Mesh(NativeBuffer vertices, NativeBuffer indices)
    {
        (Name, Positions, Normals, Texcoords, Indices, Parts) = ("", [], [], [], [], []);
        (packed, packedIndices) = (vertices, indices);
        Join(vertices, OwnIndices);
        CutIfLarge();
    }

    public required string Name { get; init; }
    public required Vector3[] Positions { get; set; }
    public required Vector3[] Normals { get; set; }
    public required Vector2[] Texcoords { get; set; }

    /// <summary>Vertex colours, which multiply the material's colour; empty for white.</summary>
    public Vector4[] Colours { get; set; } = [];

    /// <summary>
    /// For each vertex the number of the paint that covers its submesh's material: 1 or 2, as in <see cref="Material.Paint"/>, or 0. Empty where nothing is
    /// painted.
    /// </summary>
    public byte[] Paints { get; init; } = [];

    public JointWeights[] Weights { get; set; } = [];

    /// <summary>Three for each triangle. Where they lie outside the heap this makes an array of them, which <see cref="IndexSpan"/> does not.</summary>
    public required int[] Indices
    {
        get => field.Length == 0 && packedIndices != null ? field = IndexSpan.ToArray() : field;
        set;
    }

    public ReadOnlySpan<int> IndexSpan => OwnIndices;

    public required MeshPart[] Parts { get; set; }
    public MeshShape[] Shapes { get; init; } = [];
    public required Box Bounds { get; set; }

    /// <summary>Clusters for culling. Null for a mesh that is always drawn whole.</summary>
    public MeshCells? Cells { get; init; }

    /// <summary>The sections of a large mesh, in order; empty for one that is uploaded whole.</summary>
    public MeshSection[] Sections { get; private set; } = [];

    /// <summary>Whether the mesh will never be shown again, so that its buffers can be freed.</summary>
    public bool IsDiscarded { get; set; }

    /// <summary>
    /// Whether the mesh is uploaded ahead of its first use, unless it <see cref="IsStored"/>, and stays on the graphics card until it is discarded; its arrays are
    /// empty from then on.
    /// </summary>
    public bool IsUploadedOnce { get; internal set; }

    /// <summary>Number of vertices; 0 once their arrays are freed.</summary>
    public int VertexCount => packed != null ? Packed.Length : Positions.Length;

    public bool HasTexcoords => packed != null || Texcoords.Length > 0;

    public bool IsSkinned => Weights.Length > 0 || stored is { Weights: > 0 };

    /// <summary>Whether vertices, indices and weights lie in a file, so that only <see cref="WithArrays"/> has them.</summary>
    public bool IsStored => stored != null;

    private Span<int> OwnIndices => packedIndices != null ? MemoryMarshal.Cast<byte, int>(packedIndices.Span) : Indices;

    private Span<Vertex> Packed => MemoryMarshal.Cast<byte, Vertex>(packed!.Span);

    public Vector3 PositionAt(int vertex) => packed != null ? Packed[vertex].Position : Positions[vertex];

    public Vector2 TexcoordAt(int vertex) => packed != null ? Packed[vertex].Texcoord : Texcoords[vertex];

    /// <summary>
    /// Packs the vertices, which halves their memory and spares the upload that work; <see cref="Positions"/> and the like are empty from then on. For a new
    /// mesh that will only be drawn.
    /// </summary>
    internal void Pack()
    {
        if (Positions.Length == 0) return;
        var buffer = new NativeBuffer(Positions.Length * Marshal.SizeOf<Vertex>());
        PackedFrom(0, MemoryMarshal.Cast<byte, Vertex>(buffer.Span));
        (packed, Positions, Normals, Texcoords, Colours) = (buffer, [], [], [], []);
        if (!IsSkinned && Shapes.Length == 0 && Paints.Length == 0) CutIfLarge();
    }

    /// <summary>Whether a submesh shows foliage of a roughness map. Only the first question needs the arrays, and reads those of a stored mesh.</summary>
    public bool HasFoliage(int part, Image map)
    {
        if (!map.Foliage.HasAny) return false;
        if (foliage is { } known && known.Map == map) return known.Parts[part];
        var mesh = WithArrays();
        foliage = known = new(map, Array.ConvertAll(Parts, each => map.Foliage.IsOn(mesh, each)));
        if (mesh != this) mesh.Unload();
        return known.Parts[part];
    }

    /// <summary>Moves the arrays of a packed mesh into a file. Small ones stay, and all where the disk can't take them.</summary>
    internal void Store(MeshFile file)
    {
        if (packed == null || packed.Length < LeastStored) return;
        if (file.Write(packed.Span, MemoryMarshal.AsBytes(IndexSpan), MemoryMarshal.AsBytes<JointWeights>(Weights)) is not { } place) return;
        stored = (place, VertexCount, IndexSpan.Length, Weights.Length);
        packed.Dispose();
        packedIndices?.Dispose();
        (packed, packedIndices, Indices, Weights) = (null, null, [], []);
    }

    /// <summary>
    /// The mesh itself or, where its arrays lie in a file, a copy that has read them. Any thread may call it; whoever is done with a copy calls its
    /// <see cref="Unload"/>.
    /// </summary>
    public Mesh WithArrays()
    {
        if (stored is not var (place, vertices, indices, weights)) return this;
        var copy = new Mesh
        {
            Name = Name,
            Positions = [],
            Normals = [],
            Texcoords = [],
            Paints = Paints,
            Weights = new JointWeights[weights],
            Indices = [],
            Parts = Parts,
            Shapes = Shapes,
            Bounds = Bounds,
            Cells = Cells,
            Sections = Sections,
            IsUploadedOnce = true,
            packed = new(vertices * Marshal.SizeOf<Vertex>()),
            packedIndices = new(indices * sizeof(int)),
        };
        place.Read(copy.packed.Span, copy.packedIndices.Span, MemoryMarshal.AsBytes(copy.Weights.AsSpan()));
        return copy;
    }

    /// <summary>The vertices from one on as a vertex buffer holds them.</summary>
    /// <param name="room">For those of a mesh that is not packed; its length is their number.</param>
    public ReadOnlySpan<Vertex> PackedFrom(int first, Span<Vertex> room)
    {
        if (packed != null) return Packed.Slice(first, room.Length);
        for (int i = 0; i < room.Length; i++) room[i] = PackedAt(first + i);
        return room;
    }

    /// <summary>Frees the vertex arrays after an upload, where nobody will ask for them again.</summary>
    public void Unload()
    {
        if (IsUploadedOnce && !isShared) Empty();
    }

    /// <summary>The same mesh for one more world, which uploads and discards it by itself. The arrays stay for the others.</summary>
    internal Mesh Share()
    {
        var copy = (Mesh)MemberwiseClone();
        copy.isShared = true;
        return copy;
    }

    /// <summary>Frees the vertex arrays. Bounds and submeshes stay.</summary>
    internal void Empty()
    {
        packed?.Dispose();
        packedIndices?.Dispose();
        (packed, packedIndices, Positions, Normals, Texcoords, Colours, Indices) = (null, null, [], [], [], [], []);
    }

    /// <summary>
    /// Joins vertices that are alike; faces made one by one leave many on their common edges. PERF: each is compared only with the last one of the same hash, so that
    /// all that is looked up stays in the processor's cache. The alike mostly lie near each other.
    /// </summary>
    /// <param name="buffer">The vertices. It shrinks to what is left of them.</param>
    /// <param name="indices">They follow the vertices.</param>
    private static void Join(NativeBuffer buffer, Span<int> indices)
    {
        const int lookedUp = 1 << 12;
        var vertices = MemoryMarshal.Cast<byte, Vertex>(buffer.Span);
        using var room = new NativeBuffer(vertices.Length * sizeof(int));
        var places = MemoryMarshal.Cast<byte, int>(room.Span);
        Span<int> latest = stackalloc int[lookedUp];
        latest.Clear();
        int count = 0;
        for (int i = 0; i < vertices.Length; i++)
        {
            var vertex = vertices[i];
            uint hash = 0;
            foreach (uint word in WordsOf(ref vertex)) hash = BitOperations.Crc32C(hash, word);
            ref int like = ref latest[(int)(hash % lookedUp)];
            if (like >= count || !WordsOf(ref vertex).SequenceEqual(WordsOf(ref vertices[like])))
            {
                like = count;
                vertices[count++] = vertex;
            }
            places[i] = like;
        }
        if (count == vertices.Length) return;
        foreach (ref int index in indices) index = places[index];
        buffer.Shrink(count * Marshal.SizeOf<Vertex>());

        static ReadOnlySpan<uint> WordsOf(ref Vertex vertex) => MemoryMarshal.Cast<Vertex, uint>(MemoryMarshal.CreateReadOnlySpan(ref vertex, 1));
    }

    /// <summary>
    /// Cuts a large mesh into sections: sorts its vertices by their first use, and repeats those that two sections share. The indices follow them.
    /// </summary>
    private void CutIfLarge()
    {
        if (VertexCount <= MostInSection) return;
        using var unsorted = packed!;
        var vertices = Packed;
        var indices = OwnIndices;
        using var room = new NativeBuffer(vertices.Length * sizeof(int));
        var places = MemoryMarshal.Cast<byte, int>(room.Span);
        places.Fill(-1);
        // At most as many as there are indices. PERF: on the heap a city that streams would leave a megabyte of garbage with each tile.
        using var sorted = new NativeBuffer(indices.Length * sizeof(int));
        var order = MemoryMarshal.Cast<byte, int>(sorted.Span);
        int count = 0;
        var sections = new List<MeshSection>();
        int firstIndex = 0, firstVertex = 0;
        for (int i = 0; i < indices.Length; i++)
        {
            if (i % 3 == 0 && count - firstVertex > MostInSection - 3) End(i);
            ref int place = ref places[indices[i]];
            if (place < firstVertex)
            {
                place = count;
                order[count++] = indices[i];
            }
            indices[i] = place;
        }
        End(indices.Length);
        Sections = [.. sections];
        packed = new(count * Marshal.SizeOf<Vertex>());
        for (int i = 0; i < count; i++) Packed[i] = vertices[order[i]];

        void End(int index)
        {
            sections.Add(new(firstIndex, index, firstVertex, count));
            (firstIndex, firstVertex) = (index, count);
        }
    }

    private Vertex PackedAt(int i) => new(
        Positions[i], i < Normals.Length ? Normals[i] : Vector3.UnitY, i < Texcoords.Length ? Texcoords[i] : default, i < Colours.Length ? Colours[i] : Vector4.One,
        i < Paints.Length ? Paints[i] : (byte)0);

    private sealed record Foliage(Image Map, bool[] Parts);
}
