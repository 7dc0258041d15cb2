/*
 * Builds a wooden pier span by span: deck, edges, railings, piles and lamps. The deck's style
 * chooses between a plain pier and a wider one for pleasure, which adds lamps on the left, strings
 * of bulbs and, at its second span, a gate. Draw keeps nothing between calls, so the span's index
 * alone sets the rhythm of the lamps.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Decks;

/// <summary>Models wooden piers on piles. One for pleasure is wider, with bulbs all along it and half a gate.</summary>
internal static class Pier
{
    private const float PleasureHalfWidth = 3, Beams = 0.35f, LampHeight = 3.8f;
    private const int SpansBetweenLamps = 2;

    public static void Draw(DeckSpan span)
    {
        bool isForPleasure = span.Deck.Style == DeckStyle.Pleasure;
        // A pier for pleasure ignores the deck's own half width.
        float half = isForPleasure ? PleasureHalfWidth : span.Deck.HalfWidth, rail = half - 0.12f;
        span.Sweep(Finish.DarkWood, 1, new(-half, -Beams), new(half, -Beams));
        span.Sweep(Finish.DarkWood, 1, new(half, -0.02f), new(-half, -0.02f));
        span.Middle().Boardwalk(2 * half, span.Length);
        foreach (int side in (int[])[-1, 1])
        {
            span.Sweep(Finish.White, side, new(half, -Beams), new(half, 0));
            if (!span.IsCrossed(side * rail, 0.1f)) span.Railing(Finish.White, side * rail);
            span.Place(side * (half - 0.35f)).Pile(-Beams);
            // The braces of both sides cross between the two piles and reach 3.8 m down, so they
            // need more clearance than that.
            if (span.Clearance > 4)
                span.At.Fine.Beam(Finish.Wood, span.Start(side * (half - 0.35f), -0.6f), span.Start(-side * (half - 0.35f), -3.8f), 0.16f);
            // Lamps stand at even indices, on a plain pier just on the right.
            if (span.Index % SpansBetweenLamps != 0 || !isForPleasure && side < 0) continue;
            span.Place(side * rail).LampPost(Finish.Teal, side > 0 ? 20 : 0);
            // The string leads to the place of the next lamp, two spans on, and is left out where
            // that would lie past the end.
            if (isForPleasure && span.Index + SpansBetweenLamps <= span.Count)
                span.At.StringOfBulbs(span.Start(side * rail, LampHeight), span.Moved(SpansBetweenLamps).Start(side * rail, LampHeight), sag: 0.7f);
        }
        if (isForPleasure && span.Index == 1) DrawHalfGate(span.Place().Turned(180), half + 0.8f, span.Deck.Name);
    }

    /// <summary>Half an arch that stops at its crown; a prop holds it until the rest is paid for.</summary>
    private static void DrawHalfGate(Draft at, float half, string name)
    {
        const float spring = 4, band = 1.1f;
        foreach (var post in at.Up(-Masonry.Footing - 2).Row(2, 2 * half + band))
            post.Box(Finish.White, band + 0.2f, Masonry.Footing + 2 + spring, 1.2f);
        // Six stones of 15 degrees make the quarter circle from the right post to the crown. The
        // inner arc runs backwards, so that both arcs together form a closed outline.
        for (int stone = 0; stone < 6; stone++)
        {
            Vector2[] outer = Outlines.Arc(new(0, spring), new(half + band), stone * 15, stone * 15 + 15, 2);
            Vector2[] inner = Outlines.Arc(new(0, spring), new(half), stone * 15 + 15, stone * 15, 2);
            at.Slab(stone % 2 == 0 ? Finish.Red : Finish.White, [.. outer, .. inner], 1);
            at.At(new Vector3(outer[1], 0.55f)).Bulb(Finish.WarmLight, size: 0.3f);
        }
        // The prop leads from the top of the left post to the middle of the band at the crown: for
        // a half width of 3.8 m from (-4.35, 4) to (0, 8.35).
        at.Beam(Finish.Planks, new(-half - band / 2, spring, 0), new(0, spring + half + band / 2, 0), 0.25f);
        foreach (var front in at.Up(spring - 0.2f).Around(2, 0.5f)) front.Board(Finish.Teal.Darker(0.6f), Finish.WarmLight, name, 1.05f);
    }
}
