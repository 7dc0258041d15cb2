using System.Numerics;

namespace Halyard.City.Look.Structures;

/// <summary>Draws stairs. Their collider is a smooth slope through the middles of the steps, so that nobody stumbles and no camera shakes.</summary>
internal static class Stairs
{
    /// <summary>Horizontal metres for each metre of height.</summary>
    public const float Going = 1.65f;

    private const float Riser = 0.18f, Waist = 0.3f, Landing = 1.6f, HighestFlight = 3.4f;

    /// <summary>Distance in metres before the first step at which the walking line starts.</summary>
    private const float Approach = 0.8f;

    /// <summary>One flight that leads down ahead.</summary>
    public static void Flight(this Draft top, Finish finish, float width, float drop)
    {
        float x = width / 2, run = drop * Going;
        Vector2[] slope = [new(0, 0), new(0, -Waist), new(run, -drop - Waist), new(run, -drop)];
        var across = top.Turned(-90);
        if (!top.IsNear)
        {
            across.Slab(finish, slope, width);
            return;
        }
        across.Unseen.Slab(finish, slope, width);
        int steps = Math.Max(1, (int)MathF.Round(drop / Riser));
        float rise = drop / steps, tread = run / steps;
        var fine = top.Fine;
        for (int i = 0; i <= steps; i++)
        {
            float y = -i * rise, from = Math.Max(0, i - 0.5f) * tread, to = Math.Min(steps, i + 0.5f) * tread;
            fine.Face(finish, [new(-x, y, from), new(x, y, from), new(x, y, to), new(-x, y, to)], Vector3.UnitY);
            if (i < steps)
                fine.Face(finish.Darker(0.85f), [new(-x, y, to), new(x, y, to), new(x, y - rise, to), new(-x, y - rise, to)], Vector3.UnitZ);
            foreach (float side in (float[])[-x, x])
                fine.Face(finish, [new(side, y, from), new(side, y, to), new(side, -to / Going - Waist, to), new(side, -from / Going - Waist, from)],
                    new(side, 0, 0));
        }
        fine.Face(finish, [new(-x, -Waist, 0), new(x, -Waist, 0), new(x, -drop - Waist, run), new(-x, -drop - Waist, run)], -Vector3.UnitY);
    }

    /// <summary>Solid steps from a door or terrace down into the ground.</summary>
    public static void Steps(this Draft top, Finish finish, float width, float drop)
    {
        float deep = drop + 2 * Riser;
        top.Flight(finish, width, deep);
        top.Turned(-90).Slab(finish, [new(0, -Waist), new(0, -deep - Waist), new(deep * Going, -deep - Waist)], width);
    }

    /// <summary>Horizontal length of a <see cref="Stairway"/>.</summary>
    public static float RunOf(float drop) => drop * Going + (FlightsOf(drop) - 1) * Landing;

    /// <summary>Flights and landings on posts, straight down ahead, between railings.</summary>
    /// <param name="onwards">Where the way up goes on from their head.</param>
    public static void Stairway(this Draft top, Finish treads, Finish rails, float width, float drop, params Vector3[] onwards)
    {
        int flights = FlightsOf(drop);
        float each = drop / flights, run = each * Going, edge = width / 2 - 0.05f;
        top.Mark([new(0, -drop, RunOf(drop) + Approach), Vector3.Zero, .. onwards]);
        for (int i = 0; i < flights; i++)
        {
            var flight = top.At(0, -i * each, i * (run + Landing));
            flight.Flight(treads, width, each);
            foreach (var side in flight.BothSides()) side.Railing(rails, new(edge, 0, 0), new(edge, -each, run));
            if (i == 0) continue;
            var landing = flight.Ahead(-Landing / 2);
            landing.Up(-Waist).Box(treads, width, Waist, Landing);
            foreach (var side in landing.BothSides())
            {
                side.Railing(rails, new(edge, 0, -Landing / 2), new(edge, 0, Landing / 2));
                side.Beam(rails, new(edge - 0.1f, -Waist, 0), new(edge - 0.1f, i * each - drop - 1, 0), 0.18f);
            }
        }
    }

    /// <summary>
    /// A square floor on posts at the top of a stairway that leaves ahead. It is open to the left, where the roof or platform lies.
    /// </summary>
    public static void StairHead(this Draft at, Finish treads, Finish rails, float width, float drop)
    {
        float half = width / 2, edge = half - 0.05f;
        at.Up(-Waist).Box(treads, width, Waist, width);
        at.Railing(rails, new(-half, 0, -edge), new(edge, 0, -edge), new(edge, 0, half));
        at.Beam(rails, new(edge - 0.1f, -Waist, 0), new(edge - 0.1f, -drop - 1, 0), 0.22f);
        at.Ahead(half).Stairway(treads, rails, width, drop, new(0, 0, -half), new(-half - 0.2f, 0, -half));
    }

    /// <summary>
    /// A spiral staircase that winds down to the right. Radii are those of the edge with the railing, at the top and at the foot; the steps lie
    /// inside it, or outside where their width is negative.
    /// </summary>
    public static void Spiral(this Draft top, Finish treads, Finish rails, float radius, float footRadius, float width, float drop, float degrees)
    {
        const int stepsInPiece = 4;
        int pieces = (int)MathF.Ceiling(drop / Riser / stepsInPiece), steps = pieces * stepsInPiece;
        var under = Vector3.UnitY * Waist;
        var slope = top.IsNear ? top.Unseen : top;
        for (int i = 0; i < steps; i += stepsInPiece)
        {
            int next = i + stepsInPiece;
            slope.Face(treads, [Edge(i, 0), Edge(i, width), Edge(next, width), Edge(next, 0)], Vector3.UnitY);
            top.Face(rails, [Edge(i, 0) - under, Edge(i, width) - under, Edge(next, width) - under, Edge(next, 0) - under], -Vector3.UnitY);
            top.Loose.Sheet(rails, [Edge(i, 0) - under, Edge(i, 0) + under / 2, Edge(next, 0) + under / 2, Edge(next, 0) - under]);
        }
        top.Railing(rails, [.. Enumerable.Range(0, pieces + 1).Select(piece => Edge(piece * stepsInPiece, 0))]);
        top.Mark([.. Enumerable.Range(-1, pieces + 3).Reverse().Select(piece => Edge(piece * stepsInPiece, width / 2))]);
        var half = Vector3.UnitY * (drop / steps / 2);
        for (int i = 0; i < steps && top.IsNear; i++)
        {
            Vector3 a = Edge(i, 0), b = Edge(i, width), c = Edge(i + 1, width), d = Edge(i + 1, 0);
            top.Fine.Face(treads, [a - half, b - half, c + half, d + half], Vector3.UnitY);
            top.Fine.Face(treads.Darker(0.8f), [c + half, d + half, d - half, c - half], d - a);
        }

        Vector3 Edge(int step, float inwards)
        {
            float share = step / (float)steps;
            return Solids.Polar(degrees * share, float.Lerp(radius, footRadius, share) - inwards, -drop * Math.Clamp(share, 0, 1));
        }
    }

    /// <summary>Records the walking line of stairs, from their foot to their top.</summary>
    public static void Mark(this Draft at, Vector3[] way)
    {
        var points = Array.ConvertAll(way, at.ToWorld);
        at.Fit(body => body.AddChild("stairs").Add(new WayUp(points)).Object);
    }

    private static int FlightsOf(float drop) => (int)MathF.Ceiling(drop / HighestFlight);
}
