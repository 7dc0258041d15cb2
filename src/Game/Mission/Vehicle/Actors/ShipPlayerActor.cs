using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for boats.</summary>
[Singleton]
public sealed class ShipPlayerActor : DrivingActor
{
    /// <summary>Seconds in the air after which it comes down with a splash.</summary>
    private const float SplashSeconds = 0.3f;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICarView carView = null!;
    private ShipVehicleParent ship = null!;
    private Splash splash = null!;
    private float airTime;

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;
    protected override float DrowningDamage => 1;
    protected override bool TellsOfDrowning => false;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Ship;

    public override bool IsOnGround() => Held != null && ship.IsOnGround();

    protected override void BeginDrive()
    {
        (ship, splash, airTime) = ((ShipVehicleParent)Vehicle.Model.VehicleParent!, new(Effects, Depot.Sounds), 0);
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
        if (airTime > SplashSeconds && ship.BoatState == BoatState.Water) splash.Show(Vehicle.Transform.Position, ship.Surface);
        airTime = ship.BoatState == BoatState.Air ? airTime + Clock.Step : 0;
    }
}
