using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that is thrown with an initial velocity and falls.</summary>
public sealed class Grenade : Projectile
{
    /// <summary>Metres from the hero within which one that somebody throws by hand is marked, so that he can run.</summary>
    private const float Danger = 12;

    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    private int mark;

    /// <summary>Rate at which it tumbles end over end, in radians a second.</summary>
    public float Tumble { get; init; }

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        mark = runtimeGeneratorID.GetUniqueID();
        (ControlledRigidbody.Velocity, ControlledRigidbody.AngularVelocity) = (velocity, Transform.Right * Tumble);
    }

    public override void ProceedOnFixedUpdate()
    {
        if (Tumble > 0 && OwnerID != playerManager.GetPlayerID() && Vector3.Distance(Transform.Position, playerManager.GetPlayerPosition()) < Danger)
            targetMarkManager.SetTarget(TargetMarkType.Rocket, mark, Transform.Position);
        base.ProceedOnFixedUpdate();
    }
}
