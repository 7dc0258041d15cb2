/*
 * Builds the viaduct of a metro line one span at a time. Draw lays the span's ballast, underside,
 * girders and tracks, and puts buffers where the line begins and ends. MetroLegs decides whether
 * the span brings along a pair of legs and whether the girders need bows across a long gap.
 * Nothing is kept between calls: a span works out its part of a bow from the indices of the legs
 * on either side.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.City.Streets;

namespace Halyard.City.Look.Decks;

/// <summary>Models the Plumb Line's viaduct: two tracks between riveted girders, on steel legs that straddle the streets.</summary>
internal static class MetroLine
{
    public const float Depth = 1.4f;

    /// <summary>Height in metres of the beam that lies across legs, below the girders.</summary>
    public const float BeamHeight = 1.1f;

    private const float Gauge = 1.44f, TrackFromMiddle = RoadDeck.TrackFromMiddle, SleeperSpacing = 0.75f;

    /// <summary>Width in metres of a girder, its height above the ballast, and the height of a bow over it as a part of its length.</summary>
    private const float GirderWidth = 0.3f, GirderHeight = 0.34f, Rise = 0.11f;

    private static readonly Finish Ballast = new(Surfaces.Cobbles, PaintColour.Parse("#8a857e"));

    public static Finish Plum { get; } = Finish.Paint("#4a3a68");

    public static Finish Pale { get; } = Finish.Paint("#9a94a6");

    public static void Draw(DeckSpan span)
    {
        float edge = span.Deck.HalfWidth;
        // The order of the points decides which way a swept face looks: right to left for this
        // top, left to right for the underside below.
        span.Sweep(Ballast, 1, new(edge, 0), new(-edge, 0));
        span.Sweep(Pale, 1, new(-edge, -0.5f), new(edge, -0.5f));
        foreach (var bearer in span.Fine.Middle(0, -0.9f).Turned(90).Row(3, span.Length / 3)) bearer.Box(Pale, 0.2f, 0.4f, 2 * edge - 0.4f);
        foreach (int side in (int[])[-1, 1])
        {
            DrawGirder(span, side, edge);
            DrawTrack(span, side * TrackFromMiddle);
            if (span.Index == 0) DrawBuffer(span.Place(side * TrackFromMiddle).Ahead(1));
            if (span.Index == span.Count - 1) DrawBuffer(span.Moved(1).Place(side * TrackFromMiddle).Turned(180).Ahead(1));
        }
        // The legs may stand up to three spans further on than this one, or at the far end of the
        // line, so the portal is placed by legs.Span.
        if (MetroLegs.Find(span) is { } legs) DrawPortal(legs);
        if (MetroLegs.FindLongReach(span) is var (from, to)) DrawBows(span, edge - GirderWidth / 2, from, to);
    }

    private static void DrawGirder(DeckSpan span, int side, float edge)
    {
        const float above = GirderHeight;
        span.Sweep(
            Plum, side, new(edge - GirderWidth, above), new(edge - GirderWidth, -Depth), new(edge, -Depth), new(edge, above), new(edge - GirderWidth, above));
        foreach (float y in (float[])[-Depth, above - 0.1f])
            span.Fine.Sweep(Finish.Brass, side, new(edge, y), new(edge + 0.12f, y), new(edge + 0.12f, y + 0.1f), new(edge, y + 0.1f));
        foreach (var rib in span.Fine.Middle(side * edge, -Depth).Turned(90).Row(3, span.Length / 3))
            rib.Post(Plum.Darker(0.8f), 0.1f, Depth + above);
    }

    /// <summary>The span's part of the arches that carry the girders from one pair of legs to the next, where these are far apart.</summary>
    private static void DrawBows(DeckSpan span, float beside, int from, int to)
    {
        int spans = to - from, along = span.Index - from;
        // The bow is a parabola that starts and ends at the girders' top. Over 8 spans of 5 m the
        // rise is 0.11 * 40 = 4.4 m, reached at step 4, where 4 * 4/8 * (1 - 4/8) = 1.
        float rise = Rise * spans * span.Length;
        foreach (float x in (float[])[-beside, beside])
        {
            // The middle of one span of the parabola lies rise / spans² above the straight line
            // between its ends, for 8 spans 1/64 of the rise. The negative sag bends the tube up
            // by just that, so neighbouring parts join in one curve.
            var bow = Solids.Sag(span.Start(x, HeightAt(along)), span.End(x, HeightAt(along + 1)), -rise / (spans * spans), 2);
            span.At.Tube(Plum, bow, 0.55f);
            foreach (var top in bow[1..]) span.At.Loose.Beam(Pale, top, top with { Y = span.Start(0).Y }, 0.14f);
        }

        float HeightAt(int step) => GirderHeight + rise * 4 * step / spans * (1 - step / (float)spans);
    }

    private static void DrawTrack(DeckSpan span, float middle)
    {
        // A whole number of sleepers is spread over the span, so that the spacing stays even: 8 m
        // gives 11 sleepers, 0.73 m apart.
        int sleepers = (int)MathF.Round(span.Length / SleeperSpacing);
        foreach (var sleeper in span.Fine.Middle(middle).Turned(90).Row(sleepers, span.Length / sleepers))
            sleeper.Patch(Finish.DarkWood, 0.26f, Gauge + 0.9f);
        foreach (float x in (float[])[middle - Gauge / 2, middle + Gauge / 2])
            span.At.Fine.Beam(Finish.Silver, span.Start(x, 0.09f), span.End(x, 0.09f), 0.1f);
    }

    /// <summary>
    /// Expects a draft one metre in from the end of the line that faces along the track, away from
    /// that end. The wall is as wide as twice the track's distance from the middle, so those of
    /// both tracks meet there.
    /// </summary>
    private static void DrawBuffer(Draft at)
    {
        at.Up(-Depth).Ahead(-0.9f).Box(Plum, 2 * TrackFromMiddle, Depth + 1.3f, 0.3f);
        at.Small.Up(0.7f).Ahead(-0.5f).Box(Finish.Red, 2.4f, 0.45f, 0.5f);
        at.At(0, 1.3f, -0.9f).Lantern(Finish.RedLight);
    }

    private static void DrawPortal(MetroLegs legs)
    {
        var at = legs.Span.Place(0, -Depth - BeamHeight);
        // Legs may stand unevenly, so the beam is shifted by half the difference. Stances of 2.8
        // to the left and 7.5 to the right reach 3.6 and 8.1 m: the beam is 11.7 m long and lies
        // 2.25 m right of the middle.
        at.Right((legs.ReachTo(1) - legs.ReachTo(-1)) / 2).Box(Plum, legs.ReachTo(1) + legs.ReachTo(-1), BeamHeight, MetroLegs.Thickness + 0.1f);
        DrawLeg(at, legs.Right);
        DrawLeg(at.Mirrored, legs.Left);
    }

    private static void DrawLeg(Draft side, float stance)
    {
        // Keeps the braces of both legs apart: at a stance of 2.8 m the knee is 1.96 m, and the
        // arc ends 0.54 m short of the middle.
        float knee = Math.Min(2.2f, stance * 0.7f);
        var foot = side.Ground(new(stance, 0, 0));
        // The plinth starts 1 m below the ground. Where the ground is lower than 1 m above zero,
        // the extra height brings its top to 1.8 m: a foot at -3 m gets a plinth of 5.8 m.
        float aboveSea = side.ToWorld(foot).Y, plinth = 1.8f + Math.Max(0, 1 - aboveSea);
        side.Beam(Pale, foot, new(stance, 0, 0), MetroLegs.Thickness);
        side.At(foot).Up(-1).Box(
            Finish.Stone, MetroLegs.Thickness + (aboveSea < 0 ? 1.8f : 0.3f), plinth, MetroLegs.Thickness + (aboveSea < 0 ? 2.6f : 0.3f));
        side.Loose.Tube(Plum, Outlines.Arc(new(stance - knee - 0.3f, -knee), new(knee), 0, 90, 5).At(0), 0.35f);
    }
}
