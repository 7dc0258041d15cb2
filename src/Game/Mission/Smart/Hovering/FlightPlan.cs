using System.Numerics;
using Halyard.City.Land;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>The places that a search has reached, and those from where it goes on. PERF: half a megabyte for the longest ones, so they are lent.</summary>
internal sealed class FlightNotes
{
    /// <summary>Number of squares of the city that a search looks at.</summary>
    public const int Most = 16_000;

    public Dictionary<int, (int From, float Cost)> Reached { get; } = new(Most + Most / 16);
    public PriorityQueue<int, float> Open { get; } = new(Most / 16);
}

/// <summary>
/// Searches a path through the streets and over the roofs to a position with a view of the hero. The search is spread over many physics steps.
/// </summary>
internal sealed class FlightPlan(CityRoofs roofs, Func<Vector3, bool> sees)
{
    /// <summary>
    /// Numbers of squares of the city that it looks at in one piece, and of places from where it looks for him in one.
    /// </summary>
    private const int Piece = 400, Looks = 4;

    /// <summary>Metres of way that a metre of climb is worth.</summary>
    private const float ClimbCost = 2.5f;

    private FlightNotes? notes;
    private Vector3 target;
    private float height, nearest, furthest;
    private int second;

    public bool IsSearching => notes != null;

    /// <param name="from">Where it begins.</param>
    /// <param name="to">The hero.</param>
    /// <param name="above">Metres above him and the roofs at which the way runs.</param>
    /// <param name="least">Metres to him at which it may end.</param>
    /// <param name="most">Where it has to end.</param>
    public void Begin(Vector3 from, Vector3 to, float above, float least, float most)
    {
        (target, height, nearest, furthest, second) = (to, above, least, most, -1);
        notes ??= roofs.SpareNotes.TryPop(out var spare) ? spare : new();
        notes.Reached.Clear();
        notes.Open.Clear();
        int start = HeightGrid.Nearest(new(from.X, from.Z));
        notes.Reached.Add(start, (start, 0));
        notes.Open.Enqueue(start, 0);
    }

    /// <summary>Looks on. True once the way is there.</summary>
    /// <param name="way">The way from its end to its beginning.</param>
    public bool Advance(List<Vector3> way)
    {
        int looks = 0;
        for (int i = 0; i < Piece; i++)
        {
            if (!notes!.Open.TryDequeue(out int cell, out _) || notes.Reached.Count > FlightNotes.Most) return End(second, way);
            var place = PlaceOf(cell);
            float distance = Vector3.Distance(place, target);
            if (distance >= nearest && distance <= furthest)
            {
                if (sees(place)) return End(cell, way);
                if (second < 0) second = cell;
                if (++looks >= Looks) i = Piece;
            }
            Spread(cell, place);
        }
        return false;
    }

    private Vector3 PlaceOf(int cell)
    {
        var spot = HeightGrid.PlaceOf(cell);
        return new(spot.X, MathF.Max(roofs.Heights[cell], target.Y) + height, spot.Y);
    }

    private void Spread(int cell, Vector3 place)
    {
        var (reached, open) = (notes!.Reached, notes.Open);
        float cost = reached[cell].Cost;
        for (int z = -1; z <= 1; z++)
            for (int x = -1; x <= 1; x++)
            {
                int next = cell + z * HeightGrid.Side + x;
                if (next == cell || next < 0 || next >= HeightGrid.Count) continue;
                var there = PlaceOf(next);
                float costThere = cost + Vector3.Distance(place.Flat(), there.Flat()) + MathF.Abs(there.Y - place.Y) * ClimbCost;
                if (reached.TryGetValue(next, out var before) && before.Cost <= costThere) continue;
                reached[next] = (cell, costThere);
                open.Enqueue(next, costThere + MathF.Max(0, Vector3.Distance(there.Flat(), target.Flat()) - furthest));
            }
    }

    private bool End(int cell, List<Vector3> way)
    {
        way.Clear();
        var reached = notes!.Reached;
        if (cell >= 0)
            for (way.Add(PlaceOf(cell)); reached[cell].From != cell; way.Add(PlaceOf(cell))) cell = reached[cell].From;
        roofs.SpareNotes.Push(notes);
        notes = null;
        return cell >= 0;
    }
}
