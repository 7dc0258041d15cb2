using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Smart.Driving;

/// <summary>
/// Drives a car along way points: it slows down for bends, avoids obstacles, and reverses where it is stuck. Update it before the car's own physics
/// controller.
/// </summary>
public sealed class CarAutopilotController
{
    /// <summary>
    /// Speeds in metres a second: of a cruise that has no other limit, and towards a point that lies aside or behind; the last in a hurry.
    /// </summary>
    public const float SpeedLimit = 10, PassingSpeed = 3, FastPassingSpeed = 6;

    /// <summary>Progress in metres without which it counts as standing, and the seconds of that after which it backs out.</summary>
    private const float LeastProgress = 1, StuckTimeToAction = 3;

    /// <summary>The same seconds for a patrol in a hurry, which may stand nose to nose with whom it chases.</summary>
    private const float PatrolTimeToAction = 1.2f;

    /// <summary>
    /// Metres of the circle on which a patrol in a hurry turns round, and backs out of where it is stuck, with its tail sliding, and the fastest turn in
    /// radians a second.
    /// </summary>
    private const float SlideRadius = 2.5f, FastestSlide = 1.8f;

    /// <summary>Seconds for which it backs out at least.</summary>
    private const float LeastBackOut = 0.6f;

    /// <summary>
    /// Speed in metres a second from which on one that drives at somebody means to get there, and the metres from him within which he is what stops it.
    /// </summary>
    private const float LeastCharge = 2, Contact = 6;

    /// <summary>Seconds of standing after which it backs out while it turns round in a street that is too narrow for one turn.</summary>
    private const float TurnTimeToAction = 0.6f;

    /// <summary>Seconds of the way out that lead ahead again.</summary>
    private const float OneWayTime = 1;

    /// <summary>Greatest distance that the sensors reach ahead, in metres.</summary>
    private const float MaxSensorExpand = 20, MinSensorExpand = 2, DriveExpandCoeff = 1.5f, FastDriveExpandCoeff = 1.1f;

    /// <summary>How hard it steers round something: at a walk, and at the second speed in metres a second when it is in a hurry.</summary>
    private const float SensorTurnPower = 1, FastDriveSensorTurnPower = 0.1f, FastDriveSpeed = 25;

    /// <summary>The way on which it moves over to another lane in a hurry: metres, and seconds at its speed.</summary>
    private const float LaneChangeMetres = 15, LaneChangeSeconds = 0.9f;

    /// <summary>Metres that a driver who spares people keeps from them, and how hard he counts on his brakes, in metres a second squared.</summary>
    private const float RoomForPeople = 2, SureBrakes = 6;

    /// <summary>
    /// Greatest steering at which one that hunts somebody gets its extra push, since none helps it round a bend, and how many times as fast as others it
    /// steers back to its way.
    /// </summary>
    private const float StraightSteer = 0.25f, HuntersNerve = 1.6f;

    /// <summary>Steering from which on he also looks for them beside his way.</summary>
    private const float SharpSteer = 0.25f;

    /// <summary>Height in metres above the road from which he sees them, so that he spares whoever lies there.</summary>
    private const float LowestPerson = 0.08f;

    /// <summary>Seconds after a push in which the car is left to itself.</summary>
    private const float OvertakingDelay = 0.25f;

    /// <summary>Limit of a push, in metres for each kilogram. A push grows with the way ahead, which would throw a motorbike over.</summary>
    private const float MostPushPerMass = 0.01f;

    /// <summary>Speed in metres a second above which it brakes before it drives the other way.</summary>
    private const float RollingSpeed = 0.5f;

    private const float MinThrottleForLightsTurnOn = 0.1f;

    /// <summary>Metres to the next lane, and those for which it stays there to pass a queue.</summary>
    private const float LaneWidth = 3.6f, QueueLength = 42;

    /// <summary>Rate at which a tank turns on the spot, in radians a second, and the cosine of the turn from which on it does so.</summary>
    private const float PivotRate = 0.9f, PivotFrom = 0.6f;

    /// <summary>Least throttle that releases the brakes, and the cosine of a turn that counts as progress.</summary>
    private const float OffTheBrake = 0.02f, TurnProgress = 0.9f;

    /// <summary>
    /// Metres beside its lane at which a patrol in a hurry gets past others: the middle of the road, once they make room, and the next lane. Each of them
    /// has to be worth so many metres of free way for itself, and for a change of mind.
    /// </summary>
    private static readonly float[] Sides = [0, 1.8f, -1.8f, 3.6f, -3.6f];
    private const float CostAside = 1.2f, CostOfChange = 0.8f;

    /// <summary>The way that it looks at for that: metres, and seconds at its speed; and the least of it.</summary>
    private const float PassingMetres = 10, PassingSeconds = 1.4f, LeastPassing = 7;

    /// <summary>
    /// Seconds that it reckons on with the speed of those before it, the room in metres that it leaves beside them, and the height of
    /// what it looks for.
    /// </summary>
    private const float TheirSeconds = 1.2f, RoomBeside = 0.4f, GapHeight = 0.4f;

    /// <summary>Metres that stay free behind one that backs off, and how many times as hard as ahead it then steers.</summary>
    private const float RoomBehind = 0.8f, BackwardsNerve = 2;

    /// <summary>Steps from one look round to the next.</summary>
    private const int LookEvery = 3;

    private readonly WayPoints way = new();
    private readonly CarPresenter car;
    private readonly Vector3 sensorPlace;
    private readonly float width, length;
    private readonly bool hasTracks, isPatrol;
    private readonly VehicleSensor front, left, leftSide, right, rightSide, people, peopleLeft, peopleRight, peopleBehind, lane;
    private Vector3 lastPlace, lastForward;
    private float fastCruise, extraPush, speed, wheels, stuckTimer;
    private int steps, stuckSteerSign;
    private bool fastDrive, sparesPeople, keepsLane, isStuck, isOvertaking, turnsRound;
    private bool frontBlocked, leftBlocked, leftSideBlocked, rightBlocked, rightSideBlocked, isSomebodyAhead;
    private double startOvertakingTime = double.NegativeInfinity;
    private float rotateForce, pushForce, spotTurn, aside;
    private (Vector3 Place, float Speed)? prey, retreat;

    /// <summary>The side that it turns to if both corners of its nose are blocked: away from what was there first.</summary>
    private SidePriority sidePriority;

    /// <param name="car">Has a body.</param>
    /// <param name="info">Its record.</param>
    /// <param name="overrideSpeedLimit">Its <see cref="OwnLimit"/>.</param>
    public CarAutopilotController(CarPresenter car, CarInfo info, float overrideSpeedLimit)
    {
        this.car = car;
        var size = info.VehicleDimensions;
        sensorPlace = new(0, size.Y / 2, size.Z * 0.35f);
        (width, length, hasTracks, isPatrol) = (size.X, size.Z * 0.85f, info.Prototype == VehiclePrototype.Tank, info.Kindred == Kindred.Police);
        OwnLimit = overrideSpeedLimit;
        var obstacles = MissionLayers.Obstructions(car.World.Layers);
        front = Sensor(0, 0.5f, 0.5f, 0);
        (left, right) = (Sensor(-0.375f, 0.5f, 0.25f, 0), Sensor(0.375f, 0.5f, 0.25f, 0));
        (leftSide, rightSide) = (Sensor(-0.625f, 0.3333f, 0.25f, 0.3333f), Sensor(0.625f, 0.3333f, 0.25f, 0.3333f));
        float highest = size.Y * 0.9f;
        var living = MissionLayers.Living(car.World.Layers);
        people = Sight(size.Z / 2, 0, living);
        (peopleLeft, peopleRight) = (Sight(size.Z / 2, 0, living, -size.X), Sight(size.Z / 2, 0, living, size.X));
        peopleBehind = Sight(-(size.Z + RoomForPeople) / 2, RoomForPeople, living);
        lane = Sight(size.Z / 2, 0, MissionLayers.Moving(car.World.Layers));

        VehicleSensor Sight(float ahead, float length, LayerMask seen, float aside = 0)
            => new(car.Transform, new(new(aside, (LowestPerson + highest) / 2, ahead), new Vector3(size.X * 1.1f, highest - LowestPerson, length) / 2), seen);

        VehicleSensor Sensor(float aside, float ahead, float width, float length)
            => new(car.Transform, new(size * new Vector3(aside, 0.6f, ahead), size * new Vector3(width, 0.6f, length) / 2), obstacles);
    }

    private enum SidePriority { None = 0, Left = 1, Right = 2 }

    private bool IsHunting => extraPush > 0;

    private float Cruise => fastDrive ? Limited(fastCruise) : OwnLimit > -1 ? OwnLimit : SpeedLimit;

    /// <summary>Metres a second that it never exceeds, also in a hurry: at 0 it stands and waits; -1 leaves it at the usual.</summary>
    public float OwnLimit { get; set; }

    /// <summary>Speed in metres a second up to which a racer, too, keeps off whoever is right before it: at the start they stand close.</summary>
    private const float RacersLift = 15;

    private bool IsRacing => Nerve > 1;

    /// <summary>
    /// How many times as fast as others it takes a bend. From more than 1 on it races: it drives through the end of its way, and lifts its foot for
    /// nobody whom it can steer round.
    /// </summary>
    public float Nerve { get => way.Nerve; set => way.Nerve = value; }

    /// <summary>Whether it takes more room to move over to another lane, instead of braking for it: racers would leave the hero behind.</summary>
    private bool MovesOver => fastDrive && isPatrol;

    /// <summary>Seconds for which it has stood though it has somewhere to go.</summary>
    public float TotalStuckTime { get; private set; }

    public bool LastWaypointReached { get; private set; }

    /// <summary>Whether it brakes for people before it.</summary>
    public bool WaitsForSomebody => isSomebodyAhead;

    /// <summary>The place from where distances to way points count.</summary>
    public Vector3 SensorPoint => car.Transform.ToWorld(sensorPlace);

    /// <summary>Replaces the way. Without a point the car brakes.</summary>
    public void SetWayPoints(IReadOnlyList<Vector3> points)
    {
        way.Set(points, SensorPoint, MovesOver, sweeps: IsHunting || IsRacing);
        (LastWaypointReached, TotalStuckTime) = (false, 0);
    }

    public void StopMoveClearPath()
    {
        SetWayPoints([]);
        extraPush = 0;
    }

    /// <summary>Leads its way past those who stand before it, through the lane beside them that is free for longer.</summary>
    public void PassQueue()
    {
        if (way.IsPassed) return;
        var place = SensorPoint;
        float side = FreeBeside(-1) >= FreeBeside(1) ? -1 : 1;
        SetWayPoints(way.LeadBeside(place, side * LaneWidth, QueueLength));

        float FreeBeside(float right)
        {
            var lane = place + car.Transform.Right * (right * LaneWidth);
            // Behind a wall nobody would be in the way.
            if (car.World.Physics.IsBlocked(place, lane, MissionLayers.Structures(car.World.Layers))) return -1;
            var hit = car.World.Physics.Sweep(Probe.Sphere(lane, 1), car.Transform.Forward, QueueLength,
                new(MissionLayers.Obstructions(car.World.Layers), Except: car.Object));
            return hit.Found ? hit.Distance : QueueLength;
        }
    }

    /// <param name="status">In a hurry it brakes for bends only, and pushes its way through.</param>
    /// <param name="fastCruiseVel">Metres a second.</param>
    /// <param name="endSpeed">The same at the last way point, for a driver who does not mean to stop there.</param>
    /// <param name="sparesPeople">Whether the driver brakes for people.</param>
    /// <param name="push">Acceleration that it gets on top of its engine's where it drives straight on, in metres a second squared.</param>
    /// <param name="keepsLane">Whether it waits behind whatever is in its lane: to steer round that would lead it on to the pavement.</param>
    public void FastDrive(bool status, float fastCruiseVel, float endSpeed = WayPoints.EndSpeed, bool sparesPeople = false, float push = 0,
        bool keepsLane = false)
    {
        this.keepsLane = keepsLane;
        extraPush = status ? push : 0;
        (fastDrive, fastCruise) = (status, fastCruiseVel);
        this.sparesPeople = sparesPeople;
        way.SpeedAtEnd = status ? endSpeed : IsRacing ? float.PositiveInfinity : WayPoints.EndSpeed;
    }

    /// <summary>Shoves the car towards its way point in the next step.</summary>
    public void Overtaking(float rotate, float push)
        => (rotateForce, pushForce, isOvertaking, startOvertakingTime) = (rotate, push, true, car.Clock.Now);

    /// <summary>Turns the car where it stands in the next step: to the right by 1, to the left by -1. Only one that has arrived does so.</summary>
    public void TurnOnSpot(float side) => spotTurn = side;

    /// <summary>Drives straight at a place in the next step, whatever its way is, and steers round nothing: what stands there is to be hit.</summary>
    /// <param name="place">It moves, so tell it anew in each step.</param>
    /// <param name="speed">Metres a second.</param>
    public void DriveAt(Vector3 place, float speed) => prey = (place, Limited(speed));

    /// <summary>Drives backwards to a place in the next step, whatever its way is, unless something stands behind it.</summary>
    /// <param name="place">Where its tail is to get. It moves, so tell it anew in each step.</param>
    /// <param name="speed">Metres a second.</param>
    public void BackTo(Vector3 place, float speed) => retreat = (place, speed);

    /// <summary>Moves the car on along its way by one physics step without its wheels, for where there is no ground and nobody to see it.</summary>
    public void DriveUnseen()
    {
        var place = SensorPoint;
        way.Step(place, Clock.Step, IsRacing);
        if (way.IsPassed) return;
        var ahead = way.Current - car.Transform.Position;
        car.Transform.Place(car.Transform.Position + ahead.ClampLength(way.SafeSpeed(place, Cruise) * Clock.Step), Rotations.Look(ahead.Flat()));
    }

    /// <param name="canDrive">Enough of its wheels are on the ground.</param>
    /// <param name="isFrozen">It neither drives nor steers.</param>
    public void FixedUpdateProcess(bool canDrive, bool isFrozen)
    {
        var place = SensorPoint;
        (float side, spotTurn) = (canDrive && !isFrozen ? spotTurn : 0, 0);
        way.Step(place, Clock.Step, IsRacing);
        if (prey is { } next)
        {
            prey = null;
            if (isFrozen)
            {
                Drive(0);
                Steer(0);
            }
            else if (canDrive) Charge(next.Place, next.Speed);
            return;
        }
        if (retreat is { } back)
        {
            retreat = null;
            if (isFrozen) Drive(0);
            else if (canDrive) Retreat(back.Place, back.Speed);
            return;
        }
        if (isOvertaking)
        {
            isOvertaking = false;
            if (way.Count > 0) car.Vehicle.PushCar((way.Current - place).ClampLength(car.Body.Mass * MostPushPerMass), pushForce, rotateForce);
            return;
        }
        if (car.Clock.Now < startOvertakingTime + OvertakingDelay) return;
        LastWaypointReached = way.IsPassed;
        speed = Vector3.Dot(car.Body.Velocity, car.Transform.Forward);
        if (LastWaypointReached)
        {
            TotalStuckTime = 0;
            // One that hunts somebody only waits for the next stretch of its way.
            if (IsHunting) Drive(canDrive && !isFrozen ? Math.Clamp(Cruise - speed, 0, 1) : 0);
            else if (side == 0) car.Vehicle.SetAccel(0, parking: true);
            else Drive(hasTracks ? Pivot(side) : 1);
            Steer(side);
            return;
        }

        CountStanding(place);
        if (steps++ % LookEvery == 0) Look();
        var (steer, target) = Plan(place);
        float throttle = Avoid(ref steer, target);
        if (isStuck) BackOut(ref steer, ref throttle);
        else if (hasTracks && turnsRound && canDrive && !isFrozen) throttle = Pivot(steer);
        if (canDrive && !isFrozen) SlideRound(steer);
        if (canDrive) Drive(isFrozen ? 0 : throttle);
        if (canDrive && !isFrozen && !isStuck && throttle > 0 && MathF.Abs(steer) < StraightSteer)
            car.Body.Push(car.Transform.Forward * (extraPush * throttle), ForceMode.Acceleration);
        Steer(isFrozen ? 0 : steer);
    }

    private float Limited(float speed) => OwnLimit > -1 ? MathF.Min(speed, OwnLimit) : speed;

    private void Charge(Vector3 at, float wanted)
    {
        speed = Vector3.Dot(car.Body.Velocity, car.Transform.Forward);
        if (steps++ % LookEvery == 0) Look();
        var aim = car.Transform.ToLocal(at) - sensorPlace;
        float steer = aim.X / (aim.Length() + 1e-5f), throttle = isSomebodyAhead ? -1 : Math.Clamp(wanted - speed, -1, 1);
        // What keeps it there is not what it drives at.
        if (isStuck || (wanted > LeastCharge && aim.Length() > Contact)) CountStanding(SensorPoint);
        if (isStuck)
        {
            BackOut(ref steer, ref throttle);
            SlideRound(steer);
            Drive(throttle);
            Steer(steer);
            return;
        }
        Drive(speed < RollingSpeed ? MathF.Max(throttle, 0) : throttle);
        if (throttle > 0 && MathF.Abs(steer) < StraightSteer) car.Body.Push(car.Transform.Forward * (extraPush * throttle), ForceMode.Acceleration);
        Steer(steer);
    }

    private void Retreat(Vector3 to, float wanted)
    {
        speed = Vector3.Dot(car.Body.Velocity, car.Transform.Forward);
        var aim = car.Transform.ToLocal(to);
        var tail = Probe.Box(SensorPoint, new(width, GapHeight, GapHeight), car.Transform.Rotation);
        var others = new QueryFilter(MissionLayers.Obstructions(car.World.Layers), Except: car.Object);
        bool isBlocked = car.World.Physics.Sweep(tail, -car.Transform.Forward, length + RoomBehind, others).Found;
        Drive(isBlocked ? Math.Clamp(-speed, 0, 1) : Math.Clamp(-wanted - speed, -1, 1));
        Steer(Math.Clamp(aim.X / (aim.Length() + 1e-5f) * BackwardsNerve, -1, 1));
    }

    /// <summary>Turns a tank on the spot, and answers the throttle for that: with none at all its brakes would hold it.</summary>
    private float Pivot(float side)
    {
        car.Body.AngularVelocity = car.Body.AngularVelocity.WithY(side * PivotRate);
        return MathF.Abs(speed) < RollingSpeed ? OffTheBrake : Math.Clamp(-speed, -1, 1);
    }

    private void CountStanding(Vector3 place)
    {
        bool stands = OwnLimit != 0 && Vector3.Distance(place, lastPlace) < LeastProgress
            && !(hasTracks && Vector3.Dot(car.Transform.Forward, lastForward) < TurnProgress);
        if (!stands) (lastPlace, lastForward) = (place, car.Transform.Forward);
        TotalStuckTime = stands ? TotalStuckTime + Clock.Step : 0;
        if (isStuck) return;
        // Whoever waits in his lane is not stuck.
        stuckTimer = stands && !(keepsLane && isSomebodyAhead) ? stuckTimer + Clock.Step : 0;
        isStuck = stuckTimer > (turnsRound && !hasTracks ? TurnTimeToAction : MovesOver ? PatrolTimeToAction : StuckTimeToAction);
        if (isStuck) stuckTimer = StuckTimeToAction;
    }

    private void Look()
    {
        // Beyond the next bend it would look into houses.
        float straight = way.StraightAhead(car.Transform, MaxSensorExpand * DriveExpandCoeff), expand = MathF.Min(MathF.Abs(speed) / 2, MaxSensorExpand);
        front.ZExpand = MathF.Min(expand, straight);
        left.ZExpand = right.ZExpand = MathF.Max(MathF.Min(expand * (fastDrive ? FastDriveExpandCoeff : DriveExpandCoeff), straight), MinSensorExpand);
        (frontBlocked, leftBlocked, rightBlocked) = (front.IsBlocked, left.IsBlocked, right.IsBlocked);
        people.ZExpand = lane.ZExpand = MathF.Min(speed * speed / (2 * SureBrakes) + RoomForPeople, straight + RoomForPeople);
        isSomebodyAhead = sparesPeople && speed > -RollingSpeed && ((keepsLane ? lane : people).IsBlocked || IsSomebodyInBend());
        bool isClear = !leftBlocked && !rightBlocked;
        (leftSideBlocked, rightSideBlocked) = (!isClear && leftSide.IsBlocked, !isClear && rightSide.IsBlocked);
        aside = MovesOver && !hasTracks && !isStuck && !turnsRound && !way.IsPassed ? FindGap(straight) : 0;
        if (isClear) sidePriority = SidePriority.None;
        else if (sidePriority == SidePriority.None) sidePriority = leftBlocked ? SidePriority.Right : SidePriority.Left;
    }

    /// <summary>Whether somebody stands where its nose swings as it steers round something.</summary>
    private bool IsSomebodyInBend()
    {
        var bend = wheels < 0 ? peopleLeft : peopleRight;
        bend.ZExpand = people.ZExpand;
        return MathF.Abs(wheels) > SharpSteer && bend.IsBlocked;
    }

    /// <summary>Finds how far beside its lane it gets past those who drive before it. Its goal is not in its way.</summary>
    private float FindGap(float straight)
    {
        var place = SensorPoint;
        float reach = MathF.Min(MathF.Min(PassingMetres + MathF.Max(speed, 0) * PassingSeconds, straight), Vector3.Distance(place, way.End) - LeastPassing);
        if (reach < LeastPassing) return 0;
        var lane = way.Ahead(place, reach);
        var right = Vector3.Cross(Vector3.UnitY, (lane - place).Flat().Unit());
        var obstacles = MissionLayers.Cover(car.World.Layers) | (sparesPeople ? MissionLayers.Living(car.World.Layers) : default);
        float best = float.NegativeInfinity, found = 0;
        foreach (float side in Sides)
        {
            var line = (lane + right * side - place).Flat().Unit();
            var box = Probe.Box(place, new(width + RoomBeside, GapHeight, GapHeight), Rotations.Look(line));
            var hit = car.World.Physics.Sweep(box, line, reach, new(obstacles, Except: car.Object));
            float theirs = hit.Body is { } other ? MathF.Max(0, Vector3.Dot(other.Velocity, line)) * TheirSeconds : 0;
            float score = (hit.Found ? MathF.Min(hit.Distance + theirs, reach) : reach) - MathF.Abs(side) * CostAside - MathF.Abs(side - aside) * CostOfChange;
            if (score > best) (best, found) = (score, side);
        }
        return found;
    }

    private Vector3 BesideLane(Vector3 place, float metres)
    {
        var lane = way.Ahead(place, metres);
        return lane + Vector3.Cross(Vector3.UnitY, (way.Ahead(place, metres + LeastPassing) - lane).Flat().Unit()) * aside;
    }

    /// <summary>The place that it steers for, seen from its own. One that moves over to another lane looks farther ahead.</summary>
    private Vector3 Aim(Vector3 place)
    {
        var near = car.Transform.ToLocal(way.Aim(place, speed)) - sensorPlace;
        if (aside != 0) return car.Transform.ToLocal(BesideLane(place, LeastPassing + speed / 2)) - sensorPlace;
        if (!MovesOver || way.FindLane(place, speed, LaneChangeMetres + speed * LaneChangeSeconds) is not { } lane) return near;
        var far = car.Transform.ToLocal(lane) - sensorPlace;
        return far.Z > near.Z && MathF.Abs(far.X) < WayPoints.LaneChange ? far : near;
    }

    /// <summary>Where it would steer, and how fast it would be there, if nothing were in its way.</summary>
    private (float Steer, float Speed) Plan(Vector3 place)
    {
        var aim = Aim(place);
        float steer = aim.X / (aim.Length() + 1e-5f), ahead = aim.Z / (aim.Length() + 1e-5f), bend = WayPoints.BendSpeed(steer, aim.Length());
        // Whoever hunts somebody does not brake each time that he has swerved.
        bend *= IsHunting ? HuntersNerve : Nerve;
        turnsRound = ahead < (hasTracks ? PivotFrom : 0);
        if (turnsRound) steer = steer < 0 ? -1 : 1;
        float passing = fastDrive ? FastPassingSpeed : PassingSpeed, cruise = Numbers.Lerp(passing, Cruise, (ahead - 0.5f) / 0.05f);
        return (steer, way.SafeSpeed(place, MathF.Min(cruise, MathF.Max(bend, passing))));
    }

    /// <summary>Steers round what is in its way, and answers the throttle.</summary>
    private float Avoid(ref float steer, float target)
    {
        // It is slow then, and every sensor sees the houses on both sides.
        if (turnsRound) return Math.Clamp(target - speed, -1, 1);
        if (isSomebodyAhead) target = 0;
        else if (frontBlocked && !fastDrive && !(IsRacing && speed > RacersLift)) target = speed * 0.95f;
        if (keepsLane) return Math.Clamp(target - speed, -1, 1);
        float power = fastDrive ? Numbers.Lerp(SensorTurnPower, FastDriveSensorTurnPower, speed / FastDriveSpeed) : SensorTurnPower;
        float turnLeft = Math.Clamp(steer - power, -1, -power / 2), turnRight = Math.Clamp(steer + power, power / 2, 1);
        if (leftBlocked && rightBlocked)
        {
            if (!leftSideBlocked && !rightSideBlocked) steer = sidePriority == SidePriority.Left ? turnLeft : turnRight;
        }
        else if (rightBlocked && !leftSideBlocked) steer = turnLeft;
        else if (leftBlocked && !rightSideBlocked) steer = turnRight;
        if (rightSideBlocked) steer = MathF.Min(steer, 0);
        if (leftSideBlocked) steer = MathF.Max(steer, 0);
        return Math.Clamp(target - speed, -1, 1);
    }

    /// <summary>Backs out: two seconds back with its wheels turned away from where it wants to go, and one ahead the other way.</summary>
    private void BackOut(ref float steer, ref float throttle)
    {
        stuckTimer -= Clock.Step;
        // Whoever is in a hurry drives on as soon as he can, or nothing behind him leaves him more room.
        bool isDone = (MovesOver || IsRacing) && stuckTimer < StuckTimeToAction - LeastBackOut
            && (MathF.Abs(speed) < RollingSpeed || !(turnsRound || frontBlocked || leftBlocked || rightBlocked));
        if (stuckTimer <= 0 || isDone)
        {
            (isStuck, stuckTimer, stuckSteerSign) = (false, 0, 0);
            return;
        }
        if (stuckSteerSign == 0) stuckSteerSign = steer < 0 ? 1 : -1;
        bool isAhead = stuckTimer <= OneWayTime;
        (steer, throttle) = isAhead ? (-stuckSteerSign, isSomebodyAhead ? 0 : 1) : (stuckSteerSign, sparesPeople && peopleBehind.IsBlocked ? 0 : -1);
    }

    /// <summary>Lets the tail of a patrol in a hurry slide round, where its wheels alone would need more room than a street has.</summary>
    private void SlideRound(float steer)
    {
        if (!MovesOver || hasTracks || !(isStuck || turnsRound)) return;
        float side = isStuck ? -stuckSteerSign : MathF.Sign(steer);
        car.Body.AngularVelocity = car.Body.AngularVelocity.WithY(side * MathF.Min(MathF.Abs(speed) / SlideRadius, FastestSlide));
    }

    private void Drive(float throttle)
    {
        bool brakes = throttle * speed < 0 && MathF.Abs(speed) > RollingSpeed;
        car.Vehicle.SetAccel(throttle, parking: brakes);
        car.Car.Lights!.IsBraking = brakes && MathF.Abs(throttle) > MinThrottleForLightsTurnOn;
        car.Vehicle.SetRawAxis(0, throttle);
    }

    private void Steer(float steer)
    {
        wheels = steer;
        car.Vehicle.SetSteer(steer);
        car.Vehicle.SetRoll(steer, useRollAssist: false);
    }
}
