using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>The first address above the address: twelve villas, a tennis court and an ice-cream van.</summary>
internal static class UpperHalyard
{
    private const int Villas = 12;

    public static void Draw(Draft at, SitePlan site)
    {
        float radius = site.Width / 2;
        at.Lathe(new(Surfaces.Earth, Colour.Parse("#9a7450")),
            [new(0, -58), new(12, -50), new(20, -30), new(34, -18), new(radius * 0.9f, -5), new(radius, 0)]);
        at.Lathe(new(Surfaces.Grass, site.Paint), [new(radius, 0), new(0, 0)]);
        foreach (var villa in at.Around(Villas, radius * 0.72f)) villa.House("villa", Colour.White, 9, 6.4f, 8, rise: 2.6f, Finish.SlateTiles.Colour);
        at.Patch(Finish.Paint("#c8694a"), 11, 24);
        at.At(14, 0, -6).Box(Finish.Paint("#f4c6d6"), 2.2f, 2.6f, 5);
    }
}
