using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>
/// All meshes in one buffer of corners and one of indices, so that drawing never switches between buffers.
/// A mesh is sent when it is first seen and goes when nobody has seen it for long.
/// </summary>
internal sealed unsafe class MeshStore : Store<StoredMesh>
{
    /// <summary>The vertex attribute that says which thing is drawn; it moves on once a copy, not once a corner.</summary>
    private const uint Entry = 7;

    private const int KeptFrames = 1800;

    /// <summary>So many are packed and sent in well under a millisecond.</summary>
    private const int CornersOfPiece = 1 << 14;

    private readonly GpuDevice gpu;
    private readonly GL gl;
    private readonly uint layout;
    private readonly uint entries;

    // Room for what is seen of the city at a time: a buffer that grows is copied, and that costs a frame.
    private readonly RangeAllocator cornerRoom = new(6 << 20);
    private readonly RangeAllocator indexRoom = new(12 << 20);

    private readonly ConditionalWeakTable<Mesh, StoredMesh> meshes = [];
    private readonly List<Vector4> shapes = [];
    private uint corners;
    private uint indices;
    private GpuTexture shapeMap;
    private int sentShapes;
    private Corner[] packed = [];

    public MeshStore(GpuDevice gpu) : base(KeptFrames)
    {
        this.gpu = gpu;
        gl = gpu.Gl;
        layout = gl.GenVertexArray();
        entries = gl.GenBuffer();
        corners = MakeBuffer((long)cornerRoom.Size * sizeof(Corner));
        indices = MakeBuffer((long)indexRoom.Size * sizeof(int));
        shapeMap = gpu.Texture(1024, 1, InternalFormat.Rgba32f);
        Lay();
    }

    public StoredMesh Find(Mesh mesh) => meshes.GetValue(mesh, static mesh => new(mesh));

    /// <summary>Sends the numbers of the things that are drawn in this frame.</summary>
    public void Send(ReadOnlySpan<uint> shown) => gpu.Upload(BufferTargetARB.ArrayBuffer, entries, shown);

    public void Bind()
    {
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entries);
        gpu.Bind(Units.Shapes, shapeMap);
    }

    /// <summary>Draws some runs of a mesh's indices for some things.</summary>
    public void Draw(StoredMesh mesh, IndexRuns runs, int firstEntry, int things)
    {
        if (runs.Count == 0) return;
        // 4.1 has no first copy in its draw calls, so the attribute itself begins elsewhere.
        gl.VertexAttribIPointer(Entry, 1, VertexAttribIType.UnsignedInt, sizeof(uint), (void*)(firstEntry * sizeof(uint)));
        if (things == 1 && runs.Count > 1)
        {
            DrawAtOnce(mesh, runs);
            return;
        }
        foreach (var (first, count) in runs.All)
        {
            gl.DrawElementsInstancedBaseVertex(
                PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, PlaceOf(mesh, first), (uint)things, mesh.FirstCorner);
            gpu.Count(count / 3L * things);
        }
    }

    public void Delete()
    {
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(entries);
        gl.DeleteBuffer(corners);
        gl.DeleteBuffer(indices);
        gpu.Delete(shapeMap);
    }

    private static void* PlaceOf(StoredMesh mesh, int index) => (void*)((long)(mesh.FirstIndex + index) * sizeof(int));

    private void DrawAtOnce(StoredMesh mesh, IndexRuns runs)
    {
        void** starts = stackalloc void*[runs.Count];
        uint* counts = stackalloc uint[runs.Count];
        int* firstCorners = stackalloc int[runs.Count];
        long sum = 0;
        for (int i = 0; i < runs.Count; i++)
        {
            starts[i] = PlaceOf(mesh, runs.All[i].First);
            sum += counts[i] = (uint)runs.All[i].Count;
            firstCorners[i] = mesh.FirstCorner;
        }
        gl.MultiDrawElementsBaseVertex(PrimitiveType.Triangles, counts, DrawElementsType.UnsignedInt, starts, (uint)runs.Count, firstCorners);
        gpu.Count(sum / 3);
    }

    protected override void Send(StoredMesh stored)
    {
        var mesh = stored.Mesh;
        int cornerCount = mesh.Positions.Length, indexCount = mesh.Indices.Length;
        if (stored.CornerCount != cornerCount || stored.IndexCount != indexCount)
        {
            Free(stored);
            stored.FirstCorner = TakeRoom(cornerRoom, cornerCount, ref corners, sizeof(Corner));
            stored.FirstIndex = TakeRoom(indexRoom, indexCount, ref indices, sizeof(int));
            (stored.CornerCount, stored.IndexCount) = (cornerCount, indexCount);
        }
        // One that is shown already must not be seen half old and half new, and face shapes reach all over a mesh.
        bool isWhole = stored.IsReady || mesh.Shapes.Length > 0;
        int first = stored.SentCorners, count = isWhole ? cornerCount : Math.Min(cornerCount - first, CornersOfPiece);
        Pack(stored, first, count);
        // A vertex array remembers its index buffer, so none may be current now.
        gl.BindVertexArray(0);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        nint place = (nint)((long)(stored.FirstCorner + first) * sizeof(Corner));
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, place, (ReadOnlySpan<Corner>)packed.AsSpan(0, count));
        stored.SentCorners += count;
        if (stored.SentCorners < cornerCount) return;

        gl.BindBuffer(BufferTargetARB.ArrayBuffer, indices);
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, (nint)((long)stored.FirstIndex * sizeof(int)), (ReadOnlySpan<int>)mesh.Indices);
        SendShapes();
        (stored.SentVersion, stored.SentCorners) = (mesh.Version, 0);
    }

    private void Pack(StoredMesh stored, int first, int count)
    {
        var mesh = stored.Mesh;
        if (packed.Length < count) packed = new Corner[Math.Max(count, packed.Length * 2)];
        for (int i = first; i < first + count; i++)
        {
            ref var corner = ref packed[i - first];
            corner = new()
            {
                Position = mesh.Positions[i],
                Normal = Corner.PackNormal(i < mesh.Normals.Length ? mesh.Normals[i] : Vector3.UnitY),
                Texcoord = i < mesh.Texcoords.Length ? mesh.Texcoords[i] : default,
                Colour = i < mesh.Colours.Length ? Corner.PackShares(mesh.Colours[i]) : uint.MaxValue,
                Shapes = -1,
            };
            if (i >= mesh.Weights.Length) continue;
            var weights = mesh.Weights[i];
            corner.Joints = weights.Joint0 | (uint)weights.Joint1 << 8 | (uint)weights.Joint2 << 16 | (uint)weights.Joint3 << 24;
            corner.Weights = Corner.PackShares(weights.Shares);
        }
        if (mesh.Shapes.Length > 0) PackShapes(stored);
    }

    /// <summary>Each corner that any shape moves gets a row with the offsets and normals of all shapes.</summary>
    private void PackShapes(StoredMesh stored)
    {
        var mesh = stored.Mesh;
        int row = mesh.Shapes.Length * 2;
        // A mesh that comes back finds its old rows.
        if (stored.FirstShape < 0) stored.FirstShape = shapes.Count;
        int next = stored.FirstShape;
        for (int shape = 0; shape < mesh.Shapes.Length; shape++)
        {
            var (_, moved, offsets, normals) = mesh.Shapes[shape];
            for (int i = 0; i < moved.Length; i++)
            {
                ref var corner = ref packed[moved[i]];
                if (corner.Shapes < 0)
                {
                    corner.Shapes = next;
                    next += row;
                    while (shapes.Count < next) shapes.Add(default);
                }
                shapes[corner.Shapes + shape * 2] = new(offsets[i], 0);
                if (i < normals.Length) shapes[corner.Shapes + shape * 2 + 1] = new(normals[i], 0);
            }
        }
    }

    private void SendShapes()
    {
        if (sentShapes == shapes.Count) return;
        sentShapes = shapes.Count;
        int rows = (shapes.Count + 1023) / 1024;
        var values = new Vector4[rows * 1024];
        shapes.CopyTo(values);
        gpu.Delete(shapeMap);
        shapeMap = gpu.Texture(1024, rows, InternalFormat.Rgba32f);
        gpu.Edit(shapeMap);
        fixed (Vector4* start = values) gl.TexSubImage2D(shapeMap.Kind, 0, 0, 0, 1024, (uint)rows, PixelFormat.Rgba, PixelType.Float, start);
    }

    protected override void Free(StoredMesh stored)
    {
        cornerRoom.Free(stored.FirstCorner, stored.CornerCount);
        indexRoom.Free(stored.FirstIndex, stored.IndexCount);
        (stored.CornerCount, stored.IndexCount, stored.SentCorners, stored.SentVersion) = (0, 0, 0, -1);
    }

    private int TakeRoom(RangeAllocator room, int count, ref uint buffer, int size)
    {
        if (count == 0) return 0;
        int first = room.Take(count);
        while (first < 0)
        {
            int before = room.Size;
            room.Grow(before * 2);
            uint larger = MakeBuffer((long)room.Size * size);
            gl.BindBuffer(BufferTargetARB.CopyReadBuffer, buffer);
            gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, larger);
            gl.CopyBufferSubData(CopyBufferSubDataTarget.CopyReadBuffer, CopyBufferSubDataTarget.CopyWriteBuffer, 0, 0, (nuint)((long)before * size));
            gl.DeleteBuffer(buffer);
            buffer = larger;
            Lay();
            first = room.Take(count);
        }
        return first;
    }

    private uint MakeBuffer(long size)
    {
        uint buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, buffer);
        gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)size, null, BufferUsageARB.StaticDraw);
        return buffer;
    }

    private void Lay()
    {
        if (corners == 0 || indices == 0) return;
        uint size = (uint)sizeof(Corner);
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Int2101010Rev, true, size, (void*)12);
        gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, size, (void*)16);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);
        gl.VertexAttribIPointer(4, 4, VertexAttribIType.UnsignedByte, size, (void*)28);
        gl.VertexAttribPointer(5, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)32);
        gl.VertexAttribIPointer(6, 1, VertexAttribIType.Int, size, (void*)36);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entries);
        gl.VertexAttribIPointer(Entry, 1, VertexAttribIType.UnsignedInt, sizeof(uint), null);
        gl.VertexAttribDivisor(Entry, 1);
        for (uint i = 0; i <= Entry; i++) gl.EnableVertexAttribArray(i);
        gl.BindVertexArray(0);
    }
}
