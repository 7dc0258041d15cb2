/*
 * Builds a symmetrical college around a passage that runs through its gate tower. Draw splits the
 * site's width into the tower and two equal wings, hands each part its own frame and size, then
 * adds the paving and floodlights. The wing and tower methods work outwards from the middle of
 * their part and repeat their details on both long fronts. Heights of the walls come from the
 * site, but many windows and boards sit at fixed heights, so a much lower site would not fit them.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.CollegeGreen;

/// <summary>Models the college: two wings of honey stone and a gate tower with a knot on top. One window is lit at night, always the same.</summary>
internal static class College
{
    private const float TowerWidth = 11, TowerAbove = 15, GateHeight = 7, Bay = 4.2f, Storey = 5.2f, Rise = 7.5f;

    private static readonly Finish Dressing = Finish.Paint("#dcc89c");

    public static void Draw(Draft at, SitePlan site)
    {
        var stone = Finish.Stone.In(site.Paint);
        float wing = (site.Width - TowerWidth) / 2, depth = site.Depth - 4;
        foreach (var side in at.BothSides()) DrawWing(side.Right((TowerWidth + wing) / 2), stone, wing, site.Height, depth);
        at.Up(-1).Box(Finish.Paving, TowerWidth / 2, 1.05f, site.Depth + 14);
        // The tower is 3 m deeper than the wings, so it stands 1.5 m proud of them on both fronts.
        DrawTower(at, stone, site.Height + TowerAbove, site.Depth - 1);
        foreach (var front in at.Around(2, site.Depth / 2 + 9))
            foreach (var lamp in front.Row(3, site.Width / 3)) lamp.Floodlight(new(0, 9, -10), coneDegrees: 120);
    }

    private static void DrawWing(Draft at, Finish stone, float width, float height, float depth)
    {
        // Rounds down, then the spacing stretches to fill the wall: a wing of 30 m gets 7 bays of
        // 29 / 7 = 4.14 m. The width must be at least Bay, or the spacing is divided by zero.
        int bays = (int)(width / Bay);
        at.Block(stone, width, height, depth);
        // The quarter turn lays the ridge along the wing, which is why depth is passed as the span
        // and width as the length.
        at.Up(height).Turned(90).GableRoof(Finish.SlateTiles, stone, depth, Rise, width - 1, Dressing);
        for (float y = Storey; y < height - 1; y += Storey) at.Up(y).Cornice(Dressing, width, depth, height: 0.25f, overhang: 0.15f);
        foreach (var front in at.Around(2, depth / 2))
        {
            // One buttress more than there are bays, at the same spacing, puts them between the
            // windows and at both ends.
            foreach (var buttress in front.Row(bays + 1, (width - 1) / bays)) DrawButtress(buttress, stone, height);
            foreach (var (i, bay) in front.Row(bays, (width - 1) / bays).Index())
            {
                for (float y = 1.4f; y < height - 3; y += Storey) bay.Up(y).Windows(2, 1.35f, Outlines.Pointed(1, 3.1f), Dressing, Finish.Study);
                // The dormer is 4 m deep and its middle is 2 m behind the wall, so its front is
                // flush with the wall.
                if (i % 2 == 1) DrawDormer(bay.At(0, height, -2), stone);
            }
        }
        var end = at.Turned(90).Ahead(width / 2);
        end.Up(Storey + 1).Window(Outlines.Pointed(6, 10), Dressing, Finish.Study);
        end.Door(Outlines.Pointed(2.2f, 4), Finish.DarkWood, Dressing);
        foreach (var chimney in at.Up(height + Rise - 1.5f).Row(2, width / 2)) chimney.Chimney(height: 3.6f);
    }

    private static void DrawButtress(Draft wall, Finish stone, float height)
    {
        // Turned so that the profile's x points out of the wall. It starts 1 m under the ground
        // and steps in from 1.3 m to 0.8 m between heights 4 and 5, so the wall must be higher
        // than 5 m.
        wall.Turned(-90).Slab(stone.Darker(0.93f), [new(0, -1), new(1.3f, -1), new(1.3f, 4), new(0.8f, 5), new(0.8f, height), new(0, height)], 0.7f);
        wall.Loose.At(0, height, 0.5f).Box(Dressing, 0.8f, 3, 0.8f, taper: 0);
    }

    private static void DrawDormer(Draft at, Finish stone)
    {
        at.Box(stone, 2.6f, 2.8f, 4);
        at.Up(2.8f).GableRoof(Finish.SlateTiles, stone, 2.6f, 1.8f, 4, Dressing);
        at.At(0, 0.8f, 2).Window(Outlines.Pointed(1.2f, 2.2f), Dressing, Finish.Study);
    }

    private static void DrawTower(Draft at, Finish stone, float height, float depth)
    {
        // The archway and the surrounds share this outline, so that the dressing follows the
        // opening. It leaves 0.8 m of stone above its point.
        var gate = Outlines.Pointed(4.6f, GateHeight - 0.8f);
        at.Archway(stone, TowerWidth, GateHeight, depth, gate);
        at.Up(GateHeight).Box(stone, TowerWidth, height - GateHeight, depth, top: Finish.Felt);
        at.Up(height).Parapet(stone, TowerWidth, depth);
        at.Up(GateHeight - 2.5f).Glow(14);
        foreach (var (i, front) in at.Around(2, depth / 2).Index())
        {
            front.Fine.Surround(Dressing, gate, 0.5f, 0.3f);
            front.Up(GateHeight + 1.3f).Board(Finish.Slate, Finish.Yellow, "Halyard College", 0.7f);
            front.Up(GateHeight + 0.2f).Board(Finish.Slate, Finish.Yellow, "of Knots and Navigation", 0.48f);
            front.Up(11).Windows(3, 1.9f, Outlines.Pointed(1.4f, 5.5f), Dressing, Finish.Study);
            // The lit window is picked by its indices, the first one of the second front, and not
            // by chance, so it stays the same at each drawing.
            foreach (var (k, window) in front.Up(19.5f).Row(3, 1.9f).Index())
                window.Window(Outlines.Pointed(1.2f, 3), Dressing, (i, k) == (1, 0) ? Finish.LitGlass : Finish.Study);
            foreach (var turret in front.Row(2, TowerWidth))
            {
                // Starts 1 m below the ground, so its top is at height + 3, where the copper cap
                // begins. Two turrets on either front make the four corners.
                turret.Up(-1).Prism(stone.Darker(0.93f), 8, 1.2f, height + 4);
                turret.Up(height + 3).Lathe(Finish.Copper, [new(0, 0), .. Outlines.Curve(new(1.4f, 0), new(1.7f, 1.6f), new(0.2f, 2.4f), new(0, 5))]);
            }
        }
        foreach (var (wall, _) in at.Up(height - 4.4f).Walls(TowerWidth, depth)) wall.Clock(2.1f);
        DrawKnot(at.Up(height));
    }

    /// <summary>A trefoil, the simplest knot that can't be undone, over the dome of the observatory.</summary>
    private static void DrawKnot(Draft roof)
    {
        const int pieces = 54;
        const float dome = 4, size = 1.15f;
        roof.Lathe(Finish.Copper, [new(dome, 0), .. Outlines.Arc(new(0, 2.5f), new(dome), 0, 90, 7)]);
        roof.Loose.Post(Finish.Brass, 0.3f, 9.5f);
        // The curve closes after one full turn. Going a 54th further lets the ends of the tube
        // overlap and hides the joint.
        var path = Solids.Path(pieces, share => Trefoil(share * MathF.Tau * (1 + 1f / pieces)));
        // The lowest point of the trefoil, at half a turn, lies on the axis 3 * 1.15 = 3.45 m
        // below its middle, so at 8.55 m. The post reaches 9.5 m and therefore holds the knot at
        // whatever angle it has turned to.
        roof.Up(12).Moving("knot", new(Vector3.UnitY, Seconds: 40), knot => knot.Tube(Finish.Brass, path, 0.75f));

        static Vector3 Trefoil(float turn)
            => new Vector3(MathF.Sin(turn) + 2 * MathF.Sin(2 * turn), MathF.Cos(turn) - 2 * MathF.Cos(2 * turn), -MathF.Sin(3 * turn)) * size;
    }
}
