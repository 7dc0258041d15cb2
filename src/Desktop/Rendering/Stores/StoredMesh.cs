using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A mesh and its buffers, which are 0 while it is not uploaded.</summary>
internal sealed class StoredMesh(Mesh mesh) : Stored
{
    public Mesh Mesh { get; } = mesh;
    public uint VertexArray { get; set; }
    public uint Corners { get; set; }

    /// <summary>Buffer for skinning and morph targets, only for meshes that have them.</summary>
    public uint Deformations { get; set; }

    public uint Indices { get; set; }

    /// <summary>Bytes per index: two where that is enough. 0 until the indices are uploaded, which come last.</summary>
    public int IndexSize { get; set; }

    /// <summary>Number of vertices uploaded so far, for a large mesh.</summary>
    public int SentCorners { get; set; }

    /// <summary>Index of the first morph target offset, -1 where none were uploaded yet.</summary>
    public int FirstShape { get; set; } = -1;

    public override bool IsDiscarded => Mesh.IsDiscarded;
    public override bool IsLasting => Mesh.IsUploadedOnce;
    public override bool IsReady => IndexSize > 0;
}
