/*
 * Builds a bottle-shaped tower from lathed outlines stacked one on another. Draw derives the main
 * radii and heights from the site's width and height, while the plinth and cap keep fixed heights.
 * Neighbouring outlines share their end points, so glass, label and neck must change together or
 * the surface opens at a seam. The helpers receive radii and heights from Draw instead of working
 * them out again.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Kilns;

/// <summary>Models a tower in the form of a bottle, 60 metres high.</summary>
internal static class LulladeTower
{
    private const float Plinth = 4.6f, CapHeight = 2.6f;
    private const int Crimps = 21;

    private static readonly Finish Label = Finish.Paint("#f2efe0").Floodlit, Ink = Finish.Paint("#174d2c"), Fizz = Finish.Light("#8fe8a8");

    public static void Draw(Draft at, SitePlan site)
    {
        // The cap's height is taken off first, so the cap ends at the site's height. A site 60
        // high gives a top of 57.4 and a label from about 12.6 to 28.7.
        float radius = site.Width / 2 - 0.5f, neck = radius * 0.36f, top = site.Height - CapHeight;
        float labelLow = top * 0.22f, labelHigh = top * 0.5f;
        var glass = Finish.Glaze(site.Paint);
        DrawPlinth(at, radius + 0.4f);
        at.Lathe(glass, Outlines.Curve(new(radius - 1.5f, Plinth), new(radius, Plinth), new(radius, Plinth + 3), new(radius, labelLow)));
        at.Lathe(Label, [new(radius, labelLow), new(radius, labelHigh)]);
        Vector2 shoulder = new(radius, top * 0.64f), throat = new(neck * 1.25f, top * 0.76f);
        at.Lathe(glass, Outlines.Curve(new(radius, labelHigh), shoulder, throat, new(neck, top * 0.9f), new(neck, top)));
        at.Loose.Up(top - 2).Hoop(glass, neck, 1.3f);
        foreach (float y in (float[])[labelLow, labelHigh]) at.Loose.Up(y).Hoop(Fizz, radius, 0.45f);
        foreach (var front in at.Up((labelLow + labelHigh) / 2).Turned(115).Around(3, radius + 0.1f)) DrawLabel(front, radius + 0.1f);
        DrawBubbles(at, radius, Plinth + 2.5f, labelLow - 1);
        // Bubbles sit at one fixed radius, so this run stops at 0.6 of the top, before the neck
        // draws in. Both runs also keep one metre clear of the label.
        DrawBubbles(at, radius, labelHigh + 1, top * 0.6f);
        DrawCap(at.Up(top), neck + 0.3f);
        foreach (var lamp in at.Up(labelHigh).Around(3, radius + 20)) lamp.Shine(new(0, 4, -22), coneDegrees: 120);
    }

    private static void DrawPlinth(Draft at, float radius)
    {
        // The prism starts one footing below ground and is that much taller, which leaves its top
        // at Plinth, where the glass begins.
        at.Up(-Masonry.Footing).Prism(Finish.Brick, 12, radius, Masonry.Footing + Plinth, top: Finish.Felt);
        foreach (var (i, wall) in at.Around(12, radius).Index())
            if (i % 3 == 0) wall.Door(Outlines.Arch(2, 3.4f), Finish.ShipGreen, Finish.Cream);
            else wall.Up(1.3f).Window(Outlines.Arch(1.6f, 2.2f), Finish.Cream, Finish.LitGlass);
    }

    private static void DrawBubbles(Draft at, float radius, float low, float high)
    {
        const int count = 18;
        // Heights step by an eighteenth of the range, so the last bubble stays just short of high.
        // Sizes repeat as 0.3, 0.42 and 0.54.
        for (int i = 0; i < count; i++)
            at.Fine.At(Solids.Polar(i * Solids.GoldenAngle, radius - 0.2f, float.Lerp(low, high, i / (float)count))).Ball(Fizz, 0.3f + i % 3 * 0.12f);
    }

    /// <summary>The name under a sleeping moon.</summary>
    private static void DrawLabel(Draft wall, float radius)
    {
        const float moon = 2.6f;
        wall.Up(-4.4f).Letters(Ink, "Lullade", 2.7f, radius);
        var back = Outlines.Arc(Vector2.Zero, new(moon), -100, 100, 10);
        // The inner arc runs backwards, from 80 to -80, so that joining it to the outer arc traces
        // one closed crescent without crossing itself.
        var hollow = Outlines.Arc(new(-0.45f, 0), new(moon * 0.55f, moon * 0.98f), 80, -80, 8);
        wall.Loose.At(-0.8f, 3.4f, -0.1f).Rolled(25).Slab(Ink, [.. back, .. hollow], 0.7f);
    }

    private static void DrawCap(Draft at, float radius)
    {
        var tin = Finish.White.Floodlit;
        at.Lathe(tin, [new(0, 0), new(radius + 0.5f, 0), new(radius, CapHeight - 0.4f), new(radius - 0.5f, CapHeight), new(0, CapHeight)]);
        foreach (var crimp in at.Loose.Around(Crimps, radius)) crimp.Beam(tin, new(0, -0.1f, 0.6f), new(0, CapHeight - 0.6f, -0.1f), 0.55f, 0.3f);
    }
}
