using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Controls;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>The weapon in the hand of a hero on foot: when it is raised, where it points, and whether it is seen.</summary>
internal sealed class OnFootWeapon(DefaultPlayerActor actor) : HeldWeapon
{
    /// <summary>Share of his height.</summary>
    private const float ShoulderHeight = 0.78f;

    /// <summary>Range of distances in metres for the weapon's aim. Anything nearer would twist his arms.</summary>
    private const float NearestFocus = 6, FarthestFocus = 100;

    /// <summary>Time constant in seconds with which the aim follows changes of distance.</summary>
    private const float FocusLag = 0.1f;

    /// <summary>Seconds in which a gun comes up again in a fight.</summary>
    private const float RaiseTimeOnAlert = 0.07f;

    /// <summary>The jolt of the view by the lightest gun, as a share of that by one with full recoil.</summary>
    private const float LeastKick = 0.4f, FullRecoil = 4;

    /// <summary>Seconds in which he comes up from behind a cover with it.</summary>
    private const float RiseTime = 0.3f;

    /// <summary>Seconds after a shot for which he stays up behind a cover, where the next click may follow.</summary>
    private const float BetweenClicks = 0.3f;

    private static readonly int BreakRechargeHash = AnimationName.Hash("BreakRecharge"), NoGunHash = AnimationName.Hash("NoGun");
    private static readonly int AlertHash = AnimationName.Hash("Alert");

    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IDefaultView defaultView = null!;

    private IWeapon? weapon;
    private bool skipAim;
    private bool hasSelfieStick;
    private float raiseTime;
    private double usedAt = double.NegativeInfinity;
    private float focusDistance = FarthestFocus;

    public bool HasRange => weapon?.HasRange() == true;

    /// <summary>Tip on the weapon in his hand, if it needs one.</summary>
    public string? Tip => weapon?.WeaponType == WeaponType.Kinetic ? TipType.Porter : null;

    /// <summary>Whether the weapon works without being raised, or an ability needs the hands.</summary>
    public bool IsSkipAim => skipAim || !abilityManager.IsCanShot();

    public bool IsAiming => !IsSkipAim && (IsAimHeld || IsFiring);

    /// <summary>Whether he aims, or has shot so lately that he may do so again at any moment.</summary>
    public bool IsInGunfight => IsAiming || (HasRange && PlayerWeaponManager.IsOnGuard);

    /// <summary>Whether the weapon is raised, including a moment after aiming.</summary>
    public bool IsRaised => Animator.GetFlag(HumanoidAnimationsContainer.AimAnimationParameterHash);

    /// <summary>Whether he fires or is about to, so that he faces the view and does not sprint.</summary>
    public bool IsInUse => IsAimHeld || IsFiring;

    public bool IsAttackHeld => IsAimHeld || PlayerWeaponManager.IsTriggerHeld(ShotSlot.Shoot);

    /// <summary>Whether he does not need the weapon up for a moment, as while he reloads or between two bursts.</summary>
    public bool CanBeLow => IKController.ReloadLeft > RiseTime || (!IsThrowing && actor.Clock.Now > usedAt + BetweenClicks);

    public bool IsThrowing => PlayerWeaponManager.IsSlotShooting(ShotSlot.Throw);

    /// <summary>Whether the player wants to aim with a melee weapon.</summary>
    public bool IsMeleeAim => IsForBlows && IsAttackHeld;

    /// <summary>Whether he strikes with what he holds.</summary>
    public bool IsForBlows => !HasRange && !IsSkipAim && !IsThrowing;

    /// <summary>Whether he strikes with an ability, as with his foot.</summary>
    public bool IsStrikingOtherwise => abilityManager.IsStriking;

    public bool CanKick => abilityManager.KickInput != InputType.None;

    public bool IsShootingOrReloading
        => IsFiring || PlayerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().IsReloading() == true;

    public bool CanTakeSelfie => !actor.IsFighting && actor.IsOnGround() && !IsAiming;

    protected override IPlayerPresenter Holder => actor.Body;

    /// <summary>Whether the player holds the key for aiming.</summary>
    public bool IsAimHeld => actor.Inputs.IsHeld(InputType.Aim);

    private bool IsGrenade => weapon?.WeaponType == WeaponType.Grenade;

    private Vector3 Shoulders => actor.Body.GetTransform().Position + Vector3.UnitY * (ShoulderHeight * PlayerManager.GetModelHeight());

    public void Start()
    {
        IKController.Init(actor.Body);
        IKController.SetMultiplier((PlayerManager.GetArchetype() as TransformerArchetypeInfo)?.IkParameter ?? 1);
        IKController.SetRifleOffset(actor.Traits.RifleOffset);
        IKController.TryRemoveIKPoints();
        Begin();
    }

    public void Stop()
    {
        End();
        Animator.Set(PlayerAnimationsContainer.AimWithGrenadeHash, false);
        defaultView.SwitchShootButtons(ShootButtonType.Shoot);
        actor.Body.ShowWeapon(IsWanted());
        SetDelays(0, 0);
    }

    public override void Apply(IWeapon? newWeapon)
    {
        weapon = newWeapon;
        if (weapon == null) return;
        var gun = weapon as IRangeWeapon;
        skipAim = gun?.SkipAim == true || weapon.WeaponType == WeaponType.AbilityWeapon;
        hasSelfieStick = PlayerActorUtils.IsSelfieStick(PlayerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot));
        if (IsGrenade) BreakReload();
        if (weapon is IMeleeWeapon melee)
        {
            actor.Fight.SetMeleeFightMoveInfos(melee.Moves);
            actor.Fight.SetWeapon(melee, melee.GameplayModel == null ? null : actor.Body.GetMuzzleTransform());
        }

        bool isAimed = HasRange && !IsSkipAim;
        Animator.Set(PlayerAnimationsContainer.HasWeaponHash, isAimed);
        Animator.Set(NoGunHash, weapon.GameplayModel == null || IsGrenade);
        float throwUp = gun?.ThrowUpDelay ?? 0;
        if (isAimed) SetDelays(MathF.Max(actor.Traits.RaiseTime, throwUp), MathF.Max(actor.Traits.AimDelay, throwUp));
        else SetDelays(0, 0);
        if (isAimed && gun != null && !IsGrenade) IKController.SetWeaponConfig(gun);
        else IKController.TryRemoveIKPoints();
    }

    /// <summary>Called once a frame.</summary>
    public void Process(bool isFighting)
    {
        if (IsInUse) usedAt = actor.Clock.Now;
        PlayerWeaponManager.SetDelayAimTime(raiseTime, actor.IsDucking ? RiseTime : RaiseTimeOnAlert);
        bool isUp = !isFighting && HasRange && !IsSkipAim && !IsGrenade && (IsAiming || IsRaised);
        float nextRaiseTime = PlayerWeaponManager.GetRaiseTime();
        IKController.SetDelay(isUp ? nextRaiseTime : raiseTime);
        IKController.SetIKWeight(isUp ? 1 : 0);
        Animator.Set(AlertHash, nextRaiseTime < raiseTime);
        Animator.Set(PlayerAnimationsContainer.AimWithGrenadeHash, IsThrowing);
        if (!isFighting) Point();

        var selfieButton = CanTakeSelfie ? ShootButtonType.Selfie : ShootButtonType.None;
        defaultView.SwitchShootButtons(hasSelfieStick ? selfieButton : ShootButtonType.Shoot);
        bool isShown = IsWanted() && !IsHiddenByRunning();
        actor.Body.ShowWeapon(isShown);
        IKController.SetWeaponShown(isShown);
    }

    protected override void PutDown()
    {
        BreakReload();
        // Else a quick jab would land with the damage of the next weapon.
        actor.Fight.Release();
    }

    protected override void OnAttack(PlayerWeaponEventParameters news)
    {
        if (IsSkipAim || weapon?.GameplayModel == null) return;
        Animator.Pull(IsGrenade ? HumanoidAnimationsContainer.NpcThrowGrenadeHash : HumanoidAnimationsContainer.ShootHash);
        IKController.SetHitPosition(news.HitPosition);
        IKController.PlayerShoot();
        if (weapon is IRangeWeapon && !IsGrenade)
            cameraManager.NoteShot(float.Lerp(LeastKick, 1, Math.Clamp(news.RecoilForce / FullRecoil, 0, 1)));
    }

    protected override void OnStartReload(PlayerWeaponEventParameters news)
    {
        // The next grenade is taken unseen. A gun's stats may have changed since it was taken in hand.
        if (news is not { Slot: ShotSlot.Shoot, Weapon: IRangeWeapon gun } || IsGrenade) return;
        IKController.SetWeaponConfig(gun);
        Animator.Release(BreakRechargeHash);
        Animator.Pull(HumanoidAnimationsContainer.ReloadHash);
        IKController.PlayerRecharge();
    }

    private void Point()
    {
        var aim = FindAim();
        IKController.SetPlayerLookAtDirection(aim);
        IKController.SetRoom(FindRoom(aim));
        IKController.Rise = IsAiming && PlayerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot) is RangeWeaponTypeControl gun
            ? gun.FindRise(IKController.Risen) : 0;
        Animator.Set(HumanoidAnimationsContainer.AimAngleAnimationParameterHash, float.RadiansToDegrees(MathF.Asin(Math.Clamp(aim.Y, -1, 1))));
    }

    /// <summary>Direction from his shoulders to what lies under the crosshair, or to whoever stands at the feet of a giant.</summary>
    private Vector3 FindAim()
    {
        if (!cameraManager.IsCurrentModeForPlayer()) return actor.Body.GetTransform().Forward;
        if ((PlayerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot) as WeaponTypeControl)?.FindAtFeet() is { } near) return (near - Shoulders).Unit();
        var focus = cameraManager.GetCameraFocus(-1);
        float distance = focus.GotObject ? MathF.Max(focus.RayHit.Distance, NearestFocus) : FarthestFocus;
        focusDistance += (distance - focusDistance) * Numbers.Approach(FocusLag, actor.Clock.Delta);
        var ray = cameraManager.GetShootRay();
        return (ray.Origin + ray.Direction * focusDistance - Shoulders).Unit();
    }

    /// <summary>Free distance for the weapon before something solid.</summary>
    private float FindRoom(Vector3 aim)
    {
        // His forearms are as thick as that, and a little to the right of and below his shoulders.
        const float reach = WeaponHands.WeaponReach, thickness = 0.12f, below = 0.12f, aside = 0.14f;
        var elbow = Shoulders + Vector3.Cross(Vector3.UnitY, aim).Unit() * aside - Vector3.UnitY * below;
        var hit = actor.World.Physics.Sweep(Probe.Sphere(elbow, thickness), aim, reach - thickness, PlayerManager.GetWallLayerMask());
        return hit.Found ? hit.Distance + thickness : reach;
    }

    private bool IsWanted() => PlayerWeaponManager.GetLastUsedControl()?.IsShow() != false;

    /// <summary>False while a heavy weapon is held, which rules out sprinting.</summary>
    private bool IsHiddenByRunning()
    {
        if (weapon is not { IsHideDuringRunning: true } || IsAiming || IsRaised || IsShootingOrReloading) return false;
        return actor.IsOnGround() && (actor.Inputs.IsHeld(InputType.Sprint) || actor.Movement.IsExhausted);
    }

    /// <param name="raising">Seconds in which the gun comes up.</param>
    /// <param name="staying">Seconds for which it stays up.</param>
    private void SetDelays(float raising, float staying)
    {
        raiseTime = raising;
        PlayerWeaponManager.SetDelayAimTime(raising, RaiseTimeOnAlert);
        actor.Movement.SetWeaponDelay(staying);
        actor.Fight.SetWeaponDelay(staying);
    }

    private void BreakReload()
    {
        Animator.Release(HumanoidAnimationsContainer.ReloadHash);
        Animator.Pull(BreakRechargeHash);
        IKController.BreakRecharge();
    }
}
