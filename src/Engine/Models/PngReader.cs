/*
 * Turns a PNG file held in memory into RGBA bytes, or only tests whether it is whole. Decoding
 * first gathers the palette, the opacities and the compressed data from the chunks, then inflates
 * that data row by row, undoes each row's filter and widens it to four bytes a pixel. Checking
 * compares checksums and inflates nothing. Both take the size from the header first, which also
 * turns away unsupported files, and both step through the chunks by an offset that NextChunk moves
 * on.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Halyard.Engine.Models;

/// <summary>
/// Decodes PNG files as the art scripts write them: eight bits a channel, not interlaced. So a world without a window needs no image library.
/// </summary>
internal static class PngReader
{
    /// <summary>Bytes of a chunk beside its data: length, type and checksum.</summary>
    private const int ChunkFrame = 12;

    /// <summary>Offset of the colour type in the header.</summary>
    private const int ColoursAt = 25;

    /// <summary>
    /// The checksum remainder of each byte value, so that Check can take a byte at a time instead
    /// of a bit.
    /// </summary>
    private static readonly uint[] CrcTable = [.. Enumerable.Range(0, 256).Select(value => CrcOf((uint)value))];

    private static ReadOnlySpan<byte> Signature => [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>
    /// The numbers are those in the file's header, whose byte is cast to this type.
    /// </summary>
    private enum Colours : byte { Grey = 0, Rgb = 2, Palette = 3, GreyAlpha = 4, Rgba = 6 }

    /// <summary>Decodes to four bytes a pixel, top row first.</summary>
    public static byte[] Read(ReadOnlySpan<byte> file, out int width, out int height)
    {
        (width, height) = SizeOf(file);
        var pixels = new byte[width * height * 4];
        Read(file, pixels);
        return pixels;
    }

    /// <summary>
    /// Fills the caller's memory, which needs at least width * height * 4 bytes; a shorter span
    /// throws when a row no longer fits.
    /// </summary>
    public static void Read(ReadOnlySpan<byte> file, Span<byte> pixels)
    {
        var (width, height) = SizeOf(file);
        ReadOnlySpan<byte> palette = [], opacity = [];
        // The compressed data can't be longer than the file, so the stream never has to grow.
        using var packed = new MemoryStream(file.Length);
        for (int at = Signature.Length; at + ChunkFrame <= file.Length;)
        {
            // The image data may be split between chunks at any byte, so the pieces are joined
            // before they are inflated.
            var chunk = NextChunk(file, ref at);
            if (chunk.StartsWith("PLTE"u8)) palette = chunk[4..];
            else if (chunk.StartsWith("tRNS"u8)) opacity = chunk[4..];
            else if (chunk.StartsWith("IDAT"u8)) packed.Write(chunk[4..]);
        }
        packed.Position = 0;
        Unpack(packed, pixels, width, height, (Colours)file[ColoursAt], palette, opacity);
    }

    /// <summary>Throws if the file is truncated or damaged, far more quickly than decoding would, and returns the image's size.</summary>
    public static (int Width, int Height) Check(ReadOnlySpan<byte> file)
    {
        var size = SizeOf(file);
        // Only the end chunk or an exception leaves this loop: NextChunk throws once the file runs
        // out.
        for (int at = Signature.Length; ;)
        {
            var chunk = NextChunk(file, ref at);
            uint sum = uint.MaxValue;
            foreach (byte value in chunk) sum = CrcTable[(byte)(sum ^ value)] ^ sum >> 8;
            // The checksum covers type and data but not the length. The offset is already past the
            // chunk, so the stored sum is the four bytes before it.
            if (~sum != BinaryPrimitives.ReadUInt32BigEndian(file[(at - 4)..])) throw new InvalidDataException("The PNG picture is damaged.");
            if (chunk.StartsWith("IEND"u8)) return size;
        }
    }

    private static (int Width, int Height) SizeOf(ReadOnlySpan<byte> file)
    {
        int at = Signature.Length;
        // 17 is four letters of type and 13 bytes of header data. Width thus starts at 4, height
        // at 8, the bit depth is at 12 and the interlacing at 16.
        if (!file.StartsWith(Signature) || NextChunk(file, ref at) is not { Length: 17 } header) throw new InvalidDataException("This is no PNG picture.");
        if (header[12] != 8 || header[16] != 0) throw new InvalidDataException("Only PNG pictures with 8 bits a channel, not interlaced, can be read.");
        return (BinaryPrimitives.ReadInt32BigEndian(header[4..]), BinaryPrimitives.ReadInt32BigEndian(header[8..]));
    }

    /// <summary>The next chunk: the four letters of its type, then its data.</summary>
    private static ReadOnlySpan<byte> NextChunk(ReadOnlySpan<byte> file, scoped ref int at)
    {
        int length = at + ChunkFrame <= file.Length ? BinaryPrimitives.ReadInt32BigEndian(file[at..]) : -1;
        // Subtracting from the file's length keeps a huge stored length from overflowing, as a sum
        // could.
        if (length < 0 || length > file.Length - at - ChunkFrame) throw new InvalidDataException("The PNG picture is cut off.");
        // With the header at 8 and 13 bytes of data, the slice covers 12 to 28 and the next chunk
        // starts at 33.
        var chunk = file.Slice(at + 4, length + 4);
        at += length + ChunkFrame;
        return chunk;
    }

    private static void Unpack(
        Stream packed, Span<byte> pixels, int width, int height, Colours colours, ReadOnlySpan<byte> palette, ReadOnlySpan<byte> opacity)
    {
        int channels = colours switch { Colours.Rgb => 3, Colours.Rgba => 4, Colours.GreyAlpha => 2, _ => 1 };
        var row = new byte[width * channels];
        // Zeros stand for the missing row above the first one.
        var above = new byte[width * channels];
        using var bytes = new ZLibStream(packed, CompressionMode.Decompress);
        for (int y = 0; y < height; y++)
        {
            int filter = bytes.ReadByte();
            bytes.ReadExactly(row);
            // Filters refer to restored bytes in the file's own channels, so this comes before
            // widening, and the row is then kept as the next one's upper neighbour.
            Unfilter(filter, row, above, channels);
            var target = pixels.Slice(y * width * 4, width * 4);
            if (colours == Colours.Rgba) row.CopyTo(target);
            else Widen(row, target, channels, colours, palette, opacity);
            (row, above) = (above, row);
        }
    }

    private static void Widen(byte[] row, Span<byte> target, int channels, Colours colours, ReadOnlySpan<byte> palette, ReadOnlySpan<byte> opacity)
    {
        for (int from = 0, to = 0; from < row.Length; from += channels, to += 4)
        {
            // For a palette this is an index: 2 takes the colour at bytes 6 to 8. Entries beyond
            // the end of the opacity list are opaque.
            byte first = row[from];
            (target[to], target[to + 1], target[to + 2], target[to + 3]) = colours switch
            {
                Colours.Rgb => (first, row[from + 1], row[from + 2], byte.MaxValue),
                Colours.Palette => (palette[first * 3], palette[first * 3 + 1], palette[first * 3 + 2], first < opacity.Length ? opacity[first] : byte.MaxValue),
                _ => (first, first, first, channels == 2 ? row[from + 1] : byte.MaxValue),
            };
        }
    }

    /// <summary>Undoes the row filter: rows are stored as differences to their neighbours on the left and above.</summary>
    private static void Unfilter(int filter, byte[] row, byte[] above, int channels)
    {
        switch (filter)
        {
            case 0:
                break;
            case 1:
                // Going left to right, the left neighbour is already restored. Sums wrap at 256:
                // 250 + 10 gives 4.
                for (int i = channels; i < row.Length; i++) row[i] += row[i - channels];
                break;
            case 2:
                for (int i = 0; i < row.Length; i++) row[i] += above[i];
                break;
            case 3:
                // The sum is an int, so 200 and 100 average to 150 before the cast.
                for (int i = 0; i < row.Length; i++) row[i] += (byte)(((i >= channels ? row[i - channels] : 0) + above[i]) / 2);
                break;
            case 4:
                // The first pixel has no left or corner; with zeros for both, Nearest would give
                // the byte above too.
                for (int i = 0; i < row.Length; i++) row[i] += i >= channels ? (byte)Nearest(row[i - channels], above[i], above[i - channels]) : above[i];
                break;
            default:
                throw new InvalidDataException($"The PNG picture uses an unknown filter {filter}.");
        }
    }

    private static uint CrcOf(uint value)
    {
        // Takes the lowest bit first: 128 is shifted down to 1 in seven steps, and the eighth
        // yields the constant itself.
        for (int bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? 0xEDB88320 ^ value >> 1 : value >> 1;
        return value;
    }

    private static int Nearest(int left, int above, int corner)
    {
        int guess = left + above - corner;
        int toLeft = Math.Abs(guess - left), toAbove = Math.Abs(guess - above), toCorner = Math.Abs(guess - corner);
        // Ties go to left, then above, then corner, and the encoder relies on the same order. Left
        // 10, above 20 and corner 12 give the guess 18, with distances 8, 2 and 6, so above wins.
        if (toLeft <= toAbove && toLeft <= toCorner) return left;
        return toAbove <= toCorner ? above : corner;
    }
}
