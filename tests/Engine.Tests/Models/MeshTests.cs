/*
 * Checks that a mesh gives the same vertices and triangles however it is kept: as plain arrays,
 * packed, or stored on disk. The tests build small or regular meshes, call Pack, in some cases
 * Store after it, and compare what can be read before and after. Vertices and WithArrays bring
 * back what a stored mesh no longer has in memory. Large meshes are also checked for their
 * sections, and meshes made from buffers for the joining of equal vertices.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Logging;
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
        // Reads the last vertices of the three, so a count of 2 starts at vertex 1. It works
        // before and after Pack, which is what lets the two be compared.
        Vertex[] Last(int count) => mesh.PackedFrom(3 - count, new Vertex[count]).ToArray();
        var before = Last(2);
        Assert.Equal((new Vector3(7, 8, 9), new Vector2(0.4f, 0.5f)), (before[1].Position, before[1].Texcoord));
        mesh.Pack();
        Assert.Equal(before, Last(2));
        Assert.Equal((3, new(0.2f, 0.3f)), (mesh.VertexCount, mesh.TexcoordAt(1)));
        // The packed form has taken the place of the arrays, yet single values can still be asked
        // for, as TexcoordAt shows above.
        Assert.Empty(mesh.Positions);
    }

    [Fact]
    public void A_stored_mesh_reads_the_same_arrays_again_and_stays_in_memory_where_the_disk_refuses()
    {
        var folder = Directory.CreateTempSubdirectory("halyard");
        var log = new Log();
        var file = new MeshFile(folder.FullName, log);
        // All three share one MeshFile, so the places that they get in it must not overlap.
        Mesh[] meshes = [Make(1000), Make(2000), Make(3)];
        var before = Array.ConvertAll(meshes, Arrays);
        foreach (var mesh in meshes) mesh.Store(file);
        // The second one must not have written over the first, and a small one isn't worth it.
        Assert.Equal([true, true, false], meshes.Select(mesh => mesh.IsStored));
        // Storing empties the arrays, so whether the mesh is skinned must be known without looking
        // at its weights.
        Assert.Equal((0, 0, true), (meshes[0].Indices.Length, meshes[0].Weights.Length, meshes[0].IsSkinned));
        Assert.Equal(before, Array.ConvertAll(meshes, Arrays));
        // No file may be seen in the folder even while two meshes are stored. Delete without
        // recursion would also throw if anything were left in it.
        Assert.Empty(folder.GetFiles());
        Assert.Empty(log.Recent());
        folder.Delete();

        // A plain file now has the folder's name, so nothing can be created below that path. Store
        // must then leave the mesh as it was and log one line, not throw.
        File.WriteAllText(folder.FullName, "");
        var kept = Make(1000);
        kept.Store(new(folder.FullName, log));
        File.Delete(folder.FullName);
        Assert.Equal(before[0], Arrays(kept));
        Assert.Equal((false, 1), (kept.IsStored, log.Recent().Count()));

        static string Arrays(Mesh mesh)
        {
            // A stored mesh has empty arrays, and without this the text would be made from
            // nothing.
            mesh = mesh.WithArrays();
            return string.Join(' ', mesh.Vertices().Select(vertex => vertex.Position.X)) + string.Join(' ', mesh.Indices) + string.Join(' ', mesh.Weights);
        }

        static Mesh Make(int corners)
        {
            // Positions start at the number of corners, so the first mesh has 1000 to 1999 and the
            // second 2000 to 3999. A mix-up of the two on disk would show in the text.
            var mesh = new Mesh
            {
                Name = "Strip", Positions = [.. Enumerable.Range(0, corners).Select(i => new Vector3(i + corners, 0, 0))], Normals = [], Texcoords = [],
                Weights = [.. Enumerable.Range(0, corners).Select(i => JointWeights.Of(i % 7))], Indices = [.. Enumerable.Range(0, corners).Reverse()],
                Parts = [], Bounds = default,
            };
            mesh.Pack();
            return mesh;
        }
    }

    [Fact]
    public void Which_parts_of_a_mesh_are_foliage_is_known_without_its_arrays_and_found_anew_for_another_map()
    {
        // Divisible by three, so each part consists of 333 whole triangles.
        const int corners = 999;
        var folder = Directory.CreateTempSubdirectory("halyard");
        // The left half of the first map is foliage, and the right one of the second. Paint covers the third part.
        Image left = Map(0, 255), right = Map(255, 0), bare = Map(255, 255);
        // The division cuts twice: corners 0 to 1997 get paint 0, and those from 1998 on, the
        // third part, get 1. The first part reads the map at 0.2, its left pixel, and the other
        // two at 0.7, its right one.
        var mesh = new Mesh
        {
            Name = "Hedge", Positions = new Vector3[3 * corners], Normals = [], Paints = [.. Enumerable.Range(0, 3 * corners).Select(i => (byte)(i / corners / 2))],
            Texcoords = [.. Enumerable.Range(0, 3 * corners).Select(i => new Vector2(i < corners ? 0.2f : 0.7f, 0.5f))],
            Indices = [.. Enumerable.Range(0, 3 * corners)],
            Parts = [new(0, corners, 0), new(corners, corners, 0), new(2 * corners, corners, 0)], Bounds = default,
        };
        mesh.Pack();
        Assert.Equal([true, false, false], Foliage(left));
        mesh.Store(new(folder.FullName, new Log()));
        folder.Delete(recursive: true);
        Assert.True(mesh.IsStored);
        Assert.Equal([true, false, false], Foliage(left));
        // This map is first asked about after the mesh was stored, so the earlier answer can't be
        // reused. The third part reads the same pixel as the second, and only its paint keeps it
        // from being foliage.
        Assert.Equal([false, true, false], Foliage(right));
        Assert.Equal([false, false, false], Foliage(bare));

        bool[] Foliage(Image map) => [.. Enumerable.Range(0, 3).Select(part => mesh.HasFoliage(part, map))];

        static Image Map(byte first, byte second)
            => new() { Name = "Map", Width = 2, Height = 1, Use = ImageUse.Roughness, Pixels = [first, 0, 0, 255, second, 0, 0, 255] };
    }

    [Fact]
    public void A_packed_large_mesh_keeps_its_triangles_in_sections_that_share_no_vertex()
    {
        // A strip of squares, the far half first, so that most triangles share vertices with others, and two sections with each other.
        const int squares = 160_000;
        // Two vertices for each column and one more column to close the strip: 320,002 in all.
        // Vertices 2n and 2n + 1 lie at x = n.
        var positions = new Vector3[2 * squares + 2];
        for (int i = 0; i < positions.Length; i++) positions[i] = new(i / 2, i % 2, 0);
        // The first square starts at vertex 160,000 and the last of the far half ends at 320,001.
        // Square 80,000 in the list then goes back to vertex 0.
        int[] indices = [.. Enumerable.Range(0, squares).Select(i => 2 * ((i + squares / 2) % squares))
            .SelectMany(i => (int[])[i, i + 1, i + 2, i + 2, i + 1, i + 3])];
        var mesh = new Mesh
        {
            Name = "Strip", Positions = positions, Normals = [], Texcoords = [], Indices = [.. indices], Parts = [new(0, indices.Length, 0)], Bounds = default,
        };
        mesh.Pack();
        var vertices = mesh.Vertices();
        // Packing may renumber the vertices but not reorder the triangles, so positions are
        // compared index by index.
        Assert.Equal(indices.Select(index => positions[index]), mesh.Indices.Select(index => vertices[index].Position));
        // A vertex that two sections need is there twice. The few extra ones allowed are for the
        // seams, so copying every shared vertex would fail.
        Assert.InRange(mesh.VertexCount, positions.Length, positions.Length + 10);
        // Two sections of at most 131,072 vertices hold 262,144, too few for this strip.
        Assert.True(mesh.Sections.Length > 2);
        var (nextIndex, nextVertex) = (0, 0);
        foreach (var section in mesh.Sections)
        {
            // Ends are exclusive, and each section has to begin where the one before it ended, in
            // indices as in vertices. With the check after the loop, this leaves no gap and no
            // overlap.
            Assert.Equal((nextIndex, nextVertex), (section.FirstIndex, section.FirstVertex));
            (nextIndex, nextVertex) = (section.EndIndex, section.EndVertex);
            Assert.InRange(section.EndVertex - section.FirstVertex, 1, 1 << 17);
            foreach (int index in mesh.Indices[section.FirstIndex..section.EndIndex]) Assert.InRange(index, section.FirstVertex, section.EndVertex - 1);
        }
        Assert.Equal((indices.Length, mesh.VertexCount), (nextIndex, nextVertex));
    }

    [Fact]
    public void A_mesh_made_of_packed_faces_joins_the_vertices_that_are_alike_in_everything()
    {
        // Two triangles with a common edge, and a third one on it in another colour.
        Vertex[] corners = [At(0), At(1), At(2), At(2), At(1), At(3), At(2, 0.5f), At(1, 0.5f), At(4, 0.5f)];
        var mesh = new Mesh(Buffer(corners), Buffer<int>([.. Enumerable.Range(0, corners.Length).Reverse()]));
        // The first two triangles use four different vertices, 0 to 3. The third shares two places
        // with them, but its grey makes all its three vertices new.
        Assert.Equal(7, mesh.VertexCount);
        var left = mesh.PackedFrom(0, new Vertex[mesh.VertexCount]).ToArray();
        // The indices were given backwards, so the corners come back in reverse. This shows that
        // joining follows the indices and not the order in the buffer.
        Assert.Equal(corners.Reverse(), mesh.Indices.Select(index => left[index]));

        static Vertex At(int x, float grey = 1) => new(new(x, x % 2, 0), Vector3.UnitY, new(x, 0), new(grey, grey, grey, 1));

        static NativeBuffer Buffer<T>(T[] values) where T : unmanaged
        {
            var buffer = new NativeBuffer(values.Length * Marshal.SizeOf<T>());
            MemoryMarshal.AsBytes(values.AsSpan()).CopyTo(buffer.Span);
            return buffer;
        }
    }
}
