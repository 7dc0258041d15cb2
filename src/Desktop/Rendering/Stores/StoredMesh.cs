using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Where a mesh lies on the graphics card.</summary>
internal sealed class StoredMesh(Mesh mesh) : Stored
{
    public Mesh Mesh { get; } = mesh;
    public int FirstCorner { get; set; }
    public int CornerCount { get; set; }
    public int FirstIndex { get; set; }
    public int IndexCount { get; set; }

    /// <summary>The mesh's version that was sent; -1 before the first.</summary>
    public int SentVersion { get; set; } = -1;

    /// <summary>Of a large mesh that is on its way.</summary>
    public int SentCorners { get; set; }

    /// <summary>Where the offsets of its face shapes begin, -1 where none were sent yet.</summary>
    public int FirstShape { get; set; } = -1;

    public override bool IsDiscarded => Mesh.IsDiscarded;
    public override bool IsReady => SentVersion >= 0;
    public override bool IsCurrent => SentVersion == Mesh.Version;
}
