using System.Numerics;

namespace Halyard.Engine.Geometry;

/// <summary>Divides the map into grid squares counted from its origin, for finding what is near.</summary>
public static class Squares
{
    public static IEnumerable<(int X, int Z)> Touching(Vector2 min, Vector2 max, float side)
    {
        for (int x = (int)MathF.Floor(min.X / side); x <= max.X / side; x++)
            for (int z = (int)MathF.Floor(min.Y / side); z <= max.Y / side; z++) yield return (x, z);
    }
}
