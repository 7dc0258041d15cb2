using System.Numerics;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>A textured quad in the world: markers, map icons, glows around lamps.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Image? Image { get; set; }
    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Size in metres, before the object's scale.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The part of the texture that is shown: left, top, width and height as fractions.</summary>
    public Vector4 Piece { get; set; } = new(0, 0, 1, 1);

    public SpriteFacing Facing { get; set; }
    public Blend Blend { get; set; }

    /// <summary>Sorting order; equal ones are sorted by distance.</summary>
    public int Order { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>The vehicle or prop with which it goes from a picture, if not the one below which it hangs: a shadow lies on the ground by itself.</summary>
    public SceneObject? Owner { get; set; }

    /// <summary>Distance in metres over which it fades in front of a surface; 0 for what lies on the ground.</summary>
    public float Softness { get; set; } = 0.1f;
}
