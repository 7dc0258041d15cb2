using System.Numerics;

namespace Halyard.Benchmarks.Physics;

/// <summary>
/// What stands and moves in the measured city, the same for both sides: 10,000 blocks over 1.5 km, 500 boxes that fall onto heaps
/// and 30 ragdolls.
/// </summary>
internal static class CityPlan
{
    public const int Boxes = 500, Ragdolls = 30;

    public readonly record struct Bone(Vector3 Middle, float Half, float Radius, float Mass, int Carrier, float Swing, float Twist)
    {
        /// <summary>The joint's place, from the middle of this bone.</summary>
        public Vector3 Anchor(Bone carrier) => new(0, Middle.Y > carrier.Middle.Y ? -Half - Radius : Half + Radius, 0);
    }

    // Carrier, then swing (0 for a hinge) and twist or bend in degrees.
    public static readonly Bone[] Bones =
    [
        new(new(0, 1, 0), 0.05f, 0.13f, 15, -1, 0, 0),
        new(new(0, 1.35f, 0), 0.1f, 0.14f, 20, 0, 30, 20),
        new(new(0, 1.72f, 0), 0.02f, 0.1f, 5, 1, 40, 40),
        new(new(-0.25f, 1.3f, 0), 0.1f, 0.05f, 3, 1, 90, 30),
        new(new(-0.25f, 1, 0), 0.1f, 0.045f, 2, 3, 0, 140),
        new(new(0.25f, 1.3f, 0), 0.1f, 0.05f, 3, 1, 90, 30),
        new(new(0.25f, 1, 0), 0.1f, 0.045f, 2, 5, 0, 140),
        new(new(-0.1f, 0.7f, 0), 0.13f, 0.07f, 7, 0, 60, 20),
        new(new(-0.1f, 0.28f, 0), 0.13f, 0.06f, 4, 7, 0, 130),
        new(new(0.1f, 0.7f, 0), 0.13f, 0.07f, 7, 0, 60, 20),
        new(new(0.1f, 0.28f, 0), 0.13f, 0.06f, 4, 9, 0, 130),
    ];

    public static IEnumerable<(Vector3 Centre, Vector3 Size)> Blocks()
    {
        for (int i = 0; i < 10_000; i++)
        {
            var size = new Vector3(4 + i % 7, 2 + i % 5, 4 + i % 11);
            yield return (new(i % 100 * 15 - 750, -size.Y / 2, i / 100 * 15 - 750), new(16, size.Y, 16));
        }
    }

    public static Vector3 Box(int index) => new(index % 10 * 3 - 15 + index % 3 * 0.1f, 1 + index / 100 * 1.05f, index / 10 % 10 * 3 - 15);

    public static Vector3 Feet(int ragdoll) => new(30 + ragdoll % 6 * 2, 0.5f, ragdoll / 6 * 2);
}
