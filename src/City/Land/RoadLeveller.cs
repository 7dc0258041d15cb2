using System.Numerics;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Land;

/// <summary>
/// Computes the height of every road: near the ground, smooth, no steeper than its kind allows, clear of water and of roads below. All roads are
/// relaxed together, so they agree where they meet. Then the ground follows them.
/// </summary>
internal sealed class RoadLeveller
{
    /// <summary>Clearance in metres above water or another road.</summary>
    private const float Clearance = 5.2f;

    private const float LowestRoad = 0.8f;

    /// <summary>How strongly a road is pulled to the ground in each iteration.</summary>
    private const float Pull = 0.06f;

    /// <summary>Width in metres of the slope beside a road.</summary>
    private const float Bank = 22;

    /// <summary>Spacing in metres of the points at which a road shapes the ground.</summary>
    private const float StampSpacing = 3;

    private readonly Ground ground;
    private readonly AreaFinder land;
    private readonly StreetNet streets;
    private readonly Dictionary<StreetEdge, float[]> wishes;
    private readonly Dictionary<StreetNode, float> fixedEnds = [];
    private readonly List<Pin> pins = [];

    /// <summary>A fixed height along a road, given by the plan.</summary>
    private readonly record struct Pin(StreetEdge Edge, int Point, float Height);

    private RoadLeveller(Ground ground, Shores shores, StreetNet streets)
    {
        (this.ground, this.streets) = (ground, streets);
        land = new(shores.Land);
        wishes = streets.Edges.ToDictionary(edge => edge, edge => edge.Line.Select(ground.At).ToArray());
    }

    public static void Lay(StreetNet streets, Ground on, Shores shores)
    {
        var leveller = new RoadLeveller(on, shores, streets);
        leveller.FindFixedHeights();
        leveller.Begin();
        leveller.Settle();
        leveller.Finish();
        leveller.Carve();
    }

    private void FindFixedHeights()
    {
        foreach (var edge in streets.Edges)
            foreach (var point in edge.Street.Course)
            {
                if (point.Mark is not { } height) continue;
                var (along, away) = Lines.Nearest(edge.Line, point.At);
                if (away >= 25) continue;
                var end = edge.Ends.FirstOrDefault(node => node.IsDeadEnd && Vector2.Distance(node.At, point.At) < 1);
                if (end != null) fixedEnds[end] = height;
                else pins.Add(new(edge, (int)MathF.Round(along / edge.Length * (edge.Line.Length - 1)), height));
            }
    }

    private void Begin()
    {
        foreach (var node in streets.Nodes) node.Height = fixedEnds.GetValueOrDefault(node, Math.Max(ground.At(node.At), LowestRoad));
        foreach (var edge in streets.Edges)
            for (int i = 0; i < edge.Line.Length; i++)
                edge.Heights[i] = edge.Street.Level == 0 ? wishes[edge][i] : Straight(edge, i);
    }

    /// <summary>Initial height of bridges and viaducts: a straight line from one fixed height to the next.</summary>
    private float Straight(StreetEdge edge, int point)
    {
        var before = (Point: 0, edge.From.Height);
        var after = (Point: edge.Line.Length - 1, edge.To.Height);
        foreach (var pin in pins)
        {
            if (pin.Edge != edge) continue;
            if (pin.Point <= point && pin.Point >= before.Point) before = (pin.Point, pin.Height);
            if (pin.Point >= point && pin.Point <= after.Point) after = (pin.Point, pin.Height);
        }
        return after.Point == before.Point ? after.Height
            : float.Lerp(before.Height, after.Height, (point - before.Point) / (float)(after.Point - before.Point));
    }

    private void Settle()
    {
        var paths = streets.Edges.FindAll(edge => edge.Kind.IsFootpath && edge.Street.Level == 0 && !Array.Exists(edge.Line, ground.IsWater));
        for (int round = 0; round < 12; round++)
        {
            for (int i = 0; i < 20; i++) Smooth();
            foreach (var pin in pins) pin.Edge.Heights[pin.Point] = pin.Height;
            foreach (var crossover in streets.Crossovers) MakeRoom(crossover);
            LimitSlopes();
            foreach (var edge in paths) MeetRoads(edge);
        }
    }

    private void Smooth()
    {
        foreach (var edge in streets.Edges)
        {
            var heights = edge.Heights;
            (heights[0], heights[^1]) = (edge.From.Height, edge.To.Height);
            for (int i = 1; i < heights.Length - 1; i++)
            {
                float between = (heights[i - 1] + heights[i + 1]) / 2;
                bool isWet = ground.IsWater(edge.Line[i]);
                heights[i] = edge.Street.Level != 0 || isWet ? between : float.Lerp(between, wishes[edge][i], Pull);
                if (edge.Street.Level >= 0 && isWet) heights[i] = Math.Max(heights[i], Clearance);
            }
        }
        foreach (var node in streets.Nodes)
        {
            float beside = node.Arms.Average(arm => arm.AtStart ? arm.Edge.Heights[1] : arm.Edge.Heights[^2]);
            float pulled = float.Lerp(beside, Math.Max(ground.At(node.At), LowestRoad), ground.IsWater(node.At) ? 0 : Pull);
            node.Height = fixedEnds.GetValueOrDefault(node, pulled);
        }
    }

    /// <summary>Lets a footpath climb only beyond the ground that a road at its end shapes, or it would climb all of that bank at once.</summary>
    private static void MeetRoads(StreetEdge path)
    {
        float step = path.Length / (path.Line.Length - 1);
        foreach (var end in path.Ends)
        {
            if (!end.Arms.Exists(arm => arm.Edge.Kind.ForCars)) continue;
            float level = end.Arms.Max(arm => arm.Edge.Kind.HalfCorridor) + HeightGrid.Cell;
            for (int i = 1; i < path.Heights.Length - 1; i++)
            {
                float away = (end == path.From ? i : path.Heights.Length - 1 - i) * step, most = Math.Max(0, away - level) * path.Kind.Slope * 0.98f;
                path.Heights[i] = Math.Clamp(path.Heights[i], end.Height - most, end.Height + most);
            }
        }
    }

    private static void MakeRoom(Crossover crossover)
    {
        float lack = Clearance + 1 - (crossover.Over.HeightAt(crossover.OverAlong) - crossover.Under.HeightAt(crossover.UnderAlong));
        if (lack <= 0) return;
        if (crossover.Under.Street.Level < 0) Lift(crossover.Under, crossover.UnderAlong, -lack);
        else Lift(crossover.Over, crossover.OverAlong, lack);
    }

    private static void Lift(StreetEdge edge, float along, float by)
    {
        int middle = (int)(along / edge.Length * (edge.Line.Length - 1));
        for (int i = Math.Max(1, middle - 1); i <= Math.Min(middle + 2, edge.Line.Length - 2); i++) edge.Heights[i] += by;
    }

    /// <summary>
    /// Limits the slopes. It finds the lowest heights reached by going up from anywhere, and the highest by going down, at the steepest allowed
    /// slope. Halfway between the two no road is too steep, and roads that were not steep stay as they are.
    /// </summary>
    private void LimitSlopes()
    {
        var ends = streets.Nodes.ToDictionary(node => node, node => (Low: node.Height, High: node.Height));
        var lows = streets.Edges.Select(edge => edge.Heights.ToArray()).ToArray();
        var highs = streets.Edges.Select(edge => edge.Heights.ToArray()).ToArray();
        for (int round = 0; round < 24; round++)
            for (int e = 0; e < lows.Length; e++)
            {
                var edge = streets.Edges[e];
                float[] low = lows[e], high = highs[e];
                float most = edge.Kind.Slope * 0.98f * edge.Length / (low.Length - 1);
                (low[0], high[0]) = ends[edge.From];
                (low[^1], high[^1]) = ends[edge.To];
                for (int i = 1; i < low.Length; i++)
                {
                    low[i] = Math.Min(low[i], low[i - 1] + most);
                    high[i] = Math.Max(high[i], high[i - 1] - most);
                }
                for (int i = low.Length - 2; i >= 0; i--)
                {
                    low[i] = Math.Min(low[i], low[i + 1] + most);
                    high[i] = Math.Max(high[i], high[i + 1] - most);
                }
                ends[edge.From] = (low[0], high[0]);
                ends[edge.To] = (low[^1], high[^1]);
            }
        foreach (var (node, (low, high)) in ends) node.Height = (low + high) / 2;
        for (int e = 0; e < lows.Length; e++)
            for (int i = 0; i < lows[e].Length; i++) streets.Edges[e].Heights[i] = (lows[e][i] + highs[e][i]) / 2;
    }

    private void Finish()
    {
        foreach (var edge in streets.Edges)
        {
            (edge.Heights[0], edge.Heights[^1]) = (edge.From.Height, edge.To.Height);
            for (int i = 0; i < edge.Line.Length; i++)
            {
                bool hasLeft = edge.Street.Level != 0 && MathF.Abs(edge.Heights[i] - ground.At(edge.Line[i])) > 2.5f;
                edge.IsOffGround[i] = hasLeft || IsOverWater(edge, i);
            }
        }
    }

    /// <summary>Whether a road is over water. One that meets a shore at a slant is a bridge until both its sides are on land.</summary>
    private bool IsOverWater(StreetEdge edge, int point)
    {
        var spot = edge.At(edge.Length * point / (edge.Line.Length - 1));
        return !IsFirm(spot.Point) || !IsFirm(spot.Beside(edge.Kind.HalfCorridor)) || !IsFirm(spot.Beside(-edge.Kind.HalfCorridor));
    }

    /// <summary>
    /// Whether the ground carries a road. A quay does up to its edge. A natural shore sinks towards the water within the last cell, whatever a road
    /// does to it.
    /// </summary>
    private bool IsFirm(Vector2 at)
    {
        const float half = HeightGrid.Cell / 2;
        foreach (var step in (ReadOnlySpan<Vector2>)[new(-half, -half), new(half, -half), new(-half, half), new(half, half)])
            if (HeightGrid.Nearest(at + step) is var cell && ground.IsWet(cell) && !ground.IsDug(cell)) return false;
        return land.Has(at);
    }

    /// <summary>Moves the ground to the height of the roads on it, and slopes it off beside them.</summary>
    private void Carve()
    {
        var nearest = new float[HeightGrid.Count];
        var road = new float[HeightGrid.Count];
        Array.Fill(nearest, float.MaxValue);
        foreach (var edge in streets.Edges)
            for (float along = 0; along <= edge.Length; along += StampSpacing)
                if (!edge.IsOffGround[(int)(along / edge.Length * (edge.Line.Length - 1))]) Stamp(edge, along, nearest, road);

        for (int i = 0; i < HeightGrid.Count; i++)
        {
            bool isLand = !ground.IsWet(i) || ground.IsDug(i) && ground.Heights[i] > 0;
            if (isLand && nearest[i] < Bank) ground.Heights[i] = Numbers.SmoothStep(road[i], ground.Heights[i], nearest[i] / Bank);
        }
    }

    private static void Stamp(StreetEdge edge, float along, float[] nearest, float[] road)
    {
        var (point, ahead) = Lines.At(edge.Line, along);
        bool isTurningPlace = edge.Ends.Any(end => end.Turning?.Edge == edge && Vector2.Distance(end.At, point) < StampSpacing);
        float half = isTurningPlace ? RoadSurfaces.TurningRadius + edge.Kind.Pavement : edge.Kind.HalfCorridor, reach = half + Bank;
        foreach (int i in HeightGrid.Between(point - new Vector2(reach), point + new Vector2(reach)))
        {
            var aside = HeightGrid.PlaceOf(i) - point;
            float away = aside.Length() - half - HeightGrid.Cell;
            // Paths and rails take the ground as a road beside them needs it.
            if (!edge.Kind.ForCars) away = Math.Max(away, 0);
            if (away >= nearest[i]) continue;
            nearest[i] = away;
            road[i] = edge.HeightAt(along + Math.Clamp(Vector2.Dot(aside, ahead), -StampSpacing, StampSpacing));
        }
    }
}
