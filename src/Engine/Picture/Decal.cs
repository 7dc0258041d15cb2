using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>
/// A decal projected along the object's z axis onto solid ground and walls inside its box: bullet holes, scorch marks, tyre tracks, soft shadows.
/// People and vehicles stay clean, unless the mark is theirs.
/// </summary>
public sealed class Decal : Renderer
{
    /// <summary>The texture. Null draws a soft round spot.</summary>
    public Image? Image { get; set; }

    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Width, height and depth of the box in metres, with the object in its middle.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Whether it lies on what moves, and only there: a dent that a vehicle carries along.</summary>
    public bool IsCarried { get; init; }

    /// <summary>Sorting order: decals with a higher one are drawn on top.</summary>
    public int Order { get; set; }
}
