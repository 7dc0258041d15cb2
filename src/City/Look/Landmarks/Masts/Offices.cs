using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Masts;

/// <summary>Models two office towers with their owners' names on them.</summary>
internal static class Offices
{
    private const float LobbyHeight = 7;

    /// <summary>Draws a white and golden tower that rises in steps to a crown of fins.</summary>
    public static void DrawVane(Draft at, SitePlan site)
    {
        const float stepHeight = 9.6f, stepWidth = 6;
        var gold = Finish.Light("#d9a63a");
        DrawShaft(at, site, "stone", gold);
        for (int step = 0; step < 3; step++)
        {
            float width = site.Width - (step + 1) * stepWidth;
            var floor = at.Up(site.Height + step * stepHeight);
            floor.Box(Finish.Cream.Floodlit, width, stepHeight, width, top: Finish.Felt);
            foreach (var (wall, _) in floor.Walls(width, width))
            {
                int bays = (int)(width / 3);
                wall.Pilasters(Finish.Brass, bays, width / bays, stepHeight + 1.5f, width: 0.5f);
                foreach (var bay in wall.Up(1).Row(bays, width / bays)) bay.Glass(Outlines.Arch(1.6f, stepHeight - 2), Finish.LitGlass);
            }
        }
        at.Up(site.Height + 3 * stepHeight).Prism(Finish.Brass, 4, 3, 22, taper: 0);
    }

    /// <summary>Draws the insurers' tower, with an umbrella over its head.</summary>
    public static void DrawBumbershoot(Draft at, SitePlan site)
    {
        const int gores = 10;
        const float shaft = 13, rise = 8;
        float radius = site.Width * 0.68f;
        DrawShaft(at, site, "glass", Finish.WhiteLight);
        var umbrella = at.Up(site.Height).Rolled(7);
        umbrella.Tube(Finish.Silver, [new(0, -1, 0), new(0, shaft + rise + 4, 0)], 1, 0.4f);
        var cloth = Outlines.Arc(new(0, shaft), new(radius, rise), 12, 90, 6);
        foreach (var (i, gore) in umbrella.Around(gores).Index())
        {
            var finish = (i % 2 == 0 ? Finish.Paint("#6b3566") : Finish.White).Floodlit;
            gore.Lathe(finish, cloth, 360f / gores, sides: 1);
            gore.Lathe(finish, [.. cloth.Reverse()], 360f / gores, sides: 1);
            gore.At(Solids.Polar(180f / gores, cloth[0].X, cloth[0].Y)).Bulb(Finish.WarmLight, size: 0.8f);
        }
    }

    private static void DrawShaft(Draft at, SitePlan site, string facade, Finish ink)
    {
        const float frieze = 6;
        var walls = Finish.Plaster(site.Paint);
        at.Block(Finish.Stone, site.Width + 1, LobbyHeight, site.Depth + 1);
        at.Up(LobbyHeight).House(facade, site.Paint, site.Width, site.Height - LobbyHeight - frieze, site.Depth);
        at.Up(site.Height - frieze).Box(walls.Darker(0.55f), site.Width + 0.8f, frieze, site.Depth + 0.8f, top: Finish.Felt);
        float letters = Math.Min(frieze * 0.6f, (site.Width - 2) / Signs.WidthOf(site.Name, 1));
        foreach (var (wall, length) in at.Walls(site.Width + 1, site.Depth + 1))
        {
            wall.GlassFront(length - 6, LobbyHeight - 2, Finish.Brass);
            wall.Up(LobbyHeight - 1.8f).Board(walls.Darker(0.4f), ink, site.Name, 0.9f);
            wall.At(0, site.Height - (frieze + letters) / 2, 0.3f).Letters(ink, site.Name, letters);
        }
    }
}
