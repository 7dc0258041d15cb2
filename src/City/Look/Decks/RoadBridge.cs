/*
 * Builds a road bridge span by span. Draw lays the road and the underside, then gives both sides
 * either a footway with a parapet or, on a deck without pavement, a barrier. Piers are tried at
 * regular indices unless the span is hung, and BridgeCrowns adds its part last. EdgeOf sets the
 * outer edge that road, sides and piers share, so a change there moves them together.
 */
using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.City.Streets;

namespace Halyard.City.Look.Decks;

/// <summary>Models a bridge's road, parapets, lamps and piers.</summary>
internal static class RoadBridge
{
    public const float Thickness = 1.3f;

    private const float ParapetWidth = 0.35f, HighwayLamp = 9, StreetLampReach = 28;
    private const int SpansBetweenPiers = 5, SpansBetweenLamps = 4;

    private static readonly Finish Asphalt = new(GroundCover.Road.Surface, GroundCover.Road.Tint);
    private static readonly Finish Pavement = new(GroundCover.Pavement.Surface, GroundCover.Pavement.Tint);

    /// <summary>
    /// Distance from the middle to the outer edge: with a half width of 4 m it is 6 m with a
    /// pavement of 2 m, and 4.35 m without one, where just the parapet is added.
    /// </summary>
    public static float EdgeOf(RoadDeck deck) => deck.HalfWidth + (deck.Pavement > 0 ? deck.Pavement : ParapetWidth);

    public static void Draw(DeckSpan span)
    {
        var deck = span.Deck;
        float road = deck.HalfWidth, edge = EdgeOf(deck);
        var paint = BridgeCrowns.PaintOf(deck);
        span.Sweep(Asphalt, 1, new(road, 0), new(-road, 0));
        foreach (int side in (int[])[-1, 1])
        {
            span.Sweep(Finish.Concrete, side, new(0, -Thickness), new(edge - 1.2f, -Thickness), new(edge, -0.5f));
            span.Sweep(paint, side, new(edge, -0.5f), new(edge + 0.12f, -0.5f), new(edge + 0.12f, 0), new(edge, 0));
            if (deck.Pavement > 0) DrawFootway(span, side, paint);
            else DrawBarrier(span, side, paint);
        }
        // Spans 2, 7, 12 and so on, which leaves the first two spans free.
        if (span.Index % SpansBetweenPiers == 2 && !BridgeCrowns.IsHung(span)) DrawPier(span);
        BridgeCrowns.Draw(span);
    }

    private static void DrawFootway(DeckSpan span, int side, Finish paint)
    {
        const float kerb = FootWays.KerbHeight, plinth = 0.4f;
        float road = span.Deck.HalfWidth, edge = EdgeOf(span.Deck), inner = edge - ParapetWidth, middle = side * (edge + inner) / 2;
        span.Sweep(Pavement, side, new(edge, 0), new(edge, kerb), new(road, kerb), new(road, 0));
        // Where something crosses the edge the pavement stays, but parapet, railing and lamp would
        // stand in its way.
        if (span.IsCrossed(middle, ParapetWidth)) return;
        span.Sweep(Finish.Stone, side, new(edge, kerb), new(edge, plinth), new(inner, plinth), new(inner, kerb));
        span.Railing(paint, middle, kerb);
        foreach (var baluster in span.Fine.Middle(middle, plinth).Turned(90).Row(18, span.Length / 18)) baluster.Post(paint, 0.03f, 0.78f);
        var post = span.Place(middle, kerb);
        post.Small.Box(Finish.Stone, 0.5f, 1.25f, 0.5f);
        // Adding the side staggers the lamps: on the right at spans 1, 5, 9, on the left at 3, 7,
        // 11.
        if ((span.Index + side) % SpansBetweenLamps == 2) post.Up(1.25f).LampPost(Finish.Iron, StreetLampReach);
    }

    private static void DrawBarrier(DeckSpan span, int side, Finish paint)
    {
        const float height = 0.85f, thick = 0.24f, coping = 0.1f, overhang = 0.05f, low = 0.42f, high = 0.62f;
        float road = span.Deck.HalfWidth, edge = EdgeOf(span.Deck), middle = side * (edge - 0.12f);
        // The barrier gives way to asphalt out to the edge, so that the crossing lanes meet no
        // gap.
        if (span.IsCrossed(middle, ParapetWidth))
        {
            span.Sweep(Asphalt, side, new(edge, 0), new(road, 0));
            return;
        }
        // The inner face leans outwards by 0.11 m, from the edge of the road to the top.
        span.Sweep(Finish.Concrete, side, new(edge, 0), new(edge, height), new(edge - thick, height), new(road, 0));
        float outer = edge + overhang, inner = edge - thick - overhang;
        span.Sweep(paint, side, new(outer, height), new(outer, height + coping), new(inner, height + coping), new(inner, height));
        // A band that drivers see at night, in two colours by turns.
        span.Fine.Sweep(span.Index % 2 == 0 ? paint : Finish.White, side, new(inner, high), new(inner - 0.04f, low));
        span.Railing(paint, middle, 0.25f);
        // Masts alternate like the street lamps, but on the right at spans 0, 4, 8 and on the left
        // at 2, 6, 10.
        if ((span.Index + side) % SpansBetweenLamps != 1) return;
        // Turned so that ahead points to the road, over which the lamp's head reaches 2.6 m.
        var mast = span.Place(middle, height).Turned(-side * 90);
        Vector3 head = new(0, HighwayLamp, 2.6f);
        mast.Fine.Tube(Finish.Steel, [Vector3.Zero, new(0, HighwayLamp - 1, 0), new(0, HighwayLamp - 0.2f, 0.8f), head], 0.22f, 0.1f);
        mast.At(head).Bulb(Finish.WarmLight, size: 0.4f);
        mast.At(head).Up(-0.5f).Glow(30);
    }

    /// <summary>A pier: an arch between two legs. It moves on by a span or two where it would stand in a street.</summary>
    private static void DrawPier(DeckSpan span)
    {
        const float thick = 1.8f, lowest = 3;
        float half = EdgeOf(span.Deck) - 1.6f;
        for (int moved = 0; moved < 3 && span.Index < span.Count; moved++, span = span.Moved(1))
        {
            // Too low a span ends the search, while one without room for the legs passes it on to
            // the next, three tries in all.
            if (span.Clearance < lowest) return;
            // The legs are 2 m wide, as the opening is 4 m narrower than the pier, so their
            // middles lie 1 m inside its ends.
            if (!span.HasRoomForLegs(half - 1, 2.4f)) continue;
            // The pier goes 3 m into the ground and ends at the underside of the road. With a
            // clearance of 8 m it is 9.7 m high and its foot lies 11 m below the road.
            float height = span.Clearance + 3 - Thickness;
            var foot = span.Place(0, -Thickness - height);
            foot.Archway(Finish.Stone, 2 * half, height, thick, Outlines.Arch(2 * half - 4, height - 0.7f, rise: 1.4f));
            // Where the ground lies below zero, a wider base rises from the foot to a height of
            // 1.2 m: from a foot at -7 m it is 8.2 m high.
            if (span.Deck.Floor[span.Index] < 0) foot.Box(Finish.Stone.Darker(0.7f), 2 * half + 1.6f, 1.2f - foot.Frame.Translation.Y, thick + 1.2f);
            return;
        }
    }
}
