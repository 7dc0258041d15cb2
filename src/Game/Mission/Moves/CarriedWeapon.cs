using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Moves;

/// <summary>The weapon of a hero who glides, flies or skates: its clips, its sounds and the inverse kinematics that aim it.</summary>
internal sealed class CarriedWeapon : HeldWeapon
{
    private const float DefaultDelayAimTime = 0.5f, MaxAimDistance = 50, ShoulderHeight = 1.4f;

    /// <summary>Least distance in metres of the aim; anything nearer would twist his arms.</summary>
    private const float NearestFocus = 10;

    [Inject] private ICameraManager cameraManager = null!;

    private IPlayerPresenter body = null!;
    private bool skipAim;
    private bool isGrenade;

    /// <summary>Largest angle in degrees between weapon and body.</summary>
    public required int TurnAngleLimit { get; init; }

    /// <summary>Whether the weapon is raised all the time, so that a shot never waits for it.</summary>
    public bool IsAlwaysRaised { get; init; }

    /// <summary>Filter for the ranged weapons of this mode; others are hidden.</summary>
    public Predicate<IWeapon> Allows { get; init; } = _ => true;

    public Action? Shot { get; init; }

    /// <summary>Whether he has a ranged weapon and may use it.</summary>
    public bool HasRangeWeapon { get; private set; }

    /// <summary>Whether the weapon must be raised to fire, unlike a beam from the eyes.</summary>
    public bool NeedAim => HasRangeWeapon && !skipAim;

    /// <summary>Seconds that it takes to raise the weapon.</summary>
    public float AimDelayTime { get; private set; }

    protected override IPlayerPresenter Holder => body;

    public void Start(IPlayerPresenter presenter)
    {
        body = presenter;
        IKController.Init(presenter);
        Begin();
    }

    public void Stop()
    {
        End();
        PlayerWeaponManager.SetDelayAimTime(0);
        HasRangeWeapon = false;
    }

    public override void Apply(IWeapon? newWeapon)
    {
        var gun = newWeapon as IRangeWeapon;
        HasRangeWeapon = gun != null && Allows(newWeapon!);
        (skipAim, isGrenade) = (gun?.SkipAim == true, newWeapon?.WeaponType == WeaponType.Grenade);
        AimDelayTime = NeedAim ? MathF.Max(DefaultDelayAimTime, gun!.ThrowUpDelay) : 0;
        PlayerWeaponManager.SetDelayAimTime(IsAlwaysRaised ? 0 : AimDelayTime);
        IKController.SetDelay(AimDelayTime);
        if (NeedAim && !isGrenade) IKController.SetWeaponConfig(gun!);
        else IKController.TryRemoveIKPoints();
        IKController.ChangeCurrentYLimit(TurnAngleLimit);
        Animator.Set(PlayerAnimationsContainer.HasWeaponHash, NeedAim && !isGrenade);
    }

    /// <summary>Called once a frame.</summary>
    /// <param name="isPutAway">Whether he needs his hands for something else.</param>
    public void Process(bool isAiming, bool isPutAway = false)
    {
        bool isRaised = isAiming && !isPutAway && NeedAim;
        body.ShowWeapon(NeedAim && !isPutAway);
        Animator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, isRaised);
        IKController.SetIKWeight(isRaised ? 1 : 0);
        IKController.SetPlayerLookAtDirection(FindAim());
    }

    /// <summary>Applies the IK of the hands; call it in the pose callback of the first layer.</summary>
    public void Pose() => IKController.ProcessPlayerAnimatorIK();

    protected override void PutDown() => IKController.BreakRecharge();

    protected override void OnAttack(PlayerWeaponEventParameters news)
    {
        Shot?.Invoke();
        if (news.Weapon?.WeaponType == WeaponType.Grenade) Animator.Pull(HumanoidAnimationsContainer.NpcThrowGrenadeHash);
        else if (NeedAim)
        {
            Animator.Pull(HumanoidAnimationsContainer.ShootHash);
            IKController.SetHitPosition(news.HitPosition);
            IKController.PlayerShoot();
        }
    }

    protected override void OnStartReload(PlayerWeaponEventParameters news)
    {
        if (news.Slot != ShotSlot.Shoot || !NeedAim || isGrenade) return;
        Animator.Pull(HumanoidAnimationsContainer.ReloadHash);
        IKController.PlayerRecharge();
    }

    private Vector3 FindAim()
    {
        var place = body.GetTransform();
        if (!cameraManager.IsCurrentModeForPlayer()) return place.Forward;
        var (focus, ray) = (cameraManager.GetCameraFocus(-1), cameraManager.GetShootRay());
        float distance = focus.GotObject ? Math.Clamp(focus.RayHit.Distance, NearestFocus, MaxAimDistance) : MaxAimDistance;
        return (ray.Origin + ray.Direction * distance - place.ShownPosition - place.Up * ShoulderHeight).Unit();
    }
}
