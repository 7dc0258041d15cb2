using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>A vehicle without a driver. It rolls to a stop, stands on its suspension, and costs nothing once its body sleeps.</summary>
public class ParkedVehicle : VehicleContainer
{
    /// <summary>Speeds in metres a second: below the first the brakes hold, above the second a two-wheeler leaves its stand.</summary>
    private const float HoldSpeed = 5, ToppleSpeed = 1.5f;

    /// <summary>Speed that counts as rest, in metres or radians a second, and the seconds that it must last.</summary>
    private const float RestSpeed = 0.03f, RestSeconds = 0.4f;

    /// <summary>
    /// Radians a second at which a car tips at most that is struck from the side: its weight holds it down, and it slides. Beyond the speeds in metres a
    /// second, over the ground and up from it, it may roll over.
    /// </summary>
    private const float MostTipping = 1.2f, RollingSpeed = 15, LiftingSpeed = 2.5f;

    /// <summary>Speed in metres a second down to which the engine of a plane runs on that its pilot has left in the air.</summary>
    private const float RunningOn = 12;

    private float restTime;
    private bool wasStruck;

    public ParkedVehicle(VehicleDepot depot, VehicleStatus status) : base(depot, status, depot.FamilyOf(status.Info).Parked)
    {
        // Whoever was bumped off his lane sits there with the engine running.
        if (status.HasDriver) StartEngine(isHeros: false);
        else if (!RunsOn) status.ResetSoundController();
        else if (status is CarStatus { CarSoundController: { } engine }) engine.SetRpmPercentage(engine.RpmPercentage);
        if (Presenter is not CarPresenter car) return;
        car.Vehicle.Assist.AutoRollOver = false;
        if (MustTopple()) Topple();
    }

    /// <summary>Whether it is a two-wheeler that no longer stands on its wheels.</summary>
    public bool HasFallen { get; private set; }

    protected override bool IsDriven => Status.HasDriver;

    /// <summary>Whether it flies on without its pilot.</summary>
    private bool RunsOn => Info.Prototype == VehiclePrototype.Aircraft && Body.Velocity.Length() > RunningOn;

    /// <summary>
    /// Whether its brakes are on: whoever sits at the wheel treads on them. Without him it rolls on only where nothing has run into it: parked it is in gear.
    /// </summary>
    private bool IsBraked => Body.Velocity.Length() < HoldSpeed || Status.HasDriver || Status.IsCrushed || wasStruck;

    /// <param name="hasGround">False where the ground below it has gone with the player's distance: it waits there in its sleep.</param>
    public void Step(IWaterManager waterManager, bool hasGround)
    {
        bool isRestless = Model.VehicleParent is { IsRestless: true };
        if (isRestless && hasGround) Body.Wake();
        if (Body.IsAsleep) return;
        if (!Status.HasDriver && !(hasGround && RunsOn)) Status.ResetSoundController();
        bool isCarried = Status.IsTelekinesisActive || Status.AerostatController != null;
        bool isCalm = Body.Velocity.Length() < RestSpeed && Body.AngularVelocity.Length() < RestSpeed;
        restTime = isCalm && !isCarried && !isRestless ? restTime + Clock.Step : 0;
        if (!hasGround || restTime > RestSeconds)
        {
            restTime = 0;
            Body.Sleep();
            return;
        }
        bool isWet = ProcessWater(waterManager);
        if (!HasFallen && MustTopple()) Topple();
        if (HasFallen) Body.Drag = isWet ? 2 : 0;
        else if (!isCarried) StandOrRoll();
    }

    private void StandOrRoll()
    {
        if (Presenter is CarPresenter car)
        {
            wasStruck |= car.Vehicle.IsPushed = car.IsPushed;
            HoldDown(car.Vehicle);
        }
        Model.VehicleParent?.StepWithoutDriver(parking: IsBraked, useLowQualityUpdate: false);
    }

    private void HoldDown(CarVehicleParent car)
    {
        if (Info.Kind.IsRidden || car.GroundedWheels == 0 || Body.Velocity.Y > LiftingSpeed || Body.Velocity.Length() > RollingSpeed) return;
        var (along, spin) = (Transform.Forward, Body.AngularVelocity);
        float roll = Vector3.Dot(spin, along);
        // Right.Y rises as it rolls that way; whoever falls back on to his wheels may do so as fast as he likes.
        if (MathF.Abs(roll) > MostTipping && roll * Transform.Right.Y >= 0) Body.AngularVelocity = spin + along * (MathF.CopySign(MostTipping, roll) - roll);
    }

    private bool MustTopple() => Info.Kind.IsRidden && (Body.Velocity.Flat().Length() > ToppleSpeed || Transform.Up.Y < 0.85f);

    private void Topple()
    {
        HasFallen = true;
        Crew?.ThrowOut();
        Status.ResetSoundController();
        Presenter.SwitchLights(false);
        (Model as CarModelHelper)?.FallenBody?.IsActive = true;
        // One that is exactly upright would slide along on its tyres.
        if (Transform.Up.Y > 0.85f) Body.AngularVelocity += Transform.Forward * (Transform.Right.Y > 0 ? 1.5f : -1.5f);
    }
}
