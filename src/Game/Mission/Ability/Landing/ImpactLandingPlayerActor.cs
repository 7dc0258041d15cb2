/*
 * Carries the hero through the last metres of a dive, the blow on the ground and the moment he
 * needs to rise. Play resets the state and takes over the body; from then on ProcessFixedUpdate
 * calls Drop until it finds the ground, and afterwards counts the time until the next mode takes
 * over. Deep water, getting stuck or an explosion ends the mode early. The blast type has to be
 * set before the impact, since Drop reads it there.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Ability.Landing;

/// <summary>The control mode for landing fist first, with a blast and a moment to get up.</summary>
[Singleton]
public sealed class ImpactLandingPlayerActor : MoveActor, IImpactLandingPlayerActor
{
    private const float ImpactStartDistance = 5, GroundedDistance = 0.5f, RayLift = 0.1f;

    /// <summary>Seconds.</summary>
    private const float MaxStayGroundedTime = 0.625f;

    /// <summary>Speed and time in seconds from which a slow fall counts as being stuck between two things.</summary>
    private const float CaughtSpeed = 0.5f, CaughtSeconds = 0.3f;

    private static readonly int Impact = AnimationName.Hash("Impact");

    [Inject] private IExplosionManager explosionManager = null!;

    /// <summary>
    /// The type for the next impact, and the one that Stop puts back after it. None as the default
    /// means that there is nothing to put back.
    /// </summary>
    private ExplosionType explosionType = ExplosionType.ImpactLanding, defaultExplosionType = ExplosionType.None;
    private IPlayerActor? actorAfterLanding;
    private bool isGrounded;
    private float groundedTime, caughtTime;

    protected override string AnimatorController => "people/landing";

    /// <summary>
    /// Falls back to walking as long as no Play has named a successor.
    /// </summary>
    protected override IPlayerActor ActorAfterwards => actorAfterLanding ?? OnFoot;

    public override void Play() => Play(OnFoot);

    public void Play(IPlayerActor actorAfterLanding)
    {
        this.actorAfterLanding = actorAfterLanding;
        (isGrounded, groundedTime, caughtTime) = (false, 0, 0);
        TakeBody();
        Animator.Restart();
        Camera.SetMode(CameraBehaviourNames.ThirdPersonCameraName, Player.GetArchetype().NoAimCameraConfigName);
        ShowControls(RightControlPanelType.Ragdoll);
        if (!Traits.HasHandsFree) Inputs.OnPress(InputType.Interact, OnFoot.ChangeShape);
    }

    public void SetExplosionType(ExplosionType type, bool hasDefaultType)
    {
        explosionType = type;
        if (hasDefaultType) defaultExplosionType = type;
    }

    public override void ProcessFixedUpdate()
    {
        // The time on the ground starts to count in the step after the impact, because Drop and
        // the counting exclude each other.
        if (!isGrounded) Drop();
        else if ((groundedTime += Clock.Delta) >= MaxStayGroundedTime) SetupDefaultActor();
        // A single step that falls faster than 0.5 m/s, or the impact, sets the count back to 0,
        // so only an unbroken 0.3 s counts as stuck.
        caughtTime = !isGrounded && Rigidbody.Velocity.Y > -CaughtSpeed ? caughtTime + Clock.Delta : 0;
        // The mode may have ended just above, and must not be ended a second time in the same
        // step.
        if (!IsStopped() && (IsInDeepWater || caughtTime > CaughtSeconds)) SetupDefaultActor();
    }

    public override bool IsOnGround() => isGrounded;

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        // Leaves this mode first, so that the blast acts on a mode that is in charge of the body.
        // Stop keeps actorAfterLanding, so the successor is still known in the next line.
        SetupDefaultActor();
        ActorAfterwards.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    protected override void Stop()
    {
        // A type meant for one landing lasts only until here. Without a default, the last type set
        // stays in use.
        if (defaultExplosionType != ExplosionType.None) explosionType = defaultExplosionType;
        isGrounded = false;
        base.Stop();
    }

    private void Drop()
    {
        // He may be through the last half metre before the next step.
        float reach = MathF.Max(GroundedDistance, -Rigidbody.Velocity.Y * Clock.Delta);
        // The ray starts 0.1 m above his feet, so a reach of 0.5 m means feet at most 0.4 m above
        // the ground. At 40 m/s and a step of 0.02 s the reach grows to 0.8 m.
        var below = World.Physics.Ray(Feet + Vector3.UnitY * RayLift, -Vector3.UnitY, ImpactStartDistance, Ground);
        if (!below.Found || below.Distance > reach) return;
        isGrounded = true;
        Hero.Transform.Position = below.Point;
        Rigidbody.Velocity = Vector3.Zero;
        Animator.Set(Impact, true);
        PlayerActorUtils.StrikeGround(explosionManager, Player, explosionType, below.Point, HitCondition.ImpactLandingFromPlayer);
    }
}
