using System.Numerics;
using Halyard.City.Paths;

namespace Halyard.City.Land;

/// <summary>
/// Height maps of the land and of the beds of waters. Docks, channels and pits have upright sides: there the land goes on at its own height as if
/// nothing had been dug, and the floor is a second height below it.
/// </summary>
public sealed class Ground
{
    private readonly bool[] isWet;
    private readonly bool[] isDug;

    internal Ground(HeightGrid heights, HeightGrid floors, bool[] isWet, bool[] isDug)
    {
        (Heights, Floors) = (heights, floors);
        (this.isWet, this.isDug) = (isWet, isDug);
    }

    internal bool[] WetCells => isWet;
    internal bool[] DugCells => isDug;

    public HeightGrid Heights { get; }
    public HeightGrid Floors { get; }

    /// <summary>Height of the walkable ground, which may be under water.</summary>
    public float At(Vector2 point) => (isDug[HeightGrid.Nearest(point)] ? Floors : Heights).At(point);

    /// <summary>Height of the pavement, which goes on over whatever is dug below.</summary>
    public float PavementAt(Vector2 point) => Heights.At(point) + FootWays.KerbHeight;

    public bool IsWater(Vector2 point) => isWet[HeightGrid.Nearest(point)];

    public bool IsWet(int cell) => isWet[cell];

    public bool IsDug(int cell) => isDug[cell];

    public float FloorOf(int cell) => isDug[cell] ? Floors[cell] : Heights[cell];
}
