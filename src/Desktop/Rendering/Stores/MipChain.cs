using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>An image with its mipmaps, built on a worker and then uploaded in strips. Each level's memory is returned once it is taken.</summary>
internal sealed class MipChain
{
    /// <summary>The channel of which BC3 keeps more than of the three others together.</summary>
    public const int Opacity = 3;

    /// <summary>Number of bytes that are uploaded in well under a millisecond.</summary>
    private const int BytesOfStrip = 1 << 19;

    private const int LinearSteps = 1 << 14;

    private static readonly ushort[] ToLinear = [.. Enumerable.Range(0, 256).Select(value => (ushort)Math.Round(Linear(value / 255.0) * (LinearSteps - 1)))];
    private static readonly byte[] ToSrgb = [.. Enumerable.Range(0, LinearSteps).Select(value => (byte)Math.Round(Srgb(value / (LinearSteps - 1.0)) * 255))];

    private readonly Image image;
    private readonly BufferPool buffers;
    private readonly NativeBuffer[] levels;
    private readonly bool isCompressed, hasOpacity;
    private int level;
    private int row;

    /// <param name="image">It keeps no decoded copy.</param>
    /// <param name="canCompress">The driver reads BC1 and BC3.</param>
    /// <param name="buffers">Lends the memory.</param>
    public MipChain(Image image, bool canCompress, BufferPool buffers)
    {
        (this.image, this.buffers) = (image, buffers);
        isCompressed = canCompress && image.Use != ImageUse.Data && image.Width % BlockCompressor.Side == 0 && image.Height % BlockCompressor.Side == 0;
        if (isCompressed) FinestChannel = image.Use switch { ImageUse.Normals => 0, ImageUse.Roughness => 2, _ => Opacity };
        var pixels = buffers.Take(image.Width * image.Height * 4);
        image.CopyTo(pixels.Span);
        // A single colour needs no smaller copies, and shaders read it in the same way as what stands in for a picture that a material lacks.
        bool isOneColour = !isCompressed && !MemoryMarshal.Cast<byte, uint>(pixels.Span).ContainsAnyExcept(MemoryMarshal.Read<uint>(pixels.Span));
        levels = new NativeBuffer[isOneColour ? 1 : int.Log2(Math.Max(image.Width, image.Height)) + 1];
        hasOpacity = image.Use != ImageUse.Colour || HasOpacity(pixels.Span);
        if (FinestChannel != Opacity) Arrange(pixels.Span);
        for (int i = 0; i < levels.Length; i++)
        {
            levels[i] = isCompressed ? Compress(pixels.Span, i) : pixels;
            var next = i + 1 < levels.Length ? Halve(pixels.Span, i + 1) : null;
            if (isCompressed) buffers.Return(pixels);
            pixels = next!;
        }
    }

    public InternalFormat Format => (isCompressed, image.Use) switch
    {
        (true, ImageUse.Colour) => hasOpacity ? GpuDevice.CompressedColours : GpuDevice.CompressedOpaqueColours,
        (true, _) => GpuDevice.CompressedValues,
        _ => GpuDevice.FormatOf(image.Use == ImageUse.Colour),
    };

    /// <summary>
    /// The channel that has changed places with the opacity. The others of a block share one line between two colours, on which the blocks of a normal map or
    /// the edges of deep windows would show.
    /// </summary>
    public int FinestChannel { get; } = Opacity;

    public int Levels => levels.Length;

    public bool IsTaken => level == Levels;

    /// <summary>The next rows to upload, from the largest level to the smallest. They are valid until the next call.</summary>
    public ReadOnlySpan<byte> TakeStrip(out int stripLevel, out int firstRow, out int rows)
    {
        if (row == 0 && level > 0) buffers.Return(levels[level - 1]);
        var (width, height) = SizeOf(level);
        // A band is a row of pixels, or one of blocks.
        var (bandRows, bandBytes) = isCompressed ? (BlockCompressor.Side, BytesOfBlocks(width, 1)) : (1, width * 4);
        (stripLevel, firstRow, rows) = (level, row, Math.Min(Math.Max(BytesOfStrip / bandBytes, 1) * bandRows, height - row));
        var strip = levels[level].Span.Slice(row / bandRows * bandBytes, (rows + bandRows - 1) / bandRows * bandBytes);
        row += rows;
        if (row == height) (level, row) = (level + 1, 0);
        return strip;
    }

    private static double Linear(double srgb) => srgb <= 0.04045 ? srgb / 12.92 : Math.Pow((srgb + 0.055) / 1.055, 2.4);

    private static double Srgb(double linear) => linear <= 0.0031308 ? linear * 12.92 : 1.055 * Math.Pow(linear, 1 / 2.4) - 0.055;

    private static bool HasOpacity(ReadOnlySpan<byte> pixels)
    {
        for (int i = Opacity; i < pixels.Length; i += 4)
            if (pixels[i] < byte.MaxValue) return true;
        return false;
    }

    private int BytesOfBlocks(int width, int height)
        => BlockCompressor.BlocksOf(width) * BlockCompressor.BlocksOf(height) * BlockCompressor.BytesOfBlock(hasOpacity);

    private (int Width, int Height) SizeOf(int of) => (Math.Max(1, image.Width >> of), Math.Max(1, image.Height >> of));

    private void Arrange(Span<byte> pixels)
    {
        for (int i = 0; i < pixels.Length; i += 4)
        {
            (pixels[i + FinestChannel], pixels[i + Opacity]) = (pixels[i + Opacity], pixels[i + FinestChannel]);
            // Nobody reads a normal map's blue, so green has the line for itself.
            if (image.Use == ImageUse.Normals) pixels[i + 2] = 0;
        }
    }

    private NativeBuffer Compress(ReadOnlySpan<byte> pixels, int of)
    {
        var (width, height) = SizeOf(of);
        var blocks = buffers.Take(BytesOfBlocks(width, height));
        BlockCompressor.Compress(pixels, width, height, hasOpacity, blocks.Span);
        return blocks;
    }

    /// <summary>Halves a level with a box filter, in linear light for colours.</summary>
    private NativeBuffer Halve(ReadOnlySpan<byte> from, int toLevel)
    {
        var ((fromWidth, fromHeight), (width, height)) = (SizeOf(toLevel - 1), SizeOf(toLevel));
        int right = fromWidth > 1 ? 4 : 0, down = fromHeight > 1 ? fromWidth * 4 : 0, colours = image.Use == ImageUse.Colour ? 3 : 0;
        var halved = buffers.Take(width * height * 4);
        var to = halved.Span;
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                for (int channel = 0; channel < 4; channel++)
                {
                    int at = 2 * (y * down + x * right) + channel;
                    var (a, b, c, d) = (from[at], from[at + right], from[at + down], from[at + right + down]);
                    to[(y * width + x) * 4 + channel] = channel < colours
                        ? ToSrgb[(ToLinear[a] + ToLinear[b] + ToLinear[c] + ToLinear[d] + 2) / 4]
                        : (byte)((a + b + c + d + 2) / 4);
                }
        return halved;
    }
}
