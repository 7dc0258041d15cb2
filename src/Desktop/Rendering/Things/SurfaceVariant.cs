namespace Halyard.Desktop.Rendering.Things;

/// <summary>The variant of the surface shader that has just the features which a solid part needs.</summary>
internal enum SurfaceVariant
{
    /// <summary>A colour and what it is made of, on a rigid body.</summary>
    Simple,

    /// <summary>The same, skinned.</summary>
    Jointed,

    /// <summary>Rigid, with a normal map.</summary>
    Bumpy,

    Facade,

    /// <summary>Rigid, with an alpha test or fading: foliage, fences, whatever changes its level of detail.</summary>
    Holed,

    /// <summary>Everything: drawn leaves, own light, screens, ice, heat and shields.</summary>
    Rich,
}
