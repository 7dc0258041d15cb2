using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>
/// A picture that lies on whatever solid ground or wall is inside its box: bullet holes, scorch marks, tyre tracks, soft shadows.
/// It is thrown along the object's z axis. People and vehicles stay clean.
/// </summary>
public sealed class Decal : Renderer
{
    /// <summary>None draws a soft round spot.</summary>
    public Image? Image { get; set; }

    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Width, height and depth of the box in metres, with the object in its middle.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Later ones lie over earlier ones.</summary>
    public int Order { get; set; }
}
