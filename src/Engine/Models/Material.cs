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

/// <summary>What a surface is made of. Shared; one renderer's own colours and numbers lie beside it, in its <see cref="Picture.LookValues"/>.</summary>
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
    public Image? NormalImage { get; set; }

    /// <summary>Green is roughness, blue is metal.</summary>
    public Image? RoughnessImage { get; set; }

    public Image? GlowImage { get; set; }
    public bool IsTwoSided { get; set; }
}
