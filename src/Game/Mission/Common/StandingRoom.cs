using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

/// <summary>Finds the nearest position where a stuck person could stand, but never behind a wall.</summary>
/// <param name="physics">Of his world.</param>
/// <param name="solids">All but himself.</param>
/// <param name="height">Of him.</param>
public readonly struct StandingRoom(PhysicsSpace physics, QueryFilter solids, float height)
{
    /// <summary>Metres from his hips within which it looks.</summary>
    public const float MostMetres = 4;

    private const int Directions = 12;
    private const float RingWidth = 0.5f, Radius = 0.3f;

    /// <summary>Metres below him where ground is still a place to step on, and how much it may bulge there.</summary>
    private const float DeepestGround = 2.5f, Unevenness = 0.15f;

    /// <summary>Finds a place for his feet: on the ground, or in the open air where none is near below.</summary>
    /// <param name="within">Metres from his hips.</param>
    public bool TryFind(Vector3 hips, out Vector3 feet, out bool isOnGround, float within = MostMetres)
    {
        for (int ring = 1; ring * RingWidth <= within; ring++)
        {
            for (int direction = 0; direction < Directions; direction++)
            {
                var place = hips + Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(direction * 360f / Directions)) * (ring * RingWidth);
                var ground = physics.Ray(place, -Vector3.UnitY, DeepestGround, solids);
                (feet, isOnGround) = (ground.Found ? ground.Point : place - Vector3.UnitY * (height / 2), ground.Found);
                if (!physics.IsBlocked(hips, place, solids) && IsFree(feet)) return true;
            }
        }

        (feet, isOnGround) = (hips, false);
        return false;
    }

    private bool IsFree(Vector3 feet)
    {
        var body = Probe.Capsule(feet + Vector3.UnitY * (Radius + Unevenness), feet + Vector3.UnitY * (height - Radius), Radius);
        return !physics.Touches(body, solids);
    }
}
