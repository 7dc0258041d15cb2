namespace Halyard.Engine.Picture;

/// <summary>A texture that a camera draws into, for the interface or a surface.</summary>
public sealed class RenderTarget(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
}
