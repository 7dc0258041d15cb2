using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Land;

/// <summary>A regular grid of values over the whole city, row by row from the south-west.</summary>
public sealed class HeightGrid
{
    public const float Cell = 5;
    public const int Side = (int)(2 * CityPlan.HalfSide / Cell) + 1;
    public const int Count = Side * Side;

    public HeightGrid(float[]? values = null) => Values = values ?? new float[Count];

    public float[] Values { get; }

    public float this[int index]
    {
        get => Values[index];
        set => Values[index] = value;
    }

    public static Vector2 PlaceOf(int index) => new(index % Side * Cell - CityPlan.HalfSide, index / Side * Cell - CityPlan.HalfSide);

    /// <summary>Index of the grid point nearest to a position, clamped to the grid.</summary>
    public static int Nearest(Vector2 point)
    {
        int x = Math.Clamp((int)MathF.Round((point.X + CityPlan.HalfSide) / Cell), 0, Side - 1);
        int z = Math.Clamp((int)MathF.Round((point.Y + CityPlan.HalfSide) / Cell), 0, Side - 1);
        return z * Side + x;
    }

    /// <summary>All grid points in the rectangle between two corners.</summary>
    public static IEnumerable<int> Between(Vector2 southWest, Vector2 northEast)
    {
        int first = Nearest(southWest), last = Nearest(northEast);
        for (int row = first / Side; row <= last / Side; row++)
            for (int i = row * Side + first % Side; i <= row * Side + last % Side; i++) yield return i;
    }

    /// <summary>Runs once for each grid point, on several threads.</summary>
    public static void ForEach(Action<int> run) => Parallel.For(0, Side, row =>
    {
        for (int i = row * Side; i < (row + 1) * Side; i++) run(i);
    });

    /// <summary>
    /// How far flat triangles between the four grid points around a position may lie from its value: not at all unless the square is twisted.
    /// </summary>
    public float DoubtAt(Vector2 point)
    {
        int i = Math.Min(Nearest(point - new Vector2(Cell / 2)), Count - Side - 2);
        return MathF.Abs(Values[i] + Values[i + Side + 1] - Values[i + 1] - Values[i + Side]) / 4;
    }

    /// <summary>The value at a position, interpolated between four grid points.</summary>
    public float At(Vector2 point)
    {
        float x = Math.Clamp((point.X + CityPlan.HalfSide) / Cell, 0, Side - 1.001f);
        float z = Math.Clamp((point.Y + CityPlan.HalfSide) / Cell, 0, Side - 1.001f);
        int i = (int)z * Side + (int)x;
        float east = x - (int)x, north = z - (int)z;
        float near = float.Lerp(Values[i], Values[i + 1], east);
        float far = float.Lerp(Values[i + Side], Values[i + Side + 1], east);
        return float.Lerp(near, far, north);
    }
}
