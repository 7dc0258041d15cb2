using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// Points the weapon where the player looks. The clip holds it straight ahead; both hands turn with the view about the shoulders, and the head
/// follows. While he reloads, the hands belong to the clip.
/// </summary>
public sealed class DefaultPlayerActorIKController
{
    /// <summary>Metres from the shoulders to the muzzle, at stretched arms.</summary>
    public const float WeaponReach = 1;

    private const float BodyIKWeight = 0.4f, LookAtPointDistance = 100, ReloadUpDownTime = 0.4f;

    /// <summary>Degrees a second by which the weapon goes down before a wall and up again.</summary>
    private const float LowerSpeed = 300;

    /// <summary>Metres by which the hands come closer to the body meanwhile.</summary>
    private const float DrawnIn = 0.2f;

    private Animator? animator;
    private WeaponIKSettings? weaponIKSettings;
    private float weaponReloadTime = 1;
    private float delayWeaponAimTime;
    private bool isAiming;
    private float aimIKWeight;
    private double lastRechargeTime = double.NegativeInfinity;
    private double lastShootTime = double.NegativeInfinity;
    private double zeroWeightUntil = double.NegativeInfinity;
    private Vector3 lookAtDirection = Vector3.UnitZ;
    private float multiplier = 1;
    private float room = WeaponReach;
    private float lowered;

    public void Init(IPlayerPresenter presenter)
    {
        animator = presenter.GetAnimator();
        multiplier = 1;
    }

    public void DeInit()
    {
        animator = null;
        aimIKWeight = 0;
        isAiming = false;
    }

    /// <summary>Empty hands, or a weapon that is not aimed.</summary>
    public void TryRemoveIKPoints() => weaponIKSettings = null;

    public void SetWeaponConfig(IRangeWeapon weapon)
    {
        if (animator == null) return;
        animator.SetClip(PlayerAnimationsContainer.WeaponReloadAnimationName, weapon.ReloadAnimation);
        weaponReloadTime = 1 / weapon.ReloadSpeed;
        float clipSeconds = animator.GetClip(PlayerAnimationsContainer.WeaponReloadAnimationName)?.Seconds ?? 1;
        animator.Set(HumanoidAnimationsContainer.WeaponReloadSpeedHash, clipSeconds / weaponReloadTime);
        weaponIKSettings = weapon.WeaponIKSettings;
    }

    /// <summary>Seconds that it takes to raise the weapon.</summary>
    public void SetDelay(float delay) => delayWeaponAimTime = delay;

    public void SetAiming(bool isAiming) => this.isAiming = isAiming;

    public void SetPlayerLookAtDirection(Vector3 direction) => lookAtDirection = direction;

    /// <summary>How far it is from his shoulders to what he aims at. Where the weapon has no room it points down, and not into a wall.</summary>
    public void SetRoom(float metres) => room = metres;

    /// <summary>How much hands follow the view, from 0 to 1.</summary>
    public void SetMultiplier(float value) => multiplier = Math.Clamp(value, 0, 1);

    /// <summary>The hands are needed for something else.</summary>
    public void SetIkWeightToZeroForTime(float seconds)
    {
        if (animator != null) zeroWeightUntil = animator.Clock.Now + seconds;
    }

    public void PlayerShoot() => lastShootTime = animator?.Clock.Now ?? lastShootTime;

    public void PlayerRecharge() => lastRechargeTime = animator?.Clock.Now ?? lastRechargeTime;

    /// <summary>Once a frame, whenever the body has a new pose.</summary>
    public void ProcessPlayerAnimatorIK()
    {
        if (animator is not { Skeleton: { } skeleton } || weaponIKSettings == null) return;
        bool raises = isAiming && animator.Clock.Now > zeroWeightUntil;
        aimIKWeight = Numbers.Toward(aimIKWeight, raises ? 1 : 0, animator.Clock.Delta / MathF.Max(delayWeaponAimTime, 0.01f));
        float aim = Numbers.SmoothStep(0, 1, aimIKWeight);
        if (aim <= 0) return;

        var figure = animator.Renderer!.Transform;
        var pivot = (skeleton.Places[skeleton.Find(HumanBone.LeftUpperArm)] + skeleton.Places[skeleton.Find(HumanBone.RightUpperArm)]) / 2;
        float kick = weaponIKSettings.ScatterIKWeightCurve[(float)(animator.Clock.Now - lastShootTime)];
        float wantedLow = MathF.Acos(Math.Clamp(room / WeaponReach, 0.2f, 1)) * (180 / MathF.PI);
        lowered = Numbers.Toward(lowered, wantedLow, LowerSpeed * animator.Clock.Delta);
        var turn = Rotations.Look(figure.DirectionToLocal(lookAtDirection)) * Rotations.Euler(lowered - weaponIKSettings.IKRecoilLift * kick, 0, 0);
        var drawnIn = -Vector3.UnitZ * (DrawnIn * lowered / 90);
        var back = -Vector3.UnitZ * (weaponIKSettings.IKRecoilShift * kick);
        float weight = aim * ReloadWeight() * multiplier;
        Reach(Limb.RightHand, "Grip.R");
        Reach(Limb.LeftHand, "Grip.L");
        animator.Goals.LookAt(figure.ToWorld(pivot) + lookAtDirection * LookAtPointDistance, aim, aim * BodyIKWeight);

        void Reach(Limb hand, string grip)
        {
            int node = skeleton.Find(grip);
            animator.Goals.Reach(hand, figure.ToWorld(pivot + drawnIn + Vector3.Transform(skeleton.Places[node] - pivot + back, turn)), weight);
            animator.Goals.Turn(hand, figure.Rotation * turn * skeleton.Turns[node], weight);
        }
    }

    private float ReloadWeight()
    {
        float since = (float)(animator!.Clock.Now - lastRechargeTime);
        if (since < weaponReloadTime) return 1 - Math.Clamp(since / ReloadUpDownTime, 0, 1);
        return delayWeaponAimTime > 0 ? Math.Clamp((since - weaponReloadTime) / delayWeaponAimTime, 0, 1) : 1;
    }
}
