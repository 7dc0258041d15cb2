using Halyard.Engine.Time;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Smart.Behaviour;
using Halyard.Game.Mission.Smart.Driving;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Smart;

/// <summary>A car with full physics and a behaviour graph.</summary>
public sealed class SmartCar : VehicleContainer
{
    /// <summary>Metres before its nose from which people get out of the way of a siren.</summary>
    private const float SirenWay = 4;

    private readonly CarPresenter car;
    private readonly JumpAsideVehicleController jumpAside;

    public SmartCar(VehicleDepot depot, CarStatus status) : base(depot, status, depot.FamilyOf(status.Info).Driven)
    {
        car = (CarPresenter)Presenter;
        Autopilot = new(car, status.CarInfo, status.OverrideSpeedLimit);
        BehaviourController = new(this);
        jumpAside = new(depot.Dialer, this, isHeros: false);
        car.CloseDoors(withAnimation: true);
        if (status.HasDriver || status.NPCs.IsAnyExist()) StartEngine(isHeros: false);
        else car.SwitchLights(true);
    }

    public CarAutopilotController Autopilot { get; }

    public CarBehaviourController BehaviourController { get; }

    public VehicleWeaponController? WeaponController { get; set; }

    /// <summary>Whether it sleeps until there is ground below it.</summary>
    internal bool WaitsForGround { get; set; }

    public int GroundedWheels => car.Vehicle.GroundedWheels;

    /// <summary>Drives through one physics step, after its driver has made up his mind.</summary>
    public void Step(IWaterManager waterManager, bool useLowQualityUpdate)
    {
        bool isWet = ProcessWater(waterManager);
        Autopilot.FixedUpdateProcess(canDrive: GroundedWheels >= Info.Kind.MinWheelsToDrive && !isWet, isFrozen: Status.FreezeAmount > 0);
        car.Vehicle.FixedUpdateProcess(useLowQualityUpdate);
        if (Autopilot.WaitsForSomebody && Model.BeaconLights is { IsOn: true }) jumpAside.ProcessUpdate(Clock.Step, SirenWay);
        WeaponController?.FixedUpdateProcess();
        ((CarStatus)Status).CarSoundController?.SetRpmPercentage(car.Vehicle.GetTargetEnginePitch());
    }

    public override VehicleStatus PutAway()
    {
        car.SwitchLights(false);
        return base.PutAway();
    }
}
