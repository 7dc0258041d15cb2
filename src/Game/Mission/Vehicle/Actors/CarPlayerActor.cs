using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The hero drives a car, a motorbike or a bicycle.</summary>
[Singleton]
public sealed class CarPlayerActor : DrivingActor, ICarPlayerActor
{
    /// <summary>How far the throttle opens for a driver without skill.</summary>
    private const float DefaultAccelerationLimit = 0.5f;

    /// <summary>Kilometres an hour: backwards, from which he looks behind; and below which a rider puts a foot down.</summary>
    private const float MinBackOffSpeed = 2, FootDownSpeed = 3;

    private const float TimeToCloseTheDoors = 2;

    /// <summary>Share of the clip in which he pulls the door to at which it begins to move.</summary>
    private const float DoorPulled = 0.25f;

    private static readonly int SteerHash = AnimationName.Hash("Steer"), PedallingHash = AnimationName.Hash("Pedalling");

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ICarView carView = null!;
    private CarPresenter car = null!;
    private CarDriver driver = null!;
    private VehicleSoundController sounds = null!;
    private JumpAsideVehicleController jumpAside = null!;
    private double timeDoorWasOpened = double.NegativeInfinity;

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;

    public override bool CanDrive(VehicleStatus status) => status is CarStatus && status.Info.Kind.IsCarLike;

    public override bool IsOnGround() => Held != null && car.Vehicle.GroundedWheels > 0;

    public Vector3 GetVehicleDriverSitPosition() => Held?.DriverSeat.OpenPosition.Position ?? Player.GetPlayerPosition();

    public int GetPlayersVehicleID() => Held?.ID ?? RuntimeIDUtils.UndefinedID;

    public void OpenDriverDoor()
    {
        Held?.DriverSeat.Open(withAnimation: true);
        timeDoorWasOpened = Clock.Now;
    }

    public bool IsDoorOpened(SitPosition seat) => Held != null && (int)seat < car.Seats.Length && car.Seats[(int)seat].IsOpen();

    public void LeaveVehicleByForce(bool isArrested) => Leave(isArrested ? VehicleExitWay.Arrested : VehicleExitWay.ThrownOut);

    protected override void BeginDrive()
    {
        car = (CarPresenter)Vehicle.Presenter;
        var status = (CarStatus)Vehicle.Status;
        status.PlayerCanUseRollAssist = car.Transform.Up.Y > 0;
        (driver, sounds, jumpAside) = (new(car.Vehicle, status), new(Depot, status, car), new(Depot.Dialer, Vehicle));
        car.SwitchLights(true);
        gpsManager.SetActiveGps(true);
        vehicleEffectManager.AddEffectCreator(car, EffectPriority.Player);
        Inputs.FollowAxis(InputType.Lean);
        Inputs.FollowButton(InputType.HandBrake, evenIfDownAlready: true);
        Inputs.OnPress(InputType.VehicleJump, VehicleJump);
        Inputs.OnPress(InputType.VehicleBeaconLights, () => SwitchBeacon(!status.BeaconLightEnable && !VehicleMotorInWater));
        Inputs.OnPress(InputType.NextStation, carView.NextStation);
        carView.Open();
        carView.SetVehicleControlPanel(status.Info);
        carView.InteractButtonCooldown();
        carView.SetHaveBeaconLight(car.Model.BeaconLights != null);
        SwitchBeacon(status.BeaconLightEnable);
    }

    protected override void EndDrive()
    {
        sounds.Stop();
        gpsManager.SetActiveGps(false);
        car.Car.Lights.IsBraking = false;
        vehicleEffectManager.RemoveEffectCreator(car);
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        var info = Vehicle.Info;
        driver.SpeedLimit = info.MinSpeedLimit + Stats.GetStatValue(StatTypes.CarSpeed) * (info.MaxSpeedLimit - info.MinSpeedLimit);
        driver.AccInputLimit = Stats.GetStatValue(StatTypes.CarAcceleration) + DefaultAccelerationLimit;
    }

    protected override void ProcessDrive()
    {
        sounds.Process(Clock.Delta);
        jumpAside.ProcessUpdate(Clock.Delta);
        Settle();
        Pose();
    }

    protected override void StepDrive()
    {
        bool mayAccelerate = !IsPlayerDead && !VehicleMotorInWater && gameConditionManager.IsCarAccelerationAllowed();
        // The key that locks the wheels of others lets a bicycle hop.
        bool handBrake = Inputs.IsHeld(InputType.HandBrake) && !Vehicle.Info.IsAbleToJump;
        car.Vehicle.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        driver.Step(IsPlayerDead ? default : new(Inputs.Move, Inputs.Axis(InputType.Lean), handBrake), mayAccelerate);
        car.Car.Lights.IsBraking = driver.IsBraking;
    }

    protected override void OnDrowned()
    {
        SwitchBeacon(false);
        carView.TuneRadio();
    }

    private void SwitchBeacon(bool isOn)
    {
        Vehicle.SwitchBeacon(isOn);
        carView.SetEnableBeaconLight(isOn);
    }

    private void VehicleJump()
    {
        if (Vehicle.Info.IsAbleToJump && IsOnGround() && !IsPlayerDead)
            car.Body.Push(Vector3.UnitY * (Vehicle.Info.JumpForce * car.Vehicle.VelocityMagnitude), ForceMode.VelocityChange);
    }

    /// <summary>Ends his way in: the doors fall to, and he takes the wheel.</summary>
    private void Settle()
    {
        var carrier = Hero.Carrier;
        bool reachesForDoor = carrier.Move == SeatMove.Close && carrier.Progress < DoorPulled;
        if (!reachesForDoor && Clock.Now > timeDoorWasOpened + TimeToCloseTheDoors) car.CloseDoors(withAnimation: true);
        if (carrier.Move != SeatMove.Seated && carrier.Progress == 1) Hero.Sit(Vehicle.DriverSeat);
    }

    private void Pose()
    {
        var animator = Hero.Animator;
        bool isRidden = Vehicle.Info.Kind.IsRidden, standsOnFoot = isRidden && driver.CarSpeed < FootDownSpeed && IsOnGround();
        animator.Set(SteerHash, car.Vehicle.SteerInput, 0.2f, Clock.Delta);
        animator.Set(SeatMove.StandingHash, standsOnFoot);
        animator.Set(PedallingHash, car.Vehicle.RawAxisY > 0);
        animator.Set(PlayerAnimationsContainer.BackOffHash, !isRidden && driver.CarSpeed < -MinBackOffSpeed && !IK.IsShooting);
        IK.FreeLegsFromIk(!standsOnFoot, onlyLeftLeg: true);
    }
}
