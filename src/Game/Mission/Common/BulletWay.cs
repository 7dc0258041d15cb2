using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Common;

/// <summary>What stops a bullet, whoever fires or only aims.</summary>
public static class BulletWay
{
    private const int MostFences = 4;

    /// <summary>
    /// Casts a ray as a bullet flies: between the rails of a fence to people and vehicles behind it. Where there are none it ends at the fence.
    /// </summary>
    public static Hit Ray(PhysicsSpace physics, Vector3 from, Vector3 direction, float length, in QueryFilter filter)
        => GoOn(physics, physics.Ray(from, direction, length, filter), direction, length, filter);

    /// <summary>The same for a ray that has already been cast.</summary>
    /// <param name="first">What it met.</param>
    public static Hit GoOn(PhysicsSpace physics, Hit first, Vector3 direction, float length, in QueryFilter filter)
    {
        if (!HasGaps(first)) return first;
        var behind = PassGaps(physics, first, direction, length, filter);
        return behind.Collider is { Object: { } met } && MissionLayers.Moving(met.World.Layers).Has(met.Layer) ? behind : first;
    }

    /// <summary>Whether something other than rails and bars stops a bullet between two points.</summary>
    public static bool IsStopped(PhysicsSpace physics, Vector3 from, Vector3 to, in QueryFilter filter)
    {
        var way = to - from;
        return RayPastGaps(physics, from, way, way.Length(), filter).Found;
    }

    /// <summary>Casts a ray that passes rails and bars, whatever is behind them.</summary>
    public static Hit RayPastGaps(PhysicsSpace physics, Vector3 from, Vector3 direction, float length, in QueryFilter filter)
        => PassGaps(physics, physics.Ray(from, direction, length, filter), direction, length, filter);

    private static bool HasGaps(in Hit hit) => hit.Collider?.Object.Find<ISolid>() is { HasGaps: true };

    /// <summary>The first thing on a ray that has no gaps.</summary>
    private static Hit PassGaps(PhysicsSpace physics, Hit hit, Vector3 direction, float length, QueryFilter filter)
    {
        // At a corner several fences stand in each other.
        for (int fences = 0; fences < MostFences && HasGaps(hit); fences++)
        {
            var next = physics.Ray(hit.Point, direction, length - hit.Distance, filter with { Except = hit.Collider!.Object });
            hit = next with { Distance = hit.Distance + next.Distance };
        }
        return hit;
    }
}
