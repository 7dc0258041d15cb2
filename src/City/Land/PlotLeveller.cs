using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Land;

/// <summary>Levels the ground for every landmark and every detached house.</summary>
internal static class PlotLeveller
{
    /// <summary>Width in metres of the slope round a house.</summary>
    private const float Bank = 8;

    /// <summary>Depth in metres of walls below the ground, and how far the ground may rise above the floor of a detached house.</summary>
    private const float Footing = 0.5f, DeepestBurial = 1;

    /// <summary>How far in metres a porch or its steps reach out over the slope before a house.</summary>
    private const float PorchDepth = 3.2f;

    public static void Level(Ground ground, BlockMap blocks, RoadSurfaces surfaces)
    {
        // Every point of the height map that shapes a street keeps its height for a house, or the edge of the pavement would wave. A landmark needs its ground.
        var nearStreets = new AreaFinder(surfaces.Taken.Grow(MathF.Sqrt(2) * HeightGrid.Cell));
        var onStreets = new AreaFinder(Area.Union(surfaces.Taken.Grow(1), surfaces.Roads.Grow(HeightGrid.Cell)));
        float[] natural = [.. ground.Heights.Values];
        LevelPlots();
        // The plot of a house that is not built would stay behind as a mound.
        while (Settle(ground, blocks.Built.Buildings))
        {
            natural.CopyTo(ground.Heights.Values, 0);
            LevelPlots();
        }

        void LevelPlots()
        {
            var strongest = new Dictionary<int, (float Share, float Height)>();
            foreach (var building in blocks.Built.Buildings)
                if (building.StandsAlone) Stamp(building.Corners, building.Floor - Building.Doorstep, nearStreets, strongest);
            foreach (var site in blocks.Sites)
                if (site.Plan is { Height: > 0, Lift: 0 } && !IsHollow(ground, site.Plan.At))
                    Stamp(site.Area.Outline, ground.At(site.Plan.At), onStreets, strongest);
            foreach (var (cell, (share, height)) in strongest)
                if (!ground.IsWet(cell) && !ground.IsDug(cell)) ground.Heights[cell] = float.Lerp(ground.Heights[cell], height, share);
        }
    }

    /// <summary>
    /// Updates every building's ground heights at its corners. Where a road kept a plot from being levelled, nobody builds. Returns whether that was so.
    /// </summary>
    private static bool Settle(Ground ground, List<Building> buildings)
    {
        for (int i = 0; i < buildings.Count; i++)
        {
            if (buildings[i].IsUpperPart) continue;
            float[] pavement = Array.ConvertAll(buildings[i].Corners, ground.At);
            float lowest = pavement.Min();
            if (buildings[i].Form == BuildingForm.House) lowest = Math.Min(lowest, buildings[i].Outline.Grow(PorchDepth, Corners.Mitred).Outline.Min(ground.At));
            buildings[i] = buildings[i] with { Pavement = pavement, Bottom = Math.Min(buildings[i].Bottom, lowest - Footing) };
        }
        return buildings.RemoveAll(building => building.StandsAlone && building.Pavement.Max() > building.Floor + DeepestBurial) > 0;
    }

    private static bool IsHollow(Ground ground, Vector2 place) => ground.IsWater(place) || ground.IsDug(HeightGrid.Nearest(place));

    private static void Stamp(Vector2[] corners, float height, AreaFinder taken, Dictionary<int, (float Share, float Height)> strongest)
    {
        Vector2 min = corners[0], max = min, reach = new(Bank + HeightGrid.Cell);
        foreach (var corner in corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        foreach (int cell in HeightGrid.Between(min - reach, max + reach))
        {
            float away = Math.Max(0, DistanceTo(corners, HeightGrid.PlaceOf(cell)) - HeightGrid.Cell * 0.7f);
            float share = Numbers.SmoothStep(1, 0, away / Bank);
            if (share > strongest.GetValueOrDefault(cell).Share && !taken.Has(HeightGrid.PlaceOf(cell))) strongest[cell] = (share, height);
        }
    }

    /// <summary>Distance to a convex polygon; 0 inside.</summary>
    private static float DistanceTo(Vector2[] corners, Vector2 point)
    {
        float farthestOut = float.MinValue;
        for (int i = 0; i < corners.Length; i++)
        {
            var along = Vector2.Normalize(corners[(i + 1) % corners.Length] - corners[i]);
            farthestOut = Math.Max(farthestOut, Vector2.Dot(point - corners[i], Lines.Right(along)));
        }
        return Math.Max(0, farthestOut);
    }
}
