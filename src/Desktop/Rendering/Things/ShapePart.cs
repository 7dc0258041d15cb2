using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>A submesh with its material's textures.</summary>
/// <param name="paints">Null where no vertex is painted.</param>
internal sealed class ShapePart(
    int number, int firstIndex, int indexCount, Material material, PaintColours? paints, SurfaceKind kind, bool isRigid)
{
    /// <summary>Index of the submesh.</summary>
    public int Number { get; } = number;

    public int FirstIndex { get; } = firstIndex;
    public int IndexCount { get; } = indexCount;
    public Material Material { get; } = material;
    public PaintColours? Paints { get; } = paints;
    public SurfaceKind Kind { get; } = kind;
    public StoredImage? Colour { get; private set; }
    public StoredImage? Normal { get; private set; }
    public StoredImage? Surface { get; private set; }
    public StoredImage? Glow { get; private set; }

    public bool IsCutout => Material is { Surface: Engine.Models.Surface.Cutout or Engine.Models.Surface.Wear, ColourImage: not null };

    /// <summary>Whether it is a pane that has no picture: the shader draws what is behind it, and by day what it mirrors.</summary>
    private bool IsPane => isRigid && Colour == null
        && Material is { Surface: Engine.Models.Surface.Solid, Varnish: >= 1, Roughness: <= ShaderConstants.PaneRoughness, Paint: 0 };

    /// <summary>Whether it casts shadows without reading its texture.</summary>
    public bool CastsWhole => Kind is SurfaceKind.Solid or SurfaceKind.Ragged && !IsCutout;

    /// <summary>The cheapest shader variant for opaque instances without effects.</summary>
    public SurfaceVariant Variant { get; private set; }

    /// <summary>False while one of its textures is still to be uploaded.</summary>
    public bool IsReady => Colour is not { Texture: null } && Normal is not { Texture: null }
        && Surface is not { Texture: null } && Glow is not { Texture: null };

    /// <summary>Marks the textures as used in this frame.</summary>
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

    /// <summary>The cheapest shader variant for a batch.</summary>
    public SurfaceVariant VariantIn(in Batch batch)
    {
        if (!batch.IsOdd || Variant == SurfaceVariant.Worn) return Variant;
        return batch.IsSpecial ? SurfaceVariant.Rich : Variant switch
        {
            SurfaceVariant.Simple or SurfaceVariant.Cutout => SurfaceVariant.Holed,
            >= SurfaceVariant.Road and <= SurfaceVariant.Rock => SurfaceVariant.HoledGround,
            _ => SurfaceVariant.Rich,
        };
    }

    private SurfaceVariant FindVariant()
    {
        if (Material.Surface == Engine.Models.Surface.Facade) return isRigid ? SurfaceVariant.Facade : SurfaceVariant.Rich;
        if (Material.Surface == Engine.Models.Surface.Wear) return SurfaceVariant.Worn;
        if (Glow != null || Material.Glow != default || Material.CameraPicture != null || IsPane) return SurfaceVariant.Rich;
        return (Kind, isRigid, Normal) switch
        {
            (SurfaceKind.Solid, true, null) when Paints == null => SurfaceVariant.Simple,
            (SurfaceKind.Solid, _, null) => SurfaceVariant.Jointed,
            (SurfaceKind.Solid, true, _) => Material.Surface switch
            {
                Engine.Models.Surface.Road => SurfaceVariant.Road,
                Engine.Models.Surface.Turf => SurfaceVariant.Turf,
                Engine.Models.Surface.Flags => SurfaceVariant.Flags,
                Engine.Models.Surface.Setts => SurfaceVariant.Setts,
                Engine.Models.Surface.Sand => SurfaceVariant.Sand,
                Engine.Models.Surface.Rock => SurfaceVariant.Rock,
                _ => SurfaceVariant.Bumpy,
            },
            (SurfaceKind.Ragged, true, null) when IsCutout => SurfaceVariant.Cutout,
            _ => SurfaceVariant.Rich,
        };
    }

    /// <summary>Updates a texture, since a shared material may get other ones while the game runs.</summary>
    private static StoredImage? Follow(StoredImage? known, Image? image, ImageStore images)
        => image == known?.Image ? known : image == null ? null : images.Find(image);
}
