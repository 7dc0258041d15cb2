using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class MeshTests
{
    [Fact]
    public void A_packed_mesh_uploads_the_same_vertices_and_keeps_no_others()
    {
        var mesh = new Mesh
        {
            Name = "Triangle", Positions = [new(1, 2, 3), new(4, 5, 6), new(7, 8, 9)], Normals = [Vector3.UnitX, -Vector3.UnitY, Vector3.UnitZ],
            Texcoords = [new(0, 0.1f), new(0.2f, 0.3f), new(0.4f, 0.5f)], Colours = [Vector4.One, new(0.2f, 0.4f, 0.6f, 1), Vector4.UnitW], Paints = [0, 1, 2],
            Indices = [0, 1, 2], Parts = [new(0, 3, 0)], Bounds = default,
        };
        Vertex[] Last(int count) => mesh.PackedFrom(3 - count, new Vertex[count]).ToArray();
        var before = Last(2);
        Assert.Equal((new Vector3(7, 8, 9), new Vector2(0.4f, 0.5f)), (before[1].Position, before[1].Texcoord));
        mesh.Pack();
        Assert.Equal(before, Last(2));
        Assert.Equal((3, new(0.2f, 0.3f)), (mesh.VertexCount, mesh.TexcoordAt(1)));
        Assert.Empty(mesh.Positions);
    }
}
