/*
 * Plans and builds a stop on the viaduct, from its platforms to the foot of its stairs. Find makes
 * an instance if the deck has platforms for the place. Draw then looks for a way down on either
 * side, and the result decides where the railing opens, at which end the name hangs and where the
 * stairs go. The search tries places from near to far against the ground, the Footings and the
 * viaduct's own legs; its results are kept for later calls of Draw. GroundBelow depends on the
 * deck alone and can be called before or after.
 */
using System.Numerics;
using Halyard.City.Furnishing;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Decks;

/// <summary>Models a viaduct stop: two platforms under curved roofs, each with stairs down to the nearest free ground.</summary>
internal sealed class MetroPlatforms(RoadDeck deck, string name, int first)
{
    private const int Spans = RoadDeck.PlatformSpans;
    private const float Width = 3.4f, Height = RoadDeck.PlatformHeight, RoofHeight = 4.3f, StairsWidth = 1.8f;

    /// <summary>Stairs that begin at the start of a span, at a distance from the middle of the line, and lead ahead (1) or back (-1).</summary>
    private readonly record struct WayDown(int Span, float Right, int Direction, float Drop);

    /// <summary>
    /// Results of the search by side, -1 or 1. A null value means that the search found nothing,
    /// which differs from a missing key, so a failed search isn't repeated either.
    /// </summary>
    private readonly Dictionary<int, WayDown?> waysDown = [];

    /// <summary>
    /// Distance from the middle of the line to the outer edge of a platform.
    /// </summary>
    private float Outer => deck.HalfWidth + Width;

    public static MetroPlatforms? Find(RoadDeck deck, PlacePlan place)
        => deck.FindPlatforms(place) is { } start ? new(deck, place.Name, start) : null;

    /// <summary>Strips of ground with the stop so close above them that a tree or a hedge would stand through its platforms.</summary>
    public IEnumerable<Footprint> GroundBelow()
    {
        // The height above the ground is compared at the start of a span and decides for its whole
        // strip.
        const float low = 4, margin = 2;
        for (int i = first; i < first + Spans; i++)
            if (deck.Line[i].Y - deck.Floor[i] < low) yield return Footprint.Along(deck.Course[i], deck.Course[i + 1], Outer + margin);
    }

    public void Draw(Draft at)
    {
        var start = new DeckSpan(at, deck, first);
        foreach (int side in (int[])[-1, 1])
        {
            if (!waysDown.TryGetValue(side, out var way)) waysDown[side] = way = FindWayDown(start, side);
            // The last argument tells a platform where its railing must open. With first = 20 and
            // stairs at span 23, i = 2 passes 1 and i = 3 passes 0. It is null where there is no
            // way down, and the railing stays closed.
            for (int i = 0; i < Spans; i++) DrawPlatform(start.Moved(i), side, way?.Span - first - i);
            foreach (var end in (DeckSpan[])[start, start.Moved(Spans)])
            {
                end.Place(side * (deck.HalfWidth + Width / 2), -0.3f).Box(MetroLine.Plum, Width, Height + 0.28f, 0.1f);
                at.Railing(MetroLine.Plum, end.Start(side * deck.HalfWidth, Height), end.Start(side * (Outer - 0.1f), Height));
            }
            // The name hangs at the end that the stairs lead away from.
            var wall = start.Moved(way?.Direction > 0 ? 1 : Spans - 2).Middle(side * Outer, Height).Turned(side * 90);
            // The letters shrink until the name fits into two spans: with spans of 6 m and a name
            // 16 m wide at size 1, the size is 12 / 16 = 0.75.
            wall.At(0, -2, 0.05f).Board(MetroLine.Plum.Darker(0.7f), Finish.WarmLight,
                name, Math.Min(1.05f, 2 * start.Length / Signs.WidthOf(name, 1)));
            if (way is { } down) DrawStairs(start with { Index = down.Span }, down);
        }
    }

    /// <param name="stairs">0 where stairs begin at the span's start, 1 at its end.</param>
    private void DrawPlatform(DeckSpan span, int side, int? stairs)
    {
        float inner = deck.HalfWidth, rail = side * (Outer - 0.1f);
        span.Sweep(Finish.Paving, side, new(Outer, Height), new(inner + 0.4f, Height));
        span.Sweep(Finish.Yellow, side, new(inner + 0.4f, Height), new(inner, Height));
        span.Sweep(MetroLine.Plum, side, new(inner, Height), new(inner, -MetroLine.Depth + 0.2f), new(Outer, -0.3f), new(Outer, Height));
        // Stairs begin on the border of two spans, so either one leaves out half of their width.
        Vector3 from = span.Start(rail, Height), to = span.End(rail, Height), gap = (to - from).Unit() * (StairsWidth / 2);
        span.At.Railing(MetroLine.Plum, stairs == 0 ? from + gap : from, stairs == 1 ? to - gap : to);
        var roof = Outlines.Arc(new((inner + Outer) / 2 - 0.3f, RoofHeight), new(Width / 2 + 1, 1), 10, 170, span.At.IsNear ? 6 : 3);
        span.Sweep(Finish.Copper, side, roof);
        // The same arc in reverse order faces down and gives the roof its underside.
        span.Sweep(Finish.Cream, side, [.. roof.Reverse()]);
        // Turned to face the tracks, so that ahead leads from the railing onto the platform on
        // both sides.
        var back = span.Middle(rail, Height).Turned(-side * 90);
        back.Small.Post(MetroLine.Plum, 0.2f, RoofHeight - Height + 0.7f);
        back.Fine.Beam(MetroLine.Plum, new(0, 2.6f, 0), new(0, RoofHeight - Height + 0.9f, Width * 0.6f), 0.12f);
        back.At(0, RoofHeight - Height + 0.6f, Width / 2).Bulb(Finish.WarmLight, size: 0.35f);
        // These rhythms go by the span's index on the deck, not within the stop: spans 20 and 22
        // get a bench, 21 a name board, 23 neither.
        if (span.Index % 3 == 0) back.At(0, RoofHeight - Height, Width / 2).Glow(14);
        if (span.Index % 2 == 0) DrawBench(back.Ahead(0.5f));
        else if (span.Index % 4 == 1) back.At(0, 2, 0.1f).Board(MetroLine.Plum, Finish.White, name, 0.3f);
    }

    private static void DrawBench(Draft at)
    {
        at.Small.Up(0.4f).Box(Finish.Wood, 2.4f, 0.07f, 0.5f);
        at.Fine.At(0, 0.6f, -0.25f).Box(Finish.Wood, 2.4f, 0.3f, 0.05f);
        foreach (var leg in at.Fine.Row(2, 2)) leg.Box(Finish.Iron, 0.08f, 0.4f, 0.45f);
    }

    private void DrawStairs(DeckSpan span, WayDown way)
    {
        int side = MathF.Sign(way.Right);
        // Length of the footbridge from the platform's edge to the stairs. The search starts one
        // step beyond the edge, so it is at least 0.25 m.
        float bridge = MathF.Abs(way.Right) - StairsWidth / 2 - Outer;
        // Mirrored so that local X leads away from the line and local Z down the stairs. The
        // footbridge therefore lies at negative X on both sides and in both directions.
        var head = span.Place(way.Right, Height).Stretched(side, 1, way.Direction);
        head.StairHead(Finish.Concrete, MetroLine.Plum, StairsWidth, way.Drop);
        var footbridge = head.Right(-(StairsWidth + bridge) / 2);
        footbridge.Up(-0.3f).Box(Finish.Concrete, bridge, 0.3f, StairsWidth);
        foreach (float z in (float[])[0.05f - StairsWidth / 2, StairsWidth / 2 - 0.05f])
            footbridge.Railing(MetroLine.Plum, new(-bridge / 2, 0, z), new(bridge / 2, 0, z));
        // This must come to the same point as the foot in TryWayDown, where the ground was tested:
        // half a landing and the run of the stairs beyond the head.
        var foot = span.Place(way.Right, Height - way.Drop).Turned(way.Direction > 0 ? 0 : 180).Ahead(StairsWidth / 2 + Stairs.RunOf(way.Drop));
        MetroDoors.DrawHoop(foot, name, StairsWidth);
    }

    /// <summary>
    /// Finds the stairs with the shortest footbridge. Where there is no other way, stairs may pass over a bench or through a tree's crown.
    /// </summary>
    private WayDown? FindWayDown(DeckSpan start, int side)
    {
        // The innermost distance comes first, and the first way that spares things wins, even over
        // a nearer one that doesn't. The nearest of those others is kept for when the search ends
        // at 26 m without a better one.
        const float step = 0.25f, farthest = 26;
        var legs = Enumerable.Range(0, start.Count).Select(i => MetroLegs.Find(start with { Index = i })).OfType<MetroLegs>().ToList();
        WayDown? overThings = null;
        for (float aside = Outer + StairsWidth / 2 + step; aside < farthest; aside += step)
            for (int i = 1; i < Spans; i++)
                foreach (int direction in (ReadOnlySpan<int>)[1, -1])
                {
                    // The looser test goes first, since a way that fails it is no use even as a
                    // last resort. Stairs start at inner span borders, so that there is platform
                    // on both sides of the opening.
                    if (TryWayDown(start.Moved(i), side * aside, direction, sparesThings: false) is not { } way) continue;
                    if (legs.Exists(pair => IsBarred(start, way, pair))) continue;
                    if (TryWayDown(start.Moved(i), side * aside, direction, sparesThings: true) != null) return way;
                    overThings ??= way;
                }
        return overThings;
    }

    /// <summary>Whether the stairs run into legs of the viaduct or the beam across them.</summary>
    private static bool IsBarred(DeckSpan start, WayDown way, MetroLegs legs)
    {
        const float headroom = 2.3f, slab = 0.3f;
        // The inner edge of the stairs lies beyond the end of the beam, so they pass outside it.
        if (MathF.Abs(way.Right) - StairsWidth / 2 > legs.ReachTo(way.Right)) return false;
        var head = (start with { Index = way.Span }).Place(way.Right, Height).Stretched(1, 1, way.Direction);
        Vector3 top = head.ToWorld(Vector3.Zero), beam = legs.Span.Start(way.Right, -MetroLine.Depth);
        // How far down the flight the beam lies, counted from the front edge of the landing.
        // Negative values down to -StairsWidth are on the landing, which is level, hence the
        // Math.Max below.
        float along = Vector3.Dot(beam - top, head.WayOf(Vector3.UnitZ)) - StairsWidth / 2, run = Stairs.RunOf(way.Drop);
        if (along < -StairsWidth || along > run) return false;
        float tread = top.Y - way.Drop * Math.Max(0, along) / run;
        // Passing over needs the slab's thickness above the beam, passing under needs headroom
        // below it. With the beam from 1.4 to 2.5 m below the line, a tread between 1.1 and 4.8 m
        // below it is barred.
        return tread < beam.Y + slab && tread + headroom > beam.Y - MetroLine.BeamHeight;
    }

    /// <summary>
    /// Tests one place and direction and returns null at the first rule that it breaks. With
    /// sparesThings the Footings are asked for the stricter check; the drop doesn't depend on it.
    /// </summary>
    private WayDown? TryWayDown(DeckSpan span, float right, int direction, bool sparesThings)
    {
        const float leastDrop = MetroDoors.WayInRise, runOut = 4.2f, mostStep = 0.4f, wayAhead = 12;
        var workshop = span.At.Drawing.Workshop;
        var head = span.Place(right, Height).Stretched(1, 1, direction);
        // The first guess takes the ground right below the head. A longer drop moves the foot
        // further out, where the ground may differ, so the loop corrects the guess up to four
        // times.
        float drop = -head.Ground(Vector3.Zero).Y;
        // The ground falls or rises while the stairs lead down.
        for (int round = 0; round < 4 && drop > leastDrop; round++) drop = -head.Ground(Vector3.UnitZ * (StairsWidth / 2 + Stairs.RunOf(drop))).Y;
        if (drop <= leastDrop) return null;
        Vector3 from = head.ToWorld(new(0, -drop, -StairsWidth / 2)), foot = head.ToWorld(new(0, -drop, StairsWidth / 2 + Stairs.RunOf(drop)));
        // On uneven ground the four rounds may not settle, so a foot more than 0.1 m off the
        // ground is turned down.
        if (MathF.Abs(span.At.Ground(foot).Y - foot.Y) > 0.1f || span.At.WouldBlock(from, foot, StairsWidth, drop)) return null;
        var beyond = foot + head.WayOf(Vector3.UnitZ) * runOut;
        // The ground 4.2 m past the foot may differ from it by 0.4 m at most, so that people can
        // step off the stairs.
        if (MathF.Abs(span.At.Ground(beyond).Y - foot.Y) > mostStep) return null;
        // Whoever comes down looks ahead and walks on.
        if (!workshop.Footings.IsLevel(foot, foot + head.WayOf(Vector3.UnitZ) * wayAhead)) return null;
        // The strip on the ground runs from the back of the landing to beyond the foot; the
        // footbridge is checked on its own, from the platform's edge to the stairs.
        bool isFree = workshop.Footings.IsFree(from, beyond, StairsWidth / 2, sparesThings)
            && workshop.Footings.HasRoomForBridge(span.Start(MathF.Sign(right) * Outer, Height), span.Start(right, Height), StairsWidth / 2, sparesThings);
        return isFree && workshop.Footings.LeadsToFootway(foot) ? new(span.Index, right, direction, drop) : null;
    }
}
