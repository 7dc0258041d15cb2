using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Decks;

/// <summary>Stone steps down the quay walls into the water, so that every swimmer finds a way out.</summary>
internal static class LandingSteps
{
    private const string Name = "Landing steps";

    /// <summary>Spacing of the flights, and their distance from bridges and ships, in metres.</summary>
    private const float Spacing = 55, Clearance = 14;

    /// <summary>Range of quay heights above the sea that get steps: a swimmer climbs a lower quay by himself, and a higher one is a cliff.</summary>
    private const float LowestQuay = 0.9f, HighestQuay = 7;

    /// <summary>Depth in metres at which the steps end, which is deeper than a swimmer's feet.</summary>
    private const float Foot = 1.3f;

    private const float Width = 2, Landing = 2.2f, Coping = 0.15f;

    public static IEnumerable<Func<Structure>> Plan(Workshop workshop)
    {
        QuayWall[] quays = [.. workshop.City.Tiles.SelectMany(tile => tile.Ground.Quays)];
        var taken = new List<Vector2>();
        foreach (var quay in quays)
        {
            if (quay.HighFrom is < LowestQuay or > HighestQuay || taken.Exists(other => Vector2.Distance(other, quay.From) < Spacing)) continue;
            var along = Vector2.Normalize(quay.To - quay.From);
            float height = quay.HighFrom + Coping, run = (height + Foot) * Stairs.Going;
            // A swimmer needs open water before the last step.
            Vector2[] ends = [quay.From - along * Landing, quay.From + along * (run / 2), quay.From + along * (run + 2 * Width)];
            if (!Array.TrueForAll(ends, point => IsFreeWall(point, along, quays, workshop)) || !HasFreeHead(quay.From, along, workshop)) continue;

            taken.Add(quay.From);
            var head = quay.From + Lines.Right(along) * (Width / 2);
            var frame = Rotations.Compose(new(head.X, height, head.Y), Rotations.Look(new(along.X, 0, along.Y)), Vector3.One);
            yield return () => workshop.Make(Name, frame, at => Draw(at, height));
        }
    }

    private static bool IsFreeWall(Vector2 point, Vector2 along, QuayWall[] quays, Workshop workshop)
    {
        var water = point + Lines.Right(along) * (2 * Width);
        var deck = workshop.NearestDeck(new(point.X, 0, point.Y));
        return workshop.City.Ground.IsWater(water) && workshop.City.Ground.At(water) < -Foot
            && Array.Exists(quays, wall => Lines.Gap(wall.From, wall.To, point, point) < 0.3f)
            && Vector2.Distance(new(deck.X, deck.Z), point) > Clearance
            && !Array.Exists(workshop.City.Landmarks, landmark => Covers(landmark.Plan, water));
    }

    /// <summary>Whether the quay is free where one steps off the landing.</summary>
    private static bool HasFreeHead(Vector2 top, Vector2 along, Workshop workshop)
    {
        Vector2 edge = top - along * (Landing / 2), inland = edge - Lines.Right(along) * Width;
        var way = Area.Strip([edge, inland], 0.45f);
        var tile = workshop.City.Tiles[Tile.At(inland).Index];
        return !tile.Buildings.Any(house => house.Outline.Overlaps(way))
            && !tile.Things.Any(thing => Vector2.Distance(thing.At, edge) < Clearance && thing.Obstacles(workshop.City.Plan.Things[thing.Kind]).Any(way.Overlaps));
    }

    private static bool Covers(SitePlan site, Vector2 point)
    {
        var local = Vector3.Transform(new(point.X - site.At.X, 0, point.Y - site.At.Y), Rotations.Yaw(-site.Turn));
        return MathF.Abs(local.X) < site.Width / 2 + Clearance / 2 && MathF.Abs(local.Z) < site.Depth / 2 + Clearance / 2;
    }

    /// <summary>Models a flight with the wall to its left. A life ring on a white post shows it from afar.</summary>
    private static void Draw(Draft at, float height)
    {
        const float wider = 0.3f, post = 1.7f;
        float drop = height + Foot;
        var stone = at.Right(-wider / 2);
        stone.At(0, -drop - 1, -Landing / 2).Box(Finish.Stone, Width + wider, drop + 1, Landing);
        stone.Steps(Finish.Stone, Width + wider, drop);
        at.Mark([new(0, -drop, drop * Stairs.Going + Width), new(0, 0, -Landing / 2), new(-Width, 0, -Landing / 2)]);
        var corner = at.At(Width / 2 - 0.15f, 0, 0.15f - Landing).Loose;
        corner.Post(Finish.White, 0.12f, post);
        corner.At(0.12f, post - 0.45f, 0).Rolled(90).Hoop(Finish.Red, 0.32f, 0.13f);
    }
}
