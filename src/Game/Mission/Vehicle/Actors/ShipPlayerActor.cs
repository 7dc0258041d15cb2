using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for boats.</summary>
[Singleton]
public sealed class ShipPlayerActor : DrivingActor
{
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICarView carView = null!;
    private ShipVehicleParent ship = null!;

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;
    protected override float DrowningDamage => 1;
    protected override bool TellsOfDrowning => false;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Ship;

    public override bool IsOnGround() => Held != null && ship.IsOnGround();

    protected override void BeginDrive()
    {
        ship = (ShipVehicleParent)Vehicle.Model.VehicleParent!;
        Inputs.OnPress(InputType.NextStation, carView.NextStation);
        carView.Open();
        carView.SetVehicleControlPanel(Vehicle.Info);
        carView.InteractButtonCooldown();
        carView.SetHaveBeaconLight(false);
    }

    protected override void EndDrive() { }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        var info = Vehicle.Info;
        float speed = Math.Clamp(SpeedStat, 0, 1);
        ship.MaxForwardSpeed = (info.MinSpeedLimit + speed * (info.MaxSpeedLimit - info.MinSpeedLimit)) / CarDriver.MsecToKmh;
    }

    protected override void ProcessDrive() { }

    protected override void OnDrowned() => carView.TuneRadio();

    protected override void StepDrive()
    {
        bool mayAccelerate = !IsPlayerDead && !VehicleMotorInWater && gameConditionManager.IsCarAccelerationAllowed();
        ship.SetInput(IsPlayerDead ? 0 : Inputs.Move.X, mayAccelerate ? Inputs.Move.Y : 0);
        ship.FixedUpdateProcess(useLowQualityUpdate: false);
    }
}
