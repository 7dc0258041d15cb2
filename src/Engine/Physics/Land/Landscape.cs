using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;

namespace Halyard.Engine.Physics;

/// <summary>All static meshes, and their triangles that are active in the solver: those in the regions around bodies.</summary>
internal sealed class Landscape
{
    /// <summary>From this number of meshes on it is a city.</summary>
    private const int CityMeshes = 50;

    /// <summary>Triangles that are active in a busy street, and nodes and shapes that the solver's tree then has.</summary>
    private const int CityTriangles = 6000, CityNodes = 1 << 15, CityShapes = 1 << 13;

    /// <summary>Meshes of a city that bodies are on at once, and triangles that each of them then has at most.</summary>
    private const int MeshesInUse = 16, TrianglesOfMesh = 4096;

    private readonly List<StandingMesh> meshes = [];
    private readonly List<Body> bodies = [];
    private readonly Dictionary<(StandingMesh Mesh, int Index), TrianglePiece> active = [];
    private readonly Stack<TrianglePiece> spare = [];

    /// <summary>
    /// Long lists for the triangles of a mesh, and the short ones of those that have borrowed one. PERF: a drive passes dozens of meshes, and the
    /// solver's list of each would grow to thousands.
    /// </summary>
    private readonly Stack<List<RigidBodyShape>> roomy = [], lent = [];

    public void Add(StandingMesh mesh)
    {
        meshes.Add(mesh);
        if (meshes.Count == CityMeshes) MakeRoom(mesh);
        foreach (var body in bodies)
            if (mesh.Bounds.Overlaps(body.Region)) Need(mesh, body.Region);
    }

    /// <summary>Removes a mesh with all its triangles.</summary>
    public void Remove(StandingMesh mesh)
    {
        meshes.Remove(mesh);
        var shapes = mesh.Rigid.Shapes;
        while (shapes.Count > 0) Deactivate(mesh, (TrianglePiece)shapes[^1]);
    }

    /// <summary>Registers a body, still without a region.</summary>
    public void Add(Body body) => bodies.Add(body);

    public void Remove(Body body)
    {
        bodies.Remove(body);
        Move(body.Region, Box.Empty);
    }

    public void Move(Box from, Box to)
    {
        foreach (var mesh in meshes)
        {
            // First the new ones, or what lies in both would leave the solver and come back.
            if (mesh.Bounds.Overlaps(to)) Need(mesh, to);
            if (mesh.Bounds.Overlaps(from)) Release(mesh, from);
        }
    }

    /// <summary>Makes room for a whole city while it arrives. All would else grow by megabytes in the middle of a drive.</summary>
    private void MakeRoom(StandingMesh any)
    {
        active.EnsureCapacity(CityTriangles);
        var tree = any.Rigid.World.DynamicTree;
        ref var nodes = ref NodesOf(tree);
        if (nodes.Length < CityNodes) Array.Resize(ref nodes, CityNodes);
        FreeNodesOf(tree).EnsureCapacity(CityNodes / 2);
        ref var shapes = ref SetAccess<IDynamicTreeProxy>.ElementsOf(ProxiesOf(tree));
        if (shapes.Length < CityShapes) Array.Resize(ref shapes, CityShapes);
        while (active.Count + spare.Count < CityTriangles) Spare(new(any, 0));
        while (roomy.Count < MeshesInUse) roomy.Push(new(TrianglesOfMesh));
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "nodes")]
    private static extern ref DynamicTree.Node[] NodesOf(DynamicTree tree);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "freeNodes")]
    private static extern ref Stack<int> FreeNodesOf(DynamicTree tree);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "proxies")]
    private static extern ref PartitionedSet<IDynamicTreeProxy> ProxiesOf(DynamicTree tree);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "InternalShapes")]
    private static extern ref List<RigidBodyShape> ShapesOf(RigidBody rigid);

    /// <summary>Exchanges the empty list of a mesh for another one.</summary>
    private static void Exchange(RigidBody rigid, Stack<List<RigidBodyShape>> from, Stack<List<RigidBodyShape>> to)
    {
        ref var list = ref ShapesOf(rigid);
        to.Push(list);
        list = from.TryPop(out var other) ? other : [];
    }

    /// <summary>Activates the triangles of a region that a body has entered.</summary>
    private void Need(StandingMesh mesh, Box region)
    {
        foreach (int index in mesh.Within(region))
        {
            if (!active.TryGetValue((mesh, index), out var piece)) piece = Activate(mesh, index);
            piece.Needed++;
        }
    }

    /// <summary>Deactivates the triangles of a region that a body has left.</summary>
    private void Release(StandingMesh mesh, Box region)
    {
        foreach (int index in mesh.Within(region))
        {
            var piece = active[(mesh, index)];
            if (--piece.Needed == 0) Deactivate(mesh, piece);
        }
    }

    private TrianglePiece Activate(StandingMesh mesh, int index)
    {
        if (spare.TryPop(out var piece)) piece.Become(mesh, index);
        else piece = new(mesh, index);
        active.Add((mesh, index), piece);
        if (mesh.Rigid.Shapes.Count == 0) Exchange(mesh.Rigid, roomy, lent);
        mesh.Rigid.AddShape(piece, MassInertiaUpdateMode.Preserve);
        return piece;
    }

    private void Deactivate(StandingMesh mesh, TrianglePiece piece)
    {
        active.Remove((mesh, piece.Index));
        mesh.Rigid.RemoveShape(piece, MassInertiaUpdateMode.Preserve);
        if (mesh.Rigid.Shapes.Count == 0) Exchange(mesh.Rigid, lent, roomy);
        Spare(piece);
    }

    private void Spare(TrianglePiece piece)
    {
        piece.LetGo();
        spare.Push(piece);
    }

    /// <summary>An accessor of a generic class has to be in one itself.</summary>
    private static class SetAccess<T> where T : class, IPartitionedSetIndex
    {
        [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "elements")]
        public static extern ref T[] ElementsOf(PartitionedSet<T> set);
    }
}
