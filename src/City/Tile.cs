using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City;

/// <summary>A grid square of the city with a level of detail of its own. The indices count from the south-west.</summary>
public readonly record struct Tile(int X, int Z)
{
    public const float Size = 150;
    public const int Side = (int)(2 * CityPlan.HalfSide / Size);

    /// <summary>Side length, in tiles, of the patches that are drawn from afar.</summary>
    private const int PatchSide = 6;

    public const int Patches = Side / PatchSide * (Side / PatchSide);

    public Vector2 Min => new(X * Size - CityPlan.HalfSide, Z * Size - CityPlan.HalfSide);
    public Vector2 Max => Min + new Vector2(Size);
    public Vector2 Centre => Min + new Vector2(Size / 2);
    public int Index => Z * Side + X;
    public int Patch => Z / PatchSide * (Side / PatchSide) + X / PatchSide;
    public int CellInPatch => Z % PatchSide * PatchSide + X % PatchSide;
    public Area Area => Area.Box(Centre, new(Size, Size));

    public static Tile At(Vector2 point) => new(IndexOf(point.X), IndexOf(point.Y));

    public static Tile Of(int index) => new(index % Side, index / Side);

    /// <summary>Distance in metres from a point to the nearest edge; 0 inside.</summary>
    public float DistanceTo(Vector2 point) => Vector2.Distance(point, Vector2.Clamp(point, Min, Max));

    private static int IndexOf(float metres) => Math.Clamp((int)((metres + CityPlan.HalfSide) / Size), 0, Side - 1);
}
