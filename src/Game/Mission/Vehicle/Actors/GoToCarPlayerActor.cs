using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.GoToPoint;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>
/// The control mode for entering a vehicle: he takes it from its holder, runs to a door, opens it and sits down, and the driving mode of its kind
/// takes over. If he is stopped or can't get in, the holder gets the vehicle back.
/// </summary>
[Singleton]
public sealed class GoToCarPlayerActor : VehicleActor, IGoToCarPlayerActor, IPostResolved
{
    /// <summary>
    /// Distances from the door at which he has arrived, and within which he slows down; beyond the last he keeps to the walkways. In metres.
    /// </summary>
    private const float StopChasingDistance = 0.5f, SlowDistance = 2, FarDistance = 8;

    private const float SlowestPace = 0.6f;

    /// <summary>Seconds that the way may take beyond one for each metre.</summary>
    private const float Patience = 5;

    /// <summary>How far a stick is pushed to stop him, and the seconds on his way from which on one pushed ahead does so, too.</summary>
    private const float AbortInput = 0.1f, LongWay = 2;

    /// <summary>Shares of the opening clip: the door leaves its lock; he is ready to get in.</summary>
    private const float DoorOpens = 0.3f, DoorDone = 0.88f;

    /// <summary>Distance from a fallen two-wheeler at which he picks it up, in metres, and the seconds that this takes.</summary>
    private const float LiftReach = 1.3f, LiftSeconds = 0.7f;

    /// <summary>Distance from a vehicle within which he climbs in if something keeps him from its door, in metres, and the seconds that he tries.</summary>
    private const float ClimbReach = 2, LongestStall = 1;

    /// <summary>Seconds that he gives a tipped car to roll back onto its wheels, and for which he says that there is no way in.</summary>
    private const float LongestRoll = 4, RefusalSeconds = 3;

    /// <summary>Way in metres within that time that counts as getting on.</summary>
    private const float LeastProgress = 0.3f;

    /// <summary>
    /// Detours on the way to a vehicle within his reach after which he climbs in from where he stands, and seconds near it in which he gets no nearer to
    /// its door after which he does so or gives up.
    /// </summary>
    private const int MostDetours = 2;

    private const float LongestDetour = 2.5f;

    /// <summary>Metres by which the way to the other door has to be shorter for him to turn to that one.</summary>
    private const float DoorLoyalty = 1.5f;

    /// <summary>Share of sitting down from which on the key for getting in means getting out. Before, it is a second press out of impatience.</summary>
    private const float AlmostSeated = 0.5f;

    [Inject] private BindoraContext context = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private INotification notification = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IDrivingActor[] drivingActors = null!;
    private GuidedWalk walk = null!;
    private ActorInputs inputs = null!;
    private IVehicleManager lastVehicleManager = null!;
    private GoToCarActorState currentState;
    private SitPosition currentOpenDoor;
    private bool hasRestedSideways, hasRestedBack, hasRestedAhead, isAborted, wantsOut;
    private double giveUpTime, rollsUntil, longWayFrom;
    private (Vector3 Position, Quaternion Rotation, double Time) lift;
    private (Vector3 Position, double Time) progress;

    /// <summary>Metres to the door at which he was nearest to it, and the seconds for which he has walked since.</summary>
    private (float Distance, float Seconds) nearest;

    private enum GoToCarActorState { Chase, Lift, OpenDoor, Eject, Sit, TeleportInside }

    public override string KeySituation => KeySituations.Foot;

    /// <summary>That of the vehicle: whoever reads it on the way to the door knows the keys when the engine runs.</summary>
    public override string? Tip
    {
        get
        {
            if (Held is { } vehicle)
                foreach (var actor in drivingActors)
                    if (actor.CanDrive(vehicle.Status)) return actor.Tip;
            return null;
        }
    }

    private VehicleSit Door => Vehicle.Presenter.Seats[(int)currentOpenDoor];
    private Transform Place => Presenter!.GetTransform();
    private bool HasFallen => Vehicle.Info.Kind.IsRidden && Vehicle.Transform.Up.Y < 0.9f;

    public void PostResolved()
    {
        walk = context.InjectDependenciesTo(new GuidedWalk());
        inputs = new(inputManager);
    }

    public void Play(int vehicleId, bool isForceTeleport)
    {
        if (!IsStopped()) return;
        var holder = Array.Find(vehicleManagers, manager => manager.IsContainsParentId(vehicleId));
        if (holder?.RemoveVehicleControl(vehicleId) is not { } status)
        {
            defaultPlayerActor.Play();
            return;
        }
        lastVehicleManager = holder;
        walk.Begin(Begin(new VehicleContainer(Depot, status, Depot.FamilyOf(status.Info).Driven)));
        (Vehicle.Model as CarModelHelper)?.FallenBody?.IsActive = HasFallen;
        if (status.HasDriver) Vehicle.StartEngine(isHeros: false);
        (hasRestedSideways, hasRestedBack, hasRestedAhead, isAborted, wantsOut) = (false, false, false, false, false);
        inputs.FollowMove();
        foreach (var type in (ReadOnlySpan<InputType>)[InputType.Shoot, InputType.Fire2, InputType.Sprint])
            inputs.OnPress(type, () => isAborted = true);
        inputs.OnPress(InputType.Interact, () => wantsOut |= currentState == GoToCarActorState.Sit && Hero.Carrier.Progress > AlmostSeated);
        (progress, nearest) = ((Place.Position, Clock.Now), (float.PositiveInfinity, 0));
        rollsUntil = Clock.Now + LongestRoll;
        longWayFrom = Clock.Now + LongWay;
        giveUpTime = Clock.Now + Vector3.Distance(Place.Position, Vehicle.Transform.Position) + Patience;
        currentOpenDoor = NearestDoor();
        currentState = isForceTeleport || status.Info.TeleportInVehicle ? GoToCarActorState.TeleportInside : GoToCarActorState.Chase;
        if (currentState == GoToCarActorState.Chase && PlayerOnCar()) StepDown();
    }

    public override bool IsOnGround() => true;

    public override void ProcessFixedUpdate()
    {
        NoteAbort();
        Vehicle.ProcessWater(waterManager);
        if (Vehicle.Info.Prototype == VehiclePrototype.Heli) (Vehicle.Model.VehicleParent as HelicopterVehicleParent)?.WarmUp();
        if (currentState != GoToCarActorState.Lift && !HasFallen)
            Vehicle.Model.VehicleParent?.StepWithoutDriver(parking: true, useLowQualityUpdate: false);
        switch (currentState)
        {
            case GoToCarActorState.Chase: Chase(); break;
            case GoToCarActorState.Lift: Lift(); break;
            case GoToCarActorState.TeleportInside: TeleportInside(); break;
        }
    }

    /// <summary>Advances by one frame: clips end in frames, and the next one must begin in the same.</summary>
    public override void ProcessUpdate()
    {
        if (currentState == GoToCarActorState.OpenDoor) OpenDoor();
        else if (currentState == GoToCarActorState.Eject && Hero.Carrier.Progress == 1) Sit();
        else if (currentState == GoToCarActorState.Sit && Hero.Carrier.Progress == 1 && IsRoomMade) TakeTheWheel();
    }

    protected override void HandBack(VehicleStatus status) => lastVehicleManager.AddVehicleControl(status);

    protected override void Stop()
    {
        walk.End();
        inputs.StopListening();
        base.Stop();
    }

    private IDrivingActor? FindDriver(VehicleStatus status) => Array.Find(drivingActors, actor => actor.CanDrive(status));

    private float DistanceTo(SitPosition door)
        => (int)door < Vehicle.Presenter.Seats.Length ? Vector3.Distance(Place.Position, Vehicle.Presenter.Seats[(int)door].OpenPosition.Position)
            : float.MaxValue;

    /// <summary>
    /// Notes a key that would stop him. Those with which he ran up to the vehicle must be let go first. Whoever pushes ahead wants to drive off, unless
    /// he has been led a long way round by then.
    /// </summary>
    private void NoteAbort()
    {
        bool pushesSideways = MathF.Abs(inputs.Move.X) >= AbortInput, pullsBack = inputs.Move.Y <= -AbortInput, pushesAhead = inputs.Move.Y >= AbortInput;
        bool isLedRound = currentState == GoToCarActorState.Chase && Clock.Now > longWayFrom;
        isAborted |= (pushesSideways && hasRestedSideways) || (pullsBack && hasRestedBack) || (pushesAhead && hasRestedAhead && isLedRound);
        (hasRestedSideways, hasRestedBack, hasRestedAhead) = (!pushesSideways, !pullsBack, !pushesAhead);
    }

    private bool PlayerOnCar()
        => World.Physics.Ray(Place.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, 0.5f, Player.GetGroundedLayerMask()).Body == Vehicle.Body;

    /// <summary>Brings him down from the roof: he hops down at a free door, and where there is none he gets in from above.</summary>
    private void StepDown()
    {
        if (Vehicle.Transform.Up.Y >= TeleportDotThreshold && ChooseDoor() == CheckObstaclesResult.Clear) Arrive();
        else currentState = GoToCarActorState.TeleportInside;
    }

    /// <summary>Whether all have left whom he has not invited.</summary>
    private bool IsRoomMade => !Vehicle.Status.NPCs.IsAnyExist() || Vehicle.Crew is { HasCompanion: true, IsLeaving: false };

    private float WayTo(SitPosition door) => (int)door < Vehicle.Presenter.Seats.Length
        ? WayRoundVehicle.Find(Vehicle, Place.Position, Vehicle.Presenter.Seats[(int)door].OpenPosition.Position).Length : float.MaxValue;

    private SitPosition NearestDoor() => Vehicle.Crew is { HasCompanion: true } || DistanceTo(SitPosition.Driver) < DistanceTo(SitPosition.FirstPassenger)
        ? SitPosition.Driver : SitPosition.FirstPassenger;

    /// <summary>Chooses his door, and keeps to it unless less is in the way of the other one, or on his way there.</summary>
    private CheckObstaclesResult ChooseDoor()
    {
        var other = currentOpenDoor == SitPosition.Driver ? SitPosition.FirstPassenger : SitPosition.Driver;
        CheckObstaclesResult own = Exits.CheckExit(Vehicle, currentOpenDoor), others = Exits.CheckExit(Vehicle, other);
        int loss = Rank(others) - Rank(own);
        if (loss > 0 || Vehicle.Crew is { HasCompanion: true } || (loss == 0 && WayTo(other) + DoorLoyalty > WayTo(currentOpenDoor))) return own;
        currentOpenDoor = other;
        return others;

        static int Rank(CheckObstaclesResult result)
            => result switch { CheckObstaclesResult.Clear => 0, CheckObstaclesResult.ExistWithBody => 1, _ => 2 };
    }

    private void Chase()
    {
        var root = Vehicle.Transform;
        bool isUpright = root.Up.Y >= TeleportDotThreshold;
        if (isAborted) SetupDefaultActor();
        else if (Clock.Now > giveUpTime || nearest.Seconds > LongestDetour)
        {
            if (isUpright && !HasFallen && IsInReach()) currentState = GoToCarActorState.TeleportInside;
            else Refuse();
        }
        else if (HasFallen) ApproachFallen();
        else if (!isUpright) ApproachLying();
        else if (IsKeptAway()) currentState = GoToCarActorState.TeleportInside;
        else if (ChooseDoor() != CheckObstaclesResult.ExistNoBody) Move();
        else if (Vehicle.Model.VehicleParent is RoamingVehicleParent) currentState = GoToCarActorState.TeleportInside;
        else Refuse();
    }

    /// <summary>Gives up, and tells the player why.</summary>
    private void Refuse()
    {
        notification.CreateNotification(SituationType.NoWayIn, "PlayerNoWayInKey", [], RefusalSeconds);
        SetupDefaultActor();
    }

    private void Move()
    {
        var door = Door.OpenPosition.Position;
        float distance = (door - Place.Position).Flat().Length();
        nearest = distance < nearest.Distance - LeastProgress || distance > FarDistance ? (distance, 0) : nearest with { Seconds = nearest.Seconds + Clock.Delta };
        if (distance < StopChasingDistance) Arrive();
        else if (distance > FarDistance) walk.Step(door, 1);
        else walk.Step(WayRoundVehicle.Find(Vehicle, Place.Position, door).Next, Numbers.Lerp(SlowestPace, 1, distance / SlowDistance - 0.3f),
            Vehicle.Body);
    }

    /// <summary>Whether something as low as a box keeps him from the door of a vehicle that is within his reach.</summary>
    private bool IsKeptAway() => (HasStalled() || walk.Detours >= MostDetours) && IsInReach();

    private bool HasStalled()
    {
        if (Vector3.Distance(Place.Position, progress.Position) > LeastProgress) progress = (Place.Position, Clock.Now);
        return Clock.Now - progress.Time > LongestStall;
    }

    private bool IsInReach()
    {
        var (root, half, height) = (Vehicle.Transform, Vehicle.Info.VehicleDimensions / 2, Player.GetModelHeight());
        var middle = root.ToWorld(Vector3.UnitY * half.Y);
        var offset = root.DirectionToLocal(Place.Position + Vector3.UnitY * (height / 2) - middle);
        return Vector3.Distance(offset, Vector3.Clamp(offset, -half, half)) < ClimbReach
            && !World.Physics.IsBlocked(Place.Position + Vector3.UnitY * height, middle, MissionLayers.FixedGround(World.Layers));
    }

    /// <summary>Waits while a car rolls itself back. Into one that can't, and into anything else, he climbs as it lies.</summary>
    private void ApproachLying()
    {
        if (Vehicle.Model.VehicleParent is CarVehicleParent && Clock.Now < rollsUntil)
        {
            progress = (Place.Position, Clock.Now);
            walk.Step(Vehicle.Transform.Position, 0, Vehicle.Body);
        }
        else if (IsInReach()) currentState = GoToCarActorState.TeleportInside;
        else if (HasStalled()) Refuse();
        else walk.Step(Vehicle.Transform.Position, 1, Vehicle.Body);
    }

    private void ApproachFallen()
    {
        var middle = Vehicle.Body.WorldCentreOfMass;
        walk.Step(middle, SlowestPace, Vehicle.Body);
        if ((middle - Place.Position).Flat().Length() > LiftReach) return;
        Vehicle.Body.IsKinematic = true;
        lift = (Vehicle.Transform.Position, Vehicle.Transform.Rotation, Clock.Now);
        currentState = GoToCarActorState.Lift;
    }

    /// <summary>Tips a two-wheeler back onto its tyres.</summary>
    private void Lift()
    {
        var (body, share) = (Vehicle.Body, Numbers.SmoothStep(0, 1, (float)(Clock.Now - lift.Time) / LiftSeconds));
        var upright = Rotations.Look(Vector3.Transform(Vector3.UnitZ, lift.Rotation).Flat());
        body.Transform.Place(Vector3.Lerp(lift.Position, Exits.OnGround(Vehicle, lift.Position), share),
            Quaternion.Slerp(lift.Rotation, upright, share));
        walk.Step(body.WorldCentreOfMass, 0, Vehicle.Body);
        if (share < 1) return;
        body.IsKinematic = false;
        (Vehicle.Model as CarModelHelper)?.FallenBody?.IsActive = false;
        Vehicle.Model.VehicleParent?.SetupVehicle(body);
        currentOpenDoor = NearestDoor();
        currentState = GoToCarActorState.Chase;
    }

    private void Arrive()
    {
        walk.End();
        Hero.Attach(Vehicle);
        if (Door.IsOpen()) ClearSeats();
        else
        {
            // From close behind him the view would be full of the roof.
            FollowVehicle(glides: true);
            Hero.Carrier.Play(SeatMove.Open, Door, AtDoor(), AtDoor());
            currentState = GoToCarActorState.OpenDoor;
        }
    }

    private (Vector3 Place, float Yaw) AtDoor() => SeatCarrier.Before(Door, Exits.GroundAt(Vehicle, Door), Vehicle.Info.Kind.IsRidden);

    private void OpenDoor()
    {
        if (Hero.Carrier.Progress > DoorOpens) Door.Open(withAnimation: true);
        if (Hero.Carrier.Progress < DoorDone) return;
        if (isAborted) SetupDefaultActor();
        else ClearSeats();
    }

    /// <summary>Clears the seats. He needs his hands only for whoever comes out by his door; the other one leaves while he sits down.</summary>
    private void ClearSeats()
    {
        bool isBusy = false;
        if (Vehicle.Status.FreezeAmount > 0) Vehicle.Crew?.EjectAtOnce();
        else isBusy = Vehicle.Crew?.Eject(currentOpenDoor) == true;
        if (!isBusy) Sit();
        else
        {
            // He stands back, so that the other one passes in front of him.
            var (place, yaw) = SeatCarrier.Before(Door, AtDoor().Place.Y, isRidden: false);
            Hero.Carrier.Play(SeatMove.Pull, Door, (place - Vector3.UnitZ * 0.55f, yaw * 0.55f), (place - Vector3.UnitZ * 0.3f, yaw * 0.7f));
            currentState = GoToCarActorState.Eject;
        }
    }

    private void Sit()
    {
        if (Camera.GetFollowTarget() != Vehicle.Transform) FollowVehicle(glides: true);
        Hero.HideFor(Vehicle.Info);
        // A saddle is the same from both sides.
        Hero.Carrier.Play(SeatMove.Enter, Door, AtDoor(), SeatCarrier.In(Vehicle.Info.Kind.IsRidden ? Vehicle.DriverSeat : Door));
        currentState = GoToCarActorState.Sit;
    }

    /// <summary>Gives him the wheel. He can drive off while he still pulls the door to, or slides across.</summary>
    private void TakeTheWheel()
    {
        var seat = SeatCarrier.In(Vehicle.DriverSeat);
        if (Vehicle.Info.Kind.IsRidden || (Door.DoorJoint == null && Door == Vehicle.DriverSeat)) Hero.Sit(Vehicle.DriverSeat);
        else Hero.Carrier.Play(Door == Vehicle.DriverSeat ? SeatMove.Close : SeatMove.Slide, Door, SeatCarrier.In(Door), seat, over: 0.1f);
        StartVehicleActor();
    }

    private void TeleportInside()
    {
        walk.End();
        Vehicle.Crew?.EjectAtOnce();
        Hero.Attach(Vehicle);
        Hero.HideFor(Vehicle.Info);
        Hero.Sit(Vehicle.DriverSeat, atOnce: true);
        if (!Vehicle.Info.Kind.ExposesDriver) Depot.Sounds.Play(VehicleSounds.Enter, Vehicle.Transform.Position, 0);
        (Vehicle.Model as CarModelHelper)?.FallenBody?.IsActive = false;
        FollowVehicle(glides: true);
        StartVehicleActor();
    }

    private void StartVehicleActor()
    {
        if (FindDriver(Vehicle.Status) is not { } driver)
        {
            SetupDefaultActor();
            return;
        }
        driver.Play(PassOn());
        if (wantsOut) (driver as IPlayerActorWithVehicle)?.LeaveVehicle();
    }
}
