using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that flies along its forward axis under its own impulse.</summary>
public sealed class Rocket : Projectile
{
    /// <summary>How much the launcher's velocity must point the rocket's way to be added to it.</summary>
    private const float DotResultForAddOwnerVelocity = 0.3f;

    /// <summary>Speed in metres a second.</summary>
    public float Speed { get; init; } = 30;

    public bool UseGravity { get; init; }

    public float GetSpeed() => Speed;

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        ControlledRigidbody.UsesGravity = UseGravity;
        var impulse = Transform.Forward * Speed;
        if (Vector3.Dot(Transform.Forward, velocity.Unit()) >= DotResultForAddOwnerVelocity) impulse += velocity;
        ControlledRigidbody.Push(impulse, ForceMode.VelocityChange);
    }
}
