using System.Buffers.Binary;
using System.IO.Compression;

namespace Halyard.Engine.Models;

/// <summary>
/// Reads pictures as our art scripts write them: PNG with eight bits a channel, not interlaced. So a world without a window needs
/// no library for pictures.
/// </summary>
internal static class PngReader
{
    private static ReadOnlySpan<byte> Signature => [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    private enum Colours : byte { Grey = 0, Rgb = 2, Palette = 3, GreyAlpha = 4, Rgba = 6 }

    /// <summary>Four bytes a pixel, top row first.</summary>
    public static byte[] Read(ReadOnlySpan<byte> file, out int width, out int height)
    {
        if (!file.StartsWith(Signature)) throw new InvalidDataException("This is no PNG picture.");
        (width, height) = (0, 0);
        var colours = Colours.Rgba;
        ReadOnlySpan<byte> palette = [], opacity = [];
        using var packed = new MemoryStream();
        for (int at = Signature.Length; at + 12 <= file.Length;)
        {
            int length = BinaryPrimitives.ReadInt32BigEndian(file[at..]);
            var kind = file.Slice(at + 4, 4);
            var data = file.Slice(at + 8, length);
            at += length + 12;
            if (kind.SequenceEqual("IHDR"u8))
            {
                width = BinaryPrimitives.ReadInt32BigEndian(data);
                height = BinaryPrimitives.ReadInt32BigEndian(data[4..]);
                colours = (Colours)data[9];
                if (data[8] != 8 || data[12] != 0) throw new InvalidDataException("Only PNG pictures with 8 bits a channel, not interlaced, can be read.");
            }
            else if (kind.SequenceEqual("PLTE"u8)) palette = data;
            else if (kind.SequenceEqual("tRNS"u8)) opacity = data;
            else if (kind.SequenceEqual("IDAT"u8)) packed.Write(data);
        }
        packed.Position = 0;
        return Unpack(packed, width, height, colours, palette, opacity);
    }

    private static byte[] Unpack(Stream packed, int width, int height, Colours colours, ReadOnlySpan<byte> palette, ReadOnlySpan<byte> opacity)
    {
        int channels = colours switch { Colours.Rgb => 3, Colours.Rgba => 4, Colours.GreyAlpha => 2, _ => 1 };
        var pixels = new byte[width * height * 4];
        var row = new byte[width * channels];
        var above = new byte[width * channels];
        using var bytes = new ZLibStream(packed, CompressionMode.Decompress);
        for (int y = 0; y < height; y++)
        {
            int filter = bytes.ReadByte();
            bytes.ReadExactly(row);
            Unfilter(filter, row, above, channels);
            var target = pixels.AsSpan(y * width * 4, width * 4);
            for (int x = 0; x < width; x++)
            {
                var from = row.AsSpan(x * channels, channels);
                var to = target.Slice(x * 4, 4);
                to[3] = 255;
                switch (colours)
                {
                    case Colours.Rgb or Colours.Rgba:
                        from.CopyTo(to);
                        break;
                    case Colours.Palette:
                        palette.Slice(from[0] * 3, 3).CopyTo(to);
                        if (from[0] < opacity.Length) to[3] = opacity[from[0]];
                        break;
                    default:
                        to[..3].Fill(from[0]);
                        if (channels == 2) to[3] = from[1];
                        break;
                }
            }
            (row, above) = (above, row);
        }
        return pixels;
    }

    /// <summary>Rows are stored as differences to their neighbours on the left and above.</summary>
    private static void Unfilter(int filter, byte[] row, byte[] above, int channels)
    {
        for (int i = 0; i < row.Length; i++)
        {
            int left = i >= channels ? row[i - channels] : 0;
            int corner = i >= channels ? above[i - channels] : 0;
            int guess = filter switch
            {
                0 => 0,
                1 => left,
                2 => above[i],
                3 => (left + above[i]) / 2,
                4 => Nearest(left, above[i], corner),
                _ => throw new InvalidDataException($"The PNG picture uses an unknown filter {filter}."),
            };
            row[i] = (byte)(row[i] + guess);
        }
    }

    private static int Nearest(int left, int above, int corner)
    {
        int guess = left + above - corner;
        int toLeft = Math.Abs(guess - left), toAbove = Math.Abs(guess - above), toCorner = Math.Abs(guess - corner);
        if (toLeft <= toAbove && toLeft <= toCorner) return left;
        return toAbove <= toCorner ? above : corner;
    }
}
