using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for cars, motorbikes and bicycles.</summary>
[Singleton]
public sealed class CarPlayerActor : WheeledActor, ICarPlayerActor
{
    /// <summary>Speeds in kilometres an hour: backwards, from which he looks behind; and below which a rider puts a foot down.</summary>
    private const float MinBackOffSpeed = 2, FootDownSpeed = 3;

    private const float TimeToCloseTheDoors = 2;

    /// <summary>Seconds after his last use of pedals or wheel for which he counts as somebody who will not be taken.</summary>
    private const double ResistanceMemory = 2.5;

    /// <summary>Radius in metres of what has to be free where somebody stands at a door.</summary>
    private const float DoorRoom = 0.3f;

    /// <summary>Metres that a rider needs before him to turn off, and the seconds for which he first pushes back without them.</summary>
    private const float TurningRoom = 1.8f;
    private const double PushBackSeconds = 1.3;

    /// <summary>Share of the clip in which he pulls the door to at which it begins to move.</summary>
    private const float DoorPulled = 0.25f;

    /// <summary>Share of a strut's way by which a kerb presses it in at once, and the speed in metres a second at which that is felt most.</summary>
    private const float KerbBlow = 0.3f, FullKerbSpeed = 12;

    private static readonly int SteerHash = AnimationName.Hash("Steer"), PedallingHash = AnimationName.Hash("Pedalling");

    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private INPCManager npcManager = null!;
    private double timeDoorWasOpened = double.NegativeInfinity, steeredAt = double.NegativeInfinity, backsUntil;

    /// <summary>The door that pursuers have opened last.</summary>
    private VehicleSit? openedDoor;

    public override string? Tip => Held?.Info.Prototype switch
    {
        _ when VehicleMotorInWater => null,
        _ when IsWedged && Car.Vehicle.RawAxisY > 0 => TipType.Reverse,
        VehiclePrototype.Bicycle => null,
        VehiclePrototype.Moto => TipType.Motorbike,
        _ => TipType.Car,
    };

    protected override bool HasRecoil => IsHimself;

    public override bool CanDrive(VehicleStatus status) => status is CarStatus && status.Info is { Kind.IsCarLike: true, Prototype: not VehiclePrototype.Mech };

    /// <summary>
    /// The door through which pursuers reach him: one that is open, or else the passenger's while something stands before his, or between it and them.
    /// </summary>
    private VehicleSit DoorForPursuers
        => openedDoor is { } open && Clock.Now <= timeDoorWasOpened + TimeToCloseTheDoors ? open
            : !Vehicle.Info.Kind.IsRidden && Car.Seats is [var own, var other, ..] && !IsBlocked(other) && (IsBlocked(own) || IsCutOff(own, other)) ? other
            : Vehicle.DriverSeat;

    public Vector3 GetVehicleDriverSitPosition() => Held != null ? DoorForPursuers.OpenPosition.Position : Player.GetPlayerPosition();

    public int GetPlayersVehicleID() => Held?.ID ?? RuntimeIDUtils.UndefinedID;

    public bool IsResisting => Clock.Now < steeredAt + ResistanceMemory;

    public bool IsWedgedIn
    {
        get
        {
            var (car, isBefore, isBehind) = (Player.GetPlayerTransform(), false, false);
            foreach (var other in Depot.Shown)
            {
                isBefore |= other.IsInWayOf(car);
                isBehind |= other.IsInWayOf(car, backwards: true);
            }
            return isBefore && isBehind;
        }
    }

    public void OpenDriverDoor()
    {
        if (Held != null) (openedDoor = DoorForPursuers).Open(withAnimation: true);
        timeDoorWasOpened = Clock.Now;
    }

    public bool IsDoorOpened(SitPosition seat) => Held != null && (int)seat < Car.Seats.Length && Car.Seats[(int)seat].IsOpen();

    public void LeaveVehicleByForce() => Leave(isPulled: true);

    protected override void BeginDrive()
    {
        base.BeginDrive();
        (openedDoor, steeredAt) = (null, double.NegativeInfinity);
        // A street that rises before him is no obstacle.
        bool isNoseToNose = Vehicle.Info.Kind.IsRidden && !IsHimself && Car.Vehicle.VelocityMagnitude < 1
            && Driver.Feel(1, TurningRoom) is { Found: true, Normal.Y: < 0.5f } && !Driver.Feel(-1, TurningRoom).Found;
        backsUntil = isNoseToNose ? Clock.Now + PushBackSeconds : 0;
        Inputs.FollowAxis(InputType.Lean);
        Inputs.FollowButton(InputType.HandBrake, evenIfDownAlready: true);
        Inputs.OnPress(InputType.VehicleJump, VehicleJump);
        if (!IsHimself) return;
        foreach (var axis in (InputType[])[InputType.HorizontalMove, InputType.VerticalMove])
            Inputs.OnPress(axis, () => questReceiver.GetActionReceiver().InteractAxisAction());
    }

    protected override void StepDrive()
    {
        base.StepDrive();
        if (Inputs.Move != Vector2.Zero) steeredAt = Clock.Now;
        if (Held != null && Array.Exists(Car.Vehicle.Suspensions, strut => strut.Blow > KerbBlow))
            Camera.StartCameraEffect(CameraEffectType.Push, MathF.Min(1, Car.Vehicle.VelocityMagnitude / FullKerbSpeed));
    }

    protected override void ProcessDrive()
    {
        base.ProcessDrive();
        Settle();
        Pose();
    }

    /// <summary>Reads the keys of driving. The one that locks the wheels of others lets a bicycle hop.</summary>
    protected override DriverInput ReadInput()
        => new(Clock.Now < backsUntil ? -Vector2.UnitY : Inputs.Move, Inputs.Axis(InputType.Lean),
            Inputs.IsHeld(InputType.HandBrake) && !Vehicle.Info.IsAbleToJump, World.Input.LastDevice == Device.Keyboard);

    /// <summary>Whether whoever comes for him stands on the other side of a row of cars that has no gap.</summary>
    private bool IsCutOff(VehicleSit own, VehicleSit other)
        => npcManager.GetTargetTransform(npcManager.IdChasingVehicleNPC) is { Position: var pursuer }
            && Vector3.Distance(pursuer, other.OpenPosition.Position) < Vector3.Distance(pursuer, own.OpenPosition.Position) && IsWedgedIn;

    private bool IsBlocked(VehicleSit seat)
        => World.Physics.Touches(Probe.Sphere(seat.OpenPosition.Position + Vector3.UnitY, DoorRoom), MissionLayers.Ground(World.Layers));

    private void VehicleJump()
    {
        if (Vehicle.Info.IsAbleToJump && IsOnGround() && !IsPlayerDead)
            Car.Body.Push(Vector3.UnitY * (Vehicle.Info.JumpForce * Car.Vehicle.VelocityMagnitude), ForceMode.VelocityChange);
    }

    /// <summary>Lets the doors fall to once he is in.</summary>
    private void Settle()
    {
        var carrier = Hero.Carrier;
        bool reachesForDoor = carrier.Move == SeatMove.Close && carrier.Progress < DoorPulled;
        if (!reachesForDoor && Clock.Now > timeDoorWasOpened + TimeToCloseTheDoors) Car.CloseDoors(withAnimation: true);
    }

    private void Pose()
    {
        var animator = Hero.Animator;
        bool isRidden = Vehicle.Info.Kind.IsRidden, standsOnFoot = isRidden && Driver.CarSpeed < FootDownSpeed && IsOnGround();
        animator.Set(SteerHash, Car.Vehicle.SteerInput, 0.2f, Clock.Delta);
        animator.Set(SeatMove.StandingHash, standsOnFoot);
        animator.Set(PedallingHash, Car.Vehicle.RawAxisY > 0);
        animator.Set(PlayerAnimationsContainer.BackOffHash, !isRidden && Driver.CarSpeed < -MinBackOffSpeed && !IK.IsShooting);
        IK.FreeLegsFromIk(!standsOnFoot, onlyLeftLeg: true);
    }
}
