using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Smart.Behaviour;

internal sealed class StopCar : BehaviourAction<CarBehaviourController>
{
    public override void DoAction(CarBehaviourController runner) => runner.Car.Autopilot.StopMoveClearPath();
}

/// <summary>
/// Stops at the wall of a lane that is one car wide, so that others get past: from whoever is right before it, it backs off for that. On wider streets it stops
/// where it is.
/// </summary>
internal sealed class PullOver : BehaviourAction<CarBehaviourController>
{
    /// <summary>Speed in metres a second, metres ahead or behind for which it steers, and those that it needs free before it to get there ahead.</summary>
    private const float Speed = 4, Lead = 5, RoomAhead = 9;

    [Inject] private IRoadManager roadManager = null!;

    public override void DoAction(CarBehaviourController runner)
    {
        var car = runner.Car;
        if (NarrowLane.Find(roadManager, car) is not { IsAside: false } lane)
        {
            car.Autopilot.StopMoveClearPath();
            return;
        }
        var (world, forward) = (car.Presenter.World, car.Transform.Forward);
        var nose = Probe.Sphere(car.Autopilot.SensorPoint, 0.7f);
        var others = new QueryFilter(world.Layers.Mask(MissionLayers.Vehicle), Except: car.Transform.Object);
        if (world.Physics.Sweep(nose, forward, RoomAhead, others).Found) car.Autopilot.BackTo(lane.PlaceAtWall(forward, -Lead), Speed);
        else car.Autopilot.DriveAt(lane.PlaceAtWall(forward, Lead), Speed);
    }
}

/// <summary>Brakes with a swing to the left, so that it stops across the street with its side to the hero: a barrier for him, and cover for its crew.</summary>
internal sealed class SwingAcross : BehaviourAction<CarBehaviourController>
{
    /// <summary>Rate of the swing in radians a second, and the speed in metres a second below which the tyres would stop it.</summary>
    private const float Rate = 2.4f, Grip = 2;

    /// <summary>Cosine between its way and that to the hero up to which it stands across, and the lean from which on it would fall over.</summary>
    private const float Across = 0.25f, Upright = 0.97f;

    [Inject] private IPlayerManager playerManager = null!;

    public override void DoAction(CarBehaviourController runner)
    {
        var (car, place) = (runner.Car, runner.Car.Transform);
        car.Autopilot.StopMoveClearPath();
        float ahead = Vector3.Dot(place.Forward, (playerManager.GetPlayerPosition() - place.Position).Flat().Unit());
        if (ahead > Across && car.Body.Velocity.Length() > Grip && place.Up.Y > Upright && car.GroundedWheels > 0)
            car.Body.AngularVelocity = car.Body.AngularVelocity.WithY(-Rate);
    }
}

/// <summary>Drives straight ahead at full throttle.</summary>
internal sealed class FullThrottleAction : BehaviourAction<CarBehaviourController>
{
    private const float Ahead = 50;

    private readonly Vector3[] points = new Vector3[1];

    public override void DoAction(CarBehaviourController runner)
    {
        points[0] = runner.Car.Transform.Position + runner.Car.Transform.Forward * Ahead;
        runner.Car.Autopilot.SetWayPoints(points);
    }
}

internal sealed class FastDrive : BehaviourAction<CarBehaviourController>
{
    /// <summary>Metres a second that each metre adds which it is too far behind.</summary>
    private const float GainPerMetre = 0.35f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    public bool IsActivate { get; init; } = true;

    /// <summary>Speed of a fast cruise, in metres a second.</summary>
    public float FastCruiseVel { get; init; } = 28;

    /// <summary>Speed at the end of its way, where it would otherwise slow down to stop.</summary>
    public float EndSpeed { get; init; } = WayPoints.EndSpeed;

    /// <summary>
    /// Speed by which it is faster than the hero, who flees, in metres a second. It replaces the two others. Below 0 it falls behind as slowly as that,
    /// as long as he is faster than its fast cruise.
    /// </summary>
    public float Gain { get; init; }

    /// <summary>Metres that it keeps behind him; 0 if it is to reach him.</summary>
    public float Behind { get; init; }

    /// <summary>Acceleration on top of its engine's on a straight way, in metres a second squared.</summary>
    public float Push { get; init; }

    /// <summary>Whether the driver brakes for people.</summary>
    public bool SparesPeople { get; init; }

    /// <summary>Whether he stays in his lane behind whoever stands or drives there, in place of steering round it.</summary>
    public bool KeepsLane { get; init; }

    /// <summary>Number of stars from which on he no longer spares people.</summary>
    public int RuthlessFrom { get; init; } = int.MaxValue;

    public override void DoAction(CarBehaviourController runner)
    {
        float away = Vector3.Distance(runner.Car.Transform.Position, playerManager.GetPlayerPosition());
        float gain = Behind > 0 ? MathF.Min((away - Behind) * GainPerMetre, Gain) : Gain;
        float? pursuit = Gain != 0 ? MathF.Max(playerManager.GetPlayerVelocity().Length() + gain, Gain < 0 ? FastCruiseVel : 0) : null;
        bool sparesPeople = SparesPeople && policeManager.CurrentCriminalStars() < RuthlessFrom;
        runner.Car.Autopilot.FastDrive(IsActivate, pursuit ?? FastCruiseVel, pursuit ?? EndSpeed, sparesPeople, Push, KeepsLane);
    }
}

/// <summary>Drives at the hero's vehicle: into its tail from behind, across its nose from beside it, and from before it the driver brakes.</summary>
internal sealed class RamPlayer : BehaviourAction<CarBehaviourController>
{
    /// <summary>Metres before and behind his middle within which it is beside him, and those before him at which it aims to get into his way.</summary>
    private const float Beside = 3, CutOff = 7;

    /// <summary>The speed by which it is faster beside him, in metres a second.</summary>
    private const float Passing = 3;

    /// <summary>Metres behind him from which it first catches up, and the speed that each further one adds, in metres a second.</summary>
    private const float Near = 7, Haste = 0.6f;

    /// <summary>Metres beside his way within which it would block that if it braked.</summary>
    private const float BesideWay = 2.2f;

    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>
    /// Speed by which it is faster than he when it hits him, and slower when it is before him, in metres a second. Below 0 it drops back from beside him, and
    /// leaves him behind where it is right before him.
    /// </summary>
    public float Gain { get; init; } = 5;

    /// <summary>Metres beside the middle of his tail at which it hits that from behind, on the side where it comes from.</summary>
    public float Corner { get; init; }

    public override void DoAction(CarBehaviourController runner)
    {
        var (hero, place) = (new HeroCourse(playerManager), runner.Car.Transform.Position);
        float ahead = hero.Ahead(place);
        if (Gain < 0 && ahead > -CutOff)
        {
            // It keeps to its own line until it is clear of him.
            bool isInHisWay = ahead > Beside && MathF.Abs(hero.Beside(place)) < BesideWay;
            runner.Car.Autopilot.DriveAt(place + hero.Way * CutOff, MathF.Max(hero.Speed + (isInHisWay ? -Gain : Gain), 0));
            return;
        }
        // Whoever stands is cornered from every side.
        if (Gain > 0 && !hero.IsUnderWay) ahead = -Vector3.Distance(place, hero.Place);
        float gain = ahead < -Beside ? Gain + MathF.Max(0, -ahead - Near) * Haste : ahead < Beside ? Passing : -Gain;
        var tail = hero.Place + hero.Right * (hero.Beside(place) < 0 ? -Corner : Corner);
        runner.Car.Autopilot.DriveAt(ahead < -Beside ? tail : hero.Place + hero.Way * (ahead + CutOff), MathF.Max(hero.Speed + gain, 0));
    }
}

/// <summary>Passes the hero's vehicle on the side that is free, and keeps beside its front, or farther ahead. As long as neither side is, it stays behind.</summary>
internal sealed class DrawLevel : BehaviourAction<CarBehaviourController>
{
    /// <summary>Metres between both middles, and those beside his way from which on it has chosen its side.</summary>
    private const float Apart = 3, Chosen = 1.2f;

    /// <summary>Metres ahead at which it steers, and the seconds at its speed that come on top.</summary>
    private const float Lead = 7, LeadSeconds = 0.4f;

    /// <summary>Speed that each metre adds which it lacks, in metres a second.</summary>
    private const float GainPerMetre = 1.5f;

    /// <summary>Metres of free road that it needs beside him, and the seconds at its speed that come on top.</summary>
    private const float Room = 10, RoomSeconds = 0.8f;

    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Greatest speed by which it is faster than he, in metres a second.</summary>
    public float Gain { get; init; } = 7;

    /// <summary>Metres before his middle at which it keeps.</summary>
    public float Before { get; init; } = 1.5f;

    public override void DoAction(CarBehaviourController runner)
    {
        var (car, hero) = (runner.Car, new HeroCourse(playerManager));
        var place = car.Transform.Position;
        float ahead = hero.Ahead(place), beside = hero.Beside(place), speed = car.Body.Velocity.Length();
        int chosen = MathF.Abs(beside) > Chosen ? MathF.Sign(beside) : 0;
        bool isLeftFree = chosen <= 0 && IsFree(-1), isFree = isLeftFree || (chosen >= 0 && IsFree(1));
        float side = chosen != 0 ? chosen : isLeftFree ? -1 : 1;
        float gain = isFree ? Math.Clamp((Before - ahead) * GainPerMetre, -Gain, Gain) : -1;
        var aim = hero.Place + hero.Way * (ahead + Lead + speed * LeadSeconds) + hero.Right * (isFree ? side * Apart : 0);
        car.Autopilot.DriveAt(aim, MathF.Max(hero.Speed + gain, 0));

        // Whoever drives on as fast as he does is in nobody's way.
        bool IsFree(float side)
        {
            var world = car.Presenter.World;
            var lane = Probe.Sphere(place + hero.Right * (side * Apart - beside) + Vector3.UnitY, 0.7f);
            var hit = world.Physics.Sweep(lane, hero.Way, Room + speed * RoomSeconds, new(MissionLayers.Obstructions(world.Layers), Except: car.Transform.Object));
            return !hit.Found || (hit.Body is { } other && Vector3.Dot(other.Velocity, hero.Way) > hero.Speed);
        }
    }
}

/// <summary>Leaves the way of the hero's vehicle to the nearer side, and lets him pass there.</summary>
internal sealed class ClearPlayersWay : BehaviourAction<CarBehaviourController>
{
    /// <summary>Metres beside his way from which on he gets past, those at which it aims, and those ahead of it.</summary>
    private const float Clear = 2.8f, Aside = 4.5f, Ahead = 6;

    /// <summary>Speed by which it is faster than he until he gets past, and slower then, in metres a second.</summary>
    private const float Haste = 3, Yield = 6;

    /// <summary>Cosine between its way and the line across his from which on it leaves straight ahead.</summary>
    private const float Across = 0.5f;

    [Inject] private IPlayerManager playerManager = null!;

    public override void DoAction(CarBehaviourController runner)
    {
        var (car, hero) = (runner.Car.Transform, new HeroCourse(playerManager));
        var (way, right, speed) = (hero.Way, hero.Right, hero.Speed);
        float beside = hero.Beside(car.Position), heading = Vector3.Dot(car.Forward, right);
        if (MathF.Abs(beside) > Clear)
        {
            runner.Car.Autopilot.DriveAt(car.Position + way * Ahead, MathF.Max(speed - Yield, 0));
            return;
        }
        var world = runner.Car.Presenter.World;
        float side = (MathF.Abs(heading) > Across ? heading : beside) < 0 ? -1 : 1;
        var eye = car.Position + Vector3.UnitY;
        if (world.Physics.IsBlocked(eye, eye + right * (side * Aside), MissionLayers.FixedGround(world.Layers))) side = -side;
        runner.Car.Autopilot.DriveAt(car.Position + way * Ahead + right * (side * Aside - beside), speed + Haste);
    }
}

/// <summary>Pushes the car past an obstacle. Use it in a state that lasts one step.</summary>
internal sealed class Overtaking : BehaviourAction<CarBehaviourController>
{
    public float RotateForce { get; init; } = 200;

    public float PushForce { get; init; } = 200;

    public override void DoAction(CarBehaviourController runner) => runner.Car.Autopilot.Overtaking(RotateForce, PushForce);
}

/// <summary>Leads its way past a queue. Use it in a state that lasts one step.</summary>
internal sealed class PassQueue : BehaviourAction<CarBehaviourController>
{
    public override void DoAction(CarBehaviourController runner) => runner.Car.Autopilot.PassQueue();
}

/// <summary>Turns a vehicle that stands toward the hero, on the spot if it has tracks.</summary>
internal sealed class RotateToPlayer : BehaviourAction<CarBehaviourController>
{
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Greatest angle by which it may miss him, in degrees.</summary>
    public float Angle { get; init; } = 10;

    public override void DoAction(CarBehaviourController runner)
    {
        var place = runner.Car.Transform;
        float turn = Vectors.SignedAngle(place.Forward.Flat(), (playerManager.GetPlayerPosition() - place.Position).Flat(), Vector3.UnitY);
        if (MathF.Abs(turn) > Angle) runner.Car.Autopilot.TurnOnSpot(MathF.Sign(turn));
    }
}

/// <summary>Switches the police's lights and siren.</summary>
internal sealed class EnableLightBeacons : BehaviourAction<CarBehaviourController>
{
    public bool IsActivation { get; init; } = true;

    public override void DoAction(CarBehaviourController runner)
    {
        if (runner.Car.Model.BeaconLights is { } lights && lights.IsOn != IsActivation) runner.Car.SwitchBeacon(IsActivation);
    }
}

/// <summary>Plays a sound at the car until it stops.</summary>
internal sealed class PlaySpecificCarProcessSound : BehaviourAction<CarBehaviourController>
{
    public string Sound { get; init; } = "None";

    public override void DoAction(CarBehaviourController runner)
    {
        if (runner.Car.Status.SpecificProcessSoundID < 0) runner.Car.PlayProcessSound(Sound);
    }
}

internal sealed class StopSpecificCarProcessSound : BehaviourAction<CarBehaviourController>
{
    public override void DoAction(CarBehaviourController runner) => runner.Car.StopProcessSound();
}

internal sealed class DrawMapIcon : BehaviourAction<CarBehaviourController>
{
    [Inject] private IMapManager mapManager = null!;

    public MapIconType MapIcon { get; init; }

    public override void DoAction(CarBehaviourController runner)
        => mapManager.SetMapIcon(runner.Car.ID, MapIcon, runner.Car.Transform.Position, runner.Car.Transform.Rotation);
}

internal sealed class DamageCar : BehaviourAction<CarBehaviourController>
{
    /// <summary>Health that it loses in a second.</summary>
    public float Damage { get; init; }

    public override void DoAction(CarBehaviourController runner)
    {
        if (runner.Car.Status.IsAlive) runner.Car.Damage(Damage * Clock.Step);
    }
}

internal sealed class ShootingFromGuns : BehaviourAction<CarBehaviourController>
{
    public override void DoAction(CarBehaviourController runner) => runner.Car.WeaponController?.Fire();
}

internal sealed class ReturnCarToTraffic : BehaviourAction<CarBehaviourController>
{
    [Inject] private SmartCarManager smartCarManager = null!;
    [Inject] private ITrafficManager trafficManager = null!;

    public override void DoAction(CarBehaviourController runner)
    {
        if (smartCarManager.RemoveVehicleControl(runner.Car.ID) is not { } status) return;
        // With his fright he would duck again, for good, at the next thing that holds him up near the hero.
        foreach (var (_, person) in status.NPCs) person.ForgetAttackers();
        trafficManager.TakeBack(status);
    }
}

/// <summary>Lets everybody get out, or jump. Whose way is blocked waits; use it in every step.</summary>
internal sealed class EjectNPCFromCar : BehaviourAction<CarBehaviourController>
{
    /// <summary>Whether only his mate gets out.</summary>
    public bool KeepsDriver { get; init; }

    public override void DoAction(CarBehaviourController runner)
    {
        var car = runner.Car;
        if (car.Status.FreezeAmount > 0 || car.Crew is not { } crew) return;
        for (var seat = KeepsDriver ? SitPosition.FirstPassenger : SitPosition.Driver; seat <= SitPosition.FirstPassenger; seat++) crew.TryLeave(seat);
    }
}

/// <summary>Starts a robot's transformation from a car.</summary>
internal sealed class TransformationToRobot : BehaviourAction<CarBehaviourController>
{
    [Inject] private ITransformerManager transformerManager = null!;

    public override void DoAction(CarBehaviourController runner) => transformerManager.BeginTransformationToRobot(runner.Car.ID);
}
