/*
 * Builds an eight-sided tower from the ground up: shaft, bands, a gallery round the top room,
 * openings and a pointed roof. Heights of the room and gallery count down from the site's height,
 * those of the small windows up from the ground.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>Models a lookout tower without stairs, whose door is at the top.</summary>
internal static class Lookout
{
    private const int Sides = 8;
    private const float RoomHeight = 3.6f;

    public static void Draw(Draft at, SitePlan site)
    {
        float radius = site.Width / 2 - 1, floor = site.Height - RoomHeight;
        var white = Finish.Stone.In(site.Paint);
        at.Up(-Masonry.Footing).Prism(Finish.Stone, Sides, radius + 0.5f, Masonry.Footing + 1.2f);
        at.Prism(white, Sides, radius, site.Height);
        for (float y = 6; y < floor - 2; y += 5.5f) at.Loose.Up(y).Prism(Finish.Cream, Sides, radius + 0.15f, 0.3f);
        // The taper is the ratio of top to bottom, so this widens by 1.6 m and carries the railing
        // 0.1 m inside its edge.
        at.Up(floor - 1.2f).Prism(Finish.Cream, Sides, radius, 1.2f, taper: (radius + 1.6f) / radius, top: Finish.Paving);
        at.Up(floor).RoundRailing(Finish.Iron, radius + 1.5f);
        foreach (var (i, wall) in at.Around(Sides, radius).Index())
        {
            // Side 3 faces 3 * 45 = 135 degrees, the bearing at which the signpost stands below.
            if (i == 3) wall.Up(floor).Door(Outlines.Arch(1.3f, 2.7f), Finish.ShipGreen, Finish.Cream);
            else wall.Up(floor + 1).Window(Outlines.Arch(1.3f, 1.9f), Finish.Cream, Finish.LitGlass);
            // Three heights in turn, 2.5, 7.7 and 12.9 m, make the windows climb round the shaft.
            // They stay below the gallery if the site is at least 19.5 m high.
            wall.Up(2.5f + i % 3 * 5.2f).Window(Outlines.Pointed(0.6f, 1.8f), Finish.Cream);
        }
        at.Up(site.Height).Prism(Finish.Copper, Sides, radius + 0.8f, 5.5f, taper: 0);
        at.Turned(135).Ahead(radius + 2).Signpost(Finish.ShipGreen, Finish.White, site.Name);
    }
}
