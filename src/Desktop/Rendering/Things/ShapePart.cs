using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>The triangles of one material and the pictures that it needs.</summary>
internal sealed class ShapePart(int number, int firstIndex, int indexCount, Material material, SurfaceKind kind, bool isRigid)
{
    /// <summary>Its place among the parts of its mesh.</summary>
    public int Number { get; } = number;

    public int FirstIndex { get; } = firstIndex;
    public int IndexCount { get; } = indexCount;
    public Material Material { get; } = material;
    public SurfaceKind Kind { get; } = kind;
    public StoredImage? Colour { get; private set; }
    public StoredImage? Normal { get; private set; }
    public StoredImage? Surface { get; private set; }
    public StoredImage? Glow { get; private set; }

    public bool IsCutout => Material is { Surface: Engine.Models.Surface.Cutout, ColourImage: not null };

    /// <summary>A colour and what it is made of, with no bumps, rooms, leaves or light of its own, on a rigid body.</summary>
    public bool IsSimple => isRigid && Kind == SurfaceKind.Solid && Normal == null && Glow == null
        && Material is { Surface: Engine.Models.Surface.Solid, CameraPicture: null, Glow: { X: 0, Y: 0, Z: 0 } };

    /// <summary>Neither varnish nor metal: without reflections nobody misses anything on it.</summary>
    public bool IsMatt => IsSimple && Material is { Varnish: 0, PaintName: null } && (Surface != null || Material.Metal == 0);

    /// <summary>False while one of its pictures is still to be sent.</summary>
    public bool IsReady => Colour is not { Texture: null } && Normal is not { Texture: null }
        && Surface is not { Texture: null } && Glow is not { Texture: null };

    /// <summary>Tells that the surface is seen in this frame.</summary>
    public void Use(ImageStore images, long frame)
    {
        Colour = Follow(Colour, Material.ColourImage, images);
        Normal = Follow(Normal, Material.NormalImage, images);
        Surface = Follow(Surface, Material.RoughnessImage, images);
        Glow = Follow(Glow, Material.GlowImage, images);
        if (Colour != null) images.Use(Colour, frame);
        if (Normal != null) images.Use(Normal, frame);
        if (Surface != null) images.Use(Surface, frame);
        if (Glow != null) images.Use(Glow, frame);
    }

    /// <summary>A shared material may get other pictures while the game runs.</summary>
    private static StoredImage? Follow(StoredImage? known, Image? image, ImageStore images)
        => image == known?.Image ? known : image == null ? null : images.Find(image);
}
