using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>A boarded store by the Fish Dock, with hatches under a hoist and a roof that is gentle enough to run over.</summary>
internal static class NetLoft
{
    private const float GroundStorey = 3.8f, Rise = 3.4f, Bay = 4.2f;

    public static void Draw(Draft site, SitePlan plan)
    {
        var at = site.Turned(90);
        float width = plan.Depth, depth = plan.Width, height = plan.Height;
        var boards = Finish.Paint(plan.Paint);
        at.Block(Finish.Brick, width, GroundStorey, depth);
        at.Up(GroundStorey).Box(boards, width, height - GroundStorey, depth);
        at.Up(height).GableRoof(Finish.SlateTiles, boards, width, Rise, depth);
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
            end.Fine.Beam(Finish.DarkWood, new(0, height + Rise - 1, 0), new(0, height + Rise - 1, 2), 0.3f);
        }
        foreach (var vent in at.Up(height + Rise).Turned(90).Row(3, depth / 3.5f))
        {
            vent.Up(-0.3f).Box(Finish.White, 1.4f, 1.5f, 1.4f);
            vent.Up(1.2f).Box(Finish.Copper, 2, 0.8f, 2, taper: 0);
        }
    }
}
