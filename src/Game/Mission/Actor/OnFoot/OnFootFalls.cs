using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>What becomes of a hero on foot who has no ground below him: a landing, a crash, a long fall, or a ride on jump pads.</summary>
internal sealed class OnFootFalls(DefaultPlayerActor actor) : ISubBean
{
    /// <summary>Metres a second upward: slower than this he lands on his feet.</summary>
    private const float MinVelocityToHardLanding = -20;

    private const float HardLandingDamageMultiplier = 2;

    /// <summary>What his legs leave of the speed. With more, each limb would be hurt once again by the same ground.</summary>
    private const float CrashSpeed = 4.5f;

    /// <summary>From this speed on, and with so many metres of air below him, a jump turns into a fall.</summary>
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;

    /// <summary>Each pad in a row throws him harder than the last, up to so many metres a second.</summary>
    private const float JumperForceMultiplier = 1.2f, ForceJumpMagnitude = 40;

    /// <summary>Seconds on the ground that end a row.</summary>
    private const float InAirFromJumper = 0.2f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IFreeFallPlayerActor fallPlayerActor = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;

    private float jumperForce;
    private float airJumperTimer;

    /// <summary>A jump pad has thrown him. However fast he comes down, it does not hurt.</summary>
    public bool IsThrown { get; private set; }

    private bool CanUseParachute => !actor.IsOnGround() && PlayerActorUtils.CanUseParachute(storageManager, slotsManager) && IsHighUp;

    private bool IsHighUp => !actor.World.Physics.Ray(Feet, -Vector3.UnitY, MinFreeDistanceForGliding, playerManager.GetGroundedLayerMask()).Found;

    private Vector3 Feet => actor.Body.GetTransform().Position;

    /// <summary>Once a physics step, after he has moved.</summary>
    /// <param name="wasOnGround">Before the move.</param>
    /// <param name="upwardSpeed">Before the move.</param>
    public void Process(bool wasOnGround, float upwardSpeed)
    {
        defaultUIController.ToggleParachuteButton(CanUseParachute);
        if (!actor.IsOnGround())
        {
            if (!wasOnGround) Fall(upwardSpeed);
        }
        else if (IsThrown)
        {
            airJumperTimer += actor.Clock.Delta;
            if (airJumperTimer >= InAirFromJumper) EndThrow();
        }
        else if (!wasOnGround) Land(upwardSpeed);
    }

    public void StepOnJumper(Vector3 force)
    {
        if (IsThrown) actor.Rigidbody.Velocity = Vector3.Zero;
        jumperForce = IsThrown ? MathF.Min(jumperForce * JumperForceMultiplier, ForceJumpMagnitude) : force.Length();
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

    /// <summary>It opens at the speed that he has.</summary>
    public void OpenParachute()
    {
        if (CanUseParachute) actor.HandOver(parachutePlayerActor);
    }

    private void Fall(float upwardSpeed)
    {
        if (!IsThrown && upwardSpeed <= MinYVelocityForGliding && IsHighUp) actor.HandOver(fallPlayerActor);
    }

    private void Land(float upwardSpeed)
    {
        if (upwardSpeed >= MinVelocityToHardLanding * (1 + statsManager.GetStatValue(StatTypes.FallDefence))) return;
        actor.Rigidbody.Velocity = actor.Rigidbody.Velocity.ClampLength(CrashSpeed);
        PlayerActorUtils.Hurt(playerManager, -upwardSpeed * HardLandingDamageMultiplier, DamageType.Simple, Feet, -Vector3.UnitY);
        actor.ThrowToRagdoll();
    }
}
