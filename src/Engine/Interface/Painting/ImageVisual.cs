using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Draws an image, or a camera's render target, stretched over the rectangle.</summary>
public sealed class ImageVisual : Visual
{
    private object? source;
    private Colour colour = Colour.White;

    /// <summary>A <see cref="Models.Image"/>, a <see cref="Picture.RenderTarget"/> or null.</summary>
    public object? Source { get => source; set => Set(ref source, value); }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (source != null) paper.Image(source, Vector2.Zero, size, colour);
    }
}
