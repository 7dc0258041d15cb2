using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>A flat picture standing in the world: markers, map icons, glows around lamps.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Image? Image { get; set; }
    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Metres, before the object's own size.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The piece of the picture that is shown: left, top, width and height as shares.</summary>
    public Vector4 Piece { get; set; } = new(0, 0, 1, 1);

    public SpriteFacing Facing { get; set; }
    public Blend Blend { get; set; }

    /// <summary>Later ones are drawn over earlier ones; equal ones by distance.</summary>
    public int Order { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Metres over which it fades where it meets something solid; 0 for what lies on the ground.</summary>
    public float Softness { get; set; } = 0.1f;

    public bool IsSeenThroughWalls { get; set; }

    /// <summary>The sprite's box in the world.</summary>
    public Box Bounds
    {
        get
        {
            var reach = new Vector3(Size.Length() / 2) * Vector3.Abs(Transform.Scale);
            return new(Transform.Position - reach, Transform.Position + reach);
        }
    }
}
