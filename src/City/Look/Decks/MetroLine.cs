using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Decks;

/// <summary>Models the Plumb Line's viaduct: two tracks between riveted girders, on steel legs that straddle the streets.</summary>
internal static class MetroLine
{
    public const float Depth = 1.4f;

    /// <summary>Height in metres of the beam that lies across legs, below the girders.</summary>
    public const float BeamHeight = 1.1f;

    private const float Gauge = 1.44f, TrackFromMiddle = 1.75f, SleeperSpacing = 0.75f, LegThickness = 0.9f;
    private const int SpansBetweenLegs = 4;

    /// <summary>Distances from the middle, in metres, at which legs are tried: below the girders, else on the pavements.</summary>
    private static readonly float[] Stances = [2.8f, 7.5f, 10.2f, 10.6f, 13];

    private static readonly Finish Ballast = new(Surfaces.Cobbles, PaintColour.Parse("#8a857e"));

    public static Finish Plum { get; } = Finish.Paint("#4a3a68");

    public static Finish Pale { get; } = Finish.Paint("#9a94a6");

    public static void Draw(DeckSpan span)
    {
        float edge = span.Deck.HalfWidth;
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
        if (FindLegs(span) is { } legs) DrawPortal(legs.Span.Place(0, -Depth), legs.Stance);
    }

    private static void DrawGirder(DeckSpan span, int side, float edge)
    {
        const float above = 0.34f, web = 0.3f;
        span.Sweep(Plum, side, new(edge - web, above), new(edge - web, -Depth), new(edge, -Depth), new(edge, above), new(edge - web, above));
        foreach (float y in (float[])[-Depth, above - 0.1f])
            span.Fine.Sweep(Finish.Brass, side, new(edge, y), new(edge + 0.12f, y), new(edge + 0.12f, y + 0.1f), new(edge, y + 0.1f));
        foreach (var rib in span.Fine.Middle(side * edge, -Depth).Turned(90).Row(3, span.Length / 3))
            rib.Post(Plum.Darker(0.8f), 0.1f, Depth + above);
    }

    private static void DrawTrack(DeckSpan span, float middle)
    {
        int sleepers = (int)MathF.Round(span.Length / SleeperSpacing);
        foreach (var sleeper in span.Fine.Middle(middle).Turned(90).Row(sleepers, span.Length / sleepers))
            sleeper.Patch(Finish.DarkWood, 0.26f, Gauge + 0.9f);
        foreach (float x in (float[])[middle - Gauge / 2, middle + Gauge / 2])
            span.At.Fine.Beam(Finish.Silver, span.Start(x, 0.09f), span.End(x, 0.09f), 0.1f);
    }

    private static void DrawBuffer(Draft at)
    {
        at.Up(-Depth).Ahead(-0.9f).Box(Plum, 2 * TrackFromMiddle, Depth + 1.3f, 0.3f);
        at.Small.Up(0.7f).Ahead(-0.5f).Box(Finish.Red, 2.4f, 0.45f, 0.5f);
        at.At(0, 1.3f, -0.9f).Lantern(Finish.RedLight);
    }

    /// <summary>The legs that a span brings along: where they stand, and how far from the middle of the line.</summary>
    public static (DeckSpan Span, float Stance)? FindLegs(DeckSpan span)
    {
        if (span.Index == span.Count - 1) span = span.Moved(1);
        else if (span.Index % SpansBetweenLegs != 0) return null;
        if (span.Clearance < 3) return null;
        var ground = span.At.Drawing.Workshop.Footings;
        (DeckSpan, float)? besideThings = null;
        for (int moved = 0; moved < SpansBetweenLegs - 1 && span.Index <= span.Count; moved++, span = span.Moved(1))
            foreach (float stance in Stances)
            {
                if (ground.IsRoad(span.Start(stance)) || ground.IsRoad(span.Start(-stance)) || !span.HasRoomForLegs(stance, LegThickness + 0.4f)) continue;
                // Nobody may get stuck between a leg and a tree.
                if (!ground.HasThings(span.Start(stance), LegThickness) && !ground.HasThings(span.Start(-stance), LegThickness)) return (span, stance);
                besideThings ??= (span, stance);
            }
        return besideThings;
    }

    /// <summary>Half the length in metres of the beam across legs.</summary>
    public static float BeamReach(float stance) => Math.Max(stance, 3) + 0.6f;

    private static void DrawPortal(Draft at, float stance)
    {
        float knee = Math.Min(2.2f, stance * 0.7f);
        at.Up(-BeamHeight).Box(Plum, 2 * BeamReach(stance), BeamHeight, LegThickness + 0.1f);
        foreach (var side in at.Up(-BeamHeight).BothSides())
        {
            var foot = side.Ground(new(stance, 0, 0));
            float aboveSea = side.ToWorld(foot).Y, plinth = 1.8f + Math.Max(0, 1 - aboveSea);
            side.Beam(Pale, foot, new(stance, 0, 0), LegThickness);
            side.At(foot).Up(-1).Box(Finish.Stone, LegThickness + (aboveSea < 0 ? 1.8f : 0.3f), plinth, LegThickness + (aboveSea < 0 ? 2.6f : 0.3f));
            side.Loose.Tube(Plum, Outlines.Arc(new(stance - knee - 0.3f, -knee), new(knee), 0, 90, 5).At(0), 0.35f);
        }
    }
}
