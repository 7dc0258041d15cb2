using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Masts;

/// <summary>Models the hospital: wards round a tower with the blackberry on it, a canopy to drive under, and a pad on the roof.</summary>
internal static class StBrambles
{
    private const float TowerWidth = 16, TowerAbove = 9, CanopyHeight = 4.6f, PadRadius = 10, PadAbove = 3.6f;

    private static readonly Finish Berry = Finish.Glaze("#5a2a5e"), Green = Finish.Light("#3fae7a");

    public static void Draw(Draft at, SitePlan site)
    {
        float depth = site.Depth - 6, height = site.Height;
        at.House("steel", site.Paint, site.Width, height, depth);
        var tower = at.Right(-site.Width / 5);
        tower.Block(Finish.Plaster(site.Paint), TowerWidth, height + TowerAbove, depth + 2);
        foreach (var front in tower.Around(2, depth / 2 + 1)) DrawFront(front, site);
        for (float y = 7.2f; y < height; y += 6.4f) at.Up(y).Cornice(Finish.Teal, site.Width, depth, height: 0.3f, overhang: 0.7f);
        at.At(site.Width * 0.4f, 3.3f, depth / 2).Board(Finish.Slate, Green, "Gym", 0.5f);
        DrawPad(at.At(site.Width / 2 - PadRadius - 2, height + PadAbove, -depth / 2 + PadRadius + 1));
    }

    private static void DrawFront(Draft wall, SitePlan site)
    {
        const float reach = 5;
        wall.GlassFront(TowerWidth - 3, CanopyHeight - 0.4f, Finish.White);
        wall.At(0, CanopyHeight, reach / 2).Box(Finish.Teal, TowerWidth + 4, 1.3f, reach, top: Finish.Felt);
        wall.At(0, CanopyHeight + 0.22f, reach).Letters(Finish.WhiteLight, site.Name, 0.85f);
        foreach (var post in wall.At(0, -1, reach - 0.5f).Row(2, TowerWidth + 2)) post.Cylinder(Finish.White, 0.22f, CanopyHeight + 1);
        wall.Up(CanopyHeight + 3).Windows(3, 3.4f, Outlines.Rectangle(2, site.Height - 12), Finish.Teal, Finish.LitGlass);
        wall.Up(site.Height - 2.6f).Letters(Green, site.Name, 1.7f);
        DrawBerry(wall.Loose.Up(site.Height + 3.4f));
        wall.At(0, site.Height - 4, 6).Shine(new(0, 7, -6));
    }

    private static void DrawBerry(Draft wall)
    {
        const float size = 0.8f;
        foreach (var (row, count) in ((int[])[2, 3, 4, 3]).Index())
            foreach (var drop in wall.Up((row - 2) * size * 1.4f).Row(count, size * 1.5f)) drop.Ball(Berry, size);
        foreach (float lean in (float[])[-65, 0, 65]) wall.At(0, size * 1.8f, 0.1f).Rolled(lean).Slab(Green, Outlines.Pointed(1.3f, 2.8f), 0.3f);
    }

    private static void DrawPad(Draft pad)
    {
        pad.Up(-0.5f).Cylinder(Finish.Slate, PadRadius, 0.5f);
        pad.Loose.Up(pad.Relief).Lathe(Finish.Yellow, [new(PadRadius - 1.5f, 0), new(PadRadius - 2.2f, 0)]);
        pad.Ahead(3).Tipped(-90).Letters(Finish.White, "H", 6);
        foreach (var edge in pad.Around(12, PadRadius - 0.4f))
        {
            edge.Up(0.1f).Bulb(Green);
            edge.Beam(Finish.Steel, new(0, -0.5f, -0.5f), new(0, -PadAbove, -2), 0.3f);
        }
        pad.Ahead(PadRadius - 0.1f).Stairway(Finish.Steel, Finish.White, 1.8f, PadAbove);
    }
}
