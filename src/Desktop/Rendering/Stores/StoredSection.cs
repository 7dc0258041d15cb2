using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>The buffers of a mesh or, where it is large, of one of its sections.</summary>
internal sealed class StoredSection(MeshSection range)
{
    public MeshSection Range { get; } = range;
    public uint VertexArray { get; set; }
    public MeshBuffer Corners { get; set; }
    public MeshBuffer Indices { get; set; }

    /// <summary>Number of vertices uploaded so far.</summary>
    public int SentCorners { get; set; }

    /// <summary>Bytes per index: two where that is enough.</summary>
    public int IndexSize => Range.EndVertex - Range.FirstVertex <= ushort.MaxValue ? sizeof(ushort) : sizeof(int);
}
