using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that is thrown with an initial velocity and falls.</summary>
public sealed class Grenade : Projectile
{
    /// <summary>Metres from the hero within which one that somebody throws by hand endangers him, wherever it flies, and if it comes straight at him.</summary>
    private const float Danger = 12, Range = 35;

    /// <summary>Cosine of the angle off the way to him up to which it comes straight at him.</summary>
    private const float Straight = 0.95f;

    /// <summary>Rate at which it tumbles end over end, in radians a second.</summary>
    public float Tumble { get; init; }

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        (ControlledRigidbody.Velocity, ControlledRigidbody.AngularVelocity) = (velocity, Transform.Right * Tumble);
    }

    protected override bool Endangers(Vector3 hero, Vector3 velocity)
    {
        var way = hero - Transform.Position;
        float distance = way.Length();
        return Tumble > 0 && (distance < Danger || (distance < Range && Vector3.Dot(way.Flat().Unit(), ControlledRigidbody.Velocity.Flat().Unit()) > Straight));
    }
}
