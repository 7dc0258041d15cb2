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

    /// <summary>It throws its shadow without a look at its picture.</summary>
    public bool CastsWhole => Kind is SurfaceKind.Solid or SurfaceKind.Ragged && !IsCutout;

    /// <summary>The cheapest shader that draws it right, for copies that are whole and ordinary.</summary>
    public SurfaceVariant Variant { get; private set; }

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
        Variant = FindVariant();
    }

    /// <summary>The cheapest shader that draws it right in a batch.</summary>
    public SurfaceVariant VariantIn(in Batch batch)
    {
        if (!batch.IsOdd) return Variant;
        return !batch.IsSpecial && Variant is SurfaceVariant.Simple or SurfaceVariant.Holed ? SurfaceVariant.Holed : SurfaceVariant.Rich;
    }

    private SurfaceVariant FindVariant()
    {
        if (Material.Surface == Engine.Models.Surface.Facade) return isRigid ? SurfaceVariant.Facade : SurfaceVariant.Rich;
        if (Glow != null || Material.Glow != default || Material.CameraPicture != null) return SurfaceVariant.Rich;
        return (Kind, isRigid, Normal) switch
        {
            (SurfaceKind.Solid, true, null) => SurfaceVariant.Simple,
            (SurfaceKind.Solid, false, null) => SurfaceVariant.Jointed,
            (SurfaceKind.Solid, true, _) => SurfaceVariant.Bumpy,
            (SurfaceKind.Ragged, true, null) when IsCutout => SurfaceVariant.Holed,
            _ => SurfaceVariant.Rich,
        };
    }

    /// <summary>A shared material may get other pictures while the game runs.</summary>
    private static StoredImage? Follow(StoredImage? known, Image? image, ImageStore images)
        => image == known?.Image ? known : image == null ? null : images.Find(image);
}
