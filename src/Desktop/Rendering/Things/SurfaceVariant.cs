namespace Halyard.Desktop.Rendering.Things;

/// <summary>Variants of the surface shader for solid submeshes, each with just the features that they need.</summary>
internal enum SurfaceVariant
{
    /// <summary>Rigid, with a colour texture.</summary>
    Simple,

    /// <summary>Skinned or painted, with a colour texture.</summary>
    Jointed,

    /// <summary>Rigid, with a normal map.</summary>
    Bumpy,

    Facade,

    /// <summary>One variant for each kind of ground, which is weathered in its own way. They come after the houses and things that hide most of it.</summary>
    Road, Turf, Flags, Setts, Sand, Rock,

    /// <summary>Ground of any kind that fades or is cut open, such as a paved roof above the camera.</summary>
    HoledGround,

    /// <summary>Rigid, with an alpha test: foliage and fences.</summary>
    Cutout,

    /// <summary>Rigid and fading, with or without an alpha test: whatever changes its level of detail.</summary>
    Holed,

    /// <summary>All features: foliage, emission, screens, ice, heat and shields.</summary>
    Rich,

    /// <summary>Tyre tracks: flat on the ground, and translucent by the opacity of their vertices.</summary>
    Worn,
}
