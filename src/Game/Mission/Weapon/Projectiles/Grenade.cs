using System.Numerics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that is thrown with an initial velocity and falls.</summary>
public sealed class Grenade : Projectile
{
    /// <summary>Rate at which it tumbles end over end, in radians a second.</summary>
    public float Tumble { get; init; }

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        (ControlledRigidbody.Velocity, ControlledRigidbody.AngularVelocity) = (velocity, Transform.Right * Tumble);
    }
}
