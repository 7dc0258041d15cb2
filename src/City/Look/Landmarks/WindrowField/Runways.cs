using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.WindrowField;

/// <summary>Paints the markings on the airfield's asphalt, which is part of the ground.</summary>
internal static class Runways
{
    private const float Piece = 5, NarrowestRunway = 25;

    public static void Draw(Draft at, SitePlan site)
    {
        bool isRunway = site.Width > NarrowestRunway;
        float half = site.Depth / 2;
        if (!isRunway)
        {
            Stripe(at, Finish.Yellow, 0.3f, -half + 6, half - 6);
            return;
        }
        for (float z = -half + 70; z < half - 80; z += 30) Stripe(at, Finish.White, 0.9f, z, z + 15);
        foreach (var (i, end) in at.Around(2).Index())
        {
            Stripe(end.Right(site.Width / 2 - 1), Finish.White, 0.5f, -half, half);
            foreach (var key in end.Row(8, (site.Width - 5) / 8)) Stripe(key, Finish.White, 1.8f, -half + 5, -half + 30);
            int bearing = (int)MathF.Round(site.Turn / 10) + i * 18;
            end.Ahead(-half + 40).OnGround.Up(0.1f).Turned(180).Tipped(-90).Letters(Finish.White, $"{bearing:00}", 9);
        }
    }

    /// <summary>A stripe in segments, so that it follows the ground.</summary>
    private static void Stripe(Draft at, Finish paint, float width, float from, float to)
    {
        for (float z = from; z < to; z += Piece)
        {
            float end = Math.Min(z + Piece, to);
            at.Loose.Face(paint, [Corner(-1, z), Corner(1, z), Corner(1, end), Corner(-1, end)], Vector3.UnitY);
        }

        Vector3 Corner(int side, float z) => at.Ground(new(side * width / 2, 0, z)) + Vector3.UnitY * (at.Relief + 0.02f);
    }
}
