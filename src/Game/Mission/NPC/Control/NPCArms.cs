using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>The weapons of one person: which is in his hand, its target, whether he sees it, and when he may fire.</summary>
public sealed class NPCArms(NPCController owner, NPCWeaponConfig[] npcWeaponsConfig) : ISubBean
{
    /// <summary>Seconds for which a free line of fire is cached; a blocked one for half of that.</summary>
    private const float CheckVisionValidResultPeriod = 0.4f;

    /// <summary>The least cosine between where he faces and where he shoots.</summary>
    private const float SightLineDotForShooting = 0.9f;

    /// <summary>Seconds without a shot after he has got to his feet, and after he has begun to raise the gun: his enemy sees it coming.</summary>
    private const float TimeAfterChangedState = 1, RaiseTime = 0.4f;

    /// <summary>The same for a gun whose beam he lays on his enemy first: time enough to leave his line.</summary>
    private const float SightTime = 1.1f;

    /// <summary>
    /// Seconds from one shot of a boss with such a gun to the next, while he is unhurt and as he is about to fall. Each has a beam of its own, which follows
    /// his enemy so many seconds late: whoever steps aside is missed.
    /// </summary>
    private const float FirstPause = 2.8f, LastPause = 1.7f, BeamDelay = 0.35f;

    /// <summary>Seconds out of sight after which he has to find his target anew.</summary>
    private const double HidingTime = 0.7;

    /// <summary>Seconds for which he swings a grenade back before he throws it.</summary>
    private const float ThrowTime = 0.54f;

    /// <summary>Seconds for which he fires at where a target has hidden, and the metres above its middle at which his shots pass.</summary>
    private const double HoldsDownFor = 7;
    private const float OverHead = 0.45f;

    /// <summary>Shots a second from which on a gun is automatic, the shots of a burst, and the seconds to the next.</summary>
    private const float Automatic = 3;
    private const int Burst = 4;
    private const double BurstPause = 1.2;

    /// <summary>Metres to either side of his line of fire that have to be free of friends.</summary>
    private const float BesideLine = 0.4f;

    /// <summary>
    /// Distance in metres within which only walls count for the line of sight. One who is getting up has no limbs that a ray could hit.
    /// </summary>
    private const float BrawlDistance = 3;

    [Inject] private INPCShootManager shootManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private Marksmanship marksmanship = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;

    private NPCWeaponConfig? currentWeaponConfig = npcWeaponsConfig.FirstOrDefault();
    private Vector3 targetOffset, lastTargetPosition, targetDeltaPosition;
    private double readyAt, blindSince = double.PositiveInfinity;
    private double? throwAt;
    private bool hasLeftGun;
    private int shotsInBurst;

    /// <summary>Where he last saw his target.</summary>
    private Vector3 lastSeen;

    /// <summary>Where the beam of a boss ends; none while he does not lay it on the hero.</summary>
    private Vector3? beam;

    private (Transform? Target, double Until, bool IsSeen) vision;
    private (double Until, bool IsThere) friendInLine;

    public IReadOnlyList<NPCWeaponConfig> Weapons => npcWeaponsConfig;
    public NPCWeaponInfo? CurrentWeapon => (NPCWeaponInfo?)currentWeaponConfig?.Weapon;
    public Transform? ShootTarget { get; private set; }
    public bool HoldsGun => CurrentWeapon?.WeaponType is WeaponType.Range or WeaponType.Projectile;

    /// <summary>The distances between which he likes to use his gun.</summary>
    public float CloseRangeWeaponDistance { get; private set; } = 6;

    public float FarRangeWeaponDistance { get; private set; } = 15;

    /// <summary>Metres within which the gun in his hand does its full damage; 0 without one.</summary>
    public float Reach => (CurrentWeapon as RangeNPCWeaponInfo)?.Shot.MaxRange ?? 0;

    public bool IsRechargeState => currentWeaponConfig is { RechargeInProgress: true } config && !shootManager.IsAvailableToShoot(config);

    /// <summary>Time at which he last had a clear line to somebody, and at which that one came out of hiding.</summary>
    public double SeenAt { get; private set; } = double.NegativeInfinity;

    public double SightedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Whether he aims, and it is not his turn to fire.</summary>
    public bool WaitsToFire { get; private set; }

    /// <summary>Whether his shield covers him from the front: not while he strikes with it, nor while he staggers.</summary>
    public bool IsBehindShield => HasShield && owner is { IsSetUp: true, IsDancing: false, InHitState: false, IsReeling: false, SecondsToHit: null };

    /// <summary>Whether he has one in his hand.</summary>
    public bool HasShield => CurrentWeapon is NPCMeleeWeaponInfo { IsShield: true };

    /// <summary>Whether it is his turn to fire, and nothing keeps him from it: neither a reload nor somebody in his line.</summary>
    public bool IsAboutToFire { get; private set; }

    private SmartNPCPresenter Presenter => owner.Presenter;
    private double Now => Presenter.Clock.Now;
    private Vector3 AimPoint => ShootTarget!.Position + targetOffset;
    private bool HasSight => CurrentWeapon is RangeNPCWeaponInfo { SightType: not VisualEffectType.None };
    private bool AimsAtHero => ShootTarget?.Object.Root == playerManager.GetPlayerTransform().Object.Root;

    public bool IsCurrentWeaponType(WeaponType type) => CurrentWeapon?.WeaponType == type;

    public bool IsHaveWeaponWithType(WeaponType type) => Count(type) > 0;

    /// <summary>Takes a weapon of that kind, any one of several. Without one he keeps what he has.</summary>
    public void ChangeWeapon(WeaponType type)
    {
        int left = Presenter.World.Random.Range(0, Count(type));
        foreach (var config in npcWeaponsConfig)
        {
            if (config.Weapon.WeaponType != type || left-- > 0) continue;
            Take(config);
            return;
        }

        Presenter.World.Log.Warn($"NPC '{owner.Status.NPCInfo}' doesn't have requirement weapon with type: '{type}'");
    }

    public void ChangeWeapon(int weaponIndex) => Take(npcWeaponsConfig[weaponIndex]);

    /// <summary>Lets him come with his gun in his hand, if he has one, so that he need not draw it first.</summary>
    public void BringGun()
    {
        if (Array.Find(npcWeaponsConfig, config => config.Weapon.WeaponType == WeaponType.Range) is not { } gun || gun == currentWeaponConfig) return;
        currentWeaponConfig = gun;
        if (owner.IsSetUp) Apply();
    }

    /// <summary>Puts his gun away for good, so that he has to come near.</summary>
    public void LeaveGun()
    {
        hasLeftGun = true;
        if (HoldsGun && Count(WeaponType.Melee) > 0) ChangeWeapon(WeaponType.Melee);
    }

    public void SetShootTarget(Transform? target, Vector3 offset)
    {
        if (target != ShootTarget) (lastTargetPosition, targetDeltaPosition) = (target?.Position ?? default, default);
        (ShootTarget, targetOffset) = (target, offset);
    }

    public bool IsShootTargetInVision() => IsTargetInVision(ShootTarget, targetOffset);

    public bool IsTargetInVision(Transform? target, Vector3 offset)
    {
        if (target == null || !owner.IsSetUp) return false;
        if (target == vision.Target && Now < vision.Until) return vision.IsSeen;
        var from = Presenter.GetMuzzleProjection();
        float near = CurrentWeapon is NPCMeleeWeaponInfo ? BrawlDistance : 1;
        var result = Vector3.Distance(from, target.Position + offset) <= near && !IsWallBetween(from, target.Position + offset)
            ? VisionResult.InVision : shootManager.TargetInVision(from, target, offset, Presenter.Transform);
        bool isSeen = result == VisionResult.SeeYourself ? vision.IsSeen : result == VisionResult.InVision;
        if (!isSeen) blindSince = Math.Min(blindSince, Now);
        else
        {
            if (Now - blindSince > HidingTime) SightedAt = Now;
            (SeenAt, blindSince, lastSeen) = (Now, double.PositiveInfinity, target.Position + offset);
        }

        vision = (target, Now + (isSeen ? CheckVisionValidResultPeriod : CheckVisionValidResultPeriod / 2), isSeen);
        return isSeen;
    }

    /// <summary>Whether a friend stands between him and his target, or the place where it has hidden.</summary>
    public bool HasFriendInLine()
    {
        if (ShootTarget == null || !owner.IsSetUp || !HoldsGun) return false;
        if (Now < friendInLine.Until) return friendInLine.IsThere;
        var from = Presenter.GetMuzzleProjection();
        var way = AimPoint - from;
        var people = new QueryFilter(Presenter.World.Layers.Mask(MissionLayers.People), Except: Presenter.Transform.Object.Root);
        var met = Presenter.World.Physics.Sweep(Probe.Sphere(from, BesideLine), way, MathF.Max(0, way.Length() - 2 * BesideLine), people).Collider;
        friendInLine = (Now + CheckVisionValidResultPeriod / 2, npcManager.GetFraction(RuntimeIDUtils.OwnerOf(met)) == owner.Status.NPCInfo.Fraction);
        return friendInLine.IsThere;
    }

    /// <summary>Fires if the weapon is ready and he faces his target; else shows a reload that has begun.</summary>
    public void ShootInTarget() => Shoot(at: null);

    /// <summary>Fires over the place where his target has just hidden, so that it stays there.</summary>
    public void HoldDown()
    {
        if (IsShootTargetInVision() || Now - SeenAt >= HoldsDownFor || !IsCurrentWeaponType(WeaponType.Range)) return;
        var over = lastSeen + Vector3.UnitY * OverHead;
        Shoot(AimsAtHero ? marksmanship.PassOver(over) : over);
    }

    private void Shoot(Vector3? at)
    {
        if (!owner.IsSetUp || currentWeaponConfig is not { } config || ShootTarget == null || owner.InHitState || throwAt != null) return;
        if (!shootManager.IsAvailableToShoot(config)) ShowReload(config);
        else if (Now > readyAt && owner.IsAllowToShoot && IsOnSightLine() && !HasFriendInLine() && Presenter.GetWeaponMuzzle(out var muzzle)) Fire(config, muzzle, at);
    }

    /// <summary>Prepares the weapons once he has got a body.</summary>
    internal void Init()
    {
        (readyAt, throwAt, vision, friendInLine, ShootTarget) = (Now + TimeAfterChangedState, null, default, default, null);
        if (Array.Find(npcWeaponsConfig, config => config.Weapon is RangeNPCWeaponInfo) is { } gun) NoteDistances(gun);
        Apply();
    }

    internal void Step()
    {
        var (model, pose) = (Presenter.ModelHelperInstance, Presenter.ModelHelperInstance.Pose);
        if (ShootTarget != null) (targetDeltaPosition, lastTargetPosition) = (ShootTarget.Position - lastTargetPosition, ShootTarget.Position);
        bool isHisTurn = owner.IsAiming && IsHisTurn();
        WaitsToFire = owner.IsAiming && !isHisTurn && HoldsGun;
        IsAboutToFire = isHisTurn && HoldsGun && !IsRechargeState && vision.IsSeen && vision.Target == ShootTarget;
        // While he reloads, nothing shows whom he will aim at.
        if ((!isHisTurn || (HasSight && IsRechargeState)) && HoldsGun) readyAt = Math.Max(readyAt, Now + (HasSight ? SightTime : RaiseTime));
        bool sights = isHisTurn && HasSight && AimsAtHero && !IsRechargeState && Now > readyAt - SightTime && IsShootTargetInVision();
        beam = sights && owner.Status.NPCInfo.IsBoss
            ? Vector3.Lerp(beam ?? AimPoint, AimPoint, Numbers.Approach(BeamDelay, Presenter.Clock.Delta)) : null;
        if (sights && Presenter.GetWeaponMuzzle(out var muzzle)) shootManager.ShowSight(currentWeaponConfig!, muzzle, beam ?? AimPoint);
        // One sees who fires next.
        pose.Hands.IsLowered = owner.IsAiming && !isHisTurn;
        // Until he has turned round, the gun goes with the body.
        var way = owner.IsAiming && !owner.InHitState ? (AimPoint - Presenter.GetMuzzleProjection()).Unit() : (Vector3?)null;
        pose.Aim = way is { } wanted && Vector3.Dot(wanted.Flat().Unit(), Presenter.Transform.Forward) < 0.6f ? Presenter.Transform.Forward : way;
        model.Shield.IsEnabled = IsBehindShield;
        model.Animator.Set(PlayerAnimationsContainer.HasWeaponHash, HoldsGun);
        model.Animator.Set(PlayerAnimationsContainer.AimWithGrenadeHash, Now < throwAt);

        if (throwAt == null || Now < throwAt) return;
        throwAt = null;
        if (ShootTarget == null || owner.InHitState || !Presenter.GetWeaponMuzzle(out var hand)) return;
        model.Animator.Pull(HumanoidAnimationsContainer.NpcThrowGrenadeHash);
        Presenter.ToggleWeaponVisible(false);
        shootManager.ThrowGrenade(Presenter.ID, currentWeaponConfig!, hand, Presenter.GetMuzzleProjection(), ShootTarget.Position);
    }

    /// <summary>Whether it is his turn to fire. Those who aim at the hero take turns, and whoever reloads leaves his to another.</summary>
    private bool IsHisTurn()
        => !AimsAtHero || currentWeaponConfig!.RechargeStartTime >= 0
            || marksmanship.MayFire(Presenter.ID, Presenter.Transform.Position, IsCurrentWeaponType(WeaponType.Projectile), Now - SeenAt > HoldsDownFor);

    private int Count(WeaponType type)
    {
        if (hasLeftGun && type != WeaponType.Melee) return 0;
        int count = 0;
        foreach (var config in npcWeaponsConfig) count += config.Weapon.WeaponType == type ? 1 : 0;
        return count;
    }

    private void Take(NPCWeaponConfig config)
    {
        if (config == currentWeaponConfig) return;
        (currentWeaponConfig, throwAt) = (config, null);
        if (!owner.IsSetUp) return;
        Apply();
        if (!config.ChangeWeaponInProgress && config.Weapon is IRangeWeapon)
            (config.ChangeWeaponInProgress, config.ChangeWeaponStartTime) = (true, Now);
    }

    private void Apply()
    {
        Presenter.PlaceWeaponInHand(CurrentWeapon);
        if (HoldsGun) NoteDistances(currentWeaponConfig!);
    }

    private void NoteDistances(NPCWeaponConfig config)
    {
        var gun = (RangeNPCWeaponInfo)config.Weapon;
        (CloseRangeWeaponDistance, FarRangeWeaponDistance) = (gun.MinUsageDistance, gun.MaxUsageDistance);
    }

    private bool IsWallBetween(Vector3 from, Vector3 to) => Presenter.World.Physics.IsBlocked(from, to, MissionLayers.Cover(Presenter.World.Layers));

    private bool IsOnSightLine()
        => Vector3.Dot((AimPoint - Presenter.Transform.Position).Flat().Unit(), Presenter.Transform.Forward.Flat().Unit()) >= SightLineDotForShooting;

    private void Fire(NPCWeaponConfig config, Transform muzzle, Vector3? at)
    {
        if (!HoldsGun)
        {
            Presenter.ToggleWeaponVisible(true);
            throwAt = Now + ThrowTime;
            return;
        }

        var from = Presenter.GetMuzzleProjection();
        Presenter.GetAnimator().Pull(HumanoidAnimationsContainer.ShootHash);
        Presenter.ModelHelperInstance.Pose.Hands.Kick();
        bool isRocket = IsCurrentWeaponType(WeaponType.Projectile);
        var goal = at ?? (AimsAtHero ? marksmanship.Aim(Presenter.ID, from, beam ?? AimPoint, SightedAt, isRocket) : AimPoint);
        if (isRocket) shootManager.ShootProjectile(Presenter.ID, config, muzzle, from, goal, targetDeltaPosition);
        else shootManager.NPCShoot(Presenter.ID, config, muzzle, from, (goal - from).Unit());
        if (beam != null) readyAt = Now + Numbers.Lerp(LastPause, FirstPause, owner.Status.CurrentHP / owner.Status.MaxHP);
        if (++shotsInBurst < Burst) return;
        shotsInBurst = 0;
        if (AimsAtHero && config.Weapon is IRangeWeapon { FireRate: > Automatic } && marksmanship.IsForBursts(Presenter.ID)) readyAt = Now + BurstPause;
    }

    private void ShowReload(NPCWeaponConfig config)
    {
        if (config.RechargeStartTime < 0 || config.RechargeInProgress) return;
        config.RechargeInProgress = true;
        if (CurrentWeapon is not RangeNPCWeaponInfo { Model: not "" } gun || !HoldsGun) return;
        Presenter.GetAnimator().Pull(HumanoidAnimationsContainer.ReloadHash);
        soundManager.Play(gun.Shot.RechargeSound, Presenter.Transform, 0);
    }
}
