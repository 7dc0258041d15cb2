using System.Numerics;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>A prop of the city: a tree, a bench, a washing line.</summary>
/// <param name="Turn">Where its front looks, in degrees to the right of north.</param>
/// <param name="Stretch">Makes it wider, to fill a gap or to reach from wall to wall.</param>
/// <param name="Lift">Metres above the pavement. The road lies a kerb below it, the bed of the water deeper.</param>
public readonly record struct Thing(string Kind, Vector2 At, float Turn, float Size = 1, float Stretch = 1, float Lift = 0)
{
    public Vector2 Ahead => new(MathF.Sin(float.DegreesToRadians(Turn)), MathF.Cos(float.DegreesToRadians(Turn)));

    /// <summary>Whether it lies on the bed of the water, where nobody walks and things keep no order.</summary>
    public bool IsSunken => Lift < -FootWays.KerbHeight;

    /// <summary>Random seed of the thing, the same at every start and unlike that of its neighbours.</summary>
    public int Seed => (int)((uint)((int)(At.X * 8) * 73856093 ^ (int)(At.Y * 8) * 19349663) % 9973);

    public static Thing Facing(string kind, Vector2 at, Vector2 ahead) => new(kind, at, float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Y)));

    /// <summary>A copy with random rotation and size, where its kind varies: no two trees or stones are alike.</summary>
    public Thing Varied(ThingKind kind) => kind.Vary == 0 ? this : this with { Turn = Seed % 360, Size = 1 + kind.Vary * MathF.Sin(Seed) };

    /// <summary>The map position of a point of its model.</summary>
    public Vector2 SpotOf(Vector3 point) => At + (Lines.Right(Ahead) * point.X * Stretch + Ahead * point.Z) * Size;

    /// <summary>The ground that its solid parts cover.</summary>
    public Area[] Obstacles(ThingKind kind)
    {
        if (IsSunken || kind.Boxes.Length == 0) return [];
        var areas = new Area[kind.Boxes.Length];
        for (int i = 0; i < areas.Length; i++)
        {
            var (foot, size) = kind.Boxes[i];
            areas[i] = Area.Box(SpotOf(foot), new Vector2(size.X * Stretch, size.Z) * Size, Turn);
        }
        return areas;
    }
}
