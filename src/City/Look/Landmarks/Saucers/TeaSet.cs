/*
 * Builds a giant teacup on its saucer and a milk jug, mostly from outlines turned round an upright
 * axis. DrawCup keeps the outlines of bowl and saucer, and OnWall reads radius and slope back from
 * them, so that garlands and hoops lie on the china at a given height. DrawJug has a lip that
 * breaks the round shape, so it skins its outlines through the local Poured function. DrawFlower
 * is shared by both, while the spoon and the sugar lumps belong to the cup.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks.Saucers;

/// <summary>Models the Giant Teacup and the Milk Jug, each on its roundabout.</summary>
internal static class TeaSet
{
    private const float SaucerWell = 0.6f, Lump = 1.1f;

    private static readonly Finish Rose = Finish.Glaze("#cf6f78"), Leaf = Finish.Glaze("#5f9468"), Cornflower = Finish.Glaze("#4f7fb8");

    public static void DrawCup(Draft at, SitePlan site)
    {
        float rim = site.Width * 0.4f, top = site.Height, tea = top - 2.2f, saucer = site.Width / 2 + 2.5f;
        var china = Finish.Glaze(site.Paint);
        var dish = Outlines.Curve(new(saucer - 0.3f, 2.3f), new(saucer * 0.7f, SaucerWell), new(0, SaucerWell));
        at.Lathe(china, [new(saucer * 0.6f, -1), new(saucer, 2), new(saucer, 2.3f), .. dish]);
        at.Loose.Up(2.2f).Hoop(Finish.Brass, saucer, 0.4f);
        var bowl = Outlines.Curve(new(4.4f, 1.8f), new(rim * 0.8f, 3), new(rim * 0.97f, top * 0.6f), new(rim, top));
        at.Lathe(china, [new(5, SaucerWell), .. bowl, new(rim - 0.5f, top), new(rim - 0.6f, tea)]);
        at.Lathe(Finish.Glaze("#7a4019"), [new(rim - 0.6f, tea), new(0, tea)]);
        at.Loose.Up(top).Hoop(Finish.Brass, rim - 0.25f, 0.7f);
        at.Loose.Up(top - 1.8f).Hoop(Rose, rim - 0.15f, 0.45f);
        foreach (var wall in at.Up(top * 0.66f).Turned(18).Around(10, rim * 0.955f)) DrawFlower(wall.Tipped(9), Rose, 1.5f);
        DrawGarland(at, bowl, top * 0.33f, 14, Cornflower, 0.8f);
        foreach (float height in (float[])[top * 0.24f, top * 0.43f]) at.Loose.Up(height).Hoop(Finish.Brass, OnWall(bowl, height).Radius - 0.08f, 0.22f);
        // Repeats the first two points of the saucer's outline above, so a change there is needed
        // here too.
        Vector2[] below = [new(saucer * 0.6f, -1), new(saucer, 2)];
        DrawGarland(at, below, 1.15f, 18, Rose, 0.75f);
        foreach (float height in (float[])[0.5f, 1.75f]) at.Loose.Up(height).Hoop(Cornflower, OnWall(below, height).Radius, 0.14f);
        var ear = Outlines.Curve(new(rim - 0.5f, top - 3.2f), new(rim + 4, top - 0.5f),
            new(rim + 7, top - 5), new(rim + 2, top - 9.5f), new(rim - 3, top - 11));
        at.Tube(china, ear.At(0), 1.7f, 1.2f);
        DrawSpoon(at.Turned(-50).Up(tea), rim);
        DrawSugar(at.Turned(200).Ahead(saucer));
        foreach (var lamp in at.Turned(45).Up(2.6f).Around(4, saucer + 3)) lamp.Shine(new(0, 7, -9), coneDegrees: 120);
        foreach (var front in at.Around(2, saucer - 0.2f)) front.Up(0.1f).Board(Rose, Finish.White, site.Name, 0.5f);
    }

    public static void DrawJug(Draft at, SitePlan site)
    {
        // Column 0 at -180 degrees and column 40 at 180 coincide and close the skin at the back;
        // hence the extra column passed to Skin.
        const int columns = 40;
        float belly = site.Width / 2, top = site.Height, neck = belly * 0.62f;
        var china = Finish.Glaze(site.Paint);
        var body = Outlines.Curve(new(neck, 0.6f), new(belly * 1.15f, top * 0.25f),
            new(belly * 0.9f, top * 0.55f), new(neck * 0.85f, top * 0.78f), new(neck, top));
        Vector2[] inside = [body[^1], new(neck - 0.4f, top), new(neck * 0.8f, top - 2.5f)];
        at.Up(-1).Cylinder(Cornflower, neck + 0.5f, 1.7f);
        foreach (var profile in (Vector2[][])[body, inside])
            at.Skin(china, profile.Length, columns + 1, (row, column) => Poured(profile[row], column));
        at.Lathe(Finish.Glaze("#fffdf4"), [new(neck * 0.9f, top - 2.4f), new(0, top - 2.4f)]);
        // The numbers index points along the sampled curve, so reshaping it or changing its
        // sampling moves these hoops, and the flowers at point 5.
        foreach (int band in (int[])[2, 3, 8, 9]) at.Loose.Up(body[band].Y).Hoop(Cornflower, body[band].X - 0.1f, 0.5f);
        foreach (var wall in at.Up(body[5].Y + 0.3f).Around(8, body[5].X)) DrawFlower(wall, Cornflower, 1);
        var ear = Outlines.Curve(new(neck - 0.5f, top - 2), new(belly + 3, top - 0.5f), new(belly + 4, top * 0.55f), new(belly - 0.8f, top * 0.35f));
        at.Turned(90).Tube(china, ear.At(0), 1.3f, 1);
        foreach (var lamp in at.Around(3, belly + 5)) lamp.Floodlight(new(0, 8, -7));

        // The lip is pulled out straight ahead.
        Vector3 Poured(Vector2 point, int column)
        {
            float degrees = column * 360f / columns - 180;
            // The lip is full straight ahead at the rim and fades to nothing at 45 degrees or 4 m
            // down. At 22.5 degrees on the rim it is 0.5 squared, or 0.25, which moves the point
            // 0.7 out and 0.15 up.
            float lip = MathF.Pow(Numbers.InverseLerp(45, 0, MathF.Abs(degrees)) * Numbers.InverseLerp(top - 4, top, point.Y), 2);
            return Solids.Polar(degrees, point.X + 2.8f * lip, point.Y + 0.6f * lip);
        }
    }

    /// <summary>Flowers all round a turned wall.</summary>
    private static void DrawGarland(Draft at, Vector2[] profile, float height, int count, Finish petals, float size)
    {
        var (radius, lean) = OnWall(profile, height);
        foreach (var wall in at.Up(height).Around(count, radius)) DrawFlower(wall.Tipped(lean), petals, size);
    }

    /// <summary>How far out a turned wall is at a height, and by how many degrees it leans over whoever stands before it.</summary>
    private static (float Radius, float Lean) OnWall(Vector2[] profile, float height)
    {
        // Picks the segment that reaches the height. The clamp keeps a point before it, and sends
        // a height above the whole outline, where FindIndex gives -1, to the first segment.
        int next = Math.Clamp(Array.FindIndex(profile, point => point.Y >= height), 1, profile.Length - 1);
        Vector2 low = profile[next - 1], up = profile[next] - low;
        // Needs a segment that rises, as it divides by its height. A segment from (8.7, -1) to
        // (14.5, 2) gives, at 1.15, a radius of 12.86 and a lean of about 63 degrees.
        return (low.X + up.X * (height - low.Y) / up.Y, float.RadiansToDegrees(MathF.Atan2(up.X, up.Y)));
    }

    private static void DrawFlower(Draft wall, Finish petals, float size)
    {
        var flower = wall.Ahead(0.06f).Stretched(size, size, 1);
        // Each petal sits 0.004 further out than the last, which keeps overlapping ones from
        // flickering in one plane.
        for (int i = 0; i < 5; i++) flower.Rolled(i * 72).At(0, 0.55f, i * 0.004f).Decal(petals, Outlines.Circle(0.4f));
        flower.Fine.Ahead(0.04f).Decal(Finish.Yellow, Outlines.Circle(0.26f));
        foreach (var side in flower.Fine.BothSides()) side.Rolled(112).At(0, 0.9f, -0.03f).Decal(Leaf, Outlines.Pointed(0.45f, 0.75f));
    }

    private static void DrawSpoon(Draft tea, float rim)
    {
        var handle = Outlines.Curve(new(rim - 7, -2), new(rim - 0.4f, 3.2f), new(rim + 3, 6.5f), new(rim + 6.5f, 7.5f)).At(0);
        // Thickens from 0.35 towards 0.9 with the square of the share; the last hundredth shrinks
        // to 0.05 to close the end.
        tea.Stretched(1, 1, 3).Tube(Finish.Silver, handle, share => share > 0.99f ? 0.05f : 0.35f + 0.55f * share * share);
    }

    /// <summary>Sugar lumps just low enough to jump on, from the grass up to the saucer.</summary>
    private static void DrawSugar(Draft edge)
    {
        var sugar = Finish.Plaster(PaintColour.White);
        // The tops come at 1 and 2.1 m, the second just below the saucer's edge at 2.3.
        foreach (var lump in (Draft[])[edge.At(1.2f, -0.1f, 0.5f).Turned(15), edge.At(0, -0.1f, 0.5f), edge.At(0, Lump - 0.1f, 0.5f).Turned(25)])
        {
            lump.Box(sugar, Lump, Lump, Lump);
            // A strip of its wrapper.
            lump.Loose.Up(0.35f).Box(Rose, Lump + 0.03f, 0.4f, Lump + 0.03f);
            foreach (var (side, _) in lump.Fine.Up(0.42f).Walls(Lump + 0.03f, Lump + 0.03f)) side.Letters(Finish.White, "Sugar", 0.24f);
        }
    }
}
