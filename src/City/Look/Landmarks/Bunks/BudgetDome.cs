/*
 * Builds a ball of triangles on a twelve-sided base, scaled by the site's width. Draw sets up the
 * base and its wall details first, then takes a profile arc and lets the local function Corner
 * turn its points round the axis. The loops join those corners into faces and steel struts.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Bunks;

/// <summary>Models the radar of the Reserve, in a ball with flat sides.</summary>
internal static class BudgetDome
{
    private const int Sides = 12, Rings = 6;
    private const float BaseHeight = 4.5f;

    private static readonly Finish Olive = Finish.Plaster(PaintColour.Parse("#646b48"));

    public static void Draw(Draft at, SitePlan site)
    {
        float radius = site.Width * 0.4f;
        at.Up(-Masonry.Footing).Prism(Olive, Sides, radius + 1, Masonry.Footing + BaseHeight, top: Finish.Felt);
        at.Up(BaseHeight).RoundRailing(Finish.Amber, radius + 0.8f);
        foreach (var (i, wall) in at.Around(Sides, radius + 1).Index())
            if (i % 4 == 1)
            {
                wall.Shutter(3.4f, 3, Finish.Steel);
                wall.Up(3.3f).Board(Finish.Iron, Finish.White, site.Name, 0.5f);
                wall.DoorLamps(apart: 4.6f);
            }
            else wall.Up(2).Window(Outlines.Rectangle(3, 0.9f), Finish.Iron);
        // The arc's middle is half a radius above the base and the sine of -30 degrees is -0.5, so
        // the ball starts exactly at BaseHeight. The loops read up to rings[Rings], so seven
        // points are needed.
        var rings = Outlines.Arc(new(0, BaseHeight + radius / 2), new(radius), -30, 90, Rings);
        var skin = Finish.Paint(site.Paint).Floodlit;
        for (int ring = 0; ring < Rings; ring++)
            for (int i = 0; i < Sides; i++)
            {
                Vector3 a = Corner(ring, i), b = Corner(ring, i + 1), c = Corner(ring + 1, i), d = Corner(ring + 1, i + 1);
                var outwards = (b + c) / 2 - Vector3.UnitY * BaseHeight;
                at.Face(skin, [a, b, c], outwards);
                // In the top ring c and d meet on the axis, so this second triangle would have no
                // area.
                if (ring < Rings - 1) at.Face(skin.Darker(0.93f), [b, d, c], outwards);
                foreach (var end in (Vector3[])[b, c]) at.Fine.Beam(Finish.Steel, a, end, 0.09f);
                at.Fine.Beam(Finish.Steel, b, c, 0.09f);
            }
        at.Up(rings[^1].Y + 0.3f).Bulb(Finish.RedLight, size: 0.6f);

        // Half a side more per ring sets a corner above the middle of the side below: ring 0 has
        // corners at 0 and 30 degrees, ring 1 at 15.
        Vector3 Corner(int ring, int i) => Solids.Polar((i + ring / 2f) * 360 / Sides, rings[ring].X, rings[ring].Y);
    }
}
