using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A mesh and its buffers, which are 0 while it is not uploaded.</summary>
internal sealed class StoredMesh(Mesh mesh) : Stored
{
    public Mesh Mesh { get; } = mesh;

    /// <summary>The mesh with its arrays, which a worker reads; null where they are in memory anyway, or not needed.</summary>
    public Task<Mesh>? Reading { get; set; }

    /// <summary>Its buffers; none while it is not uploaded.</summary>
    public StoredSection[] Sections { get; set; } = [];

    /// <summary>Number of sections uploaded so far.</summary>
    public int SentSections { get; set; }

    /// <summary>Buffer for skinning and morph targets, only for meshes that have them.</summary>
    public uint Deformations { get; set; }

    /// <summary>Index of the first morph target offset, -1 where none were uploaded yet.</summary>
    public int FirstShape { get; set; } = -1;

    public override bool IsDiscarded => Mesh.IsDiscarded;
    public override bool IsLasting => Mesh.IsUploadedOnce;
    public override bool IsReady => SentSections > 0 && SentSections == Sections.Length;
}
