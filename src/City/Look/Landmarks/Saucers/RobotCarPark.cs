/*
 * Lays out three rows of eight marked bays and stands a robot in every fifth one. Draw counts the
 * bays through all rows to choose both the bay and the model, and PutRobot adds the animated
 * object.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Animation;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Landmarks.Saucers;

/// <summary>Models the robots' car park. Some of them stand up to save space.</summary>
internal static class RobotCarPark
{
    private const int Bays = 8, Rows = 3;
    private const float BayWidth = 5.4f, RowSpacing = 14;

    private static readonly string[] Robots = ["robots/give_way", "robots/slow", "robots/diversion", "robots/scenic_route", "robots/under_repair"];

    private static readonly Finish SkyBlue = Finish.Glaze("#6fb0dc");

    public static void Draw(Draft at, SitePlan site)
    {
        at.Up(-Masonry.Footing).Box(Finish.Concrete, site.Width, Masonry.Footing + 0.08f, site.Depth, top: new(Surfaces.Asphalt, site.Paint));
        for (int row = 0; row < Rows; row++)
        {
            var line = at.At(0, 0.08f, (row - 1) * RowSpacing);
            // Eight bays need nine marks, as both outer edges get one.
            foreach (var mark in line.Fine.Row(Bays + 1, BayWidth)) mark.Patch(Finish.White, 0.14f, BayWidth);
            // Bays count from 0 to 23, so 0, 5, 10, 15 and 20 are taken, and dividing by 5 uses
            // each of the five models once. Row 1, for instance, fills its bays 2 and 7.
            foreach (var (i, bay) in line.Row(Bays, BayWidth).Index())
                if ((i + row * Bays) % 5 == 0) PutRobot(bay.Turned(i * 70), Robots[(i + row * Bays) / 5 % Robots.Length]);
            line.Ahead(-BayWidth / 2 - 1).LampPost(Finish.Steel);
        }
        at.Turned(90).At(8, 0, site.Width / 2 + 1).Signpost(SkyBlue, Finish.White, "Upright Motors", letterHeight: 0.5f);
    }

    /// <summary>Places a robot, who stands where his car stood.</summary>
    private static void PutRobot(Draft at, string name)
    {
        // The box is no part of the robot's object, so the animation leaves it where it is.
        at.Unseen.Box(Finish.Steel, 1.6f, 3.4f, 1.2f);
        at.Fit(body =>
        {
            var robot = body.AddChild("Robot");
            robot.Add(new ModelRenderer { Model = body.World.Models.Get(name) });
            robot.Add(new Animator { Machine = body.World.Animation.GetMachine("bosses/derrick") });
            return robot;
        });
    }
}
