using System.Buffers;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>
/// Uploads and caches meshes, each in buffers of its own, so that what a scene leaves behind goes back to the driver whole. A mesh is uploaded when
/// it is first seen and evicted when it was not seen for long, unless it is <see cref="Mesh.IsUploadedOnce"/>.
/// </summary>
internal sealed unsafe class MeshStore(GpuDevice gpu) : Store<StoredMesh>(KeptSeconds)
{
    // Vertex attributes, as surface.vert numbers them. The last says which thing is drawn; it moves on once a copy, not once a vertex.
    private const uint Position = 0, Normal = 1, Texcoord = 2, Colour = 3, Joints = 4, Weights = 5, Shapes = 6, Entry = 7;

    private const double KeptSeconds = 30;

    /// <summary>Number of vertices that are packed and uploaded in well under a millisecond.</summary>
    private const int CornersOfPiece = 1 << 14;

    /// <summary>Number of meshes at the head of the queue whose arrays are read ahead.</summary>
    private const int ReadAhead = 6;

    private const int ShapesInRow = 1024;

    /// <summary>Rows of the morph target texture from the start. All faces fit; to grow it means to upload it anew in the middle of a frame.</summary>
    private const int ShapeRows = 256;

    /// <summary>For how long a frame waits for arrays. Mostly the system still has them in memory, and what is new is seen at once.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(1);

    private readonly GL gl = gpu.Gl;
    private readonly MeshBuffers buffers = new(gpu.Gl);
    private readonly MeshReader reader = new();
    private readonly uint entries = gpu.Gl.GenBuffer();
    private readonly ConditionalWeakTable<Mesh, StoredMesh> meshes = [];

    /// <summary>The rows of the morph target texture. One long list would be copied in the middle of a frame each time it grows.</summary>
    private readonly List<NativeBuffer> shapes = [];
    private int shapeCount;

    private readonly Vertex[] piece = new Vertex[CornersOfPiece];
    private GpuTexture shapeMap = gpu.Texture(ShapesInRow, ShapeRows, InternalFormat.Rgba32f);
    private readonly IndexRuns ownRuns = new();
    private ushort[] shortIndices = [];
    private StoredSection? bound;

    /// <inheritdoc cref="MeshBuffers.LargeMade"/>
    public int LargeBuffersMade => buffers.LargeMade;

    public StoredMesh Find(Mesh mesh) => meshes.GetValue(mesh, static mesh => new(mesh));

    /// <summary>Uploads the instance indices of this frame.</summary>
    public void Send(ReadOnlySpan<uint> shown) => gpu.Upload(BufferTargetARB.ArrayBuffer, entries, shown);

    /// <summary>Binds the vertex array, before meshes are drawn and again after anything else was.</summary>
    public void Bind()
    {
        bound = null;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entries);
        // What a rigid mesh has in place of face shapes.
        gl.VertexAttribI4(Shapes, -1, 0, 0, 0);
        gpu.Bind(Units.Shapes, shapeMap);
    }

    /// <summary>Draws index ranges of a mesh for several instances.</summary>
    public void Draw(StoredMesh mesh, IndexRuns runs, int firstEntry, int things)
    {
        if (mesh.Sections is [var whole])
        {
            Draw(whole, runs, firstEntry, things);
            return;
        }
        foreach (var section in mesh.Sections)
        {
            ownRuns.AddWithin(runs, section.Range.FirstIndex, section.Range.EndIndex);
            Draw(section, ownRuns, firstEntry, things);
            ownRuns.Clear();
        }
    }

    /// <inheritdoc cref="MeshBuffers.Follow"/>
    public void Follow(bool isCovered, bool isDrawnByProcessor) => buffers.Follow(isCovered, isDrawnByProcessor);

    /// <summary>Makes a buffer for meshes that will come later; false where there are enough.</summary>
    public bool StockUp() => buffers.StockUp();

    public override void Delete()
    {
        base.Delete();
        reader.End();
        buffers.Delete();
        gl.DeleteBuffer(entries);
        gpu.Delete(shapeMap);
        foreach (var row in shapes) row.Dispose();
    }

    protected override bool Send(StoredMesh stored, bool waits)
    {
        for (int i = 0; i < Math.Min(Queue.Count, ReadAhead); i++)
            if (Queue[i] is { Mesh.IsStored: true, Reading: null } ahead) ahead.Reading = reader.Read(ahead.Mesh);
        if (!waits && stored.Reading is { } reading && !IsSoonDone(reading)) return false;
        var mesh = stored.Reading?.Result ?? stored.Mesh;
        if (stored.Sections.Length == 0)
            stored.Sections = mesh.Sections.Length > 0 ? [.. mesh.Sections.Select(static range => new StoredSection(range))]
                : [new(new(0, mesh.IndexSpan.Length, 0, mesh.VertexCount))];
        var section = stored.Sections[stored.SentSections];
        // To make a large buffer is more work than to fill a part of it, so that is a piece of its own.
        bool isLarge = section.Range.EndVertex - section.Range.FirstVertex > CornersOfPiece;
        if (section.Corners.Size == 0)
        {
            section.Corners = buffers.Take((section.Range.EndVertex - section.Range.FirstVertex) * sizeof(Vertex));
            if (isLarge) return true;
        }
        if (section.VertexArray == 0)
        {
            section.Indices = buffers.Take((section.Range.EndIndex - section.Range.FirstIndex) * section.IndexSize);
            Lay(stored, section);
            if (isLarge) return true;
        }
        SendPiece(mesh, section);
        if (section.SentCorners < section.Range.EndVertex - section.Range.FirstVertex) return true;
        if (stored.Deformations != 0) SendDeformations(stored, mesh);
        SendIndices(mesh, section);
        if (++stored.SentSections < stored.Sections.Length) return true;
        mesh.Unload();
        stored.Reading = null;
        return true;
    }

    protected override void Free(StoredMesh stored)
    {
        foreach (var section in stored.Sections)
        {
            gl.DeleteVertexArray(section.VertexArray);
            buffers.Return(section.Corners);
            buffers.Return(section.Indices);
        }
        gl.DeleteBuffer(stored.Deformations);
        (stored.Sections, stored.SentSections, stored.Deformations, stored.Reading, bound) = ([], 0, 0, null, null);
    }

    /// <summary>
    /// Whether work ends within <see cref="Patience"/>. PERF: it looks again and again, since a thread that sleeps for a millisecond may be woken ten later: on Windows
    /// by the system's coarse clock, elsewhere where all cores are busy.
    /// </summary>
    private static bool IsSoonDone(Task work)
    {
        for (long start = Stopwatch.GetTimestamp(); !work.IsCompleted; Thread.SpinWait(20))
            if (Stopwatch.GetElapsedTime(start) >= Patience) return false;
        return true;
    }

    private static DrawElementsType IndexTypeOf(StoredSection section)
        => section.IndexSize == sizeof(ushort) ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;

    private static void* PlaceOf(StoredSection section, int index) => (void*)((long)(index - section.Range.FirstIndex) * section.IndexSize);

    private void Draw(StoredSection section, IndexRuns runs, int firstEntry, int things)
    {
        if (runs.Count == 0 || !gpu.MayDraw()) return;
        if (bound != section) gl.BindVertexArray((bound = section).VertexArray);
        // 4.1 has no first copy in its draw calls, so the attribute itself begins elsewhere.
        gl.VertexAttribIPointer(Entry, 1, VertexAttribIType.UnsignedInt, sizeof(uint), (void*)(firstEntry * sizeof(uint)));
        if (things == 1 && runs.Count > 1)
        {
            DrawAtOnce(section, runs);
            return;
        }
        foreach (var (first, count) in runs.All)
        {
            gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, IndexTypeOf(section), PlaceOf(section, first), (uint)things);
            gpu.Count(count / 3L * things);
        }
    }

    private void DrawAtOnce(StoredSection section, IndexRuns runs)
    {
        void** starts = stackalloc void*[runs.Count];
        uint* counts = stackalloc uint[runs.Count];
        long sum = 0;
        for (int i = 0; i < runs.Count; i++)
        {
            starts[i] = PlaceOf(section, runs.All[i].First);
            sum += counts[i] = (uint)runs.All[i].Count;
        }
        gl.MultiDrawElements(PrimitiveType.Triangles, counts, IndexTypeOf(section), starts, (uint)runs.Count);
        gpu.Count(sum / 3);
    }

    /// <summary>Tells where each vertex attribute lies in its buffers.</summary>
    private void Lay(StoredMesh stored, StoredSection section)
    {
        (section.VertexArray, bound) = (gl.GenVertexArray(), null);
        gl.BindVertexArray(section.VertexArray);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, section.Indices.Id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, section.Corners.Id);
        uint size = (uint)sizeof(Vertex);
        gl.VertexAttribPointer(Position, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(Normal, 4, VertexAttribPointerType.Int2101010Rev, true, size, (void*)12);
        gl.VertexAttribPointer(Texcoord, 2, VertexAttribPointerType.Float, false, size, (void*)16);
        gl.VertexAttribPointer(Colour, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);
        bool isDeformed = stored.Mesh.IsSkinned || stored.Mesh.Shapes.Length > 0;
        if (isDeformed)
        {
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, stored.Deformations = gl.GenBuffer());
            size = (uint)sizeof(Deformation);
            gl.VertexAttribIPointer(Joints, 4, VertexAttribIType.UnsignedByte, size, (void*)0);
            gl.VertexAttribPointer(Weights, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)4);
            gl.VertexAttribIPointer(Shapes, 1, VertexAttribIType.Int, size, (void*)8);
        }
        for (uint i = 0; i <= (isDeformed ? Shapes : Colour); i++) gl.EnableVertexAttribArray(i);
        gl.EnableVertexAttribArray(Entry);
        gl.VertexAttribDivisor(Entry, 1);
        gl.BindVertexArray(0);
    }

    private void SendPiece(Mesh mesh, StoredSection section)
    {
        int first = section.Range.FirstVertex + section.SentCorners, count = Math.Min(section.Range.EndVertex - first, CornersOfPiece);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, section.Corners.Id);
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, (nint)((long)section.SentCorners * sizeof(Vertex)), mesh.PackedFrom(first, piece.AsSpan(0, count)));
        section.SentCorners += count;
    }

    private void SendIndices(Mesh mesh, StoredSection section)
    {
        int start = section.Range.FirstVertex;
        var indices = mesh.IndexSpan[section.Range.FirstIndex..section.Range.EndIndex];
        if (section.IndexSize == sizeof(int))
        {
            var pool = ArrayPool<int>.Shared;
            int[] moved = pool.Rent(indices.Length);
            for (int i = 0; i < indices.Length; i++) moved[i] = indices[i] - start;
            Refill<int>(section.Indices, moved.AsSpan(0, indices.Length));
            pool.Return(moved);
            return;
        }
        if (shortIndices.Length < indices.Length) shortIndices = new ushort[indices.Length * 2];
        for (int i = 0; i < indices.Length; i++) shortIndices[i] = (ushort)(indices[i] - start);
        Refill<ushort>(section.Indices, shortIndices.AsSpan(0, indices.Length));
    }

    private void SendDeformations(StoredMesh stored, Mesh mesh)
    {
        var pool = ArrayPool<Deformation>.Shared;
        var all = pool.Rent(mesh.VertexCount);
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            var weights = i < mesh.Weights.Length ? mesh.Weights[i] : default;
            all[i] = new() { Joints = weights.Joints, Weights = weights.Shares, Shapes = -1 };
        }
        if (mesh.Shapes.Length > 0) PackShapes(stored, all);
        Fill<Deformation>(stored.Deformations, all.AsSpan(0, mesh.VertexCount));
        pool.Return(all);
    }

    /// <summary>Writes a row of offsets and normals for each vertex that any morph target moves.</summary>
    private void PackShapes(StoredMesh stored, Deformation[] deformations)
    {
        var mesh = stored.Mesh;
        int row = mesh.Shapes.Length * 2;
        // A mesh that comes back finds its old rows.
        if (stored.FirstShape < 0) stored.FirstShape = shapeCount;
        int next = stored.FirstShape;
        for (int shape = 0; shape < mesh.Shapes.Length; shape++)
        {
            var (_, moved, offsets, normals) = mesh.Shapes[shape];
            for (int i = 0; i < moved.Length; i++)
            {
                ref var corner = ref deformations[moved[i]];
                if (corner.Shapes < 0)
                {
                    corner.Shapes = next;
                    next += row;
                    shapeCount = Math.Max(shapeCount, next);
                    while (shapes.Count * ShapesInRow < shapeCount) AddShapeRow();
                }
                int place = corner.Shapes + shape * 2;
                ShapeRow(place / ShapesInRow)[place % ShapesInRow] = new(offsets[i], 0);
                if (i < normals.Length) ShapeRow((place + 1) / ShapesInRow)[(place + 1) % ShapesInRow] = new(normals[i], 0);
            }
        }
        SendShapes(stored.FirstShape, next);
    }

    private Span<Vector4> ShapeRow(int row) => MemoryMarshal.Cast<byte, Vector4>(shapes[row].Span);

    private void AddShapeRow()
    {
        shapes.Add(new(ShapesInRow * sizeof(Vector4)));
        shapes[^1].Span.Clear();
    }

    /// <summary>Uploads the changed rows of the morph target texture, or all if it has to grow.</summary>
    private void SendShapes(int first, int end)
    {
        if (end > shapeMap.Height * ShapesInRow)
        {
            gpu.Delete(shapeMap);
            shapeMap = gpu.Texture(ShapesInRow, 2 * (end / ShapesInRow + 1), InternalFormat.Rgba32f);
            first = 0;
        }
        gpu.Edit(shapeMap);
        while (first < end)
        {
            var (row, column) = Math.DivRem(first, ShapesInRow);
            int count = Math.Min(end - first, ShapesInRow - column);
            ReadOnlySpan<Vector4> values = ShapeRow(row).Slice(column, count);
            gl.TexSubImage2D(shapeMap.Kind, 0, column, row, (uint)count, 1, PixelFormat.Rgba, PixelType.Float, values);
            first += count;
        }
    }

    /// <summary>Makes a buffer of some data.</summary>
    private void Fill<T>(uint buffer, ReadOnlySpan<T> data) where T : unmanaged
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, data, BufferUsageARB.StaticDraw);
    }

    /// <summary>Writes into a buffer that has room. The target is that of vertices also for indices, which would else change the bound vertex array.</summary>
    private void Refill<T>(MeshBuffer buffer, ReadOnlySpan<T> data) where T : unmanaged
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, data);
    }
}
