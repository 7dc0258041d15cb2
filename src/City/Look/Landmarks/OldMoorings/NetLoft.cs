using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>
/// Models two boarded stores by the Fish Dock, with hatches under a hoist. One runs over the roof of the first and lands on the drying floor of the
/// second.
/// </summary>
internal static class NetLoft
{
    /// <summary>Position of the sack, from the middle of the drying floor.</summary>
    private static readonly Vector3 SackAt = new(25, 0, 6.5f);

    private const float GroundStorey = 3.8f, Rise = 3.4f, Bay = 4.2f, StairsAt = -4;

    public static void Draw(Draft site, SitePlan plan)
    {
        // The long side lies ahead from here on.
        var at = site.Turned(90);
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        DrawWalls(at, plan);
        at.Up(height).GableRoof(Finish.SlateTiles, Finish.Paint(plan.Paint), width, Rise, depth);
        // Riggers leap here, and not all of them arrive.
        foreach (var (i, bed) in at.At(width / 2 + 1.2f, height - 0.5f, 0).Turned(90).Row(24, depth / 24).Index())
        {
            bed.Box(i % 2 == 0 ? Finish.Cream : Finish.Teal, depth / 24, 0.35f, 1.55f);
            bed.Fine.Up(0.35f).Box(Finish.Cream, depth / 24 - 0.5f, 0.02f, 0.12f);
        }
        foreach (var end in at.Around(2, depth / 2))
            end.Fine.Beam(Finish.DarkWood, new(0, height + Rise - 1, 0), new(0, height + Rise - 1, 2), 0.3f);
        foreach (var vent in at.Up(height + Rise).Turned(90).Row(3, depth / 3.5f))
        {
            vent.Up(-0.3f).Box(Finish.White, 1.4f, 1.5f, 1.4f);
            vent.Up(1.2f).Box(Finish.Copper, 2, 0.8f, 2, taper: 0);
        }
    }

    /// <summary>
    /// The second store, with a flat roof where nets hang to dry. Stairs lead down on the side away from the dock, and the other side is open.
    /// </summary>
    public static void DrawDryingFloor(Draft site, SitePlan plan)
    {
        const float planks = 0.15f;
        var at = site.Turned(-90);
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        DrawWalls(at, plan with { Size = [depth, width, height - planks] });
        var roof = at.Up(height);
        roof.Up(-planks).Box(Finish.Wood, width, planks, depth, top: Finish.Planks);
        roof.At(-width / 2 - 0.9f, -planks, 0).Box(Finish.Wood, 1.8f, planks, depth, top: Finish.Planks);
        var boards = Finish.Paint(plan.Paint);
        foreach (var (i, (wall, length)) in roof.Walls(width, depth).Index())
        {
            if (i == 3) continue;
            if (i != 1) wall.Ahead(-0.15f).Railing(Finish.ShipGreen, new(length / 2, 0, 0), new(-length / 2, 0, 0));
            else
            {
                wall.Ahead(-0.15f).Railing(Finish.ShipGreen, new(length / 2, 0, 0), new(-StairsAt + 1, 0, 0));
                // Goods go down here, and nothing is in the way of a good view.
                float open = length / 2 - StairsAt - 1;
                wall.At((open - length) / 2, 0, -0.15f).Box(Finish.DarkWood, open, 0.2f, 0.3f);
            }
        }
        var head = at.At(width / 2 + 1, height, StairsAt);
        head.StairHead(Finish.Steel, Finish.ShipGreen, 2, -head.Ground(Vector3.UnitZ * Stairs.RunOf(height)).Y);
        foreach (var (i, row) in roof.At(3.5f, 0, -depth / 2 + 3).Row(2, 3).Index()) Nets.Draw(row.Turned(90).Turned(i * 4));
        foreach (var (i, crate) in roof.At(width / 2 - 1.4f, 0, depth / 2 - 2).Turned(90).Row(3, 1.3f).Index()) crate.Turned(i * 25).Crate(0.9f - 0.1f * i);
        // Nobody can carry it, so it lies there still.
        at.At(SackAt).OnGround.Fit(body =>
        {
            var sack = body.AddChild("Small grey sack");
            sack.Add(new ModelRenderer { Model = body.World.Models.Get("city/grey_sack") });
            sack.AddChild("Solid").Add(new BoxCollider { Size = new(0.44f, 0.5f, 0.3f), Substance = Substance.Sand });
            return sack;
        });
        foreach (var hatch in roof.At(-width / 2 + 2.4f, 0, -depth / 2 + 5).Row(1, 1))
        {
            hatch.Box(boards, 2.4f, 0.5f, 2.4f, top: Finish.ShipGreen);
            hatch.Fine.Up(0.5f).Box(Finish.White, 0.12f, 0.04f, 2.2f);
        }
    }

    private static void DrawWalls(Draft at, SitePlan plan)
    {
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        var boards = Finish.Paint(plan.Paint);
        at.Block(Finish.Brick, width, GroundStorey, depth);
        at.Up(GroundStorey).Box(boards, width, height - GroundStorey, depth);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            wall.Up(GroundStorey).Battens(boards.Darker(0.8f), length, height - GroundStorey);
            foreach (float y in (float[])[1.4f, GroundStorey + 1.3f])
                foreach (var (i, bay) in wall.Up(y).Row((int)(length / Bay) | 1, Bay * 0.85f).Index())
                    if (length > width || i != (int)(length / Bay) / 2) bay.Ahead(0.04f).Window(Outlines.Rectangle(1.6f, 1.5f), Finish.White);
        }
        foreach (var end in at.Around(2, depth / 2))
        {
            end.Door(Outlines.Rectangle(3, 3.1f), Finish.ShipGreen, Finish.White);
            end.DoorLamps(apart: 4.2f);
            end.At(0, GroundStorey + 0.6f, 0.05f).Door(Outlines.Rectangle(2, 2.3f), Finish.ShipGreen, Finish.White);
            end.Up(height - 0.2f).Board(Finish.White, Finish.Slate, plan.Name, 0.85f);
        }
    }
}
