namespace Halyard.Desktop.Rendering.Things;

/// <summary>The pass in which a surface is drawn.</summary>
internal enum SurfaceKind
{
    Solid,

    /// <summary>Alpha-tested: the depth is known only after the shader has run.</summary>
    Ragged,

    Glass,
    Water,
    Overlay,
}
