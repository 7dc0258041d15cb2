using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>
/// A projectile that flies along its forward axis under its own impulse. It can be heard, and one that comes at the hero is marked, so that he can run.
/// </summary>
public sealed class Rocket : Projectile
{
    /// <summary>How much the launcher's velocity must point the rocket's way to be added to it.</summary>
    private const float DotResultForAddOwnerVelocity = 0.3f;

    /// <summary>Metres by which its way may miss the hero for its blast to reach him.</summary>
    private const float Danger = 6;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    private int hiss, mark;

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
        hiss = soundManager.Play(SoundType.JetpackEngine, Transform, 0);
        mark = runtimeGeneratorID.GetUniqueID();
    }

    public override void ProceedOnFixedUpdate()
    {
        var way = playerManager.GetPlayerPosition() + Vector3.UnitY - Transform.Position;
        float along = Vector3.Dot(way, Transform.Forward);
        // Whoever fires at a runner aims ahead of him.
        var later = way + playerManager.GetPlayerVelocity() * (along / Speed);
        if (OwnerID != playerManager.GetPlayerID() && along > 0 && MathF.Min(MissOf(way), MissOf(later)) < Danger)
            targetMarkManager.SetTarget(TargetMarkType.Rocket, mark, Transform.Position);
        base.ProceedOnFixedUpdate();
    }

    public override void PreReturned()
    {
        soundManager.Stop(hiss);
        base.PreReturned();
    }

    private float MissOf(Vector3 way) => Vector3.Distance(way, Transform.Forward * Vector3.Dot(way, Transform.Forward));
}
