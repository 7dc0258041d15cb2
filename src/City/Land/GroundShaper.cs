using System.Numerics;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Land;

/// <summary>Generates the height map: hills, beaches, cliffs and quays, and the beds of all waters.</summary>
internal sealed class GroundShaper(CityPlan plan, Shores shores)
{
    private const float BeachWidth = 60, CliffWidth = 14, PlainHeight = 4, QuayHeight = 3, QuayWidth = 70, BankWidth = 45;

    /// <summary>
    /// Slope of the sea bed near the shore. The land begins as steep, or the water's edge would jump from one grid point to the next.
    /// </summary>
    private const float BedSlope = 0.11f;

    private const int Land = -1, Sea = 0;

    /// <summary>For each grid point land, sea, or 1 + the index of a water.</summary>
    private readonly int[] kind = new int[HeightGrid.Count];

    private readonly HeightGrid heights = new();
    private readonly HeightGrid floors = new();
    private readonly bool[] isWet = new bool[HeightGrid.Count];
    private readonly bool[] isDug = new bool[HeightGrid.Count];

    public Ground Shape()
    {
        FindKinds();
        float[] toSea = [], toLand = [], toChannel = [], toQuay = [], toLake = [];
        float lakeLevel = shores.Waters.Find(water => water.Plan.Kind == WaterKind.Lake)?.Plan.Level ?? 0;
        Parallel.Invoke(
            () => toSea = DistanceField.To(i => kind[i] == Sea),
            () => toLand = DistanceField.To(i => kind[i] == Land),
            () => toChannel = DistanceField.To(i => WaterOf(i)?.Kind == WaterKind.Channel),
            () => toLake = DistanceField.To(i => WaterOf(i)?.Kind == WaterKind.Lake),
            () => toQuay = DistanceField.To(i => WaterOf(i) is { Kind: not WaterKind.Lake }));

        Refine(toSea, toLand, toQuay, toLake);

        var pits = shores.Pits.Select(pit => new AreaFinder(pit.Area)).ToArray();
        var beaches = new AreaFinder(Area.Union(plan.Quarters.Where(quarter => quarter.Kind == "beach").Select(quarter => Area.Of(quarter.At))));
        HeightGrid.ForEach(ShapeSpot);
        SmoothBeds(toLand);
        WidenFloors();
        return new(heights, floors, isWet, isDug);

        void ShapeSpot(int i)
        {
            var at = HeightGrid.PlaceOf(i);
            var water = WaterOf(i);
            int pit = kind[i] == Land ? Array.FindIndex(pits, finder => finder.Has(at)) : -1;
            isWet[i] = kind[i] >= Sea;
            isDug[i] = water is { Kind: not WaterKind.Lake } || pit >= 0;
            float bed = water == null ? SeaBed(toLand[i], toChannel[i]) : BedOf(water, toLand[i]);
            // Where a channel opens to the sea there is no quay.
            bool isDry = !isWet[i] || isDug[i] && toLand[i] < toSea[i];
            float slopeWidth = toSea[i] < BeachWidth && beaches.Has(at) ? BeachWidth : CliffWidth;
            float coast = Numbers.SmoothStep(0, 1, toSea[i] / slopeWidth);
            float land = float.Lerp(QuayHeight, HillAt(at), Numbers.SmoothStep(0, 1, toQuay[i] / QuayWidth));
            if (toLake[i] < BankWidth) land = Numbers.SmoothStep(lakeLevel, land, toLake[i] / BankWidth);
            heights[i] = isDry ? Math.Max(land * coast, Math.Min(toSea[i], HeightGrid.Cell) * BedSlope) - Sunk(toSea[i]) : bed;
            floors[i] = pit >= 0 ? shores.Pits[pit].Plan.Floor : bed;
        }
    }

    /// <summary>Measures distances near the shores exactly; counted in cells they would leave steps there.</summary>
    private void Refine(float[] toSea, float[] toLand, float[] toQuay, float[] toLake)
    {
        const float nearShore = 20;
        var shore = new EdgeFinder(shores.Land);
        HeightGrid.ForEach(i =>
        {
            float[] nearest = kind[i] != Land ? toLand : toLake[i] < toSea[i] ? toLake : toSea;
            if (Math.Min(nearest[i], kind[i] == Land ? toQuay[i] : float.MaxValue) > nearShore) return;
            float distance = shore.DistanceTo(HeightGrid.PlaceOf(i));
            if (nearest[i] < nearShore) nearest[i] = distance;
            if (kind[i] == Land && toQuay[i] < nearShore) toQuay[i] = distance;
        });
    }

    /// <summary>By how much the land lies lower near the sea. All ground is drawn a kerb above its height, and shall meet the water at the coast.</summary>
    private static float Sunk(float toSea) => FootWays.KerbHeight * Math.Max(0, 1 - toSea / HeightGrid.Cell);

    private WaterPlan? WaterOf(int cell) => kind[cell] > Sea ? shores.Waters[kind[cell] - 1].Plan : null;

    private void FindKinds()
    {
        var land = new AreaFinder(shores.Land);
        var waters = shores.Waters.Select(water => new AreaFinder(water.Area)).ToArray();
        HeightGrid.ForEach(i =>
        {
            var at = HeightGrid.PlaceOf(i);
            kind[i] = land.Has(at) ? Land : 1 + Array.FindIndex(waters, water => water.Has(at));
        });
    }

    /// <summary>Depth of the sea, which grows with the distance from land; the fairway of a channel fades out in it.</summary>
    private static float SeaBed(float toLand, float toChannel)
    {
        float beginning = float.Lerp(FootWays.KerbHeight, 0.4f, Math.Min(1, toLand / 10));
        float open = Math.Min(38, beginning + toLand * BedSlope);
        float fairway = 22 * Numbers.SmoothStep(0, 1, 1 - toChannel / 260) * Numbers.SmoothStep(0, 1, toLand / 70);
        return -Math.Max(open, fairway);
    }

    private static float BedOf(WaterPlan water, float toLand)
        => water.Level - Math.Min(water.Depth, water.Kind == WaterKind.Lake ? toLand * 0.2f : 4 + toLand * 0.7f);

    private float HillAt(Vector2 at)
    {
        float height = PlainHeight + MathF.Sin(at.X / 83 + 1) * MathF.Sin(at.Y / 97) + 0.8f * MathF.Sin((at.X + at.Y) / 141);
        foreach (var hill in plan.Hills)
            height += Numbers.SmoothStep(0, hill.Height, 1 - Vector2.Distance(at, hill.At) / hill.Radius);
        foreach (var flat in plan.Flats)
            height = Numbers.SmoothStep(height, Math.Min(height, flat.Height), (flat.Radius - Vector2.Distance(at, flat.At)) / 20);
        return height;
    }

    /// <summary>Smooths the edges of what was dredged.</summary>
    private void SmoothBeds(float[] toLand)
    {
        const int side = HeightGrid.Side;
        for (int round = 0; round < 8; round++)
            for (int i = side + 1; i < HeightGrid.Count - side - 1; i++)
                if (toLand[i] > 12)
                    heights[i] = (heights[i] * 4 + heights[i - 1] + heights[i + 1] + heights[i - side] + heights[i + side]) / 8;
    }

    /// <summary>Extends each floor by one cell under its own sides.</summary>
    private void WidenFloors()
    {
        const int side = HeightGrid.Side;
        int[] around = [1, -1, side, -side, side + 1, side - 1, 1 - side, -1 - side];
        for (int i = side + 1; i < HeightGrid.Count - side - 1; i++)
        {
            if (isDug[i]) continue;
            foreach (int step in around)
            {
                if (!isDug[i + step]) continue;
                floors[i] = floors[i + step];
                break;
            }
        }
    }
}
