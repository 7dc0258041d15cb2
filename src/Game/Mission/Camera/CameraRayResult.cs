using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Camera;

/// <summary>Result of a ray through a point of the picture.</summary>
/// <param name="GotObject">Whether there is anything.</param>
/// <param name="Time">Seconds since the scene began.</param>
/// <param name="ObjectCollider">The thing.</param>
/// <param name="RayHit">Where the ray met it.</param>
/// <param name="HitId">Its runtime id, or -1.</param>
public readonly record struct CameraRayResult(bool GotObject, float Time, Collider? ObjectCollider, Hit RayHit, int HitId);
