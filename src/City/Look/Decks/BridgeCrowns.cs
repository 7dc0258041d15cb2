/*
 * Adds to a bridge what rises above or hangs below its road, one span per call. Draw chooses by
 * the deck's style, and nothing is remembered between calls: each span works out from its index
 * and the span count whether it carries part of an arch, a gate or nothing. Spans can therefore be
 * drawn in any order and into different structures, as long as neighbours compute the same heights
 * where they meet.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.City.Streets;

namespace Halyard.City.Look.Decks;

/// <summary>Models the superstructures that tell bridges apart: arches, chains and girders above and below the road.</summary>
internal static class BridgeCrowns
{
    /// <summary>
    /// Styles without a case, Chains among them, get ShipGreen, which DrawChains also uses for the
    /// name on its gates.
    /// </summary>
    public static Finish PaintOf(RoadDeck deck) => deck.Style switch
    {
        DeckStyle.Girders => Finish.Paint("#b83e2a"),
        DeckStyle.Arches => Finish.Paint("#3f7f78"),
        DeckStyle.Trusses => Finish.Paint("#8f4526"),
        _ => Finish.ShipGreen,
    };

    /// <summary>Whether a span is suspended, and so needs no piers over the water.</summary>
    public static bool IsHung(DeckSpan span) => span.Deck.Style is DeckStyle.Girders or DeckStyle.Chains && span.Deck.Floor[span.Index] < 0;

    public static void Draw(DeckSpan span)
    {
        switch (span.Deck.Style)
        {
            case DeckStyle.Girders:
                if (span.Clearance > 9) DrawGirders(span, low: -3.4f, high: -0.6f);
                break;
            case DeckStyle.Arches:
                DrawBows(span);
                break;
            case DeckStyle.Chains:
                DrawChains(span);
                break;
            case DeckStyle.Trusses:
                // Two spans at either end stay bare: of 10 spans, 2 to 7 get trusses.
                if (span.Index > 1 && span.Index < span.Count - 2) DrawGirders(span, low: -0.3f, high: 4.2f);
                break;
        }
    }

    private static void DrawGirders(DeckSpan span, float low, float high)
    {
        var paint = PaintOf(span.Deck).Floodlit;
        float edge = RoadBridge.EdgeOf(span.Deck) + 0.35f;
        foreach (int side in (int[])[-1, 1])
            span.At.Truss(paint, span.Start(side * edge, low), span.End(side * edge, low), Vector3.UnitY * (high - low), 0.45f);
        // Only girders wholly below the road get this diagonal brace between their lower edges.
        if (high < 0) span.At.Fine.Beam(paint, span.Start(-edge, low), span.End(edge, low), 0.3f);
    }

    /// <summary>Arches from pier to pier, with the bridge's name across the first and the last.</summary>
    private static void DrawBows(DeckSpan span)
    {
        const int first = 2, spans = 5;
        const float rise = 8.5f;
        // Integer division drops an arch that would not be complete: 20 spans give end = 15, so
        // spans 2 to 16 carry three arches.
        int along = span.Index - first, end = (span.Count - first) / spans * spans;
        if (along < 0 || along >= end) return;
        var paint = PaintOf(span.Deck).Floodlit;
        float edge = RoadBridge.EdgeOf(span.Deck) + 0.5f, from = HeightAt(along % spans), to = HeightAt(along % spans + 1);
        foreach (float x in (float[])[-edge, edge])
        {
            // In the middle of a fifth, a parabola of this rise stands rise / 25 = 0.34 m above
            // its chord. The sag is negative so that the bow bends up.
            var bow = Solids.Sag(span.Start(x, from), span.End(x, to), -rise / (spans * spans), 3);
            span.At.Tube(paint, bow, 0.9f);
            // Starts at 1 because the first point is also the last of the span before.
            for (int i = 1; i < bow.Length; i++)
            {
                span.At.Loose.Beam(paint, bow[i], bow[i] with { Y = span.Start(0).Y - 0.4f }, 0.14f);
                span.At.At(bow[i]).Up(0.6f).Bulb(Finish.WarmLight, size: 0.35f);
            }
        }
        // Only the third and fourth spans of an arch start high enough (8.16 m against 7.65 m) for
        // a brace across the road.
        if (from < rise * 0.9f) return;
        span.At.Truss(paint, span.Start(-edge, from - 0.9f), span.Start(edge, from - 0.9f), Vector3.UnitY * 1.1f, 0.2f);
        if (along == 2 || along == end - 2)
            span.Place(0, from - 1.2f).Turned(along == 2 ? 180 : 0).Ahead(0.15f).Board(Finish.Slate, Finish.WarmLight, span.Deck.Name, 1);

        // Parabola over the five spans of an arch: 0, 5.44, 8.16, 8.16, 5.44, 0. Without the cast,
        // the inner division would be of integers and give 0 before the last step.
        static float HeightAt(int step) => rise * 4 * step / spans * (1 - step / (float)spans);
    }

    private static void DrawChains(DeckSpan span)
    {
        const int fromEnd = 7;
        const float height = 15, thick = 3.2f;
        // Gates stand at the start of these spans: of 30 spans, 7 and 24.
        int near = fromEnd, far = span.Count - fromEnd + 1;
        if (span.Index != near && span.Index != far) return;
        float edge = RoadBridge.EdgeOf(span.Deck), x = edge + 0.5f;
        var gate = span.Place();
        var arch = Outlines.Arch(2 * edge, height - 3.5f, rise: 5.5f);
        // Starts 1 m below the road, so its opening is 1 m taller than the trim's and both crowns
        // meet at 11.5 m.
        gate.Up(-1).Archway(Finish.Stone, 2 * edge + 4.4f, height + 1, thick, Outlines.Arch(2 * edge, height - 2.5f, rise: 5.5f));
        gate.Up(height).Box(Finish.Cream, 2 * edge + 5.4f, 0.8f, thick + 1);
        foreach (var leg in gate.Up(-1).Row(2, 2 * edge + 2.2f)) leg.Up(-span.Clearance).Box(Finish.Stone, 3.2f, span.Clearance, thick + 1.6f);
        foreach (var front in gate.Around(2, thick / 2))
        {
            front.Fine.Surround(Finish.Cream, arch, 0.6f, 0.2f);
            front.Up(height - 2).Letters(Finish.ShipGreen, span.Deck.Name, 1.3f);
            front.At(0, 6, 8).Shine(new(0, 6, -8), coneDegrees: 130);
        }
        foreach (float right in (float[])[-x, x])
        {
            var top = span.Start(right, height - 1);
            // Back chains come down to road level one point short of either end of the deck.
            DrawChain(span.At, top, span.Moved(span.Index == near ? 1 - fromEnd : fromEnd - 2).Start(right), sag: 1.5f);
            // The near gate alone draws the main chain, or it would be there twice. Between level
            // gates it dips to 14 - 9 = 5 m above the road.
            if (span.Index == near) DrawChain(span.At, top, span.Moved(far - near).Start(right, height - 1), sag: height - 6);
        }
    }

    private static void DrawChain(Draft at, Vector3 from, Vector3 to, float sag)
    {
        const float link = 1.5f;
        var points = Solids.Sag(from, to, sag, (int)(Vector3.Distance(from, to) / link / (at.IsNear ? 1 : 3)));
        (at.IsNear ? at.Unseen : at).Tube(Finish.Iron, points, 0.6f);
        for (int i = 1; i < points.Length; i++)
        {
            var middle = (points[i - 1] + points[i]) / 2;
            at.Fine.At(middle).Towards(points[i] - points[i - 1]).Rolled(i % 2 * 90).Stretched(1, 1, 2.5f).Hoop(Finish.Iron, 0.34f, 0.17f);
            // Near links are a third as long, so hanging a rod from every third keeps rods about
            // 4.5 m apart at either level of detail.
            if (at.IsNear && i % 3 != 0) continue;
            at.Fine.Beam(Finish.Iron, middle, middle with { Y = at.NearestDeck(middle).Y - 0.3f }, 0.1f);
            at.At(middle).Up(0.6f).Bulb(Finish.WarmLight, size: 0.3f);
        }
    }
}
