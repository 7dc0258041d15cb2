using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>What roads, pavements and yards have in common of what was mended or let into them. Its heights are not known yet.</summary>
internal static class Repairs
{
    /// <summary>Width in metres of the tar round a mend and in a crack, and the length of a straight piece of a crack.</summary>
    public const float TarWidth = 0.06f, CrackStep = 0.7f;

    /// <summary>Width in metres of the frame of a cover.</summary>
    private const float Frame = 0.05f;

    /// <summary>A piece that was laid anew, with a rim of tar.</summary>
    /// <param name="width">In metres across its length.</param>
    public static IEnumerable<RoadMark> Mend(MarkKind filling, Vector2 from, Vector2 to, float width)
    {
        yield return new(filling, from, to, width);
        var aside = Lines.Right(Vector2.Normalize(to - from)) * width / 2;
        Vector2[] rim = [from - aside, to - aside, to + aside, from + aside, from - aside];
        for (int i = 1; i < rim.Length; i++) yield return new(MarkKind.Seam, rim[i - 1], rim[i], TarWidth);
    }

    /// <summary>A crack that wanders about and is sealed with tar, as frost would else widen it.</summary>
    public static IEnumerable<RoadMark> Crack(Vector2 at, Random chance)
    {
        float turn = chance.NextSingle() * MathF.Tau;
        for (int steps = chance.Next(5, 14); steps > 0; steps--)
        {
            turn += (chance.NextSingle() - 0.5f) * 0.9f;
            var next = at + Lines.Polar(turn) * CrackStep;
            yield return new(MarkKind.Seam, at, next, TarWidth);
            at = next;
        }
    }

    /// <summary>Iron covers one behind the other, each in its frame.</summary>
    /// <param name="size">Width and length in metres of a cover.</param>
    public static IEnumerable<RoadMark> Covers(Vector2 at, Vector2 ahead, int count, Vector2 size)
    {
        for (int i = 0; i < count; i++, at += ahead * (size.Y + 2 * Frame))
        {
            yield return new(MarkKind.Seam, at - ahead * Frame, at + ahead * (size.Y + Frame), size.X + 2 * Frame);
            yield return new(MarkKind.Cover, at, at + ahead * size.Y, size.X);
        }
    }
}
