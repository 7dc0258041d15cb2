namespace Halyard.Desktop.Rendering.Things;

/// <summary>The pass in which a surface is drawn.</summary>
internal enum SurfaceKind
{
    Solid,

    /// <summary>Solid with holes that its shader cuts, so its depth is known only then.</summary>
    Ragged,

    Glass,
    Water,
    Overlay,
}
