using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

/// <summary>Turbulence that carries smoke about: a fixed noise pattern that repeats in all directions.</summary>
internal static class Air
{
    private const int Side = 16;
    private const float CellsPerMetre = 1.2f;

    private static readonly Vector3[] eddies = Make();

    public static ReadOnlySpan<Vector3> Eddies => eddies;

    /// <summary>The noise cell at a position.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int CellOf(Vector3 place)
    {
        var cell = Vector128.ConvertToInt32Native(Vector128.Floor(place.AsVector128Unsafe() * CellsPerMetre)) & Vector128.Create(Side - 1);
        return (cell[2] * Side + cell[1]) * Side + cell[0];
    }

    private static Vector3[] Make()
    {
        var random = new RandomSource(7);
        var made = new Vector3[Side * Side * Side];
        for (int i = 0; i < made.Length; i++) made[i] = random.InSphere();
        return made;
    }
}
