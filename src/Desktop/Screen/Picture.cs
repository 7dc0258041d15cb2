using Silk.NET.OpenGL;
using SkiaSharp;

namespace Halyard.Desktop.Screen;

/// <summary>Takes and saves screenshots of the window.</summary>
internal static unsafe class Picture
{
    public static SKBitmap Take(GL gl, int width, int height)
    {
        byte[] rows = new byte[width * height * 4];
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        fixed (byte* start = rows) gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, start);

        var image = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var pixels = new Span<byte>((void*)image.GetPixels(), rows.Length);
        // OpenGL begins with the bottom row.
        for (int y = 0; y < height; y++) rows.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels[(y * width * 4)..]);
        return image;
    }

    public static void Save(GL gl, int width, int height, string file)
    {
        using var image = Take(gl, width, height);
        var format = Path.GetExtension(file).ToLowerInvariant() is ".jpg" or ".jpeg" ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png;
        using var encoded = image.Encode(format, 92) ?? throw new IOException($"The picture {file} could not be encoded.");
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        encoded.SaveTo(stream);
    }
}
