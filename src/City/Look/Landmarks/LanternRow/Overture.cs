/*
 * Builds a round theatre about the origin of the frame it is given, with its radius and eaves
 * taken from the site's width and height. Draw stacks the plain masses first, then walks round the
 * bays, where the index alone decides between entrance, poster and window, and last sets the dome
 * on the roof. Each helper gets a frame already moved to its place, so its measures are local to
 * that frame and nothing is kept between calls.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.LanternRow;

/// <summary>Models the theatre: a drum of arches and columns under a ribbed dome, with a lit canopy towards each street.</summary>
internal static class Overture
{
    private const int Bays = 20;
    private const float GroundStorey = 5.6f, Entablature = 1.8f, DomeRise = 9;

    private static readonly Finish Claret = Finish.Paint("#7a2431");

    public static void Draw(Draft at, SitePlan site)
    {
        // The bay is the side of a regular polygon drawn around a circle of this radius: at 20 m
        // it is 40 times tan 9°, about 6.3 m. The upper windows take 1.8 m off it, so a radius
        // under about 5.7 m would leave them no width.
        float radius = site.Width / 2 - 3, eaves = site.Height - 3, bay = 2 * radius * MathF.Tan(MathF.PI / Bays);
        at.Up(-Masonry.Footing).Prism(Finish.Stone, Bays, radius + 1.2f, Masonry.Footing + GroundStorey, top: Finish.Paving);
        at.Up(GroundStorey).Prism(Finish.Plaster(site.Paint), Bays, radius, site.Height - GroundStorey, top: Finish.Felt);
        at.Up(eaves - Entablature).Lathe(Finish.Cream,
            [new(radius, 0), new(radius + 1.3f, 0), new(radius + 1.3f, Entablature - 0.5f), new(radius + 2, Entablature), new(radius, Entablature)]);
        foreach (var (i, wall) in at.Around(Bays, radius).Index())
        {
            // A quarter of the bays is five, so entrances fall on 0, 5, 10 and 15 and posters on
            // the bays beside them, such as 4 and 6. The 1.2 m ahead is the ground storey's extra
            // radius.
            if (i % (Bays / 4) == 0) DrawEntrance(wall.Ahead(1.2f), site.Name);
            else if (i % (Bays / 4) is 1 or 4) DrawPoster(wall.At(0, 1.2f, 1.2f), i);
            else wall.At(0, 1.1f, 1.2f).Window(Outlines.Arch(2.4f, 3.5f), Finish.Cream, Finish.LitGlass, Claret);
            wall.Up(GroundStorey + 1.4f).Window(Outlines.Arch(bay - 1.8f, 7), Finish.Cream, Finish.LitGlass, Finish.Teal);
            wall.Up(eaves + 1.5f).Window(Outlines.Circle(0.7f), Finish.Cream, Finish.LitGlass);
            wall.At(bay / 2, GroundStorey, 0.6f).Column(Finish.Cream, 0.42f, eaves - Entablature - GroundStorey);
            // Half the bulbs get twice the gap, so the chain covers the same 1.11 bays either way.
            foreach (var bulb in wall.At(0, eaves - 0.5f, 1.8f).Row(at.IsNear ? 4 : 2, bay / (at.IsNear ? 3.6f : 1.8f))) bulb.Bulb(Finish.WarmLight);
        }
        DrawDome(at.Up(site.Height), radius);
    }

    private static void DrawEntrance(Draft wall, string name)
    {
        const float width = 9, reach = 2.6f, clear = 3.9f, fascia = 1.5f;
        wall.Door(Outlines.Arch(3.2f, 3.6f, rise: 1), Claret, Finish.Brass);
        wall.At(0, clear, reach / 2 - 0.5f).Box(Claret, width, fascia, reach + 1);
        wall.At(0, clear + 0.3f, reach).Letters(Finish.TealLight, name, 0.9f);
        // Nineteen bulbs have eighteen gaps, which puts the outer two right at the canopy's
        // corners.
        foreach (float y in (float[])[clear, clear + fascia])
            foreach (var bulb in wall.Fine.At(0, y, reach + 0.05f).Row(19, width / 18)) bulb.Bulb(Finish.WarmLight, size: 0.16f);
        wall.At(0, clear - 0.5f, reach).Glow(16);
        wall.At(0, clear + fascia + 0.5f, reach + 2).Shine(new(0, 7, -5), coneDegrees: 140);
    }

    /// <summary>Draws the playbill: a ship under sail before the moon.</summary>
    private static void DrawPoster(Draft wall, int number)
    {
        var (sheet, paper) = (Outlines.Rectangle(1.6f, 2.3f), Finish.Flag(number + 2).Darker(0.7f));
        wall.Fine.Decal(paper, sheet);
        wall.Fine.Surround(Finish.Brass, sheet, 0.08f, 0.1f);
        wall.Fine.At(0, 1.45f, 0.02f).Decal(Finish.Cream, Outlines.Circle(0.55f));
        var ship = wall.Fine.At(0, 0.82f, 0.035f);
        ship.Decal(Claret, [new(-0.3f, 0), new(0.32f, 0), new(0.5f, 0.22f), new(-0.42f, 0.22f)]);
        ship.Decal(paper.Darker(0.8f), [new(0.03f, 0.28f), new(0.42f, 0.28f), new(0.03f, 1.02f)]);
        ship.Decal(Claret, [new(-0.36f, 0.28f), new(-0.02f, 0.28f), new(-0.02f, 0.9f)]);
        wall.Fine.At(0, 0.3f, 0.02f).Letters(Finish.Cream, "Patience", 0.22f);
    }

    private static void DrawDome(Draft at, float radius)
    {
        // Stopping at 82 degrees leaves a ring of about 0.14 times the base radius open for the
        // lantern.
        var shell = Outlines.Arc(Vector2.Zero, new(radius - 0.6f, DomeRise), 0, 82, 9);
        at.Lathe(Finish.Teal.Floodlit, shell);
        // The first and last points are the dome's foot and the lantern's seat, and get no bulbs.
        // Ribs run out along X but Around moves along Z, hence the quarter turn that brings the
        // bulbs onto the ribs.
        foreach (var point in shell[1..^1])
            foreach (var bulb in at.Up(point.Y + 0.3f).Turned(90).Around(Bays / 2, point.X + 0.2f)) bulb.Bulb(Finish.WarmLight, size: 0.3f);
        foreach (var rib in at.Loose.Around(at.IsNear ? Bays : Bays / 2)) rib.Tube(Finish.Brass, shell.At(0), 0.3f);
        var lantern = at.Up(shell[^1].Y);
        lantern.GlassDrum(1.9f, 2.6f, Finish.Cream);
        lantern.Up(2.6f).Lathe(Finish.Brass, [new(0, 0), .. Outlines.Curve(new(2.4f, 0), new(2.2f, 1.6f), new(0.3f, 2), new(0, 6))]);
    }
}
