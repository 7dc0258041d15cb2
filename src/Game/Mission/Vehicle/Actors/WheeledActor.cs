using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The base of control modes for vehicles that roll along streets.</summary>
public abstract class WheeledActor : DrivingActor
{
    /// <summary>How far the throttle opens for a driver without skill.</summary>
    private const float DefaultAccelerationLimit = 0.5f;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private ICarView carView = null!;
    private VehicleSoundController sounds = null!;
    private JumpAsideVehicleController jumpAside = null!;

    protected CarPresenter Car { get; private set; } = null!;
    protected CarDriver Driver { get; private set; } = null!;
    protected bool MayAccelerate => !IsPlayerDead && !VehicleMotorInWater && gameConditionManager.IsCarAccelerationAllowed();
    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;

    public override bool IsOnGround() => Held != null && Car.Vehicle.IsOnGround;

    protected override void BeginDrive()
    {
        Car = (CarPresenter)Vehicle.Presenter;
        var status = (CarStatus)Vehicle.Status;
        status.PlayerCanUseRollAssist = Car.Transform.Up.Y > 0;
        (Driver, sounds, jumpAside) = (new(Car.Vehicle, status), new(Depot.Sounds, status, Car), new(Depot.Dialer, Vehicle));
        gpsManager.SetActiveGps(true);
        vehicleEffectManager.AddEffectCreator(Car, EffectPriority.Player);
        Inputs.OnPress(InputType.VehicleBeaconLights, () => SwitchBeacon(!status.BeaconLightEnable && !VehicleMotorInWater));
        Inputs.OnPress(InputType.NextStation, carView.NextStation);
        OpenPanel();
        View.InteractButtonCooldown();
        View.SetHaveBeaconLight(Car.Model.BeaconLights != null);
        SwitchBeacon(status.BeaconLightEnable);
    }

    protected virtual void OpenPanel()
    {
        carView.Open();
        carView.SetVehicleControlPanel(Vehicle.Info);
    }

    protected override void EndDrive()
    {
        sounds.Stop();
        gpsManager.SetActiveGps(false);
        Car.Car.Lights!.IsBraking = false;
        vehicleEffectManager.RemoveEffectCreator(Car);
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        var info = Vehicle.Info;
        Driver.SpeedLimit = info.MinSpeedLimit + SpeedStat * (info.MaxSpeedLimit - info.MinSpeedLimit);
        Driver.AccInputLimit = AccelerationStat + DefaultAccelerationLimit;
    }

    protected override void ProcessDrive()
    {
        sounds.Process(Clock.Delta);
        jumpAside.ProcessUpdate(Clock.Delta);
    }

    protected override void StepDrive()
    {
        Car.Vehicle.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        Driver.Step(IsPlayerDead ? default : ReadInput(), MayAccelerate);
        Car.Car.Lights!.IsBraking = Driver.IsBraking;
    }

    protected abstract DriverInput ReadInput();

    protected override void OnDrowned()
    {
        SwitchBeacon(false);
        carView.TuneRadio();
    }

    private void SwitchBeacon(bool isOn)
    {
        Vehicle.SwitchBeacon(isOn);
        View.SetEnableBeaconLight(isOn);
    }
}
