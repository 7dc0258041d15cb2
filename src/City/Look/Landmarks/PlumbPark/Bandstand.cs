/*
 * Builds an octagonal bandstand by walking once round its eight sides, giving each a column, an
 * arch, bulbs, steps or a railing, and its own piece of roof.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.PlumbPark;

/// <summary>Models a bandstand by the lake: eight columns under a striped roof.</summary>
internal static class Bandstand
{
    private const int Sides = 8;
    private const float Floor = 0.9f, Eaves = 4.8f;

    public static void Draw(Draft at, SitePlan site)
    {
        // Half the length of one side of the octagon: a plan 11.6 wide gives a radius of 5 and a
        // half side of 2.07.
        float radius = site.Width / 2 - 0.8f, half = radius * MathF.Tan(MathF.PI / Sides);
        var white = Finish.Paint(site.Paint);
        var roof = Outlines.Curve(new(radius + 1.4f, 0), new(radius * 0.55f, 0.8f), new(radius * 0.4f, 2.4f), new(0.2f, 2.6f), new(0, 4));
        at.Up(-Masonry.Footing).Prism(Finish.Brick, Sides, radius + 0.3f, Masonry.Footing + Floor, top: Finish.Planks);
        foreach (var (i, side) in at.Up(Floor).Around(Sides, radius).Index())
        {
            // Just the right-hand corner gets a column, as the next side supplies the other.
            side.Right(half).Column(white, 0.12f, Eaves - Floor);
            side.Loose.Up(Eaves - Floor - 1).Archway(white, 2 * half, 1, 0.08f, Outlines.Arch(2 * half - 0.3f, 0.8f, rise: 0.8f));
            side.Up(Eaves - Floor).StringOfBulbs(new(-half - 0.3f, 0, 0.8f), new(half + 0.3f, 0, 0.8f), sag: 0.15f);
            // Sides 0 and 4 face opposite ways and get the steps.
            if (i % 4 == 0) side.Ahead(0.3f).Steps(Finish.Stone, 2 * half - 0.6f, Floor);
            else side.Railing(Finish.ShipGreen, new(-half, 0, 0), new(half, 0, 0));
            var gore = at.Turned(i * 360f / Sides).Up(Eaves);
            gore.Lathe(i % 2 == 0 ? Finish.ShipGreen : Finish.Copper, [new(0, 0), .. roof], 360f / Sides, sides: 1);
        }
        at.Up(Eaves - 0.8f).Glow(14);
    }
}
