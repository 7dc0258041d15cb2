/*
 * Builds a lighthouse tower from a plan's width, height and paint. Draw works out the foot, neck
 * and gallery height, and its local Side function gives the wall's radius and height for a share
 * of the climb, so bands and windows follow one taper. DrawGallery and DrawLantern then work from
 * frames raised to the gallery, and the lantern carries the LighthouseBeam component that sweeps
 * the light.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.PatiencePoint;

/// <summary>Models the lighthouse. Iron stairs wind round it to the gallery.</summary>
internal static class PatienceLight
{
    private const float GalleryShare = 0.78f, Taper = 0.64f, StairsWidth = 1.4f, LanternHeight = 3.6f, StairsTurns = 2.25f;

    public static void Draw(Draft at, SitePlan site)
    {
        // A plan 10 wide and 40 high gives a foot of 5, a neck of 3.2 and a gallery at 31.2.
        float foot = site.Width / 2, neck = foot * Taper, gallery = site.Height * GalleryShare;
        var white = Finish.Paint(site.Paint).Floodlit;
        at.Up(-Masonry.Footing).Cylinder(Finish.Stone, foot + 0.1f, Masonry.Footing + 0.8f);
        for (int band = 0; band < 5; band++) at.Lathe(band % 2 == 0 ? white : Finish.Slate, [Side(band / 5f), Side((band + 1) / 5f)]);
        for (int i = 0; i < 7; i++)
        {
            // Shares run from 0.2 to 0.86, so the windows stay below the gallery; the wall's
            // radius serves as the distance ahead.
            var side = Side(0.2f + i * 0.11f);
            at.Turned(i * 116 + 200).At(0, side.Y, side.X).Window(Outlines.Arch(0.7f, 1.4f), Finish.Cream, Finish.LitGlass);
        }
        var porch = at.Turned(100).Ahead(foot - 0.6f);
        porch.Up(-1).Slab(Finish.Stone, Outlines.Arch(2.6f, 4.2f), 1.3f);
        porch.Ahead(0.65f).Door(Outlines.Arch(1.4f, 2.7f), Finish.Slate, Finish.Cream);
        porch.At(-4, 0, 4).Signpost(Finish.Slate, Finish.White, site.Name);
        porch.At(0, 3, 3).Glow(14);
        var top = at.Up(gallery).Turned(120);
        top.Spiral(Finish.Steel, Finish.Iron, neck + StairsWidth, foot + StairsWidth, StairsWidth + 0.1f, gallery, StairsTurns * 360);
        DrawGallery(top, neck);
        DrawLantern(at.Up(gallery), white, neck - 0.5f);

        Vector2 Side(float share) => new(float.Lerp(foot, neck, share), gallery * share);
    }

    /// <summary>Gallery round the lantern, with an opening above the last steps.</summary>
    private static void DrawGallery(Draft at, float neck)
    {
        // The remaining 85 degrees stay open for the stairs. Floor, railing and brackets must keep
        // to the same arc, which runs from 0 to -275 degrees.
        const float floor = 275;
        float edge = neck + StairsWidth + 0.2f;
        at.Up(-0.31f).Cylinder(Finish.Steel, neck + 0.1f, 0.3f);
        at.Turned(-floor / 2).Lathe(Finish.Steel, [new(neck, -0.3f), new(edge, -0.3f), new(edge, 0), new(neck, 0)], floor);
        at.Turned(-floor / 2).RoundRailing(Finish.Iron, edge - 0.1f, floor);
        at.Railing(Finish.Iron, Solids.Polar(-floor, neck - 0.4f), Solids.Polar(-floor, edge - 0.1f));
        for (float degrees = 10; degrees < floor; degrees += 28)
            at.Fine.Turned(-degrees).Beam(Finish.Iron, new(0, -1.3f, neck), new(0, -0.3f, edge - 0.2f), 0.14f);
    }

    private static void DrawLantern(Draft gallery, Finish white, float radius)
    {
        const float drum = 2.2f;
        gallery.Cylinder(white, radius, drum);
        gallery.Up(drum).GlassDrum(radius - 0.1f, LanternHeight, Finish.White);
        var roof = gallery.Up(drum + LanternHeight);
        roof.Lathe(Finish.Slate, [new(0, 0), new(radius + 0.5f, 0), .. Outlines.Arc(new(0, 0.2f), new(radius, 2), 10, 90, 6)]);
        roof.Loose.Up(2.4f).Ball(Finish.Brass, 0.4f);
        roof.Loose.Post(Finish.Iron, 0.08f, 4.6f);
        // Half the glass's height puts the beam 4 m above the gallery, midway up the glass.
        gallery.Up(drum + LanternHeight / 2).Fit(body => body.AddChild("beam").Add(new LighthouseBeam()).Object);
    }
}
