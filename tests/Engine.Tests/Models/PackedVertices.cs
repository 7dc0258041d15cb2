using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

/// <summary>Reads the vertices of packed meshes.</summary>
internal static class PackedVertices
{
    public static Vertex[] Vertices(this Mesh mesh)
    {
        mesh = mesh.WithArrays();
        Vertex[] vertices = [.. mesh.PackedFrom(0, new Vertex[mesh.VertexCount])];
        // The memory that was read is freed with the mesh, which nobody else may have.
        GC.KeepAlive(mesh);
        return vertices;
    }

    /// <summary>The normal.</summary>
    public static Vector3 Facing(this Vertex vertex)
    {
        return new Vector3(Part(0), Part(10), Part(20)) / 511;

        int Part(int first) => vertex.Normal << 22 - first >> 22;
    }
}
