/*
 * Models the brick buildings of a quarter through four independent entry points that share no
 * state beyond constants. Each takes a draft standing at the site and sizes its parts mainly from
 * the plan. The factory is the only one that hands work on: its walls and roof teeth are drawn by
 * helpers, each in a frame already turned to its place. Chimney and kiln are lathed outlines whose
 * iron hoops are fitted to the same profile.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Kilns;

/// <summary>Models brick factories under a saw of north lights, their chimneys, and the kilns that the quarter is named after.</summary>
internal static class Works
{
    private const float NominalBay = 6.4f, ToothHeight = 3.2f, GroundStorey = 5.4f, RoofWalk = 2.4f;

    public static void Draw(Draft at, SitePlan site)
    {
        float width = site.Width, depth = site.Depth, height = site.Height;
        var brick = Finish.Brick.In(site.Paint);
        at.Block(brick, width, height, depth);
        at.Up(GroundStorey).Cornice(Finish.Cream, width, depth, height: 0.3f, overhang: 0.15f);
        at.Up(height - 0.5f).Cornice(Finish.Cream, width, depth, height: 0.5f, overhang: 0.4f);
        foreach (var (wall, length) in at.Walls(width, depth)) DrawWall(wall, brick, length, height);
        int teeth = (int)MathF.Round(depth / 8);
        // The teeth share what is left between two roof walks, so their width stretches to fit. A
        // depth of 40 gives 5 teeth of 7.04. The depth must exceed 4.8, twice RoofWalk, or the
        // width is not positive.
        float tooth = (depth - 2 * RoofWalk) / teeth;
        foreach (var place in at.Up(height).Turned(-90).Row(teeth, tooth)) DrawTooth(place, brick, tooth, width - 2 * RoofWalk);
        at.Mirrored.RoofStairs(brick, Finish.Iron, width, height, depth, wayIn: -depth / 2 + 3);
        // The boards stand 0.3 outside the front and back walls, and the name loses " plant"
        // wherever it occurs.
        foreach (var front in at.Around(2, depth / 2 + 0.3f))
            front.Up(height - 3.4f).Board(Finish.ShipGreen.Darker(0.6f), Finish.WhiteLight, site.Name.Replace(" plant", ""), 2.2f);
    }

    public static void DrawChimney(Draft at, SitePlan site)
    {
        float foot = site.Width / 2 - 0.3f, neck = foot * 0.65f, top = site.Height;
        var brick = Finish.Brick.In(site.Paint);
        at.Block(brick, site.Width, 4, site.Width);
        at.Lathe(brick, [new(foot, 4), new(neck, top - 2), new(neck + 0.5f, top - 1.6f), new(neck + 0.5f, top), new(neck - 0.3f, top)]);
        // A dark cone dips one metre from the inner rim to the centre, so the chimney looks open
        // without a modelled flue.
        at.Lathe(Finish.Shadow, [new(neck - 0.3f, top), new(0, top - 1)]);
        // The shaft tapers from height 4 to top - 2, a rise of top - 6, and the same fraction
        // gives each hoop its radius. With a top of 30, the hoop at 8 lies a sixth of the way from
        // foot to neck. Change this with the outline above, or hoops sink in or float.
        for (float y = 8; y < top - 3; y += 4) at.Fine.Up(y).Hoop(Finish.Iron, float.Lerp(foot, neck, (y - 4) / (top - 6)), 0.14f);
    }

    public static void DrawKiln(Draft at, SitePlan site)
    {
        float r = site.Width / 2, top = site.Height;
        var brick = Finish.Brick.In(site.Paint);
        var belly = Outlines.Curve(new(r, -1), new(r, top * 0.2f), new(r, top * 0.42f), new(r * 0.32f, top * 0.7f), new(r * 0.28f, top - 1.4f));
        at.Lathe(brick, belly);
        // Starting from the belly's last point joins the rim to the body whatever the curve
        // returns there.
        at.Lathe(brick.Darker(0.55f), [belly[^1], new(r * 0.36f, top - 1), new(r * 0.36f, top), new(r * 0.24f, top), new(0, top - 2)]);
        // Hoops take height and radius from the outline's own points, so they follow any change to
        // the curve. The first two points and the last get none.
        for (int i = 2; i < belly.Length - 1; i += 2) at.Fine.Up(belly[i].Y).Hoop(Finish.Iron, belly[i].X, 0.16f);
        foreach (var porch in at.Turned(90).Around(2, r - 0.4f))
        {
            porch.Up(-1).Slab(brick.Darker(0.9f), Outlines.Arch(4, 5), 1.8f);
            porch.Ahead(0.9f).Door(Outlines.Arch(2.2f, 3), Finish.Iron, Finish.Cream);
            porch.At(0, 4.1f, 0.5f).Board(Finish.Iron, Finish.Cream, site.Name, 0.36f);
        }
    }

    /// <summary>The Plimsolls' landing at the head of the canal.</summary>
    public static void DrawCanalSteps(Draft at, SitePlan site)
    {
        var edge = at.Turned(180).Ahead(site.Depth / 2 + 3);
        edge.At(0, -6, -2).Box(Finish.Stone, site.Width * 0.7f, 6.05f, 4);
        edge.Steps(Finish.Stone, site.Width * 0.7f, site.Height + 1);
        // Two places spaced by the stair's width plus 2 put a bollard and lamp one metre outside
        // each edge of the steps.
        foreach (var side in edge.Ahead(-2).Row(2, site.Width * 0.7f + 2))
        {
            side.Bollard();
            side.Ahead(-2).OnGround.LampPost(Finish.Iron);
        }
        at.Right(site.Width / 3).Signpost(Finish.ShipGreen, Finish.Cream, site.Name);
    }

    private static void DrawWall(Draft wall, Finish brick, float length, float height)
    {
        int bays = (int)MathF.Round(length / NominalBay);
        // Rounding picks the bay count, then the bays stretch to fill the wall less 0.8. A wall of
        // 40 gives 6 bays of about 6.53. Lengths up to 3.2 round to no bays and make this a
        // division by zero.
        float bay = (length - 0.8f) / bays;
        wall.Pilasters(brick.Darker(0.85f), bays, bay, height - 0.5f, width: 0.9f);
        foreach (var (i, place) in wall.Row(bays, bay).Index())
        {
            place.Up(GroundStorey + 1).Window(Outlines.Arch(bay - 2.4f, height - GroundStorey - 3.4f, rise: 0.8f),
                Finish.Stone, Finish.LitGlass, Finish.Iron);
            // Bays 2, 6, 10 and so on get a shutter instead of a lower window, so a wall needs at
            // least three bays to have one.
            if (i % 4 != 2) place.Up(1.5f).Window(Outlines.Arch(bay - 2.8f, 2.9f, rise: 0.6f), Finish.Stone, bars: Finish.Iron);
            else
            {
                place.Shutter(bay - 2.6f, 4.2f, Finish.Steel);
                place.DoorLamps(apart: bay - 1.6f);
            }
        }
    }

    private static void DrawTooth(Draft at, Finish brick, float span, float length)
    {
        // The profile rises from nothing to ToothHeight and then drops straight down at span / 2.
        // The next line puts the windows on that upright face, so both must use the same side.
        at.Slab(brick, [new(-span / 2, 0), new(span / 2, 0), new(span / 2, ToothHeight)], length, edge: Finish.SlateTiles);
        at.At(span / 2, 0.5f, 0).Turned(90).Windows((int)(length / 4), 4, Outlines.Rectangle(3.6f, ToothHeight - 1), Finish.Iron, Finish.LitGlass);
    }
}
