using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>The result of one shot ray.</summary>
/// <param name="ShotHittable">The body part, if what was hit has any.</param>
/// <param name="ShotHittableID">The runtime id of what was hit; -1 for scenery and for a miss.</param>
/// <param name="HitPosition">For a miss, the ray's end.</param>
/// <param name="ShootDirection">The shot vector as it was cast; not normalised.</param>
/// <param name="SurfaceNormal">For a miss, the shot vector.</param>
/// <param name="RayLength">Metres from the ray's start to <paramref name="HitPosition"/>.</param>
/// <param name="Missed">The ray met nothing.</param>
public readonly record struct ShotResult(Hittable? ShotHittable, int ShotHittableID, Vector3 HitPosition, Vector3 ShootDirection,
    Vector3 SurfaceNormal, float RayLength, bool Missed)
{
    /// <summary>The ray cast itself, for the collider and its substance.</summary>
    public Hit RayHit { get; init; }
}
