using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// Blends the aiming IK of the hero's <see cref="WeaponHands"/>: the weight fades in while he raises the weapon, and out while he lowers or reloads
/// it.
/// </summary>
public sealed class DefaultPlayerActorIKController
{
    private const float ReloadUpDownTime = 0.4f;

    private Animator? animator;
    private WeaponHands? hands;
    private float weaponReloadTime = 1;
    private float delayWeaponAimTime;
    private float defaultIKWeight;
    private float bodyIKWeight = -1;
    private float aimIKWeight;
    private double lastRechargeTime = double.NegativeInfinity;
    private double zeroWeightUntil = double.NegativeInfinity;
    private Vector3 lookAtDirection = Vector3.UnitZ;
    private float multiplier = 1;

    private float SinceReload => animator == null ? float.PositiveInfinity : (float)(animator.Clock.Now - lastRechargeTime);

    /// <summary>Seconds until the running reload ends.</summary>
    public float ReloadLeft => MathF.Max(0, weaponReloadTime - SinceReload);

    /// <summary>Where his last attack was aimed.</summary>
    public Vector3 LastHitPosition { get; private set; }

    public void Init(IPlayerPresenter presenter)
    {
        animator = presenter.GetAnimator();
        hands = new(animator);
        multiplier = 1;
    }

    public void DeInit()
    {
        TryRemoveIKPoints();
        (animator, hands, aimIKWeight, defaultIKWeight) = (null, null, 0, 0);
    }

    /// <summary>Releases his hands from the weapon: he has none, or does not aim it.</summary>
    public void TryRemoveIKPoints() => hands?.Take(null);

    public void SetWeaponConfig(IRangeWeapon weapon)
    {
        weaponReloadTime = ShotUtils.GetRechargeTime(weapon);
        var model = animator == null ? null : weapon.GameplayModel?.Original(animator.World).Get<WeaponModelHelper>();
        hands?.Take(model, weaponReloadTime, weapon.WeaponIKSettings, weapon.ReloadAnimation);
    }

    /// <summary>Sets the seconds that it takes to raise the weapon.</summary>
    public void SetDelay(float delay) => delayWeaponAimTime = delay;

    /// <param name="value">1 while he aims, else 0; the hands fade toward it.</param>
    /// <param name="bodyValue">How much the head follows; -1 for as much as the hands.</param>
    public void SetIKWeight(float value, float bodyValue = -1) => (defaultIKWeight, bodyIKWeight) = (value, bodyValue);

    public void SetPlayerLookAtDirection(Vector3 direction) => lookAtDirection = direction;

    public void SetHitPosition(Vector3 position) => LastHitPosition = position;

    /// <summary>See <see cref="WeaponHands.Room"/>.</summary>
    public void SetRoom(float metres) => hands?.Room = metres;

    /// <summary>See <see cref="WeaponHands.RifleOffset"/>.</summary>
    public void SetRifleOffset(Vector3 metres) => hands?.RifleOffset = metres;

    /// <summary>See <see cref="WeaponHands.Rise"/>.</summary>
    public float Rise { set => hands?.Rise = value; }

    public float Risen => hands?.Risen ?? 0;

    public void SetWeaponShown(bool isShown) => hands?.IsShown = isShown;

    /// <summary>How much hands follow the view, from 0 to 1.</summary>
    public void SetMultiplier(float value) => multiplier = Math.Clamp(value, 0, 1);

    /// <summary>Degrees by which the weapon in his hand may turn away from his body, for modes in which the body does not follow the view.</summary>
    public void ChangeCurrentYLimit(int degrees) => hands?.RotationLimiter.ChangeCurrentYLimit(degrees);

    public void ResetCurrentYLimit() => hands?.RotationLimiter.ResetCurrentYLimit();

    /// <summary>Switches the IK of the hands off for some seconds, in which something else needs them.</summary>
    public void SetIkWeightToZeroForTime(float seconds)
    {
        if (animator != null) zeroWeightUntil = animator.Clock.Now + seconds;
    }

    public void PlayerShoot() => hands?.Kick();

    public void PlayerRecharge() => lastRechargeTime = animator?.Clock.Now ?? lastRechargeTime;

    /// <summary>Ends the movement of a reload, since the weapon was put away before it was loaded.</summary>
    public void BreakRecharge() => lastRechargeTime = double.NegativeInfinity;

    /// <summary>Called once a frame, whenever the body has a new pose.</summary>
    public void ProcessPlayerAnimatorIK()
    {
        if (animator == null) return;
        float wanted = animator.Clock.Now > zeroWeightUntil ? defaultIKWeight : 0;
        aimIKWeight = Numbers.Toward(aimIKWeight, wanted, animator.Clock.Delta / MathF.Max(delayWeaponAimTime, 0.01f));
        float aim = Numbers.SmoothStep(0, 1, aimIKWeight) * ReloadWeight();
        hands!.Pose(lookAtDirection, aim * multiplier, bodyIKWeight < 0 ? aim : bodyIKWeight);
    }

    /// <summary>Weight of the IK during a reload. It is back at 1 when the reload ends, since a held trigger fires then.</summary>
    private float ReloadWeight() => 1 - Math.Clamp(MathF.Min(SinceReload, weaponReloadTime - SinceReload) / ReloadUpDownTime, 0, 1);
}
