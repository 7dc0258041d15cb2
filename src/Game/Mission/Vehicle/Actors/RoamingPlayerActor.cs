using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for mechs and balls, which go in the direction of the view.</summary>
[Singleton]
public sealed class RoamingPlayerActor : WheeledActor
{
    /// <summary>Speed downwards from which a mech shakes the ground when it lands, in metres a second.</summary>
    private const float StompSpeed = 4;

    /// <summary>Height of that blow above its feet in metres.</summary>
    private const float StompHeight = 0.4f;

    [Inject] private IExplosionManager explosionManager = null!;

    private MechEffects? effects;

    public override string KeySituation => KeySituations.Tank;

    private RoamingVehicleParent Controller => (RoamingVehicleParent)Car.Vehicle;

    public override string Tip => TipType.Strider;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype is VehiclePrototype.Mech or VehiclePrototype.Ball;

    /// <summary>Lets him out. A mech has to stand for it.</summary>
    public override void LeaveVehicle()
    {
        if (IsOnGround() || Vehicle.Info.Prototype != VehiclePrototype.Mech) base.LeaveVehicle();
    }

    protected override void BeginDrive()
    {
        base.BeginDrive();
        Inputs.OnPress(InputType.VehicleJump, VehicleJump);
        effects = Controller is MechVehicleParent mech ? new(Effects, Depot.Sounds, Clock, mech) : null;
    }

    protected override void EndDrive()
    {
        effects?.End();
        base.EndDrive();
    }

    protected override void ProcessDrive()
    {
        base.ProcessDrive();
        effects?.Process();
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        Controller.ForwardSpeed = Driver.SpeedLimit / CarDriver.MsecToKmh;
        if (Controller is BallVehicleParent ball) ball.Quickness = Quickness;
    }

    protected override void StepDrive()
    {
        Controller.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        Controller.SetInput(MayAccelerate ? Inputs.Move : Vector2.Zero);
        bool comesDown = !IsOnGround() && Car.Body.Velocity.Y < -StompSpeed;
        Controller.FixedUpdateProcess(useLowQualityUpdate: false);
        if (comesDown && IsOnGround() && effects != null) Stomp();
    }

    protected override DriverInput ReadInput() => default;

    private void Stomp() => explosionManager.InitExplosion(Player.GetPlayerID(), ExplosionType.ImpactLanding,
        Vehicle.Transform.Position + Vector3.UnitY * StompHeight, HitCondition.None,
        [.. Vehicle.Model.AllColliders, .. Player.GetCurrentPlayerPresenter().GetAllColliders()]);

    private void VehicleJump()
    {
        if (!Vehicle.Info.IsAbleToJump || !IsOnGround() || IsPlayerDead) return;
        Controller.Jump(Vehicle.Info.JumpForce * (IsHimself ? 1 + Stats.GetStatValue(StatTypes.JumpForce) : 1));
        effects?.Jump();
    }
}
