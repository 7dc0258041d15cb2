/*
 * Models a barn that floats tilted above its footing, tied down by ropes. Draw computes one
 * cross-section and shares it among the still unseen slab, the swaying barn and the ropes, so they
 * follow one outline. DrawBarn models walls, roof, doors and cupola inside the moving part, while
 * ropes, stakes and bales are drawn outside it and stay still.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Upbeck;

/// <summary>Models a barn that has left its footing by a metre, with the ropes that hold it down.</summary>
internal static class TiedBarn
{
    /// <summary>
    /// Stakes is a distance: how far beyond the wall the ropes come down.
    /// </summary>
    private const float Lift = 1.1f, Stakes = 6;

    private static readonly Finish Roof = Finish.SlateTiles.In("#6b5a50"), Straw = new(Surfaces.Grass, PaintColour.Parse("#d9bc62"));

    public static void Draw(Draft at, SitePlan site)
    {
        float half = site.Width / 2, eaves = site.Height - 2.5f, depth = site.Depth;
        // The order matters, as later code reads points by index: 1 is the right foot, 2 the right
        // eave, 3 the bend in the roof and 4 the ridge.
        Vector2[] section = [new(-half, 0), new(half, 0), new(half, eaves),
            new(half * 0.6f, eaves + 4.6f), new(0, eaves + 7), new(-half * 0.6f, eaves + 4.6f), new(-half, eaves)];
        at.Up(-Masonry.Footing).Box(Finish.Stone.Darker(0.8f), site.Width, Masonry.Footing + 0.15f, depth, top: Straw);
        var afloat = at.Up(Lift).Tipped(-1.2f);
        afloat.Unseen.Slab(Roof, section, depth);
        afloat.Moving("barn", new(Vector3.UnitZ, Seconds: 7, Swing: 0.5f), barn => DrawBarn(barn, Finish.Paint(site.Paint), section, depth));
        foreach (float z in (float[])[-0.38f * depth, -0.13f * depth, 0.13f * depth, 0.38f * depth])
            foreach (var side in afloat.BothSides())
            {
                var stake = side.Ground(new(half + Stakes, 0, z * 1.1f));
                // From above the ridge, past bend and eave, to half a metre up the stake; the
                // offsets hold the rope clear of the roof.
                Vector3[] over = [new(0, section[4].Y + 0.5f, z), new(section[3] + new Vector2(0.3f, 0.45f), z),
                    new(section[2] + new Vector2(0.8f, 0), z), stake + Vector3.UnitY * 0.5f];
                for (int i = 1; i < over.Length; i++) side.Line(Finish.Rope, over[i - 1], over[i], 0.24f);
                side.Small.At(stake).Rolled(20).Up(-0.5f).Cylinder(Finish.Wood, 0.2f, 1.6f, taper: 1.3f);
            }
        foreach (var (i, bale) in at.At(0, 0, depth / 2 + 3.5f).Row(5, 2.6f).Index())
            if (i != 2) bale.OnGround.Small.Up(0.7f).Turned(i * 40).Rolled(90).Up(-0.6f).Cylinder(Straw, 0.75f, 1.2f);
    }

    private static void DrawBarn(Draft barn, Finish red, Vector2[] section, float depth)
    {
        float half = section[1].X, eaves = section[2].Y;
        barn.Slab(red, section, depth);
        foreach (var (wall, length) in barn.Walls(2 * half, depth))
        {
            wall.Battens(red.Darker(0.78f), length, eaves);
            wall.Right(length / 2).Box(Finish.White, 0.4f, eaves, 0.4f);
            // Passes just for walls longer than the gables, so a barn no deeper than it is wide
            // gets no windows.
            if (length > 2 * half) wall.At(0, 3, 0.04f).Windows(5, depth / 5.2f, Outlines.Rectangle(1.4f, 1.3f), Finish.White);
        }
        foreach (var side in barn.BothSides())
        {
            Vector2 up = new(0, 0.3f), eave = section[2] + new Vector2(0.5f, -0.7f);
            // Half of the roof as a band 0.3 thick, mirrored for the other half; the extra 1.2 of
            // depth overhangs each gable by 0.6.
            side.Slab(Finish.White, [eave, eave + up, section[3] + up, section[4] + up, section[4], section[3]], depth + 1.2f, edge: Roof);
        }
        foreach (var gable in barn.Around(2, depth / 2))
        {
            foreach (var leaf in gable.Ahead(0.08f).Row(2, 3.3f)) DrawDoor(leaf, red, 3, 4.6f);
            DrawDoor(gable.Up(eaves + 1.8f), red, 2.2f, 2.4f);
            gable.Up(eaves - 0.6f).Board(Finish.White, red, "The Tied Barn", 0.7f);
        }
        var cupola = barn.Up(section[4].Y);
        cupola.Box(Finish.White, 1.8f, 2, 1.8f);
        cupola.Up(2).Box(Roof, 2.6f, 1.6f, 2.6f, taper: 0);
    }

    private static void DrawDoor(Draft wall, Finish red, float width, float height)
    {
        var leaf = Outlines.Rectangle(width, height);
        wall.Decal(red.Darker(0.85f), leaf);
        wall.Surround(Finish.White, leaf, 0.15f, 0.15f);
        // The mirrored brace crosses the first to make an X.
        foreach (var brace in wall.BothSides()) brace.Beam(Finish.White, new(-width / 2, 0.1f, 0.03f), new(width / 2, height, 0.03f), 0.18f);
    }
}
