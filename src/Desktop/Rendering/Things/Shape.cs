using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>An instancing key: a mesh together with its materials, which one draw call can repeat.</summary>
internal sealed class Shape
{
    private readonly ImageStore images;
    private long usedFrame = -1;

    public Shape(StoredMesh stored, Material[] materials, ImageStore images)
    {
        (Stored, Materials, this.images) = (stored, materials, images);
        var mesh = stored.Mesh;
        Parts = new ShapePart[mesh.Parts.Length];
        var paints = mesh.Paints.Length == 0 ? null
            : new PaintColours(Array.Find(materials, material => material.Paint == 1), Array.Find(materials, material => material.Paint == 2));
        for (int i = 0; i < Parts.Length; i++)
        {
            var part = mesh.Parts[i];
            var material = materials[Math.Clamp(part.Material, 0, materials.Length - 1)];
            var kind = KindOf(i, material);
            Parts[i] = new(i, part.FirstIndex, part.IndexCount, material, paints, kind, IsRigid);
            HasSeeThrough |= kind is SurfaceKind.Glass or SurfaceKind.Water or SurfaceKind.Overlay;
            HasSolid |= kind is SurfaceKind.Solid or SurfaceKind.Ragged;
        }

        SurfaceKind KindOf(int part, Material material) => material.Surface switch
        {
            Surface.Glass => SurfaceKind.Glass,
            Surface.Water => SurfaceKind.Water,
            Surface.Overlay => SurfaceKind.Overlay,
            Surface.Facade => SurfaceKind.Solid,
            Surface.Cutout or Surface.Leaves or Surface.Wear => SurfaceKind.Ragged,
            _ => material.RoughnessImage is { Width: > 0 } surfaces && mesh.HasFoliage(part, surfaces) ? SurfaceKind.Ragged : SurfaceKind.Solid,
        };
    }

    /// <summary>A mesh of three vertices that wears the material of another one's submesh.</summary>
    public Shape(StoredMesh stored, ShapePart worn, ImageStore images)
    {
        (Stored, Materials, this.images) = (stored, [worn.Material], images);
        Parts = [new(0, 0, 3, worn.Material, worn.Paints, worn.Kind, IsRigid)];
        HasSeeThrough = worn.Kind is SurfaceKind.Glass or SurfaceKind.Water or SurfaceKind.Overlay;
        HasSolid = !HasSeeThrough;
    }

    public StoredMesh Stored { get; }
    public Material[] Materials { get; }
    public ShapePart[] Parts { get; }
    public bool HasSolid { get; }
    public bool HasSeeThrough { get; }

    /// <summary>Whether the mesh is neither skinned nor has morph targets.</summary>
    public bool IsRigid => !Stored.Mesh.IsSkinned && Stored.Mesh.Shapes.Length == 0;

    public MeshCells? Cells => Stored.Mesh.Cells;

    /// <summary>Counters used while a draw list is sorted: ordinary instances and special ones.</summary>
    public int Whole { get; set; }

    public int Odd { get; set; }
    public int NextWhole { get; set; }
    public int NextOdd { get; set; }
    public bool HasSpecial { get; set; }
    public bool HasOccluder { get; set; }

    /// <summary>Marks mesh and textures as used in this frame, which queues missing uploads.</summary>
    public void Use(MeshStore meshes, long frame)
    {
        if (usedFrame == frame) return;
        usedFrame = frame;
        meshes.Use(Stored, frame);
        foreach (var part in Parts) part.Use(images, frame);
    }
}
