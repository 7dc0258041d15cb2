using System.Numerics;

namespace Halyard.Engine.Models;

public enum Surface
{
    Solid,

    /// <summary>Holes where the picture is see-through: fences, leaves.</summary>
    Cutout,

    /// <summary>Lets the picture behind it through and mirrors the surroundings.</summary>
    Glass,

    /// <summary>Flat and see-through, without light of its own: marks, glows, trails.</summary>
    Overlay,

    /// <summary>Crowns of trees: soft leaves are drawn into the surface.</summary>
    Leaves,

    /// <summary>House fronts whose panes show rooms behind them.</summary>
    Facade,

    Water,
}

/// <summary>
/// A physically based (PBR) material. What a surface is made of. Shared; one renderer's own colours and numbers lie beside it, in its
/// <see cref="Picture.LookValues"/>.
/// </summary>
public sealed class Material
{
    public required string Name { get; init; }
    public Surface Surface { get; set; }
    public Vector4 Colour { get; set; } = Vector4.One;
    public Vector3 Glow { get; set; }
    public float Roughness { get; set; } = 1;
    public float Metal { get; set; }

    /// <summary>A clear varnish above the colour, as on cars.</summary>
    public float Varnish { get; set; }

    public Image? ColourImage { get; set; }
    /// <summary>What another eye sees, shown as on a lit screen in place of <see cref="ColourImage"/>.</summary>
    public Picture.RenderTarget? CameraPicture { get; set; }

    public Image? NormalImage { get; set; }

    /// <summary>Green is roughness, blue is metal. Red is 1 less the share of leaves and opacity is 1 less the glow, so an ordinary map has neither.</summary>
    public Image? RoughnessImage { get; set; }

    public Image? GlowImage { get; set; }
    public bool IsTwoSided { get; set; }

    /// <summary>Name in the renderer's <see cref="Picture.LookValues"/> of a colour that takes the place of this one, as for car paint.</summary>
    public string? PaintName { get; set; }

    public Belt Belt { get; set; }

    /// <summary>Of a house front: how many rooms lie behind the picture, across and up.</summary>
    public Vector2 Rooms { get; set; } = new(4, 4);

    /// <summary>Of a house front: what its panes show. The picture of all rooms takes the place of <see cref="GlowImage"/>.</summary>
    public Interior Interior { get; set; }
}
