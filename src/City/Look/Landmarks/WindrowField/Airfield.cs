using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.WindrowField;

/// <summary>Models the buildings along the airfield's apron, which lies to their right.</summary>
internal static class Airfield
{
    private static readonly Finish Orange = Finish.Paint("#cf5f28");

    public static void DrawHangar(Draft site, SitePlan plan)
    {
        const float shell = 0.4f, forecourt = 12;
        var at = site.Turned(90);
        float half = plan.Depth / 2, depth = plan.Width, height = plan.Height, doors = height * 0.55f, way = half * 0.8f;
        var sheet = new Finish(Surfaces.Container, plan.Paint);
        var vault = Outlines.Arc(Vector2.Zero, new(half, height), 0, 180, at.IsNear ? 20 : 10);
        at.Up(-Masonry.Footing).Box(Finish.Concrete, 2 * half, Masonry.Footing + 0.08f, depth);
        at.At(0, -Masonry.Footing, (depth + forecourt) / 2).Box(Finish.Paving, 2 * way, Masonry.Footing + 0.06f, forecourt);
        at.Skin(sheet, vault.Length, 2, (row, column) => new(vault[row], (0.5f - column) * depth));
        at.Skin(Finish.Steel, vault.Length, 2, (row, column) => new(vault[row] * (1 - shell / half), (column - 0.5f) * depth));
        foreach (var rib in at.Loose.Turned(90).Row(at.IsNear ? 7 : 2, depth / (at.IsNear ? 6 : 1))) rib.Turned(90).Tube(Orange, vault.At(0), 0.6f);
        foreach (var rib in at.Fine.Turned(90).Row(7, depth / 7)) rib.Turned(90).Stretched(0.97f, 0.95f, 1).Tube(Finish.White, vault.At(0), 0.4f);
        at.Ahead(-depth / 2 + shell).Slab(sheet.Darker(0.9f), vault, shell);
        at.At(0, 4, -depth / 2).Turned(180).Windows(5, 5, Outlines.Rectangle(3.6f, 3), Finish.White, Finish.LitGlass);
        var front = at.Ahead(depth / 2 - shell);
        front.Slab(sheet.Darker(0.9f), [.. vault, new(-way / 2, 0), new(-way / 2, doors), new(way / 2, doors), new(way / 2, 0)], shell);
        foreach (var leaf in front.Ahead(shell).Row(2, way * 1.5f))
        {
            leaf.Box(new(Surfaces.Container, Finish.Steel.Colour), way / 2, doors, 0.3f);
            leaf.At(0, doors * 0.6f, 0.15f).Window(Outlines.Rectangle(way / 2 - 1.5f, 1.4f), Finish.White, Finish.LitGlass);
        }
        front.At(0, doors + 1.6f, shell / 2).Letters(Orange, plan.Name, 2.2f);
        at.Up(doors).Glow(32);
        Aeroplanes.Draw(at.Up(0.08f).Turned(10), Finish.Flag(plan.Name[^1]));
    }

    public static void DrawTerminal(Draft at, SitePlan site)
    {
        const float hall = 26;
        float width = site.Width - 4, wings = site.Height - 4;
        var walls = Finish.Plaster(site.Paint);
        at.Block(walls, width, wings, site.Depth);
        at.Up(wings - 0.9f).Cornice(Orange, width, site.Depth, height: 0.5f, overhang: 0.15f);
        at.RoofStairs(walls, Orange, width, wings, site.Depth, wayIn: hall / 2 + 4);
        at.Block(walls, site.Width, site.Height, hall);
        at.Up(site.Height).Turned(90).Slab(walls, Outlines.Arch(hall + 2, 4, rise: 4), site.Width + 3, edge: Finish.Copper);
        foreach (var front in at.Turned(90).Around(2))
        {
            front.Ahead(site.Width / 2).GlassFront(hall - 3, site.Height - 1.5f, Orange);
            front.At(0, site.Height + 0.5f, site.Width / 2 + 1.5f).Letters(Finish.Light("#e8692f"), "Windrow Field", 1.9f);
            foreach (var wing in front.At(0, 1.2f, width / 2).Row(2, (site.Depth + hall) / 2))
                wing.Windows(6, 5, Outlines.Rectangle(4, 3.8f), Finish.White, Finish.LitGlass);
        }
        foreach (var end in at.Up(1.2f).Around(2, site.Depth / 2)) end.Windows(3, 5, Outlines.Rectangle(4, 3.8f), Finish.White);
    }

    public static void DrawControlTower(Draft at, SitePlan site)
    {
        const float cab = 3.6f;
        float radius = site.Width / 2, shaft = radius * 0.55f, floor = site.Height - cab - 2;
        var walls = Finish.Paint(site.Paint).Floodlit;
        at.Up(-Masonry.Footing).Prism(walls, 8, radius, Masonry.Footing + 4, top: Finish.Felt);
        at.Lathe(walls,
            [.. Outlines.Curve(new(shaft + 0.5f, 4), new(shaft, floor - 6), new(shaft, floor - 2.5f), new(radius + 1.4f, floor)), new(0, floor)]);
        foreach (var (i, wall) in at.Around(8, radius).Index())
            if (i % 4 == 2) wall.Door(Outlines.Rectangle(1.6f, 2.5f), Orange, Finish.White);
            else wall.Up(1.2f).Window(Outlines.Rectangle(1.8f, 1.5f), Finish.White);
        for (float y = 8; y < floor - 5; y += 4) at.Loose.Up(y).Hoop(Orange, shaft + 0.4f * (1 - y / floor), 0.6f);
        at.Up(floor).RoundRailing(Finish.White, radius + 1.3f);
        at.Up(floor).Cylinder(Orange, radius - 0.4f, 1);
        at.Up(floor + 1).GlassDrum(radius - 0.5f, cab - 1, Finish.Iron);
        at.Up(floor + cab).Cylinder(walls, radius + 0.4f, 0.6f, taper: 0.85f);
        at.Loose.Up(floor + cab).Post(Finish.Steel, 0.3f, 2.4f);
        at.Up(floor + cab + 2.4f).Moving("radar", new(Vector3.UnitY, Seconds: 5), radar => radar.Tipped(-15).Box(Finish.Red, 4.5f, 1.1f, 0.25f));
    }
}
