using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The hero flies a plane.</summary>
[Singleton]
public sealed class AircraftPlayerActor : WheeledActor
{
    [Inject] private IAirView airView = null!;

    public override string KeySituation => KeySituations.Plane;

    protected override IVehicleView View => airView;

    private AircraftVehicleParent Plane => (AircraftVehicleParent)Car.Vehicle;

    protected override string Tip => TipType.Plane;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Aircraft;

    protected override void BeginDrive()
    {
        base.BeginDrive();
        Inputs.FollowAxis(InputType.VerticalHelicopter);
    }

    protected override void OpenPanel()
    {
        airView.Open();
        airView.SetVehicleControlPanel(Vehicle.Info);
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        Plane.ForwardSpeed = Driver.SpeedLimit / CarDriver.MsecToKmh;
        Plane.AccelAdditional = Math.Clamp(AccelerationStat, 0, 1);
    }

    protected override void StepDrive()
    {
        float throttle = MayAccelerate ? Inputs.Axis(InputType.VerticalHelicopter) : 0;
        Plane.SetInput(IsPlayerDead ? default : new(Inputs.Move.X, throttle, Inputs.Move.Y));
        Plane.FixedUpdateProcess(useLowQualityUpdate: false);
        if (!Plane.IsFlying) Driver.RockFree(new(Inputs.Move.X, throttle));
    }

    protected override DriverInput ReadInput() => default;
}
