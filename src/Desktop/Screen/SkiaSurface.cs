using SkiaSharp;

namespace Halyard.Desktop.Screen;

/// <summary>A Skia surface on the window's own OpenGL context: interface and developer overlays are drawn on it, over the world's picture.</summary>
internal sealed class SkiaSurface : IDisposable
{
    private const uint Rgba8 = 0x8058;

    private readonly GRContext gpu;
    private SKSurface? surface;
    private int width;
    private int height;

    public SkiaSurface(Func<string, nint> functionAddress)
    {
        // Some drivers hand out stubs for EGL names that crash when Skia calls them.
        using var functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : functionAddress(name));
        gpu = GRContext.CreateGl(functions) ?? throw new InvalidOperationException("The interface painter can't use this machine's OpenGL.");
    }

    /// <summary>The Skia context, for textures that are shared with the world's renderer.</summary>
    public GRContext Gpu => gpu;

    /// <summary>Starts drawing on the window. The world's renderer may have left any OpenGL state behind.</summary>
    public SKCanvas Begin(int width, int height)
    {
        gpu.ResetContext();
        if (surface == null || width != this.width || height != this.height)
        {
            surface?.Dispose();
            (this.width, this.height) = (width, height);
            using var window = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(gpu, window, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
                ?? throw new InvalidOperationException("The interface painter got no surface on the window.");
        }
        surface.Canvas.ResetMatrix();
        return surface.Canvas;
    }

    public void End() => gpu.Flush();

    public void Dispose()
    {
        surface?.Dispose();
        gpu.Dispose();
    }
}
