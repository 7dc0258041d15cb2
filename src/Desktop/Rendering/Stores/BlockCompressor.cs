using System.Buffers.Binary;
using System.Numerics;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>
/// A BC3 (DXT5) encoder. It takes a byte a pixel: each block of four by four has two colours and two opacities, and each of its pixels an index on
/// the line between them. Without the opacities, it is BC1 (DXT1).
/// </summary>
internal static class BlockCompressor
{
    public const int Side = 4;

    /// <summary>Difference of 0 to 255 within which a block counts as one colour.</summary>
    private const float Flat = 3;

    /// <summary>Maps the four positions on the line, from its second end to its first, to their codes.</summary>
    private static ReadOnlySpan<byte> ColourCodes => [1, 3, 2, 0];

    private static ReadOnlySpan<byte> OpacityCodes => [1, 7, 6, 5, 4, 3, 2, 0];

    // Ends with five and six bits a channel would tint a plain wall. For each value, these are the ends whose third meets it best.
    private static readonly (byte First, byte Second)[] FiveBitEnds = FindEnds(5), SixBitEnds = FindEnds(6);

    public static int BlocksOf(int pixels) => (pixels + Side - 1) / Side;

    public static int BytesOfBlock(bool hasOpacity) => hasOpacity ? 16 : 8;

    /// <param name="pixels">Four bytes each. A block that reaches over the edge repeats the last of them.</param>
    public static void Compress(ReadOnlySpan<byte> pixels, int width, int height, bool hasOpacity, Span<byte> blocks)
    {
        Span<Vector3> colours = stackalloc Vector3[Side * Side];
        Span<byte> opacities = stackalloc byte[Side * Side];
        for (int top = 0; top < height; top += Side)
            for (int left = 0; left < width; left += Side)
            {
                for (int i = 0; i < colours.Length; i++)
                {
                    var pixel = pixels.Slice((Math.Min(top + i / Side, height - 1) * width + Math.Min(left + i % Side, width - 1)) * 4, 4);
                    (colours[i], opacities[i]) = (new(pixel[0], pixel[1], pixel[2]), pixel[3]);
                }
                if (hasOpacity) BinaryPrimitives.WriteUInt64LittleEndian(blocks, Encode(opacities));
                int size = BytesOfBlock(hasOpacity);
                BinaryPrimitives.WriteUInt64LittleEndian(blocks[(size - 8)..], Encode(colours));
                blocks = blocks[size..];
            }
    }

    private static ulong Encode(ReadOnlySpan<byte> opacities)
    {
        byte least = byte.MaxValue, most = 0;
        foreach (byte opacity in opacities) (least, most) = (Math.Min(least, opacity), Math.Max(most, opacity));
        ulong block = most | (ulong)least << 8;
        for (int i = 0; i < opacities.Length && least < most; i++)
            block |= (ulong)OpacityCodes[((opacities[i] - least) * 14 / (most - least) + 1) / 2] << 16 + 3 * i;
        return block;
    }

    private static ulong Encode(ReadOnlySpan<Vector3> colours)
    {
        var mean = Vector3.Zero;
        foreach (var colour in colours) mean += colour;
        mean /= colours.Length;
        var axis = Vector3.Zero;
        foreach (var colour in colours)
            if (Vector3.DistanceSquared(colour, mean) > axis.LengthSquared()) axis = colour - mean;
        if (axis.LengthSquared() < Flat * Flat) return EncodeFlat(mean);

        // One step of the power iteration turns the way to the farthest colour toward the principal axis.
        var turned = Vector3.Zero;
        foreach (var colour in colours) turned += (colour - mean) * Vector3.Dot(colour - mean, axis);
        axis = Vector3.Normalize(turned);
        float low = 0, high = 0;
        foreach (var colour in colours) (low, high) = (Math.Min(low, Vector3.Dot(colour - mean, axis)), Math.Max(high, Vector3.Dot(colour - mean, axis)));
        uint first = Pack(mean + axis * high), second = Pack(mean + axis * low);
        if (first == second) return EncodeFlat(mean);
        // In BC1, and on some hardware in BC3, a block whose first end is the lesser means something else.
        if (first < second) (first, second) = (second, first);

        Vector3 from = Unpack(second), line = Unpack(first) - from;
        line *= 3 / line.LengthSquared();
        ulong block = first | second << 16;
        for (int i = 0; i < colours.Length; i++)
            block |= (ulong)ColourCodes[Math.Clamp((int)(Vector3.Dot(colours[i] - from, line) + 0.5f), 0, 3)] << 32 + 2 * i;
        return block;
    }

    private static ulong EncodeFlat(Vector3 colour)
    {
        var (red, green, blue) = (FiveBitEnds[(int)(colour.X + 0.5f)], SixBitEnds[(int)(colour.Y + 0.5f)], FiveBitEnds[(int)(colour.Z + 0.5f)]);
        uint first = (uint)(red.First << 11 | green.First << 5 | blue.First), second = (uint)(red.Second << 11 | green.Second << 5 | blue.Second);
        const ulong allNearFirst = 0xAAAAAAAAul << 32, allNearSecond = 0xFFFFFFFFul << 32;
        return first >= second ? first | second << 16 | allNearFirst : second | first << 16 | allNearSecond;
    }

    private static uint Pack(Vector3 colour)
    {
        var steps = Vector3.Clamp(colour / 255, Vector3.Zero, Vector3.One) * new Vector3(31, 63, 31) + new Vector3(0.5f);
        return (uint)steps.X << 11 | (uint)steps.Y << 5 | (uint)steps.Z;
    }

    private static Vector3 Unpack(uint colour) => new Vector3(colour >> 11, colour >> 5 & 63, colour & 31) * 255 / new Vector3(31, 63, 31);

    private static (byte, byte)[] FindEnds(int bits)
    {
        int most = (1 << bits) - 1;
        var ends = new (byte, byte)[256];
        for (int value = 0; value < ends.Length; value++)
        {
            // Counted in thirds of a step, twice the first end and once the second make the value.
            int thirds = (int)MathF.Round(value * most * 3 / 255f), first = (thirds + 1) / 3;
            ends[value] = ((byte)first, (byte)(thirds - 2 * first));
        }
        return ends;
    }
}
