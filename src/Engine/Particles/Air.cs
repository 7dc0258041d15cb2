using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

/// <summary>Eddies that carry smoke about: a fixed pattern that repeats in all directions.</summary>
internal static class Air
{
    private const int Side = 16;
    private const float CellsPerMetre = 1.2f;

    private static readonly Vector3[] eddies = Make();

    public static Vector3 At(Vector3 place)
    {
        var cell = place * CellsPerMetre;
        // Adding a large even number keeps rounding the same on both sides of zero.
        int x = (int)(cell.X + 65536) & (Side - 1), y = (int)(cell.Y + 65536) & (Side - 1), z = (int)(cell.Z + 65536) & (Side - 1);
        return eddies[(z * Side + y) * Side + x];
    }

    private static Vector3[] Make()
    {
        var random = new RandomSource(7);
        var made = new Vector3[Side * Side * Side];
        for (int i = 0; i < made.Length; i++) made[i] = random.InSphere();
        return made;
    }
}
