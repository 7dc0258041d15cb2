using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A mesh and its buffers on the graphics card; all are 0 while it has none.</summary>
internal sealed class StoredMesh(Mesh mesh) : Stored
{
    public Mesh Mesh { get; } = mesh;
    public uint VertexArray { get; set; }
    public uint Corners { get; set; }

    /// <summary>Only for a mesh with joints or face shapes.</summary>
    public uint Deformations { get; set; }

    public uint Indices { get; set; }

    /// <summary>Bytes of each index: two where that is enough.</summary>
    public int IndexSize { get; set; }

    /// <summary>The mesh's version that was sent; -1 before the first.</summary>
    public int SentVersion { get; set; } = -1;

    /// <summary>Of a large mesh that is on its way.</summary>
    public int SentCorners { get; set; }

    /// <summary>Where the offsets of its face shapes begin, -1 where none were sent yet.</summary>
    public int FirstShape { get; set; } = -1;

    public override bool IsDiscarded => Mesh.IsDiscarded;
    public override bool IsLasting => Mesh.IsUploadedOnce;
    public override bool IsReady => SentVersion >= 0;
    public override bool IsCurrent => SentVersion == Mesh.Version;
}
