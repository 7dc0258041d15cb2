using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Vehicle.Turrets;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The base of control modes for vehicles that roll along streets.</summary>
public abstract class WheeledActor : DrivingActor
{
    /// <summary>How far the throttle opens for a driver without skill.</summary>
    private const float DefaultAccelerationLimit = 0.5f;

    /// <summary>Angular impulse of a shot in newton metre seconds, for each kilogram of the vehicle and unit of the gun's recoil.</summary>
    private const float RecoilTorque = 0.107f;

    /// <summary>Seconds for which its tyres slip aside after it has struck what nothing moves, and the cosine to its length up to which it only grazes that.</summary>
    private const float StrikeSlipSeconds = 0.25f, Glancing = 0.86f;

    /// <summary>Metres ahead within which something stops it.</summary>
    private const float WallReach = 0.8f;

    /// <summary>Speeds with which it shoves a vehicle that keeps it from setting off, ahead and up, and the seconds before it does so again.</summary>
    private const float ShoveSpeed = 4, ShoveLift = 1.5f, ShoveSeconds = 0.6f;

    /// <summary>Speed along the other's side from which a touch is a graze, in metres a second and as a share of the whole.</summary>
    private const float LeastGrazeSpeed = 3, GrazeShare = 0.8f;

    /// <summary>Metres before its nose, or behind its tail, within which people make room as it drives off.</summary>
    private const float PushedWay = 1;

    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ICarView carView = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    private VehicleSoundController sounds = null!;
    private JumpAsideVehicleController jumpAside = null!;
    private CornerSlip? cornerSlip;
    private double nextShove;

    /// <summary>Whether the throttle has not moved it for so long that nothing will.</summary>
    public bool IsWedged => Held != null && Driver.IsWedged;

    protected CarPresenter Car { get; private set; } = null!;
    protected CarDriver Driver { get; private set; } = null!;
    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;

    /// <summary>Whether shots of the hero throw the vehicle back.</summary>
    protected virtual bool HasRecoil => false;

    /// <summary>Whether it has four wheels and no tracks or legs.</summary>
    private bool HasFourWheels => Vehicle.Info.Prototype is VehiclePrototype.Car or VehiclePrototype.Transformer;

    public override bool IsOnGround() => Held != null && Car.Vehicle.IsOnGround;

    public override void ResetVelocity()
    {
        base.ResetVelocity();
        cornerSlip?.Forget();
    }

    protected override void BeginDrive()
    {
        Car = (CarPresenter)Vehicle.Presenter;
        var status = (CarStatus)Vehicle.Status;
        status.PlayerCanUseRollAssist = Car.Transform.Up.Y > 0;
        (Driver, sounds, jumpAside) = (new(Car.Vehicle, status), new(Depot.Sounds, status, Car), new(Depot.Dialer, Vehicle, isHeros: true));
        cornerSlip = HasFourWheels ? new(Car, Vehicle.Info.VehicleDimensions) : null;
        gpsManager.SetActiveGps(true);
        vehicleEffectManager.AddEffectCreator(Car, EffectPriority.Player);
        Inputs.OnPress(InputType.VehicleBeaconLights, () => SwitchBeacon(!status.BeaconLightEnable && !VehicleMotorInWater));
        Inputs.OnPress(InputType.NextStation, carView.NextStation);
        OpenPanel();
        View.InteractButtonCooldown();
        View.SetHaveBeaconLight(Car.Model.BeaconLights != null);
        SwitchBeacon(status.BeaconLightEnable);
        if (HasRecoil) playerWeaponManager.AddListener<PlayerAttackEvent>(OnPlayerShoot, EventContextType.Scene);
    }

    protected virtual void OpenPanel()
    {
        carView.Open();
        carView.SetVehicleControlPanel(Vehicle.Info);
    }

    protected override void EndDrive()
    {
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnPlayerShoot, EventContextType.Scene);
        sounds.Stop();
        gpsManager.SetActiveGps(false);
        Car.Car.Lights!.IsBraking = false;
        vehicleEffectManager.RemoveEffectCreator(Car);
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        var info = Vehicle.Info;
        Driver.SpeedLimit = info.SpeedLimitAt(SpeedStat);
        Driver.AccInputLimit = AccelerationStat + DefaultAccelerationLimit;
    }

    protected override void ProcessDrive()
    {
        sounds.Process(Clock.Delta);
        jumpAside.ProcessUpdate(Clock.Delta, IsPlayerDead ? 0 : (Car.Vehicle.AccelInput - Car.Vehicle.BrakeInput) * PushedWay, pushes: true);
    }

    protected override void StepDrive()
    {
        Car.Vehicle.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        var input = IsPlayerDead ? default : ReadInput();
        if (DrawsUp) input = new(new(input.Move.X, IsRolling ? -MathF.Sign(Driver.CarSpeed) : 0), HasKeys: input.HasKeys);
        Driver.Step(input, MayAccelerate);
        cornerSlip?.Step();
        Car.Car.Lights!.IsBraking = Driver.IsBraking;
    }

    /// <summary>He rides on along the other's side.</summary>
    protected override void FeelGraze(Vector3 velocity, Vector3 normal)
    {
        var along = velocity.Along(normal).Flat();
        if (along.Length() > MathF.Max(LeastGrazeSpeed, velocity.Length() * GrazeShare)) Driver.Straighten(along);
    }

    /// <summary>Lets it slip past what it has only caught with a corner.</summary>
    protected override void Rebound(in Contact collision, Vector3 normal, float struck)
    {
        if (HasFourWheels && normal.Y < VehiclePresenter.SteepestFloor) Driver.KeepDown();
        if (MathF.Abs(Vector3.Dot(normal, Car.Transform.Forward)) < Glancing) Car.Vehicle.SlipsUntil = Clock.Now + StrikeSlipSeconds;
        base.Rebound(collision, normal, struck);
    }

    protected override void FeelObstacle(in VehicleTouch touch)
    {
        Driver.Fend(touch.Place, touch.Vehicle);
        if (HasFourWheels && touch.IsFixed) Driver.KeepDown();
    }

    protected abstract DriverInput ReadInput();

    /// <summary>Throws the vehicle back on its haunches.</summary>
    /// <param name="turn">Axis of the turn, as long as the gun's recoil is strong.</param>
    protected virtual void Recoil(Vector3 turn) => Vehicle.Body.Twist(turn * (Vehicle.Body.Mass * RecoilTorque), ForceMode.Impulse);

    /// <summary>What it stands against.</summary>
    /// <param name="way">1 ahead, -1 behind it.</param>
    protected Hit FeelAhead(int way) => Driver.Feel(way, WallReach);

    /// <summary>Shoves another vehicle out of its way.</summary>
    protected void Shove(in Hit obstacle, Vector3 way)
    {
        if (!obstacle.Found || Clock.Now < nextShove || Depot.Find(RuntimeIDUtils.OwnerOf(obstacle.Collider!)) is not { } other) return;
        nextShove = Clock.Now + ShoveSeconds;
        Depot.Dialer.Dial<ITelekinesisReactable>(other.ID).Push(other.ID, way * ShoveSpeed + Vector3.UnitY * ShoveLift);
    }

    protected override void OnDrowned()
    {
        SwitchBeacon(false);
        carView.TuneRadio();
    }

    private void OnPlayerShoot(PlayerWeaponEventParameters shot)
    {
        if (Held == null) return;
        foreach (var muzzle in Vehicle.Model.Turrets.GetFireTransforms(TurretSlot.MainGun)) Recoil(muzzle.Right * -shot.RecoilForce);
    }

    private void SwitchBeacon(bool isOn)
    {
        Vehicle.SwitchBeacon(isOn);
        View.SetEnableBeaconLight(isOn);
    }
}
