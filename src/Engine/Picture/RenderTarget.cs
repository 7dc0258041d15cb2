namespace Halyard.Engine.Picture;

/// <summary>A picture that a camera draws and that the interface or a surface can show.</summary>
public sealed class RenderTarget(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
}
