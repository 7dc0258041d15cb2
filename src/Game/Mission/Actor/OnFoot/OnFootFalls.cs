using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Handles a hero on foot without ground below him: landings, fall damage, long falls, and jump pads.</summary>
internal sealed class OnFootFalls(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>
    /// Speed above which a landing becomes a ragdoll. It starts with less speed, or the same ground would hurt each limb once again.
    /// </summary>
    private const float CrashSpeed = 4.5f;

    /// <summary>Downward speed and free height in metres from which on a jump turns into a free fall.</summary>
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;

    /// <summary>Factor by which each pad in a row throws him harder than the last.</summary>
    private const float JumperForceMultiplier = 1.2f;

    /// <summary>Height in metres below his last footing from which on he falls. Before that it is a jump, however high.</summary>
    private const float MinDrop = 2;

    private const int StepsAhead = 2;

    /// <summary>Seconds on the ground that end a row of jump pads.</summary>
    private const float InAirFromJumper = 0.2f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private INotification notification = null!;
    [Inject] private IFreeFallPlayerActor fallPlayerActor = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;
    [Inject] private IImpactLandingPlayerActor impactLandingPlayerActor = null!;

    private float footing;
    private float jumperForce;
    private float airJumperTimer;

    /// <summary>Whether a jump pad has thrown him: then he is not hurt, however fast he comes down.</summary>
    public bool IsThrown { get; private set; }

    private bool IsBelowFooting => Feet.Y < footing - MinDrop;

    private bool CanUseParachute => PlayerActorUtils.CanUseParachute(storageManager, slotsManager) && IsHighEnoughForParachute;

    private bool IsHighEnoughForParachute => actor.Traits.HasHandsFree && !actor.IsOnGround() && IsHighUp;

    private bool IsHighUp => !actor.World.Physics.Ray(Feet, -Vector3.UnitY, MinFreeDistanceForGliding, playerManager.GetGroundedLayerMask()).Found;

    private Vector3 Feet => actor.Body.GetTransform().Position;

    /// <summary>Called once a physics step, after he has moved.</summary>
    /// <param name="wasOnGround">Before the move.</param>
    /// <param name="upwardSpeed">Before the move.</param>
    public void Process(bool wasOnGround, float upwardSpeed)
    {
        defaultUIController.ToggleParachuteButton(CanUseParachute);
        if (!actor.IsOnGround())
        {
            if (!wasOnGround) Fall(upwardSpeed);
            return;
        }
        if (IsThrown)
        {
            airJumperTimer += actor.Clock.Delta;
            if (airJumperTimer >= InAirFromJumper) EndThrow();
        }
        else if (!wasOnGround) Land(upwardSpeed);
        if (!actor.IsStopped()) Stand();
    }

    /// <summary>Sets the height from which falls are measured.</summary>
    public void Stand() => footing = Feet.Y;

    public void StepOnJumper(Vector3 force)
    {
        if (IsThrown) actor.Rigidbody.Velocity = Vector3.Zero;
        jumperForce = IsThrown ? MathF.Min(jumperForce * JumperForceMultiplier, actor.Traits.MostJumperForce) : force.Length();
        actor.Movement.ApplyAdditionalJump(force.Unit() * jumperForce);
        airJumperTimer = 0;
        IsThrown = true;
    }

    public void EndThrow()
    {
        IsThrown = false;
        actor.Movement.CancelAdditionalJump();
        defaultUIController.ToggleParachuteButton(false);
    }

    /// <summary>Opens the parachute at his present speed, or starts the jetpack that he wears instead.</summary>
    public void OpenParachute()
    {
        if (!IsHighEnoughForParachute) return;
        inventoryManager.ReplaceEmptyParachute();
        if (CanUseParachute) actor.HandOver(parachutePlayerActor);
        else if (PlayerActorUtils.WearsJetpack(slotsManager)) actor.StartFly();
        else PlayerActorUtils.TellOfNoParachute(notification);
    }

    private void Fall(float upwardSpeed)
    {
        if (IsThrown || !IsBelowFooting) return;
        var traits = actor.Traits;
        if (upwardSpeed < traits.ImpactLandingVelocity && IsGroundWithin(traits.ImpactLandingDistance, upwardSpeed)) StrikeGround();
        else if (traits.FallsFreely && upwardSpeed <= MinYVelocityForGliding && IsHighUp) actor.HandOver(fallPlayerActor);
    }

    private void StrikeGround()
    {
        var velocity = actor.Rigidbody.Velocity;
        if (!actor.TryStop()) return;
        impactLandingPlayerActor.SetExplosionType(ExplosionType.BurstExplosion, hasDefaultType: false);
        impactLandingPlayerActor.Play(actor);
        actor.Rigidbody.Velocity = velocity;
    }

    /// <summary>
    /// Whether there is ground within a distance below him, or within what he falls in the next steps, so that he prepares his landing in time.
    /// </summary>
    private bool IsGroundWithin(float metres, float upwardSpeed)
    {
        float reach = metres - upwardSpeed * StepsAhead * Clock.Step;
        return metres > 0 && actor.World.Physics.Ray(Feet + Vector3.UnitY, -Vector3.UnitY, reach, playerManager.GetGroundedLayerMask()).Found;
    }

    private void Land(float upwardSpeed)
    {
        var traits = actor.Traits;
        if (upwardSpeed >= traits.MinVelocityToHardLanding * (1 + statsManager.GetStatValue(StatTypes.FallDefence)) || !IsBelowFooting) return;
        if (traits.CanBeFelled) actor.Rigidbody.Velocity = actor.Rigidbody.Velocity.ClampLength(CrashSpeed);
        PlayerActorUtils.Hurt(playerManager, -upwardSpeed * traits.HardLandingDamage, DamageType.Simple, Feet, -Vector3.UnitY);
        if (traits.CanBeFelled) actor.ThrowToRagdoll();
    }
}
