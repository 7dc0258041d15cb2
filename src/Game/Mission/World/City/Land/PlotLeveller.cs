/*
 * Levels the height grid round buildings that stand alone. Level first lets Stamp note, for each
 * cell near such a building, the strongest pull and the height it pulls to. Only then does it move
 * the ground, so a cell is changed once and overlapping banks don't add up. Wet, dug and road
 * cells keep their height.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.World.City.Blocks;

namespace Halyard.Game.Mission.World.City.Land;

/// <summary>Digs a level place into the slope for every house that stands alone, as builders do.</summary>
internal static class PlotLeveller
{
    /// <summary>How far round a house the ground slopes off.</summary>
    private const float Bank = 8;

    public static void Level(Ground ground, List<Building> buildings, Area roads)
    {
        var taken = new AreaFinder(roads);
        var strongest = new Dictionary<int, (float Share, float Height)>();
        foreach (var building in buildings)
            if (building.StandsAlone) Stamp(building, strongest);
        foreach (var (cell, (share, height)) in strongest)
            if (!ground.IsWet(cell) && !ground.IsDug(cell) && !taken.Has(HeightGrid.PlaceOf(cell))) ground.Heights[cell] = float.Lerp(ground.Heights[cell], height, share);
    }

    private static void Stamp(Building building, Dictionary<int, (float Share, float Height)> strongest)
    {
        Vector2 min = building.Corners[0], max = min, reach = new(Bank + HeightGrid.Cell);
        foreach (var corner in building.Corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        int first = HeightGrid.Nearest(min - reach), last = HeightGrid.Nearest(max + reach);
        for (int z = first / HeightGrid.Side; z <= last / HeightGrid.Side; z++)
            for (int x = first % HeightGrid.Side; x <= last % HeightGrid.Side; x++)
            {
                int cell = z * HeightGrid.Side + x;
                // The 0.7 is about half a cell's diagonal, so cells just outside the wall still
                // count as distance 0 and are levelled fully.
                float away = Math.Max(0, DistanceTo(building.Corners, HeightGrid.PlaceOf(cell)) - HeightGrid.Cell * 0.7f);
                float share = Numbers.SmoothStep(1, 0, away / Bank);
                // A cell without an entry has share 0, so a share of 0 is not stored; on a tie the
                // earlier building stays.
                if (share > strongest.GetValueOrDefault(cell).Share) strongest[cell] = (share, building.Floor - Building.Doorstep);
            }
    }

    /// <summary>0 inside a convex outline.</summary>
    private static float DistanceTo(Vector2[] corners, Vector2 point)
    {
        float farthestOut = float.MinValue;
        for (int i = 0; i < corners.Length; i++)
        {
            var along = Vector2.Normalize(corners[(i + 1) % corners.Length] - corners[i]);
            // Beyond a corner this gives the distance to the farther wall line, not to the corner:
            // 3 out from one wall of a square and 4 from the next gives 4, not 5.
            farthestOut = Math.Max(farthestOut, Vector2.Dot(point - corners[i], Lines.Right(along)));
        }
        return Math.Max(0, farthestOut);
    }
}
