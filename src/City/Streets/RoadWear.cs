using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>Generates wear of the asphalt: patches, filled trenches, and cracks sealed with tar.</summary>
internal static class RoadWear
{
    /// <summary>Length in metres of lane for each mend, and distance kept from the kerb.</summary>
    private const float LaneForEach = 22, Gutter = 0.5f;

    private const float SeamWidth = 0.06f, SeamStep = 0.7f, TrenchWidth = 0.7f;

    public static IEnumerable<RoadMark> Find(StreetNet streets) => streets.Edges.Where(edge => edge.Kind is { ForCars: true, Cobbled: false }).SelectMany(On);

    private static IEnumerable<RoadMark> On(StreetEdge edge)
    {
        var chance = new Random(edge.Seed);
        float from = edge.Start.Setback, to = edge.Length - edge.End.Setback - 8;
        float inner = edge.Kind.Median / 2 + Gutter, outer = edge.Kind.HalfWidth - Gutter;
        for (int i = 0; i < (to - from) * 2 * edge.Kind.Lanes / LaneForEach; i++)
        {
            float along = Between(from, to), side = chance.Next(2) * 2 - 1;
            if (edge.HasDeckAt(along) || edge.HasDeckAt(along + 8)) continue;
            var marks = chance.Next(5) switch
            {
                0 => [Mark(MarkKind.Patch, edge.At(along).Beside(side * inner), edge.At(along + Between(0, 1)).Beside(side * outer), TrenchWidth)],
                1 or 2 => [Patch(along, side)],
                _ => Seam(along, side),
            };
            foreach (var mark in marks) yield return mark;
        }

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());

        RoadMark Patch(float along, float side)
        {
            float width = Between(0.8f, 1.9f), right = side * Between(inner + width / 2, outer - width / 2);
            return Mark(MarkKind.Patch, edge.At(along).Beside(right), edge.At(along + Between(1, 4)).Beside(right), width);
        }

        IEnumerable<RoadMark> Seam(float along, float side)
        {
            float away = Between(inner, outer), drift = Between(-0.4f, 0.4f);
            for (int steps = chance.Next(4, 11); steps > 0; steps--, along += SeamStep)
            {
                var start = edge.At(along).Beside(side * away);
                away = Math.Clamp(away + drift + Between(-0.25f, 0.25f), inner, outer);
                yield return Mark(MarkKind.Seam, start, edge.At(along + SeamStep).Beside(side * away), SeamWidth);
            }
        }
    }

    private static RoadMark Mark(MarkKind kind, Vector2 from, Vector2 to, float width) => new(kind, from, to, width, float.NaN, float.NaN);
}
