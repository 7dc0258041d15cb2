/*
 * Decodes the icon embedded in the assembly and hands it to SDL as a surface over the same pixels.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>Sets the game's icon in the title bar and the task bar.</summary>
internal static unsafe class WindowIcon
{
    public static void Give(SDL_Window* window)
    {
        using var file = typeof(WindowIcon).Assembly.GetManifestResourceStream("Halyard.ico")!;
        using var codec = SKCodec.Create(file);
        using var icon = SKBitmap.Decode(codec, codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Unpremul));
        // Skia names the bytes in memory order, SDL the bits of a little-endian integer, so both
        // mean R, G, B, A. The surface borrows the bitmap's pixels, so the bitmap has to outlive
        // it.
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
