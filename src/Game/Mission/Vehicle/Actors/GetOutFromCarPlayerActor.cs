using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for leaving a vehicle: he steps out, jumps from a fast one, or is pulled out. Its holder gets the vehicle.</summary>
[Singleton]
public sealed class GetOutFromCarPlayerActor : VehicleActor, IGetOutFromCarPlayerActor, IPostResolved
{
    /// <summary>Seconds between the door and his first move.</summary>
    private const float StartExitAnimationAfterOpenDoorDelay = 0.5f, HastyExitDelay = 0.1f;

    /// <summary>How much faster than by its clip he leaps, and from a speed on, in metres a second, at which there may soon be a wall ahead.</summary>
    private const float LeapPace = 1.45f, HeadlongSpeed = 22, HeadlongPace = 1.8f;

    /// <summary>
    /// Speeds in metres a second: above the first he jumps; he leaps aside with the second, and never hits the ground faster than the third.
    /// </summary>
    private const float JumpOutSpeedThreshold = 5, RagdollAdditionalForce = 3, MaxSpeedForRagdoll = 20;

    /// <summary>Share of a leap after which he is clear of his seat and swims where there is water.</summary>
    private const float ClearOfSeat = 0.5f;

    /// <summary>Speed with which he drops out of something that flies, in metres a second.</summary>
    private const float HeliForceDown = 5;

    /// <summary>Seconds after which he knows that he is out.</summary>
    private const double NoticeSeconds = 1;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IWaterManager waterManager = null!;
    private ActorInputs inputs = null!;
    private bool isPulled;
    private SitPosition door;
    private double doorOpenedAt;
    private (int ID, double At) left = (RuntimeIDUtils.UndefinedID, double.NegativeInfinity);

    /// <summary>With which he leaps, in metres a second. A wall that stops the vehicle meanwhile does not stop him.</summary>
    private float leapSpeed;

    public override string KeySituation => Hero.IsAttached && Hero.Carrier.Move == SeatMove.Shut ? KeySituations.Foot : KeySituations.Vehicle;

    private VehicleSit Door => Vehicle.Presenter.Seats[(int)door];
    private VehicleSit Seat => Vehicle.Info.Kind.IsRidden ? Vehicle.DriverSeat : Door;
    private bool IsFast => Vehicle.Body.Velocity.Length() > JumpOutSpeedThreshold;
    private float ExitDelay => IsFast ? HastyExitDelay : StartExitAnimationAfterOpenDoorDelay;

    /// <summary>Whether he has to swim: there is no ground beside a car that floats, and under water nobody walks.</summary>
    private bool IsInWater => Vehicle.Model.VehicleParent is CarVehicleParent { Flotation.IsAfloat: true }
        || waterManager.IsInWater(Hero.Animator.GetBone(HumanBone.Head).Transform.Position);

    private bool IsInAir
        => Vehicle.Info.Prototype is VehiclePrototype.Heli or VehiclePrototype.Aircraft
            && Vehicle.Model.VehicleParent?.VehicleEnv != VehicleEnvironment.Water && Exits.CheckDownDistance(Vehicle) == CheckObstaclesResult.Clear;
    private bool IsBlocked => Exits.CheckExit(Vehicle, door) != CheckObstaclesResult.Clear;

    public void PostResolved() => inputs = new(inputManager);

    public bool HasJustLeft(int vehicleID) => vehicleID == left.ID && Clock.Now - left.At < NoticeSeconds;

    public void Play(VehicleContainer vehicle, bool isPulled)
    {
        Begin(vehicle);
        inputs.FollowMove();
        inputs.FollowButton(InputType.Aim);
        inputs.FollowButton(InputType.Shoot);
        (door, doorOpenedAt) = (SitPosition.Driver, Clock.Now);
        // Nobody is pulled through the hatch of a tank.
        isPulled &= vehicle.Info.Prototype != VehiclePrototype.Tank;
        this.isPulled = isPulled;
        // They pull him out through the door that they have opened.
        bool isOtherOpen = vehicle.Presenter.Seats is [var own, var other, ..] && !own.IsOpen() && other.IsOpen();
        if (isPulled ? isOtherOpen : IsBlocked) door = SitPosition.FirstPassenger;
        if (!isPulled && (IsInAir || vehicle.Info.TeleportInVehicle || vehicle.Transform.Up.Y < TeleportDotThreshold || IsBlocked))
        {
            LeaveAtOnce();
            return;
        }
        Door.Open(withAnimation: true);
        if (Seat == vehicle.DriverSeat || isPulled) Hero.Sit(Seat);
        else Hero.Carrier.Play(SeatMove.Slide, vehicle.DriverSeat, SeatCarrier.In(vehicle.DriverSeat), SeatCarrier.In(Seat));
    }

    public override void ProcessFixedUpdate()
    {
        Vehicle.ProcessWater(waterManager);
        Vehicle.Model.VehicleParent?.StepWithoutDriver(parking: !IsFast, useLowQualityUpdate: false);
    }

    public override void ProcessUpdate()
    {
        var (move, progress) = (Hero.Carrier.Move, Hero.Carrier.Progress);
        if (move == SeatMove.Exit && progress == 1) StepOut();
        else if (move == SeatMove.Shut) Shut(progress);
        else if (move == SeatMove.JumpOut && (progress == 1 || IsBlocked || (IsInWater && (IsFast || progress > ClearOfSeat)))) Fall();
        else if (move == SeatMove.Pulled && progress >= SeatMove.PulledDown) Fall();
        else if (move == SeatMove.Seated ? Clock.Now - doorOpenedAt >= ExitDelay : move == SeatMove.Slide && progress == 1)
            GetOut();
    }

    protected override void Stop()
    {
        inputs.StopListening();
        base.Stop();
    }

    protected override void HandBack(VehicleStatus status)
    {
        base.HandBack(status);
        left = (status.VehicleID, Clock.Now);
        questReceiver.GetActionReceiver().PlayerGetOutVehicleQuestAction(status.LastWorldPosition, isPulled);
    }

    private void LeaveAtOnce()
    {
        PutOutside();
        if (IsInAir) DropClear();
        else if (IsFast) EndInRagdoll(Vehicle.Body.Velocity.ClampLength(MaxSpeedForRagdoll), Vehicle.Body.Velocity.Length());
        else EndOnFoot();
    }

    /// <summary>Lets him leap out with the speed at which he has flown. He falls on his own, and can open a canopy.</summary>
    private void DropClear()
    {
        if (Vehicle.Info.Prototype == VehiclePrototype.Aircraft)
        {
            // Wings and tail pass above him.
            float top = Vehicle.Transform.Position.Y - Vehicle.Info.VehicleDimensions.Y * 0.9f;
            Hero.Body.Transform.Position = Hero.Body.Transform.Position.WithY(MathF.Min(top, Hero.Body.Transform.Position.Y));
        }
        EndOnFoot(Vehicle.Body.Velocity.Flat() - Vector3.UnitY * HeliForceDown);
    }

    private void GetOut()
    {
        leapSpeed = Vehicle.Body.Velocity.Length();
        if (IsFast) Hero.Animator.Pace = leapSpeed > HeadlongSpeed ? HeadlongPace : LeapPace;
        Vehicle.DriverSeat.ToggleDamageCollider(false);
        float ground = Exits.GroundAt(Vehicle, Door);
        var stand = Door.OpenPosition.LocalPosition.WithY(ground);
        if (isPulled) Leave(SeatMove.Pulled, SeatCarrier.PulledTo(Door, ground));
        else if (IsFast || IsInWater || Exits.CheckDownDistance(Vehicle) == CheckObstaclesResult.Clear)
            Leave(SeatMove.JumpOut, SeatCarrier.Outside(Door, 1.4f, 0, 0, 60));
        else Leave(SeatMove.Exit, (stand, 0));
    }

    private void Leave(SeatMove move, (Vector3 Place, float Yaw) end) => Hero.Carrier.Play(move, Door, SeatCarrier.In(Seat), end);

    private void StepOut()
    {
        if (Door.DoorJoint == null) EndOnFoot();
        else Hero.Carrier.ShutDoor(Door);
    }

    /// <summary>Shuts the door. Whoever is in a hurry runs off or raises his gun, and it falls to behind him.</summary>
    private void Shut(float progress)
    {
        if (progress > SeatMove.DoorShuts) Door.Close(withAnimation: true);
        if (progress == 1 || inputs.Move != Vector2.Zero || inputs.IsHeld(InputType.Aim) || inputs.IsHeld(InputType.Shoot)) EndOnFoot();
    }

    private void Fall()
    {
        var aside = Vehicle.Transform.Right * (Door.IsOnRight ? RagdollAdditionalForce : -RagdollAdditionalForce);
        var velocity = isPulled ? Vector3.Zero : Vehicle.Body.Velocity.ClampLength(MaxSpeedForRagdoll) + aside;
        if (IsBlocked && !isPulled) Hero.Body.Transform.Position = Exits.GetFreeAroundExitPoint(Vehicle);
        if (IsInAir) DropClear();
        else if (IsInWater && !isPulled && !IsFast) EndOnFoot(aside.Flat());
        else EndInRagdoll(velocity, isPulled ? 0 : leapSpeed);
    }
}
