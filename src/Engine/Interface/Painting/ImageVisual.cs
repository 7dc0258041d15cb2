using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Draws an image, or a camera's render target, stretched over the rectangle.</summary>
public sealed class ImageVisual : FilledVisual
{
    private object? source;

    /// <summary>A <see cref="Models.Image"/>, a <see cref="Picture.RenderTarget"/> or null.</summary>
    public object? Source { get => source; set => Set(ref source, value); }

    protected override void PaintWhole(IPaper paper, Vector2 size)
    {
        if (source != null) paper.Image(source, Vector2.Zero, size, Colour);
    }
}
