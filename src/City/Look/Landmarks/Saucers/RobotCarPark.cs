using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Saucers;

/// <summary>The robots' car park. Some of them stand up to save space.</summary>
internal static class RobotCarPark
{
    private const int Bays = 8, Rows = 3;
    private const float BayWidth = 5.4f, RowSpacing = 14;

    private static readonly Finish SkyBlue = Finish.Glaze("#6fb0dc");

    public static void Draw(Draft at, SitePlan site)
    {
        at.Up(-Masonry.Footing).Box(Finish.Concrete, site.Width, Masonry.Footing + 0.08f, site.Depth, top: new(Surfaces.Asphalt, site.Paint));
        for (int row = 0; row < Rows; row++)
        {
            var line = at.At(0, 0.08f, (row - 1) * RowSpacing);
            foreach (var mark in line.Fine.Row(Bays + 1, BayWidth)) mark.Patch(Finish.White, 0.14f, BayWidth);
            foreach (var (i, bay) in line.Row(Bays, BayWidth).Index())
                if ((i + row * Bays) % 5 == 0) DrawRobot(bay, i % 2 == 0 ? SkyBlue : Finish.Glaze(Finish.Flag(i / 2).Colour));
            line.Ahead(-BayWidth / 2 - 1).LampPost(Finish.Steel);
        }
        at.Turned(90).At(8, 0, site.Width / 2 + 1).Signpost(SkyBlue, Finish.White, "Upright Motors", letterHeight: 0.5f);
    }

    private static void DrawRobot(Draft at, Finish paint)
    {
        const float hip = 2.1f, shoulder = 4;
        foreach (var side in at.BothSides())
        {
            side.At(0.55f, 0, 0.15f).Box(paint, 0.7f, 0.45f, 1.3f, taper: 0.8f);
            side.Beam(Finish.Steel, new(0.55f, 0.3f, 0), new(0.5f, hip, 0), 0.45f, 0.6f);
            side.Beam(paint, new(1.35f, shoulder - 0.3f, 0), new(1.55f, hip, 0.3f), 0.55f, 0.4f);
            foreach (var wheel in (Vector3[])[new(1.1f, shoulder - 0.2f, 0), new(0.8f, 0.9f, 0)])
                side.Loose.At(wheel).Rolled(90).Cylinder(Finish.Shadow, 0.48f, 0.4f);
            side.Fine.At(0.65f, shoulder - 0.5f, 0.62f).Decal(Finish.WarmLight, Outlines.Circle(0.2f));
        }
        at.Up(hip).Box(paint, 1.7f, shoulder - hip, 1, taper: 1.25f);
        at.Up(shoulder + 0.1f).Box(Finish.White, 0.9f, 0.75f, 0.8f);
        at.At(0, shoulder + 0.4f, 0.4f).Decal(Finish.TealLight, Outlines.Rectangle(0.7f, 0.2f));
    }
}
