/*
 * Builds a road tunnel span by span, choosing by the depth of the road below the land. Spans with
 * enough cover at both ends get a tube, the others walls that hold back the ground. Draw compares
 * a span with the one before it and sets a portal where the two differ. Tube and portal share the
 * same height and haunch, so the mouth fits the tube behind it.
 */
using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.City.Streets;

namespace Halyard.City.Look.Decks;

/// <summary>Models the road tunnel: cuttings, striped portals, and a lit tube between them.</summary>
internal static class Tunnel
{
    private const float Height = 5.6f, Haunch = 1.4f, Dado = 1.3f, Coping = 0.8f, Shell = 0.4f;
    private const int SpansBetweenLamps = 3;

    private static readonly Finish Asphalt = new(GroundCover.Road.Surface, GroundCover.Road.Tint);
    private static readonly Finish Strip = new(Surfaces.Lamplight, PaintColour.Parse("#ffe9bd"));

    public static void Draw(DeckSpan span)
    {
        float road = span.Deck.HalfWidth, wall = road + RoadDeck.WallWidth;
        // Where other lanes cross its edge no wall hides the gap, so the road reaches below the ground beside it.
        float edge = wall + 2 * RoadDeck.CuttingGap;
        span.Sweep(Asphalt, 1, new(edge, 0), new(-edge, 0));
        bool hasRoof = HasRoof(span);
        foreach (int side in (int[])[-1, 1])
            if (hasRoof) DrawTube(span, side, road);
            else if (!span.IsCrossed(side * (road + wall) / 2, wall - road)) DrawCutting(span, side, road, wall);
        if (hasRoof && span.Index % SpansBetweenLamps == 0) span.Middle(0, Height - 2).Burn(reach: 20);
        // The portal stands on the border of the two spans. Where a roof begins it is turned back
        // towards the start, where one ends it faces ahead. The first span has none before it to
        // compare with.
        if (span.Index > 0 && hasRoof != HasRoof(span.Moved(-1)))
            DrawPortal(span.Place().Turned(hasRoof ? 180 : 0), span.Deck.Name, wall, CoverOf(span));
    }

    /// <summary>
    /// Height of the land above the road at the span's start, negative where the road lies higher.
    /// </summary>
    private static float CoverOf(DeckSpan span) => span.Deck.Land[span.Index] - span.Deck.Line[span.Index].Y;

    /// <summary>
    /// The smaller cover of both ends counts, so that the roof doesn't break through the ground at
    /// either one.
    /// </summary>
    private static bool HasRoof(DeckSpan span) => Math.Min(CoverOf(span), CoverOf(span.Moved(1))) >= RoadDeck.TunnelCover;

    private static void DrawTube(DeckSpan span, int side, float road)
    {
        span.Sweep(Finish.Slate, side, new(road, Dado), new(road, 0));
        // One span in four is red. The profile runs from the middle of the ceiling over the
        // slanted haunch down to the dado.
        span.Sweep(span.Index % 4 == 0 ? Finish.Red : Finish.White, side,
            new(0, Height), new(road - Haunch, Height), new(road, Height - Haunch), new(road, Dado));
        // The hill casts no shadow, so the tube needs an outside that does.
        span.Loose.Sweep(Finish.Concrete, side, new(road + Shell, 0), new(road + Shell, Height + Shell), new(0, Height + Shell));
        span.Loose.Middle(side * road / 2, Height - 0.15f).Box(Strip, 0.35f, 0.15f, span.Length * 0.6f);
    }

    /// <summary>A cutting's side wall, which follows the ground and stands a little above it.</summary>
    private static void DrawCutting(DeckSpan span, int side, float road, float wall)
    {
        const float buried = 3;
        // Cover below zero counts as none, so the wall stands at least 0.8 m above the road; a
        // cover of 3 m makes it 3.8 m. The next span starts with the height computed here as next,
        // so the tops meet.
        float here = Math.Max(CoverOf(span), 0) + Coping;
        float next = Math.Max(CoverOf(span.Moved(1)), 0) + Coping, inner = side * road, outer = side * wall;
        var outwards = span.Deck.Aside[span.Index] * side;
        span.At.Face(Finish.Stone, [span.Start(inner), span.Start(inner, here), span.End(inner, next), span.End(inner)], -outwards);
        // The outer face starts 3 m below the wall's top, not at the road, since the ground hides
        // what lies deeper.
        span.At.Face(Finish.Stone,
            [span.Start(outer, here - buried), span.Start(outer, here), span.End(outer, next), span.End(outer, next - buried)], outwards);
        span.At.Face(Finish.Cream, [span.Start(inner, here), span.End(inner, next), span.End(outer, next), span.Start(outer, here)], Vector3.UnitY);
        // A railing guards the drop where the wall rises more than 2 m above the road.
        if (here > 2) span.At.Railing(Finish.Iron, span.Start(outer, here), span.End(outer, next));
    }

    /// <summary>A portal that faces out of the hill. The end of the straw sticks out of a wall that bears its name.</summary>
    private static void DrawPortal(Draft at, string name, float wall, float cover)
    {
        const int stripes = 5;
        const float stripe = 1.3f, thick = 2.4f, rim = 0.7f;
        // At least 11.1 m high, which leaves room for the name above the mouth even under thin
        // cover.
        float road = wall - RoadDeck.WallWidth, top = Math.Max(cover + Coping, Height + 5.5f);
        Vector2[] mouth = [new(-road, 0), new(road, 0), new(road, Height - Haunch),
            new(road - Haunch, Height), new(Haunch - road, Height), new(-road, Height - Haunch)];
        at.Ahead(-thick / 2 + 0.1f).Archway(Finish.Stone, 2 * wall + 6, top, thick, mouth);
        at.At(0, top, -thick / 2).Box(Finish.Cream, 2 * wall + 7, 0.6f, thick + 1);
        at.At(0, top - 3.5f, 0.1f).Board(Finish.Slate, Finish.WarmLight, name, 1.8f);
        var arch = Outlines.Arch(2 * road - 0.1f, Height + 1, rise: 3);
        // Five rings in turn red and white, 1.3 m deep, follow one another out of the wall, 6.5 m
        // in all.
        for (int i = 0; i < stripes; i++) at.Ahead(0.1f + i * stripe).Surround(i % 2 == 0 ? Finish.Red : Finish.White, arch, rim, stripe);
        // The light stands 14 m in front and shines back at the portal, slightly upwards.
        at.At(0, Height, 14).Shine(new(0, 2, -10), coneDegrees: 130);
    }
}
