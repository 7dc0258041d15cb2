using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Moves;

/// <summary>The weapon of a hero who glides, flies or skates: its clips, its sounds and its aiming IK.</summary>
internal sealed class CarriedWeapon : ISubBean
{
    private const float DefaultDelayAimTime = 0.5f, MaxAimDistance = 50, ShoulderHeight = 1.4f;

    /// <summary>Metres; aiming at anything nearer would twist his arms.</summary>
    private const float NearestFocus = 10;

    private readonly DefaultPlayerActorIKController ikController = new();

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private IPlayerPresenter body = null!;
    private bool skipAim;
    private bool isGrenade;

    /// <summary>Degrees by which the weapon may turn away from his body.</summary>
    public required int TurnAngleLimit { get; init; }

    /// <summary>The weapon is up all the time, so that a shot never waits for it.</summary>
    public bool IsAlwaysRaised { get; init; }

    /// <summary>Which ranged weapons the mode lets him use; others are hidden.</summary>
    public Predicate<IWeapon> Allows { get; init; } = _ => true;

    public Action? Shot { get; init; }

    /// <summary>He has a ranged weapon, and may use it.</summary>
    public bool HasRangeWeapon { get; private set; }

    /// <summary>It must be raised to fire, unlike a beam from the eyes.</summary>
    public bool NeedAim => HasRangeWeapon && !skipAim;

    /// <summary>Also while the weapon comes up for a trigger that was pulled.</summary>
    public bool IsFiring => playerWeaponManager.IsShooting() || playerWeaponManager.IsAiming();

    /// <summary>Seconds that it takes to raise the weapon.</summary>
    public float AimDelayTime { get; private set; }

    private Animator Animator => body.GetAnimator();

    public void Start(IPlayerPresenter presenter)
    {
        body = presenter;
        ikController.Init(presenter);
        Apply(playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetResultingWeapon());
        playerWeaponManager.AddListener<ChangeWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        playerWeaponManager.AddListener<StartReloadEvent>(OnPlayerStartReload, EventContextType.Scene);
        playerWeaponManager.AddListener<EndReloadEvent>(OnPlayerEndReload, EventContextType.Scene);
        playerWeaponManager.AddListener<PlayerAttackEvent>(OnPlayerShoot, EventContextType.Scene);
    }

    public void Stop()
    {
        playerWeaponManager.RemoveListener<ChangeWeaponEvent>(OnChangeWeapon, EventContextType.Scene);
        playerWeaponManager.RemoveListener<StartReloadEvent>(OnPlayerStartReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<EndReloadEvent>(OnPlayerEndReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnPlayerShoot, EventContextType.Scene);
        playerWeaponManager.SetDelayAimTime(0);
        ikController.DeInit();
        HasRangeWeapon = false;
    }

    public void Apply(IWeapon? weapon)
    {
        var gun = weapon as IRangeWeapon;
        HasRangeWeapon = gun != null && Allows(weapon!);
        (skipAim, isGrenade) = (gun?.SkipAim == true, weapon?.WeaponType == WeaponType.Grenade);
        AimDelayTime = NeedAim ? MathF.Max(DefaultDelayAimTime, gun!.ThrowUpDelay) : 0;
        playerWeaponManager.SetDelayAimTime(IsAlwaysRaised ? 0 : AimDelayTime);
        ikController.SetDelay(AimDelayTime);
        if (NeedAim && !isGrenade) ikController.SetWeaponConfig(gun!);
        else ikController.TryRemoveIKPoints();
        ikController.ChangeCurrentYLimit(TurnAngleLimit);
        Animator.Set(PlayerAnimationsContainer.HasWeaponHash, NeedAim && !isGrenade);
    }

    /// <summary>Once a frame.</summary>
    public void Process(bool isAiming)
    {
        bool isRaised = isAiming && NeedAim;
        body.ShowWeapon(NeedAim);
        Animator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, isRaised);
        ikController.SetIKWeight(isRaised ? 1 : 0);
        ikController.SetPlayerLookAtDirection(FindAim());
    }

    /// <summary>In the pose callback of the first layer.</summary>
    public void Pose() => ikController.ProcessPlayerAnimatorIK();

    private Vector3 FindAim()
    {
        var place = body.GetTransform();
        if (!cameraManager.IsCurrentModeForPlayer()) return place.Forward;
        var (focus, ray) = (cameraManager.GetCameraFocus(-1), cameraManager.GetShootRay());
        float distance = focus.GotObject ? Math.Clamp(focus.RayHit.Distance, NearestFocus, MaxAimDistance) : MaxAimDistance;
        return (ray.Origin + ray.Direction * distance - place.ShownPosition - place.Up * ShoulderHeight).Unit();
    }

    private void OnChangeWeapon(PlayerWeaponEventParameters news)
    {
        if (news is not { Equip: true, Slot: ShotSlot.Shoot }) return;
        if (news.Weapon != null) playerManager.ChangeWeapon(news.Weapon);
        ikController.BreakRecharge();
        Apply(news.Weapon);
        soundManager.Play(SoundType.ChooseGun, body.GetTransform(), 0);
    }

    private void OnPlayerShoot(PlayerWeaponEventParameters news)
    {
        Shot?.Invoke();
        if (news.Weapon?.WeaponType == WeaponType.Grenade) Animator.Pull(HumanoidAnimationsContainer.NpcThrowGrenadeHash);
        else if (NeedAim)
        {
            Animator.Pull(HumanoidAnimationsContainer.ShootHash);
            ikController.SetHitPosition(news.HitPosition);
            ikController.PlayerShoot();
        }
    }

    private void OnPlayerStartReload(PlayerWeaponEventParameters news)
    {
        if (news.Slot != ShotSlot.Shoot || !NeedAim || isGrenade) return;
        Animator.Pull(HumanoidAnimationsContainer.ReloadHash);
        ikController.PlayerRecharge();
    }

    private void OnPlayerEndReload(PlayerWeaponEventParameters news) => Animator.Release(HumanoidAnimationsContainer.ReloadHash);
}
