using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Turrets;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The weapons of the hero in a vehicle: its guns, or where it has none whatever of his own he can fire with one hand.</summary>
public sealed class ActorVehicleWeapon : ISubBean
{
    /// <summary>Distance ahead at which guns point where there is nothing to aim at, in metres.</summary>
    private const float CameraRayLength = 400;

    /// <summary>Angle by which he can turn round to shoot, in degrees. His back can't follow any farther.</summary>
    private const float ShootAnimationLimit = 135;

    /// <summary>Seconds in which his arm comes up, and for which it stays up after the last shot.</summary>
    private const float RaiseSeconds = 0.35f, LowerSeconds = 0.8f;

    /// <summary>Seconds for which his crosshair stays after he has turned the view.</summary>
    private const float LookSeconds = 1.5f;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    private ActorInputs inputs = null!;
    private IVehicleView view = null!;
    private VehicleContainer vehicle = null!;
    private ComplexPlayerPresenter hero = null!;
    private HumanoidInVehicleIKController ik = null!;
    private double lastUse;
    private bool hasCrosshair;

    /// <summary>Weapon that he held on foot and can't fire here, with the one that has replaced it.</summary>
    private (WeaponInfo Held, WeaponInfo Taken)? exchange;

    private VehicleInfo Info => vehicle.Info;
    private bool HasGuns => Info.MainGunAvailable || Info.SecondGunAvailable;

    /// <summary>Whether somebody, a vehicle or a prop lies under the crosshair.</summary>
    private bool HasTarget => cameraManager.GetCameraFocus(0).HitId is var id && id != RuntimeIDUtils.UndefinedID && id != vehicle.Status.VehicleID;

    /// <summary>Whether he can shoot: the vehicle has a gun, or he one that he can fire from it.</summary>
    public bool IsCanShoot
        => HasGuns || (!Info.Kind.EnclosesDriver && playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot)?.CanShootFromCar == true);

    public void Init(IVehicleView vehicleView, VehicleContainer driven, ComplexPlayerPresenter driver, HumanoidInVehicleIKController limbs)
    {
        (view, vehicle, hero, ik, lastUse, hasCrosshair) = (vehicleView, driven, driver, limbs, double.NegativeInfinity, false);
        playerWeaponManager.SetModifier(new VehicleWeaponModifier(vehicle, HasGuns));
        view.CrossHairToggle(false);
        SetupGun(ShotSlot.Shoot, Info.MainGunWeaponName, TurretSlot.MainGun, Info.MainGunAimed);
        SetupGun(ShotSlot.Fire, Info.SecondGunWeaponName, TurretSlot.SecondGun, Info.SecondGunAimed);
        view.MainShootButtonToggle(Info.MainGunAvailable);
        view.SecondShootButtonToggle(Info.SecondGunAvailable);
        playerWeaponManager.AddListener<ChangeWeaponEvent>(OnWeaponChange, EventContextType.Scene);
        if (HasGuns) return;
        playerWeaponManager.AddListener<PlayerAttackEvent>(OnShot, EventContextType.Scene);
        if (!Info.Kind.EnclosesDriver) TakeHandWeapon();
        ShowHandWeapon();
        playerWeaponManager.SetDelayAimTime(RaiseSeconds);
        inputs = new(inputManager);
        inputs.FollowButton(InputType.Shoot, evenIfDownAlready: true);
    }

    public void DeInit()
    {
        playerWeaponManager.RemoveListener<ChangeWeaponEvent>(OnWeaponChange, EventContextType.Scene);
        playerWeaponManager.SetModifier(null);
        playerWeaponManager.Unmount(ShotSlot.Shoot);
        playerWeaponManager.Unmount(ShotSlot.Fire);
        if (HasGuns) return;
        TakeBackHeldWeapon();
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnShot, EventContextType.Scene);
        inputs.StopListening();
        playerWeaponManager.SetDelayAimTime(0);
        ik.IsShooting = ik.IsReloading = false;
    }

    /// <summary>Aims and fires once a frame, while he lives.</summary>
    public void Process()
    {
        if (HasGuns) return;
        double now = hero.Clock.Now;
        ik.IsReloading = IsCanShoot && playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().IsReloading() == true;
        if (ik.IsReloading || (IsCanShoot && (inputs.IsHeld(InputType.Shoot) || playerWeaponManager.IsShooting()))) lastUse = now;
        bool isRaised = now - lastUse < LowerSeconds;
        if (isRaised != ik.IsShooting)
        {
            ik.IsShooting = isRaised;
            hero.ShowWeapon(isRaised);
        }
        if (isRaised) ik.SetPlayerLookAtDirection(FindAim(), hero.Transform.Position);
        ShowCrosshair();
    }

    /// <summary>Turns the turrets after the view, once a physics step.</summary>
    public void Step(float delta)
    {
        if (!HasGuns) return;
        var (focus, ray) = (cameraManager.GetCameraFocus(CameraRayLength), cameraManager.GetShootRay());
        bool isAhead = focus.GotObject && Vector3.Dot(focus.RayHit.Point - vehicle.Transform.Position, cameraManager.GetGameCameraForward()) > 0;
        vehicle.Model.Turrets.AimProcess(isAhead ? focus.RayHit.Point : ray.Origin + ray.Direction * CameraRayLength, delta);
    }

    private void SetupGun(ShotSlot slot, Key<WeaponInfo> weapon, TurretSlot turret, bool isAimed)
    {
        if (weapon.IsNone) return;
        var info = databaseManager.GetInfo(weapon);
        string icon = info.WeaponType == WeaponType.Projectile ? "launcher" : "target";
        if (slot == ShotSlot.Shoot) view.SetMainShootButtonIcon(icon);
        else view.SetSecondShootButtonIcon(icon);
        playerWeaponManager.Mount(info, slot, vehicle.Model.Turrets.GetFireTransforms(turret), isAimed);
        view.CrossHairToggle(!info.HideCrosshair);
    }

    /// <summary>
    /// Takes a weapon in hand: keeps what he holds if it will do, else takes the heaviest that does and has rounds, else his fist. An empty one would only
    /// complain that it is.
    /// </summary>
    private void TakeHandWeapon()
    {
        var held = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        if (held == null || held.CanShootFromCar || held.WeaponSlot == WeaponSlot.Fist || playerWeaponManager.IsSwitchLock(ShotSlot.Shoot)) return;
        bool isEndless = playerWeaponManager.IsInfinityAmmo(ShotSlot.Shoot);
        var fitting = playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.CanShootFromCar && (isEndless || !playerWeaponManager.IsDry(weapon)));
        if (fitting.Count == 0) fitting = playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.WeaponSlot == WeaponSlot.Fist);
        if (fitting.MaxBy(weapon => (int)weapon.WeaponSlot) is not { } chosen) return;
        exchange = (held, chosen);
        playerWeaponManager.Equip(chosen, ShotSlot.Shoot);
    }

    /// <summary>Gives him back what he held, unless he has chosen another weapon meanwhile.</summary>
    private void TakeBackHeldWeapon()
    {
        if (exchange is var (held, taken) && playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) == taken && !playerWeaponManager.IsSwitchLock(ShotSlot.Shoot)
            && playerWeaponManager.Carries(ShotSlot.Shoot, held.Equals)) playerWeaponManager.Equip(held, ShotSlot.Shoot);
        exchange = null;
    }

    /// <summary>Finds the place to aim at: that of the view, as far as he can turn round.</summary>
    private Vector3 FindAim()
    {
        var aim = hero.Transform.DirectionToLocal(cameraManager.GetShootRay().Direction);
        float turn = Math.Clamp(aim.Yaw(), -ShootAnimationLimit, ShootAnimationLimit);
        return hero.Transform.DirectionToWorld((Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(turn)) * aim.Flat().Length()).WithY(aim.Y));
    }

    /// <summary>Shows the weapon on its button, which names the key: it is another at the wheel.</summary>
    private void ShowHandWeapon()
    {
        var weapon = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        ShowCrosshair();
        if (HasGuns) return;
        view.SetMainShootButtonIcon("target");
        view.MainShootButtonToggle(IsCanShoot && weapon?.HasRange() == true);
    }

    /// <summary>
    /// Shows the crosshair of his own weapon once he fires or looks for something to fire at, and for as long as that lies under it: else it would lie on the roof
    /// before him.
    /// </summary>
    private void ShowCrosshair()
    {
        hasCrosshair = HasGuns || ik.IsShooting || cameraManager.HasLookedAround(LookSeconds) || (hasCrosshair && HasTarget);
        view.CrossHairToggle(hasCrosshair && IsCanShoot && playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot)?.HideCrosshair != true);
    }

    private void OnShot(PlayerWeaponEventParameters shot)
    {
        if (shot.Slot == ShotSlot.Shoot) hero.GetAnimator().Pull(HumanoidAnimationsContainer.ShootHash);
    }

    private void OnWeaponChange(PlayerWeaponEventParameters news)
    {
        if (news is not { Equip: true, Slot: ShotSlot.Shoot }) return;
        hero.ShowWeapon(ik.IsShooting);
        ShowHandWeapon();
        soundManager.Play(SoundType.ChooseGun, hero.Transform, 0);
    }
}

/// <summary>Moves the start of shots outside the vehicle, and limits them to the direction of its guns or his arm.</summary>
internal sealed class VehicleWeaponModifier(VehicleContainer vehicle, bool hasGuns) : IWeaponModifier
{
    /// <summary>Angles by which mounted guns fire to the side and up, in radians, and by which a shot may leave a hand askew, in degrees.</summary>
    private const float XMaxAngle = MathF.PI / 3, YMaxAngle = MathF.PI / 4, MostAskew = 10;

    /// <summary>Height of a shot's direction below which nothing limits that from a helicopter: its guns hang free, over whoever stands below.</summary>
    private const float Steep = -0.7f;

    private readonly Box bounds = new(vehicle.Info.VehicleDimensions * new Vector3(-0.5f, 0, -0.5f),
        vehicle.Info.VehicleDimensions * new Vector3(0.5f, 1, 0.5f));

    public Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 direction, float distance)
        => ShotUtils.BoundsExitPoint(bounds, vehicle.Transform, rayStart, direction, distance);

    public float GetSecondsToAim(Transform muzzle) => vehicle.Model.Turrets.GetSecondsToAim(muzzle);

    public Vector3 ClampDirection(Transform muzzle, Vector3 direction)
    {
        if (vehicle.Info.Prototype == VehiclePrototype.Heli && direction.Y < Steep) return direction;
        if (hasGuns) return ShotUtils.GetClampDirection(muzzle, direction, XMaxAngle, YMaxAngle);
        float angle = Vectors.Angle(muzzle.Forward, direction);
        return angle <= MostAskew ? direction : Vector3.Transform(muzzle.Forward,
            Quaternion.Slerp(Quaternion.Identity, Rotations.Between(muzzle.Forward, direction), MostAskew / angle));
    }
}
