using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for helicopters, which turn to the view.</summary>
[Singleton]
public sealed class HelicopterPlayerActor : DrivingActor
{
    [Inject] private IAirView airView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    private HelicopterVehicleParent helicopter = null!;

    public override string KeySituation => KeySituations.Aircraft;

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => airView;

    public override string Tip => TipType.Helicopter;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Heli;

    public override bool IsOnGround() => Held != null && !helicopter.IsEngineReady;

    protected override void BeginDrive()
    {
        helicopter = (HelicopterVehicleParent)Vehicle.Model.VehicleParent!;
        // Somebody who changes in the air must not fall while his rotor gathers speed.
        if (IsHimself) helicopter.StartAtOnce();
        // He may change back at any time, and goes on along the streets.
        gpsManager.SetActiveGps(IsHimself);
        Inputs.FollowAxis(InputType.VerticalHelicopter);
        airView.Open();
        airView.SetVehicleControlPanel(Vehicle.Info);
        airView.InteractButtonCooldown();
    }

    protected override void EndDrive() => gpsManager.SetActiveGps(false);

    /// <summary>Does nothing, so that its rotor turns on: started anew after a jump to another place, it would let the helicopter fall.</summary>
    protected override void OnTeleported() { }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        helicopter.UpdateMoveParameters(SpeedStat, Quickness);
    }

    protected override void ProcessDrive() { }

    protected override void StepDrive()
    {
        helicopter.EngineOn = !VehicleMotorInWater && !IsPlayerDead;
        // Before a race it waits in the air, and may turn.
        bool mayMove = gameConditionManager.IsCarAccelerationAllowed();
        var move = mayMove ? Inputs.Move : Vector2.Zero;
        helicopter.InputForMove = new(move.X, mayMove ? Inputs.Axis(InputType.VerticalHelicopter) : 0, move.Y, Camera.GetGameCameraPosition());
        helicopter.FixedUpdateProcess(useLowQualityUpdate: false);
    }
}
