/*
 * Builds a suspension bridge's towers, cables, hangers and anchor blocks around a deck that
 * already exists. Draw sets up both towers, then on each side hangs the main cable between their
 * tops and runs a cable from each top to an anchor on free ground. Heights of the roadway come
 * from NearestDeck, so the parts follow the deck instead of assuming its level. DrawGate and
 * DrawCable both work in metres above the draft's origin.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models the two gates from which Long Bridge hangs; the site's width is the way between them.</summary>
internal static class BridgeGates
{
    private const float SideSpan = 120, AnchorLength = 5, HangerSpacing = 7.5f, LegWidth = 5.4f, LegDepth = 3.6f, PierTop = 4, Taper = 0.72f;

    /// <summary>
    /// Tries are offset by 0, 5, -5, 10, -10 metres and so on, so 32 of them reach from 75 m short
    /// of the usual place to 80 m beyond it.
    /// </summary>
    private const int AnchorTries = 32;

    public static void Draw(Draft at, SitePlan site)
    {
        var red = Finish.Paint(site.Paint).Floodlit;
        float span = site.Width / 2, apart = site.Depth / 2;
        // Y is set to 0 because DrawGate looks up the deck's height itself and would otherwise
        // count it twice.
        foreach (int end in (int[])[-1, 1]) DrawGate(at.At(at.NearestDeck(new(end * span, 0, 0)) with { Y = 0 }).Turned(90), red, apart, site.Height);
        foreach (int side in (int[])[-1, 1])
        {
            Vector3 west = Beside(-span) with { Y = site.Height }, east = Beside(span) with { Y = site.Height };
            // The sag leaves the cable 4 m above the deck in the middle: with tops at 60 and the
            // deck at 20 it is 36, and the lowest point is 24.
            DrawCable(at, red, west, east, site.Height - Beside(0).Y - 4, side);
            foreach (var top in (Vector3[])[west, east])
            {
                // A street may pass where the cable would like to end.
                var places = Enumerable.Range(0, AnchorTries).Select(i => Beside(top.X + MathF.Sign(top.X) * (SideSpan + Aside(i))));
                // Places are worked out lazily, so the search ends at the first free one. If none
                // is free, the anchor goes to twice the tower's distance from the middle.
                var anchor = places.FirstOrDefault(IsFree, Beside(2 * top.X));
                DrawCable(at, red, top, anchor + Vector3.UnitY, 11, side);
                var foot = at.Ground(anchor);
                // The block starts 1 m below ground and ends 2.4 m above the anchor point, so the
                // cable's end, 1 m above that point, is buried in it.
                at.At(foot).Up(-1).Box(Finish.Stone, AnchorLength, anchor.Y - foot.Y + 3.4f, 3, taper: 0.85f);
            }

            Vector3 Beside(float x) => at.NearestDeck(new(x, 0, 0)) + new Vector3(0, 0, side * apart);
        }

        // Further and further, beyond its place and before it in turn.
        static float Aside(int attempt) => (attempt + 1) / 2 * (attempt % 2 == 0 ? -AnchorLength : AnchorLength);

        bool IsFree(Vector3 point) => !at.WouldBlock(at.Ground(point), at.Ground(point), AnchorLength, height: 4);
    }

    private static void DrawGate(Draft at, Finish red, float apart, float height)
    {
        float deck = at.NearestDeck(Vector3.Zero).Y;
        foreach (var leg in at.Row(2, 2 * apart))
        {
            // Each leg asks for its own ground, as the bed may differ, and its pier starts 2 m
            // below it.
            float bed = leg.Ground(Vector3.Zero).Y - 2;
            leg.Up(bed).Stretched(1, 1, 1.35f).Cylinder(Finish.Stone, 4, PierTop - bed);
            leg.Up(PierTop).Box(red, LegDepth, height - PierTop, LegWidth, Taper);
            leg.Loose.Up(PierTop).Box(red.Darker(0.85f), LegDepth * 0.45f, height - PierTop + 1, LegWidth + 0.8f, Taper);
            leg.Up(height).Lathe(Finish.Cream.Floodlit,
                [new(0, 0), new(2.8f, 0), new(2.8f, 1.2f), .. Outlines.Arc(new(0, 1.2f), new(2.2f, 2.6f), 0, 90, 5)]);
            leg.Up(height + 4.3f).Bulb(Finish.RedLight, size: 0.9f);
        }
        // The braces climb storey - 3 twice from first + 6, which ends just at the upper archway's
        // foot. With the deck at 20 and a height of 81, first is 29, storey 20, and the braces run
        // 35, 52, 69.
        float clear = 2 * apart - 2, first = deck + 9, storey = (height - 12 - first) / 2;
        at.Up(first).Archway(red, clear, 6.5f, 2.6f, Outlines.Arch(clear - 1, 3.2f, rise: 3.2f));
        at.Up(height - 12).Archway(red, clear, 10, 2.4f, Outlines.Arch(clear - 1, 6, rise: 6));
        at.Beam(red, new(-apart, deck - 3.4f, 0), new(apart, deck - 3.4f, 0), 2.6f);
        foreach (var side in at.Loose.BothSides())
            for (int i = 0; i < 2; i++)
                side.Beam(red, new(-apart, first + 6 + i * (storey - 3), 0), new(apart, first + 6 + (i + 1) * (storey - 3), 0), 1.2f);
        foreach (var lamp in at.Up(deck + 12).Around(2, 30)) lamp.Shine(new(0, 26, -30), strength: 1.6f);
        foreach (var front in at.Up(first + 3.9f).Around(2, 1.3f)) front.Letters(Finish.WarmLight, "Long Bridge", 2);
    }

    private static void DrawCable(Draft at, Finish red, Vector3 from, Vector3 to, float sag, int side)
    {
        const float deckEdge = 9.4f;
        var cable = Solids.Sag(from, to, sag, (int)(MathF.Abs(to.X - from.X) / HangerSpacing));
        at.Tube(red, cable, 1);
        // The end points are left out, since the cable meets a tower or an anchor there and needs
        // no hanger.
        foreach (var point in cable.AsSpan(1, cable.Length - 2))
        {
            var deck = at.NearestDeck(point) + new Vector3(0, -0.4f, side * deckEdge);
            at.Loose.Beam(red, point, deck, at.IsNear ? 0.2f : 0.35f);
            at.At(point).Up(0.8f).Bulb(Finish.WarmLight, size: 0.6f);
        }
    }
}
