using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Common;

/// <summary>Tracks a ragdoll, and lets it get up once it lies still, on ground and with room above.</summary>
public abstract class BaseRagdollController
{
    private const float MinDistanceThresholdForStandUp = 0.1f, WedgedCheckInterval = 0.5f;
    private const float BoxCastLength = 2, GroundCheckRayLength = 1.5f;
    private static readonly Vector3 BoxCastSize = new(0.4f, 0.2f, 0.2f);

    private Vector3 lastPositionForCheckStandup;
    private double lastCheckStandupTime;
    private bool isWedged;

    protected BaseRagdollController(IRagdoll ragdoll, Animator animator, LayerMask groundedLayerMask)
    {
        Ragdoll = ragdoll.GetRagdoll();
        ControlledAnimator = animator;
        Ragdoll.Ground = groundedLayerMask;
        ResetStandupCheckTime();
        lastPositionForCheckStandup = Ragdoll.Place;
    }

    public RagdollState CurrentState { get; private set; }

    protected Ragdoll Ragdoll { get; }
    protected Animator ControlledAnimator { get; }

    /// <summary>Share of the idle clip after which somebody who has got up can act again.</summary>
    protected virtual float NormalizedTimeForStandUp => 0.2f;

    /// <summary>Seconds between two looks whether he lies still.</summary>
    protected virtual float StandupCheckInterval => WedgedCheckInterval;

    /// <summary>Factor of the speed at which he gets up.</summary>
    protected virtual float StandUpPace => 1;

    private double Now => Ragdoll.Clock.Now;

    /// <summary>Whether he is getting up.</summary>
    public bool GetStandUpState() => CurrentState != RagdollState.Ragdoll;

    /// <summary>Keeps him down for another while.</summary>
    public void ResetStandupCheckTime() => lastCheckStandupTime = Now;

    /// <summary>Called once a frame.</summary>
    public void ProcessUpdate()
    {
        if (CurrentState == RagdollState.Ragdoll && Now - lastCheckStandupTime > (isWedged ? WedgedCheckInterval : StandupCheckInterval))
        {
            if (CanStandUp())
            {
                if (IsHaveSpaceForStandUp()) SetStandUpState(true);
                else OnFailWakeupAttempt();
                isWedged = !GetStandUpState();
            }
            ResetStandupCheckTime();
        }
        if (CurrentState == RagdollState.BlendToAnim && !Ragdoll.IsRising) CurrentState = RagdollState.Anim;
        if (CurrentState != RagdollState.Anim) return;
        var state = ControlledAnimator.State();
        if (state.TagHash == HumanoidAnimationsContainer.IdleTagHash && state.Progress > NormalizedTimeForStandUp) EndStandUp();
    }

    /// <summary>Begins to get up, or falls back.</summary>
    public void SetStandUpState(bool standUp)
    {
        if (standUp == GetStandUpState()) return;
        if (standUp)
        {
            CurrentState = RagdollState.BlendToAnim;
            ControlledAnimator.Set(HumanoidAnimationsContainer.StandUpFromChestHash, Ragdoll.LiesOnChest);
            ControlledAnimator.Set(HumanoidAnimationsContainer.StandUpPaceHash, StandUpPace);
            ControlledAnimator.Pull(HumanoidAnimationsContainer.StandUpHash);
            Ragdoll.Rise();
            return;
        }
        CurrentState = RagdollState.Ragdoll;
        ControlledAnimator.Release(HumanoidAnimationsContainer.StandUpHash);
        ControlledAnimator.Pull(HumanoidAnimationsContainer.ResetHash);
        Ragdoll.Fall(Vector3.Zero);
        ResetStandupCheckTime();
    }

    public bool IsHaveSpaceForStandUp() => !FindAbove().Found;

    protected abstract bool AdditionalStandUpCondition();

    /// <summary>Called when there is no room to get up.</summary>
    protected abstract void OnFailWakeupAttempt();

    /// <summary>Called when he stands again.</summary>
    protected abstract void EndStandUp();

    /// <summary>What is so close above him that he could not stand.</summary>
    protected Hit FindAbove()
    {
        var hips = Ragdoll.GetBody(HumanBone.Hips).Transform;
        var box = Probe.Box(hips.Position + Vector3.UnitY * 0.2f, BoxCastSize, hips.Rotation);
        var above = Ragdoll.World.Physics.Sweep(box, Vector3.UnitY, BoxCastLength, Others);
        // A wall against which he lies is beside him.
        return above is { Found: true, Distance: <= 0 } ? Ragdoll.World.Physics.Ray(hips.Position, Vector3.UnitY, BoxCastLength, Others) : above;
    }

    protected QueryFilter Others => new(Ragdoll.Ground, Except: Ragdoll.Object);

    private bool CanStandUp()
    {
        if (!AdditionalStandUpCondition()) return false;
        var place = Ragdoll.Place;
        if (Vector3.Distance(place, lastPositionForCheckStandup) > MinDistanceThresholdForStandUp)
        {
            lastPositionForCheckStandup = place;
            return false;
        }
        var hips = Ragdoll.GetBody(HumanBone.Hips).Transform.Position;
        return Ragdoll.World.Physics.Ray(hips, -Vector3.UnitY, GroundCheckRayLength, Others).Found;
    }
}
