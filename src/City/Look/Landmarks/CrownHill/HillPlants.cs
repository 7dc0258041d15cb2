using System.Numerics;
using Halyard.City.Land;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>
/// Scatters grass, flowers, shrubs and a few cherry trees over the lawn of the stolen hill: thick along its road and between the villas, in drifts
/// elsewhere. Trees in tubs stand beside the doors.
/// </summary>
internal static class HillPlants
{
    private const int Tries = 5600;

    /// <summary>Radius in metres up to which plants grow, that of a plant of full size, and the width of the thick band along the road.</summary>
    private const float Outermost = 50, PlantRadius = 1.7f, RoadBand = 2.4f;

    /// <summary>Distance in metres from the middle of a gap between two villas within which plants grow there.</summary>
    private const float HalfGap = 5;

    /// <summary>Distance in metres from the middle of a worn way within which nothing grows.</summary>
    private const float HalfWorn = 0.6f;

    /// <summary>Wavelength of the drifts in metres.</summary>
    private const float DriftSize = 17;

    /// <summary>The kinds of plants with their places on the plateau.</summary>
    public static ILookup<string, Matrix4x4> Scatter(Landmark hill)
    {
        var chance = new Random(11);
        var places = new List<(string Kind, Matrix4x4 Place)>();
        var middle = new Vector3(hill.Plan.At.X, hill.Ground + hill.Plan.Height + Paths.FootWays.KerbHeight, hill.Plan.At.Y);
        for (int i = 0; i < Tries; i++)
        {
            float away = Outermost * MathF.Sqrt(chance.NextSingle()), bearing = chance.NextSingle() * 360, size = float.Lerp(0.35f, 0.9f, chance.NextSingle());
            var at = Vector3.Transform(Vector3.UnitZ * away, Rotations.Yaw(bearing));
            if (!IsFree(at, away, bearing, PlantRadius * size)) continue;
            string kind = away > UpperHalyard.RoadOuter && chance.Next(9) == 0 ? "shrub" : chance.Next(5) switch { 0 or 1 => "flowers", 2 => "daisies", _ => "grass" };
            places.Add((kind, Rotations.Compose(middle + at, Rotations.Yaw(chance.NextSingle() * 360), new(size))));
        }
        foreach (var (i, tree) in UpperHalyard.Trees.Index())
        {
            var place = Rotations.Compose(middle + tree, Rotations.Yaw(i * 130), new(0.9f + 0.1f * i));
            places.AddRange([("cherry", place), ("petals", place)]);
        }
        places.AddRange(UpperHalyard.DoorTrees.Select(tree => ("topiary", Matrix4x4.CreateTranslation(middle + tree))));
        return places.ToLookup(place => place.Kind, place => place.Place);
    }

    private static bool IsFree(Vector3 at, float away, float bearing, float radius)
    {
        if (Array.Exists(UpperHalyard.Taken, taken => Vector3.Distance(at, taken.Middle) < taken.Radius + radius)) return false;
        if (Array.Exists(UpperHalyard.WornWays, way => Lines.Nearest(way, new(at.X, at.Z)).Away < HalfWorn + radius / 2)) return false;
        if (away < UpperHalyard.RoadInner - radius)
            return away > UpperHalyard.RoadInner - radius - RoadBand || Mottle.At(new(at.X, at.Z), DriftSize) > -0.35f;
        if (away < UpperHalyard.RoadOuter + radius) return false;
        const float between = 360f / UpperHalyard.Villas;
        float toGap = MathF.Abs(MathF.IEEERemainder(bearing, between));
        return float.DegreesToRadians(toGap) * away < HalfGap - radius;
    }
}
