using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Common;

public static class VehicleUtils
{
    /// <summary>Whether a vehicle of this size could appear there without touching anything.</summary>
    /// <param name="of">What may not be there; without it, nothing may.</param>
    public static bool IsSpaceFree(Vector3 position, Quaternion rotation, Vector3 halfExtends, LayerMask? of = null)
    {
        var world = World.Running!;
        return !world.Physics.Touches(Probe.Box(position, halfExtends * 2, rotation), new(of ?? MissionLayers.FreeSpace(world.Layers)));
    }

    /// <summary>Whether there is room for a vehicle that would stand on a point of the ground. Kerbs lie below what is looked at.</summary>
    /// <param name="of">What may not be there; without it, nothing may.</param>
    public static bool HasRoom(VehicleInfo info, Vector3 ground, Quaternion rotation, LayerMask? of = null)
    {
        const float clearance = 0.3f;
        var half = (info.VehicleSpawnDimensions - Vector3.UnitY * clearance) / 2;
        return IsSpaceFree(ground + Vector3.Transform(Vector3.UnitY * (half.Y + clearance), rotation), rotation, half, of);
    }

    /// <summary>The middle of the places where two things touch, and the mean of their normals.</summary>
    public static (Vector3 Point, Vector3 Normal) GetCollisionHitEffectCoords(in Contact collision)
    {
        Vector3 points = default, normals = default;
        int count = collision.Points.Count;
        for (int i = 0; i < count; i++) (points, normals) = (points + collision.Points[i].Position, normals + collision.Points[i].Normal);
        return (points / Math.Max(1, count), normals.Unit());
    }

    /// <summary>A hit without more to it than its damage.</summary>
    public static HitParams PlainHit(int id, int otherID, float damage, DamageType type, Vector3 place, Vector3 direction)
        => new() { OwnerId = id, OtherId = otherID, Damage = damage, DamageType = type, HitPos = place, HitDir = direction };
}
