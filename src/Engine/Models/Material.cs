using System.Numerics;

namespace Halyard.Engine.Models;

public enum Surface
{
    Solid,

    /// <summary>Alpha-tested: fences, leaves.</summary>
    Cutout,

    /// <summary>Transparent and reflective.</summary>
    Glass,

    /// <summary>Transparent and unlit: marks, glows, trails.</summary>
    Overlay,

    /// <summary>Foliage: single leaves are drawn into the surface of a crown.</summary>
    Leaves,

    /// <summary>House fronts with rooms behind their windows (interior mapping).</summary>
    Facade,

    Water,

    /// <summary>Solid ground on which water stands in puddles.</summary>
    Road,

    /// <summary>Solid ground with grass on it.</summary>
    Turf,

    /// <summary>Flagstones.</summary>
    Flags,

    /// <summary>Solid ground of sand or soil.</summary>
    Sand,

    /// <summary>Solid ground of setts or concrete.</summary>
    Setts,

    /// <summary>Cliffs, whose foot lies under soil.</summary>
    Rock,

    /// <summary>Tyre tracks and dirt on solid ground, as opaque as their vertices' colours.</summary>
    Wear,
}

/// <summary>
/// A physically based (PBR) material, shared by all that use it. A renderer's own colours and numbers are in its <see cref="Picture.LookValues"/>.
/// </summary>
public sealed class Material
{
    public required string Name { get; init; }
    public Surface Surface { get; set; }
    public Vector4 Colour { get; set; } = Vector4.One;
    public Vector3 Glow { get; set; }
    public float Roughness { get; set; } = 1;
    public float Metal { get; set; }

    /// <summary>Strength of the clear coat above the colour, as on cars.</summary>
    public float Varnish { get; set; }

    public Image? ColourImage { get; set; }
    /// <summary>A camera's render target, shown as on a lit screen in place of <see cref="ColourImage"/>.</summary>
    public Picture.RenderTarget? CameraPicture { get; set; }

    public Image? NormalImage { get; set; }

    /// <summary>
    /// Green is roughness, blue is metalness. Red is 1 minus the amount of foliage and opacity is 1 minus the glow, so an ordinary map has neither.
    /// </summary>
    public Image? RoughnessImage { get; set; }

    public Image? GlowImage { get; set; }
    public bool IsTwoSided { get; set; }

    /// <summary>
    /// Number of the colour in the renderer's <see cref="Picture.LookValues"/> that replaces this one, as for car paint: 1 for
    /// <see cref="Picture.LookNames.FirstPaint"/>, 2 for <see cref="Picture.LookNames.SecondPaint"/>, 0 for none. Paint is varnished and has no textures.
    /// </summary>
    public byte Paint { get; init; }

    public Belt Belt { get; set; }

    /// <summary>Number of rooms that a facade's texture spans, horizontally and vertically.</summary>
    public Vector2 Rooms { get; set; } = new(4, 4);

    /// <summary>Kind of rooms behind a facade's windows. Their texture takes the place of <see cref="GlowImage"/>.</summary>
    public Interior Interior { get; set; }

    internal Material Copy() => (Material)MemberwiseClone();
}
