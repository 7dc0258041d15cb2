using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for submarines, which go in the direction of the view, and twice as fast while his stamina lasts.</summary>
[Singleton]
public sealed class SubmarinePlayerActor : WheeledActor
{
    /// <summary>Share of the full speed that it makes without his help.</summary>
    private const float SpeedWithoutSprint = 0.5f;

    /// <summary>Depth of the engine at which the fin still cuts the surface, in metres.</summary>
    private const float FinHeight = 0.8f;

    /// <summary>
    /// Speed up or down from which it splashes on its way through the surface, in metres a second, and the seconds between two splashes.
    /// </summary>
    private const float SplashSpeed = 3, SplashSeconds = 2;

    /// <summary>Seconds for which it darts aside at most, and after which it can again. So he has to wait for the torpedo.</summary>
    private const double DartSeconds = 0.6, DartRest = 1.8;

    /// <summary>Angular velocity in radians a second with which a shot lifts its nose, for each unit of the gun's recoil.</summary>
    private const float RecoilTurn = 0.025f;

    /// <summary>Height of the belly that has to be in the water for it to crawl over the ground, in metres.</summary>
    private const float BellyHeight = 0.5f;

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private INotification notification = null!;
    private SubmarineMotor motor = null!;
    private Wake wake = null!;
    private Splash splash = null!;
    private bool isWet, isStranded;
    private float surface;
    private double splashedAt = double.NegativeInfinity, dartedAt = double.NegativeInfinity;

    public override string KeySituation => KeySituations.Tank;

    public override string Tip => TipType.Submarine;

    protected override bool HasRecoil => true;

    public override bool CanDrive(VehicleStatus status) => status.Info is CarInfo { Prototype: VehiclePrototype.Submarine };

    protected override void BeginDrive()
    {
        base.BeginDrive();
        motor = (SubmarineMotor)Car.Vehicle.Engine;
        wake = new(waterManager, Car.Model.Object, Vehicle.Info.VehicleDimensions);
        splash = new(Effects, Depot.Sounds);
        isStranded = false;
        Inputs.FollowButton(InputType.Sprint, evenIfDownAlready: true);
        CommonGameView.SetActiveUnderwaterRadar(true);
    }

    protected override void EndDrive()
    {
        CommonGameView.SetActiveUnderwaterRadar(false);
        notification.RemoveNotification(SituationType.Stranded);
        wake.Remove();
        base.EndDrive();
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        motor.ForwardSpeed = Driver.SpeedLimit / CarDriver.MsecToKmh;
        motor.Quickness = Quickness;
    }

    protected override void ProcessDrive()
    {
        base.ProcessDrive();
        var (engine, velocity, wasWet) = (Car.Model.DamageParticlePoint.Position, Vehicle.Body.Velocity, isWet);
        isWet = waterManager.IsInWater(engine, out float level);
        if (isWet) surface = level;
        if (isStranded) notification.CreateNotification(SituationType.Stranded, "PlayerStrandedKey", [], 0);
        else notification.RemoveNotification(SituationType.Stranded);
        if (isWet != wasWet && MathF.Abs(velocity.Y) > SplashSpeed && Clock.Now > splashedAt + SplashSeconds)
        {
            splashedAt = Clock.Now;
            splash.Show(engine, surface);
        }
        wake.Show(isWet && surface - engine.Y < FinHeight ? surface : null, velocity, Car.Vehicle.LocalVelocity.Z);
    }

    protected override void StepDrive()
    {
        var move = ReadStick();
        // Sprinting by the stick to the side alone, he darts out of the way and does not set off ahead.
        bool isAside = move.X != 0 && move.Y == 0;
        bool sprints = MayAccelerate && !DrawsUp && Inputs.IsHeld(InputType.Sprint) && Player.IsEnoughStaminaForAction(StaminaActionType.Sprint, 1)
            && (!isAside || MayDart());
        if (sprints) Player.ConfirmStaminaAction(StaminaActionType.Sprint, 1);
        motor.Darts = sprints && isAside;
        float ease = FindEase(out isStranded);
        Car.Vehicle.VehicleEnv = ease > 0 ? VehicleEnvironment.Water : VehicleEnvironment.None;
        Car.Vehicle.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        Car.Vehicle.SetRawAxis(move.X, MathF.Min(sprints && !isAside ? 1 : Math.Clamp(move.Y, -1, SpeedWithoutSprint), ease > 0 ? ease : 1));
        Car.Vehicle.FixedUpdateProcess(useLowQualityUpdate: false);
    }

    protected override DriverInput ReadInput() => default;

    /// <summary>Whether he darts on, or has rested for long enough to begin.</summary>
    private bool MayDart()
    {
        if (Clock.Now > dartedAt + DartSeconds + DartRest) dartedAt = Clock.Now;
        return Clock.Now < dartedAt + DartSeconds;
    }

    /// <summary>
    /// Finds the greatest share of its speed that it can make here. In the shallows it crawls over the ground, the slower the less water there is.
    /// </summary>
    /// <param name="liesDry">Whether it lies on ground without any.</param>
    private float FindEase(out bool liesDry)
    {
        var (engine, hull) = (Car.Model.DamageParticlePoint.Position, Vehicle.Transform);
        liesDry = false;
        if (waterManager.IsInWater(engine)) return 1;
        bool liesAground = Vehicle.Body.World.Physics.Ray(hull.ToWorld(Vector3.UnitY), -Vector3.UnitY, 1,
            new(MissionLayers.Ground(Vehicle.Body.World.Layers), Except: Vehicle.Body.Object)).Found;
        var belly = hull.ToWorld(Vector3.UnitY * BellyHeight);
        if (liesAground && waterManager.IsInWater(belly, out float level)) return (level - belly.Y) / (engine.Y - belly.Y);
        liesDry = liesAground;
        return 0;
    }

    protected override void Recoil(Vector3 turn) => motor.Jolt(turn * RecoilTurn);
}
