/*
 * Lays out a fixed scene of boxes, standing on y = 0, for rendering benchmarks to share. The boxes
 * are made once, when the class is first used, and sorted by kind, so a box's index divided by
 * `Blocks` gives the kind for `ColourOf`. `EyeAt` circles them by 0.004 radians a turn, about
 * 1,571 turns a round.
 */
using System.Numerics;

namespace Halyard.Benchmarks.Rendering;

/// <summary>A hundred city blocks of twenty boxes each: houses, cars, bins and trees at their plainest.</summary>
internal static class BoxBlock
{
    public const int Kinds = 20, Blocks = 100, Width = 1280, Height = 720, ShadowSize = 2048;

    /// <summary>Centre and size of each box, kind by kind.</summary>
    public static (Vector3 Centre, Vector3 Size)[] Boxes { get; } = Make();

    public static Vector3 ColourOf(int kind) => new(0.35f + kind * 0.37f % 0.5f, 0.3f + kind * 0.23f % 0.45f, 0.25f + kind * 0.53f % 0.5f);

    public static Vector3 EyeAt(int turn)
    {
        var (sin, cos) = MathF.SinCos(0.6f + turn * 0.004f);
        return new(cos * 125, 42, sin * 125);
    }

    private static (Vector3, Vector3)[] Make()
    {
        // The fixed seed repeats the same sizes and places in each run, as long as the order of
        // the draws below stays.
        var random = new Random(7);
        var boxes = new (Vector3, Vector3)[Kinds * Blocks];
        for (int i = 0; i < boxes.Length; i++)
        {
            // Index 1234 is kind 12 in block 34, whose corner lies at x = -20, z = -60.
            var (kind, block) = (i / Blocks, i % Blocks);
            var corner = new Vector3((block % 10 - 4.5f) * 40, 0, (block / 10 - 4.5f) * 40);
            bool isHouse = kind < 10;
            var size = isHouse ? new Vector3(5.6f, 6 + random.NextSingle() * 34, 9) : new Vector3(1, 1, 1) * (0.8f + random.NextSingle() * 3);
            var place = isHouse
                ? new Vector3(-11.5f + kind % 5 * 5.8f, 0, kind < 5 ? -7.5f : 7.5f)
                : new Vector3(-14 + (kind - 10) * 3, 0, 16 + random.NextSingle() * 5);
            boxes[i] = (corner + place + new Vector3(0, size.Y / 2, 0), size);
        }
        return boxes;
    }
}
