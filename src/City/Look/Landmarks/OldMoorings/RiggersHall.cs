/*
 * Builds the hall from a site plan: a brick storey, two plastered storeys, a steep gable roof,
 * then the details on walls, gables and roof, and the mast. Draw does the main volumes and passes
 * each helper a frame at a wall, a gable, the eaves or the roof slope. The height taken from the
 * plan is that of the eaves, and roof parts add Rise to it. Bay, GroundStorey and Rise are shared,
 * so changing one moves walls, windows and ropes together.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models the hero's home: brick below, timber above, a roof that leaks, and a mast to practise on.</summary>
internal static class RiggersHall
{
    private const float GroundStorey = 4.2f, Bay = 3, Rise = 8, MastHeight = 52;

    private static readonly Finish Tiles = Finish.SlateTiles.In("#4a655d");

    public static void Draw(Draft at, SitePlan site)
    {
        float width = site.Width, depth = site.Depth, height = site.Height;
        at.Block(Finish.Brick, width, GroundStorey, depth);
        at.Up(GroundStorey).Box(Finish.Plaster(site.Paint), width, height - GroundStorey, depth);
        at.Up(height).GableRoof(Tiles, Finish.Plaster(site.Paint), width, Rise, depth, Finish.ShipGreen);
        // The middle band lies halfway up the upper part, at the same height where DrawWall starts
        // its second floor.
        foreach (float y in (float[])[GroundStorey - 0.15f, (GroundStorey + height) / 2, height - 0.3f])
            at.Up(y).Cornice(Finish.ShipGreen, width, depth, height: 0.3f, overhang: 0.15f);
        foreach (var (wall, length) in at.Walls(width, depth)) DrawWall(wall, (int)(length / Bay), height);
        foreach (var gable in at.Up(height).Around(2, depth / 2)) DrawGable(gable);
        foreach (var front in (Draft[])[at.Ahead(depth / 2), at.Turned(90).Ahead(width / 2)])
            front.At(0, GroundStorey - 0.3f, 0.15f).Board(Finish.Slate, Finish.Light("#e8a22f"), site.Name, 0.6f);
        DrawAtticDoor(at.Mirrored.At(width / 2, height, -depth / 2 + 2.5f), height);
        // A quarter of the width out from the ridge the roof is at half its rise, and 0.3 lifts
        // the sheet clear of the tiles. The roll equals the pitch of the roof: a width of 16 gives
        // 45 degrees.
        DrawLeak(at.At(width / 4, height + Rise / 2 + 0.3f, depth / 5).Rolled(float.RadiansToDegrees(MathF.Atan2(Rise, width / 2))));
        at.At(-width / 5, height + Rise / 2, depth / 3).Chimney(height: 5);
        DrawMast(at, width, depth, height);
    }

    private static void DrawWall(Draft wall, int bays, float height)
    {
        float storey = (height - GroundStorey) / 2;
        wall.Up(GroundStorey).Ahead(-0.12f).Pilasters(Finish.ShipGreen, bays, Bay, height - GroundStorey, width: 0.3f);
        wall.Door(Outlines.Arch(2.8f, 3.5f, rise: 0.8f), Finish.ShipGreen, Finish.Cream);
        wall.DoorLamps(apart: 4.2f);
        foreach (var (i, bay) in wall.Row(bays, Bay).Index())
        {
            // Leaves out the bays within one of the middle to make room for the door: of 5 bays
            // only 0 and 4 get a window, of 4 bays also just the outer two.
            if (MathF.Abs(i - (bays - 1) / 2f) > 1) bay.Up(1.2f).Window(Outlines.Arch(1.5f, 2.1f, rise: 0.4f), Finish.Cream);
            for (int floor = 0; floor < 2; floor++)
            {
                var panel = bay.Up(GroundStorey + floor * storey);
                // End bays take a diagonal brace instead of a window. It rises to the right on the
                // lower floor and falls to the right on the upper one.
                if (i > 0 && i < bays - 1) panel.Up(1).Window(Outlines.Rectangle(1.4f, 1.4f), Finish.White);
                else panel.Fine.Beam(Finish.ShipGreen, new(-Bay / 2, floor * storey, 0), new(Bay / 2, (1 - floor) * storey, 0), 0.22f);
            }
        }
    }

    private static void DrawGable(Draft gable)
    {
        // Measured from the eaves, so the negative heights below let the rope hang past them.
        Vector3 hook = new(0, Rise - 1.2f, 2.4f);
        gable.Up(2.8f).Window(Outlines.Circle(1.4f), Finish.White, Finish.LitGlass);
        gable.Loose.Beam(Finish.DarkWood, hook with { Z = 0 }, hook + Vector3.UnitZ * 0.4f, 0.35f);
        gable.Fine.Line(Finish.Rope, hook, hook with { Y = -2 }, 0.07f);
        gable.Fine.At(hook with { Y = -2.3f }).Stretched(0.6f, 1.3f, 1).Ball(Finish.Wood, 0.3f);
    }

    private static void DrawAtticDoor(Draft eaves, float height)
    {
        const float wide = 2.6f, high = 2.6f, deep = 5, stairs = 1.6f;
        // Puts the front of the dormer 0.6 outside the eaves and the rest of its depth back into
        // the roof. The stair head starts at the same 0.6 and so meets the door.
        var dormer = eaves.Right(0.6f - deep / 2).Turned(90);
        dormer.Up(-0.3f).Box(Finish.ShipGreen, wide, high + 0.3f, deep);
        dormer.Up(high).GableRoof(Tiles, Finish.ShipGreen, wide, 1, deep);
        dormer.Ahead(deep / 2).Door(Outlines.Rectangle(1.3f, 2.1f), Finish.Amber, Finish.White);
        eaves.Right(0.6f + stairs / 2).StairHead(Finish.Planks, Finish.ShipGreen, stairs, height);
    }

    private static void DrawLeak(Draft slope)
    {
        slope.Fine.Turned(8).Box(Finish.Blue, 4.5f, 0.06f, 6);
        // 98 is the sheet's 8 degrees plus a right angle, so the battens lie square across it. At
        // 5 long they stick out 0.25 beyond either edge.
        foreach (var batten in slope.Fine.Turned(98).Row(3, 2.6f)) batten.Box(Finish.Planks, 0.2f, 0.14f, 5);
    }

    private static void DrawMast(Draft at, float width, float depth, float eaves)
    {
        const float nest = 36;
        at.Tube(Finish.Wood, [new(0, eaves, 0), new(0, MastHeight, 0)], 1.2f, 0.4f);
        at.Up(MastHeight).FlagPole(Finish.Amber, 6);
        at.Up(nest).Cylinder(Finish.Planks, 2, 0.25f);
        at.Up(nest + 0.25f).RoundRailing(Finish.ShipGreen, 1.9f);
        at.At(0, nest + 2.5f, 0.7f).Bulb(Finish.WarmLight, size: 0.6f);
        foreach (var (high, reach) in ((float, float)[])[(29, 10), (41, 7), (47, 4.5f)])
        {
            // A sag of zero keeps the yard straight but still divides it, so its thickness can
            // swell from 0.2 at the tips to 0.55 in the middle.
            at.Tube(Finish.Wood, Solids.Sag(new(-reach, high, 0.6f), new(reach, high, 0.6f), 0, 4),
                share => 0.2f + 0.35f * MathF.Sin(share * MathF.PI));
            // The ropes meet the mast 4.5 above their yard; for the highest that is 51.5, just
            // below the top at 52.
            foreach (var side in at.Fine.BothSides()) side.Line(Finish.Rope, new(reach, high, 0.6f), new(0, high + 4.5f, 0), 0.07f);
        }
        foreach (var side in at.BothSides())
            for (int i = -2; i <= 2; i++) side.Line(Finish.Rope, new(0.5f, nest, 0), new(width / 2 + 0.4f, eaves, i * 1.6f), 0.1f);
        foreach (int end in (int[])[-1, 1]) at.Bunting(new(0, MastHeight, 0), new(0, eaves + Rise, end * depth / 2), sag: 2);
    }
}
