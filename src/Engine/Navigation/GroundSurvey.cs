using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Navigation;

/// <summary>
/// A grid of walkable cells, found by probing the colliders, floor above floor. It needs no authoring, and so serves where no navmesh reaches:
/// stairs, roofs, rooms. Cells are probed when a search first asks for them, and dropped after a while.
/// </summary>
/// <param name="world">Whose colliders are probed.</param>
/// <param name="solids">What carries and what stops a walker.</param>
/// <param name="isForbidden">Ground that nobody shall step on, such as that under water.</param>
/// <param name="radius">Of a walker's trunk, in metres.</param>
public sealed class GroundSurvey(World world, LayerMask solids, Func<Vector3, bool> isForbidden, float radius = GroundSurvey.PersonRadius)
{
    /// <summary>Cell size in metres, small enough that a row of cells passes through any door of one metre.</summary>
    public const float CellSize = 0.4f;

    /// <summary>Cost of a cell that has to be probed; a known one costs 1.</summary>
    internal const int ProbeCost = 120;

    private const float PersonRadius = 0.29f, Height = 1.75f, LeastNormal = 0.68f;

    /// <summary>Largest height difference between neighbouring cells in metres: two steps of the steepest stairs.</summary>
    private const float HighestRise = 0.42f;

    /// <summary>Largest step height in metres.</summary>
    private const float HighestStep = 0.36f;

    /// <summary>Height of a band, in metres: walkers on the same band share what was probed.</summary>
    private const float Band = 0.5f;

    private const int MostCells = 60_000;
    private const double MemorySeconds = 15;

    /// <summary>
    /// Ground height by cell and band; NaN where nobody can stand. It has its room from the start, or it would grow by a megabyte in the middle of a
    /// drive.
    /// </summary>
    private readonly Dictionary<long, float> cells = new(MostCells);
    private double forgetAt;

    /// <summary>The total cost of all queries so far.</summary>
    internal int Work { get; private set; }

    /// <summary>Whether a wall blocks the first metres of a path.</summary>
    public bool MeetsWall(List<Vector3> corners, float metres)
    {
        var chest = Vector3.UnitY * 1.1f;
        for (int i = 1; i < corners.Count && metres > 0; i++)
        {
            var leg = corners[i] - corners[i - 1];
            if (world.Physics.Ray(corners[i - 1] + chest, leg, MathF.Min(leg.Length(), metres), solids) is { Found: true, Normal.Y: < LeastNormal })
                return true;
            metres -= leg.Length();
        }

        return false;
    }

    /// <summary>The free cell nearest to a position, on the first ground below it.</summary>
    internal SurveyCell? Find(Vector3 place, float deepest)
    {
        if (world.Clock.Now > forgetAt || cells.Count > MostCells)
        {
            cells.Clear();
            forgetAt = world.Clock.Now + MemorySeconds;
        }

        var ground = world.Physics.Ray(place + Vector3.UnitY * 0.5f, -Vector3.UnitY, deepest, solids);
        if (ground.Found) place = ground.Point;
        var (x, z) = SurveyCell.Under(place);
        SurveyCell? nearest = null;
        for (int reach = 0; reach <= 2 && nearest == null; reach++)
        for (int i = x - reach; i <= x + reach; i++)
        for (int k = z - reach; k <= z + reach; k++)
        {
            if (At(i, k, place.Y) is not { } cell) continue;
            if (nearest == null || Vector3.DistanceSquared(cell.Place, place) < Vector3.DistanceSquared(nearest.Value.Place, place)) nearest = cell;
        }

        return nearest;
    }

    /// <summary>The neighbouring cell along x or z, if a walker can get there.</summary>
    internal SurveyCell? Step(SurveyCell from, int right, int ahead)
    {
        if (At(from.X + right, from.Z + ahead, from.Height) is not { } to) return null;
        float rise = MathF.Abs(to.Height - from.Height);
        if (rise <= HighestStep) return to;
        // Stairs and ramps have ground halfway up; a bench has not.
        Work += ProbeCost;
        var middle = (from.Place + to.Place) / 2;
        var between = world.Physics.Ray(middle + Vector3.UnitY * HighestRise, -Vector3.UnitY, 2 * HighestRise, solids);
        return between.Found && MathF.Abs(between.Point.Y - middle.Y) < rise / 4 ? to : null;
    }

    private SurveyCell? At(int x, int z, float near)
    {
        int band = (int)MathF.Round(near / Band);
        Work++;
        long key = SurveyCell.KeyOf(x, z, band);
        if (!cells.TryGetValue(key, out float height)) cells[key] = height = Measure(new(x * CellSize, band * Band, z * CellSize));
        return MathF.Abs(height - near) <= HighestRise ? new(x, z, height) : null;
    }

    private float Measure(Vector3 near)
    {
        const float reach = HighestRise + Band / 2;
        Work += ProbeCost;
        var ground = world.Physics.Ray(near + Vector3.UnitY * reach, -Vector3.UnitY, 2 * reach, solids);
        if (!ground.Found || ground.Normal.Y < LeastNormal || isForbidden(ground.Point)) return float.NaN;
        var trunk = Probe.Capsule(ground.Point + Vector3.UnitY * (HighestRise + radius), ground.Point + Vector3.UnitY * (Height - radius), radius);
        return world.Physics.Touches(trunk, solids) ? float.NaN : ground.Point.Y;
    }
}

/// <summary>A walkable cell of the grid.</summary>
internal readonly record struct SurveyCell(int X, int Z, float Height)
{
    public Vector3 Place => new(X * GroundSurvey.CellSize, Height, Z * GroundSurvey.CellSize);

    /// <summary>The cell's key, which tells floors apart.</summary>
    public long Key => KeyOf(X, Z, (int)MathF.Round(Height));

    /// <summary>
    /// Packs cell and band into one number. PERF: a search looks up thousands in a step, and a number is found several times faster than three.
    /// </summary>
    public static long KeyOf(int x, int z, int level) => ((long)x << 40) + ((long)z << 16) + (ushort)level;

    public static (int X, int Z) Under(Vector3 place)
        => ((int)MathF.Round(place.X / GroundSurvey.CellSize), (int)MathF.Round(place.Z / GroundSurvey.CellSize));
}
