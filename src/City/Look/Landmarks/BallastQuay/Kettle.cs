/*
 * Builds a brick power station in the shape of a kettle, and separately one chimney for each call
 * of DrawSpout. Draw divides the walls into bays with piers, windows and shutters, then puts the
 * lid and its handle on the roof. DrawSpout stands a tapering shaft on an eight-sided foot and
 * bends its top over into a spout. DrawBase dresses that foot and has DrawPipes fit some of its
 * sides, so its radius must match the prism beneath.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models the power station, with a lid, a handle, and two spouts for chimneys.</summary>
internal static class Kettle
{
    private const float Bay = 9, HallWindow = 4.6f, LidRadius = 15, LidRise = 7, HandleRise = 26;

    /// <summary>Of the brick foot of a chimney.</summary>
    private const int BaseSides = 8;

    private const float BaseHeight = 9;

    public static void Draw(Draft at, SitePlan site)
    {
        float width = site.Width, depth = site.Depth, height = site.Height;
        var brick = Finish.Brick.In(site.Paint);
        at.Block(brick, width, height, depth);
        at.Up(7).Cornice(Finish.Cream, width, depth, height: 0.6f);
        at.Up(height - 5.5f).Cornice(Finish.Cream, width, depth, height: 0.8f, overhang: 1);
        at.Up(height).Parapet(brick, width, depth);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            // Rounding fits whole bays to the wall: 50 m gives 6 bays of about 8 m. A wall must be
            // longer than half a bay, since the number of bays is a divisor below.
            int bays = (int)MathF.Round(length / Bay);
            // One pier more than there are bays puts one at both ends. Starting 1 m below ground,
            // they end at height - 5.5, just under the upper cornice.
            foreach (var pier in wall.Up(-1).Row(bays + 1, (length - 1.8f) / bays)) pier.Box(brick.Darker(0.88f), 1.9f, height - 4.5f, 1.8f);
            foreach (var (i, bay) in wall.Row(bays, (length - 1.8f) / bays).Index())
            {
                bay.Up(9).Window(Outlines.Arch(HallWindow, height - 16), Finish.Cream, Finish.LitGlass, Finish.Iron);
                DrawGlazing(bay.Up(9), height - 16);
                // The second of every three bays, so 1, 4, 7, gets a shutter with lamps in place
                // of the small windows.
                if (i % 3 != 1) bay.Up(2.4f).Windows(2, 2.8f, Outlines.Rectangle(1.7f, 2.8f), Finish.Cream, bars: Finish.Iron);
                else
                {
                    bay.Shutter(4.6f, 5, Finish.Slate);
                    bay.DoorLamps(apart: 5.8f);
                }
            }
            wall.Up(height - 3.9f).Letters(Finish.WarmLight, site.Name, 3.4f);
        }
        DrawLid(at.Up(height));
    }

    /// <summary>The posts and sills that divide a window of the turbine hall, so thick that they show from across the road.</summary>
    private static void DrawGlazing(Draft window, float height)
    {
        const float post = 0.17f, sill = 0.24f, deep = 0.5f;
        // The sills divide the straight part below the arch, which is half a window's width
        // shorter than the whole. For a window 24 m high that is 21.7 m: 7 fields of 3.1 m, the
        // last sill lying where the arch springs.
        int fields = (int)MathF.Round((height - HallWindow / 2) / 3.2f);
        float field = (height - HallWindow / 2) / fields;
        // Posts end a quarter of the width below the crown, so their tops stay under the curve.
        foreach (var place in window.Row(2, HallWindow / 3)) place.Box(Finish.Cream.Darker(0.9f), post, height - HallWindow / 4, deep);
        for (int i = 1; i <= fields; i++) window.Up(i * field).Box(Finish.Cream.Darker(0.9f), HallWindow, sill, deep);
    }

    public static void DrawSpout(Draft at, SitePlan site)
    {
        const float bend = 16, reach = 9;
        // The last 16 m of the height belong to the bend, so a site must be higher than that. The
        // neck is the radius at which shaft and spout meet.
        float radius = site.Width / 2, straight = site.Height - bend, neck = radius * 0.62f;
        var white = Finish.Paint(site.Paint).Floodlit;
        at.Up(-Masonry.Footing).Prism(Finish.Brick, BaseSides, radius + 0.4f, Masonry.Footing + BaseHeight, top: Finish.Cream);
        DrawBase(at, radius + 0.4f);
        // Each band begins with the radius and height at which the one below ended, so there are
        // no gaps. With a radius of 10 the neck is 6.2, and halfway up the shaft measures 8.1.
        for (int band = 0; band < 12; band++)
        {
            float from = band / 12f, to = (band + 1) / 12f;
            at.Lathe(band is 9 or 11 ? Finish.Red.Floodlit : white,
                [new(float.Lerp(radius, neck, from), straight * from), new(float.Lerp(radius, neck, to), straight * to)]);
            at.Fine.Up(straight * to).Hoop(Finish.Steel, float.Lerp(radius, neck, to), 0.25f);
        }
        at.Up(straight).Cylinder(Finish.Iron, neck + 1.6f, 0.3f);
        at.Up(straight + 0.3f).RoundRailing(Finish.Iron, neck + 1.5f);
        foreach (var lamp in at.Up(straight + 0.8f).Around(3, neck + 1.5f)) lamp.Bulb(Finish.RedLight, size: 0.7f);
        // The middle point lies straight above the first, so the spout leaves the shaft upright
        // before it bends outwards.
        var spout = Outlines.Curve(new(0, straight), new(0, site.Height - 4), new(reach, site.Height)).At(0);
        at.Tube(white, spout, 2 * neck, 1.5f * neck);
        // The last two points give the direction of the mouth, and the tip lays the cylinder's
        // axis along it. At 0.84 of the neck the dark disc covers the mouth, whose radius is 0.75
        // of it.
        at.At(spout[^1]).Towards(spout[^1] - spout[^2]).Tipped(90).Up(-0.4f).Cylinder(Finish.Shadow, neck * 0.84f, 0.9f);
    }

    /// <summary>Dresses the brick foot of a chimney: a plinth, a cornice, pillars at the corners, and on its sides blind arches, a door and flues.</summary>
    private static void DrawBase(Draft at, float radius)
    {
        const float plinth = 0.9f, proud = 0.12f, corner = 0.5f;
        // The radius is measured to the middle of a side, not to a corner. For 10 m a side is 2 *
        // 10 * tan(22.5°) = 8.28 m long.
        float turn = 180f / BaseSides, half = float.DegreesToRadians(turn), side = 2 * radius * MathF.Tan(half);
        var dark = Finish.Brick.Darker(0.72f);
        // Half a side's turn leads to the corners, which lie further out by 1 / cos: 10.82 m for a
        // radius of 10. Taking off 0.1 sinks the posts into the brick.
        foreach (var edge in at.Turned(turn).Around(BaseSides, radius / MathF.Cos(half) - 0.1f)) edge.Fine.Post(dark, corner, BaseHeight);
        foreach (var (i, wall) in at.Around(BaseSides, radius).Index())
        {
            wall.Loose.Up(-1).Box(Finish.Slate, side + proud, 1 + plinth, 2 * proud);
            wall.Loose.Up(BaseHeight - 0.9f).Box(Finish.Cream, side + proud, 0.45f, 3 * proud);
            // Sides 1 and 5, opposite each other, get a door and skip the arch. Of the rest, the
            // even ones also get pipes, and 3 and 7 the arch alone.
            if (i % 4 == 1)
            {
                wall.Door(Outlines.Rectangle(1.5f, 2.4f), Finish.Iron, Finish.Cream);
                wall.DoorLamps(apart: 2.4f);
                continue;
            }
            var arch = Outlines.Arch(side * 0.5f, BaseHeight - 3.6f);
            wall.Up(plinth + 0.6f).Decal(dark, arch);
            wall.Fine.Up(plinth + 0.6f).Surround(Finish.Cream, arch, 0.16f, 0.1f);
            wall.Fine.Up(plinth + 0.42f).Box(Finish.Cream, side * 0.5f + 0.6f, 0.18f, 0.4f);
            if (i % 2 == 0) DrawPipes(wall.Fine);
        }
    }

    /// <summary>Two pipes that come out of the ground and lead into the wall below the cornice, on brackets, with a valve on one of them.</summary>
    private static void DrawPipes(Draft wall)
    {
        const float apart = 0.24f, thick = 0.09f, away = 0.17f, top = BaseHeight - 1.5f, bracketsApart = 1.55f;
        // Each pipe starts 1 m underground and bends back at the top to end 0.1 m inside the wall,
        // so neither end shows.
        foreach (float x in (float[])[-apart / 2, apart / 2])
            wall.Tube(x < 0 ? Finish.Steel : Finish.Copper, [new(x, -1, away), new(x, top, away), new(x, top + 0.12f, away - 0.05f), new(x, top + 0.16f, -0.1f)], thick);
        // Five brackets, from 0.5 m up to 6.7 m; the next would be above the pipes' top at 7.5 m.
        for (float height = 0.5f; height < top; height += bracketsApart) wall.At(0, height, away / 2).Box(Finish.Iron, apart + 0.2f, 0.05f, away + 0.13f);
        wall.At(apart / 2, 1.2f, away + 0.14f).Tipped(90).Hoop(Finish.Red, 0.11f, 0.03f);
        wall.Beam(Finish.Iron, new(apart / 2, 1.2f, away), new(apart / 2, 1.2f, away + 0.14f), 0.04f);
    }

    private static void DrawLid(Draft roof)
    {
        var copper = Finish.Copper.Floodlit;
        roof.GlassDrum(LidRadius, 2.6f, Finish.Iron);
        // The rim juts 1 m over the glass drum. The profile ends in a narrow neck 11.6 m above the
        // roof, inside the brass ball, which hides its open top.
        roof.Up(2.6f).Lathe(copper,
            [new(0, 0), .. Outlines.Curve(new(LidRadius + 1, 0), new(LidRadius - 3, LidRise * 0.8f), new(1, LidRise), new(1, LidRise + 2))]);
        roof.Up(LidRise + 6).Ball(Finish.Brass, 2.4f);
        var handle = Outlines.Arc(Vector2.Zero, new(LidRadius + 9, HandleRise), 0, 180, 24).At(0);
        roof.Tube(Finish.Steel.Floodlit, handle, 2.2f);
        // Leaving out eight points at each end keeps the middle of the bow, where a thicker tube
        // makes the grip.
        roof.Tube(Finish.Iron, handle[8..^8], 3.4f);
        // The arc starts at its right end, so twice the first point's X is the distance between
        // the feet, 48 m.
        foreach (var foot in roof.Row(2, 2 * handle[0].X)) foot.Cylinder(Finish.Iron, 2.4f, 2, taper: 0.7f);
    }
}
