using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Decks;

/// <summary>
/// Ways out of the water all along the quay walls: stone steps, and between them yellow ladders on a white ground, which a swimmer sees from afar.
/// </summary>
internal static class LandingSteps
{
    private const string Name = "Landing steps";

    /// <summary>Side length in metres of the squares whose steps and ladders are one structure.</summary>
    private const float Stretch = 400;

    /// <summary>Spacing of the flights, and their distance from bridges and ships, in metres.</summary>
    private const float Spacing = 55, Clearance = 14;

    /// <summary>Range of quay heights above the sea that get steps: a swimmer climbs a lower quay by himself, and a higher one is a cliff.</summary>
    private const float LowestQuay = 0.9f, HighestQuay = 7;

    /// <summary>Depth in metres at which steps and ladders end, which is deeper than a swimmer's feet.</summary>
    private const float Foot = 1.3f;

    private const float Width = 2, Landing = 2.2f, Coping = 0.15f;

    /// <summary>Least distance in metres of a ladder from other ways out and from the middle of a bridge, and half the width of wall that it needs.</summary>
    private const float FromWayOut = 24, FromBridge = 13, HalfLadder = 0.6f;

    /// <summary>Half the width in metres of the free ground at the head of steps and of a ladder, over which one climbs on all fours.</summary>
    private const float HalfHead = 0.45f, HalfLadderHead = 1.1f;

    public static IEnumerable<Func<Structure>> Plan(Workshop workshop)
    {
        QuayWall[] quays = [.. workshop.City.Tiles.SelectMany(tile => tile.Ground.Quays).Where(quay => quay.HighFrom is >= LowestQuay and <= HighestQuay)];
        var exits = new List<(Vector2 At, Action<Draft> Draw)>();
        foreach (var quay in quays)
        {
            if (IsNearExit(quay.From, Spacing)) continue;
            var along = Vector2.Normalize(quay.To - quay.From);
            float height = quay.HighFrom + Coping, run = (height + Foot) * Stairs.Going;
            // A swimmer needs open water before the last step.
            Vector2[] ends = [quay.From - along * Landing, quay.From + along * (run / 2), quay.From + along * (run + 2 * Width)];
            if (!Array.TrueForAll(ends, point => IsFreeWall(point, along, quays, workshop, Clearance))) continue;
            if (!HasFreeHead(quay.From - along * (Landing / 2), along, HalfHead, workshop)) continue;

            var head = quay.From + Lines.Right(along) * (Width / 2);
            exits.Add((quay.From, at => DrawSteps(at.At(head.X, height, head.Y).Towards(new(along.X, 0, along.Y)), height)));
        }
        foreach (var quay in quays)
        {
            var along = Vector2.Normalize(quay.To - quay.From);
            Vector2 middle = (quay.From + quay.To) / 2, outwards = Lines.Right(along);
            if (IsNearExit(middle, FromWayOut)) continue;
            if (!IsFreeWall(middle - along * HalfLadder, along, quays, workshop, FromBridge)) continue;
            if (!IsFreeWall(middle + along * HalfLadder, along, quays, workshop, FromBridge) || !HasFreeHead(middle, along, HalfLadderHead, workshop)) continue;

            float height = (quay.HighFrom + quay.HighTo) / 2 + Coping;
            exits.Add((middle, at => DrawLadder(at.At(middle.X, height, middle.Y).Towards(new(outwards.X, 0, outwards.Y)), height)));
        }
        return exits.GroupBy(exit => Vector2.Round(exit.At / Stretch)).Select(group => (Func<Structure>)(() => workshop.Make(Name, Matrix4x4.Identity, at =>
        {
            foreach (var (_, draw) in group) draw(at);
        })));

        bool IsNearExit(Vector2 point, float distance) => exits.Exists(exit => Vector2.Distance(exit.At, point) < distance);
    }

    /// <param name="fromBridge">Least distance in metres from the middle of a bridge.</param>
    private static bool IsFreeWall(Vector2 point, Vector2 along, QuayWall[] quays, Workshop workshop, float fromBridge)
    {
        var water = point + Lines.Right(along) * (2 * Width);
        var deck = workshop.NearestDeck(new(point.X, 0, point.Y));
        return workshop.City.Ground.IsWater(water) && workshop.City.Ground.At(water) < -Foot
            && Array.Exists(quays, wall => Lines.Gap(wall.From, wall.To, point, point) < 0.3f)
            && Vector2.Distance(new(deck.X, deck.Z), point) > fromBridge
            && !Array.Exists(workshop.City.Landmarks, landmark => Covers(landmark.Plan, water));
    }

    /// <summary>Whether the quay is free where one steps onto it.</summary>
    private static bool HasFreeHead(Vector2 edge, Vector2 along, float halfWidth, Workshop workshop)
    {
        var inland = edge - Lines.Right(along) * Width;
        var way = Area.Strip([edge, inland], halfWidth);
        var tile = workshop.City.Tiles[Tile.At(inland).Index];
        return !tile.Buildings.Any(house => house.Outline.Overlaps(way))
            && !tile.Things.Any(thing => Vector2.Distance(thing.At, edge) < Clearance && Covered(thing, workshop.City.Plan.Things[thing.Kind]).Any(way.Overlaps));

        // A parked car is solid only once its body is there.
        static IEnumerable<Area> Covered(Thing thing, ThingKind kind)
            => thing.Kind == ThingKind.Car ? [Area.Box(thing.At, new(kind.Width, kind.Depth), thing.Turn)] : thing.Obstacles(kind);
    }

    private static bool Covers(SitePlan site, Vector2 point)
    {
        var local = Vector3.Transform(new(point.X - site.At.X, 0, point.Y - site.At.Y), Rotations.Yaw(-site.Turn));
        return MathF.Abs(local.X) < site.Width / 2 + Clearance / 2 && MathF.Abs(local.Z) < site.Depth / 2 + Clearance / 2;
    }

    /// <summary>
    /// Models a flight with the wall to its left. Its yellow handrail and a life ring on a white post show it from afar. The landing is railed off towards
    /// the water, so that whoever runs up the steps stays on it.
    /// </summary>
    private static void DrawSteps(Draft at, float height)
    {
        const float wider = 0.3f, post = 1.7f, fromEdge = 0.1f;
        float drop = height + Foot;
        var stone = at.Right(-wider / 2);
        stone.At(0, -drop - 1, -Landing / 2).Box(Finish.Stone, Width + wider, drop + 1, Landing);
        stone.Steps(Finish.Stone, Width + wider, drop);
        at.Mark([new(0, -drop, drop * Stairs.Going + Width), new(0, 0, -Landing / 2), new(-Width, 0, -Landing / 2)]);
        var corner = at.At(Width / 2 - 0.15f, 0, 0.15f - Landing).Loose;
        corner.Post(Finish.White, 0.12f, post);
        corner.At(0.12f, post - 0.45f, 0).Rolled(90).Hoop(Finish.Red, 0.32f, 0.13f);

        Vector3 top = new(Width / 2 - fromEdge, 0, 0), foot = top + new Vector3(0, -height, height * Stairs.Going), up = new(0, Ironwork.RailingHeight, 0);
        var end = top with { Z = fromEdge - Landing };
        at.Railing(Finish.Yellow, top, end, end with { X = -Width / 2 });
        at.Loose.Beam(Finish.Yellow, top + up, foot + up, ThickOf(at));
        foreach (float share in (ReadOnlySpan<float>)[0, 0.5f, 1])
            at.Loose.Beam(Finish.Yellow, Vector3.Lerp(top, foot, share) - up / 2, Vector3.Lerp(top, foot, share) + up, ThickOf(at));
    }

    /// <summary>Models a ladder that faces ahead, from below the water to a handhold over the quay.</summary>
    private static void DrawLadder(Draft at, float height)
    {
        const float half = 0.28f, fromGround = 0.15f, hold = 0.95f, inland = -0.55f, rungsApart = 0.3f;
        at.Decal(Finish.White, [new(-HalfLadder, -height - Foot), new(-HalfLadder, -Coping), new(HalfLadder, -Coping), new(HalfLadder, -height - Foot)]);
        float front = at.Relief + fromGround;
        foreach (float side in (ReadOnlySpan<float>)[-half, half])
        {
            Vector3 top = new(side, hold, front), back = new(side, hold, inland);
            at.Loose.Beam(Finish.Yellow, top with { Y = -height - Foot }, top, ThickOf(at));
            at.Loose.Beam(Finish.Yellow, top, back, ThickOf(at));
            at.Loose.Beam(Finish.Yellow, back, back with { Y = -Coping }, ThickOf(at));
        }
        for (float rung = -height - Foot; rung < 0; rung += rungsApart) at.Fine.Beam(Finish.Yellow, new(-half, rung, front), new(half, rung, front), 0.05f);
        Vector3 edge = at.ToWorld(new(0, 0, fromGround)), inwards = at.WayOf(-Vector3.UnitZ);
        at.Fit(body => body.AddChild("ladder").Add(new QuayLadder(edge, inwards)).Object);
    }

    /// <summary>Thickness of rails in metres. Thinner ones would flicker from afar.</summary>
    private static float ThickOf(Draft at) => at.IsNear ? 0.07f : 0.14f;
}
