using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Draws an image, or a camera's render target, stretched over the rectangle.</summary>
public sealed class ImageVisual : Visual
{
    /// <summary>A <see cref="Models.Image"/>, a <see cref="Picture.RenderTarget"/> or null.</summary>
    public object? Source { get; set => Set(ref field, value); }

    public Colour Colour { get; set => Set(ref field, value); } = Colour.White;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Source != null) paper.Image(Source, Vector2.Zero, size, Colour);
    }
}
