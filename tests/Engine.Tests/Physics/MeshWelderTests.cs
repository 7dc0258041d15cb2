/*
 * Checks that MeshWelder gives the same mesh as Jitter's own builder, and that making a SolidMesh
 * allocates little.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Jitter2.Collision.Shapes;

namespace Halyard.Engine.Tests.Physics;

public sealed class MeshWelderTests
{
    /// <summary>So few places that corners meet, triangles are degenerate, and some edges have three of them.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(500)]
    public void A_mesh_is_the_same_as_from_the_solvers_own_builder(int triangles)
    {
        var chance = new RandomSource(1);
        var positions = new Vector3[triangles * 2 + 3];
        // Minus zero times a number gives zero of either sign. The two are equal but differ in
        // their bits, so corners have to meet by value.
        for (int i = 0; i < positions.Length; i++) positions[i] = new(chance.Range(-2, 3), -0f * chance.Range(-1, 2), chance.Range(0, 4));
        int[] indices = [.. Enumerable.Range(0, triangles * 3).Select(_ => chance.Range(0, positions.Length))];
        TriangleMesh own = MeshWelder.Weld(positions, indices, default, out _), solvers = TriangleMesh.Create<Vector3>(positions, indices, ignoreDegenerated: true);
        // Compares in order, so the numbering of corners and triangles must agree as well.
        Assert.Equal(solvers.Vertices.ToArray(), own.Vertices.ToArray());
        Assert.Equal(solvers.Indices.ToArray(), own.Indices.ToArray());
    }

    /// <summary>A city that streams makes dozens a minute, and each full collection stops the game.</summary>
    [Fact]
    public void A_solid_mesh_takes_no_more_memory_while_it_is_made_than_it_keeps()
    {
        var land = Meshes.Land(100, 60).Triangles;
        Vector3[] corners = [.. land.Vertices.ToArray().Select(corner => (Vector3)corner)];
        // The triangle in front has no area, so the measure includes leaving one out.
        int[] indices = [0, 0, 0, .. land.Indices.ToArray().SelectMany(triangle => new[] { triangle.IndexA, triangle.IndexB, triangle.IndexC })];
        long before = GC.GetAllocatedBytesForCurrentThread();
        var mesh = new SolidMesh(corners, indices);
        // Divides by the triangles that are kept. The lower bound makes sure that the work was
        // counted on this thread at all.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / mesh.TriangleCount, 1, 90);
    }
}
