using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Animation;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>
/// Sets the IK targets of hands and feet for somebody in a seat, or below a jet pack. While he shoots, his right arm holds the weapon and he looks
/// where he aims.
/// </summary>
public sealed class HumanoidInVehicleIKController(IPlayerPresenter presenter, HumanoidIKFollowTargets? targets)
{
    /// <summary>Distance from the shoulder to the hand that aims, along its way and up, in metres.</summary>
    private const float ArmReach = 0.5f, ArmRise = 0.22f;

    private const float LookAtPointDistance = 100, LookAtLimitY = 0.5f, BodyIKWeight = 0.4f, FreeLegsChangeDuration = 0.5f;

    private readonly Animator animator = presenter.GetAnimator();
    private float toIKWeight;
    private float smoothTime;
    private float leftLeg = 1, rightLeg = 1;
    private bool holdsLeftLeg = true, holdsRightLeg = true;
    private Vector3 lookDirection;
    private Vector3 lookPosition;

    public float IKWeight { get; private set; }

    public bool IsShooting
    {
        get;
        set
        {
            field = value;
            if (animator.FindLayer("Weapon Layer") is var layer and >= 0) animator.SetLayerWeight(layer, value ? 1 : 0);
        }
    }

    /// <summary>Whether he reloads. Both his eyes and the weapon are with the magazine then.</summary>
    public bool IsReloading
    {
        get;
        set
        {
            field = value;
            animator.Set(HumanoidAnimationsContainer.ReloadHash, value);
        }
    }

    /// <summary>Takes hold or lets go within so many seconds, from wherever the limbs are. It may be called in every frame.</summary>
    public void SetIKControl(bool isOn, float seconds)
    {
        (toIKWeight, smoothTime) = (isOn ? 1 : 0, seconds);
        if (seconds == 0) IKWeight = toIKWeight;
    }

    public void FreeLegsFromIk(bool turnLegsIkOn, bool onlyLeftLeg) => (holdsLeftLeg, holdsRightLeg) = (turnLegsIkOn, turnLegsIkOn || onlyLeftLeg);

    public void SetPlayerLookAtDirection(Vector3 direction, Vector3 position)
    {
        lookDirection = direction.WithY(Math.Clamp(direction.Y, -LookAtLimitY, LookAtLimitY));
        lookPosition = position + lookDirection * LookAtPointDistance;
    }

    /// <summary>Poses the limbs, in the pose callback of the first layer.</summary>
    public void ProcessPlayerAnimatorIK()
    {
        if (targets == null) return;
        float delta = animator.Clock.Delta;
        if (smoothTime > 0) IKWeight = Numbers.Toward(IKWeight, toIKWeight, delta / smoothTime);
        leftLeg = Numbers.Toward(leftLeg, holdsLeftLeg ? 1 : 0, delta / FreeLegsChangeDuration);
        rightLeg = Numbers.Toward(rightLeg, holdsRightLeg ? 1 : 0, delta / FreeLegsChangeDuration);
        Hold(Limb.LeftHand, targets.LeftHand, targets.LeftElbow, IKWeight);
        Hold(Limb.LeftFoot, targets.LeftFoot, targets.LeftKnee, IKWeight * leftLeg);
        Hold(Limb.RightFoot, targets.RightFoot, targets.RightKnee, IKWeight * rightLeg);
        if (IsShooting && !IsReloading) Aim();
        else if (!IsShooting) Hold(Limb.RightHand, targets.RightHand, targets.RightElbow, IKWeight);
    }

    private void Hold(Limb limb, Transform? place, Transform? joint, float weight)
    {
        if (place != null) animator.Goals.Reach(limb, place.Position, weight);
        if (joint != null) animator.Goals.Hint(limb, joint.Position, weight);
    }

    /// <summary>Points the hand that aims: a weapon goes the way that its grip does.</summary>
    private void Aim()
    {
        animator.Goals.LookAt(lookPosition, 1, BodyIKWeight);
        // Above the wheel; aimed to the left, the arm has to pass in front of him.
        var shoulder = animator.GetBone(HumanBone.RightUpperArm).Transform.Position;
        var body = presenter.GetTransform();
        float across = MathF.Max(0, -body.DirectionToLocal(lookDirection).X);
        var hand = shoulder + Vector3.UnitY * ArmRise + lookDirection.Unit() * Numbers.Lerp(ArmReach, ArmReach * 0.7f, across)
            + body.Forward * (across * ArmReach * 0.7f);
        animator.Goals.Reach(Limb.RightHand, hand, IKWeight);
        animator.Goals.Turn(Limb.RightHand, Rotations.Look(lookDirection), IKWeight);
    }
}
