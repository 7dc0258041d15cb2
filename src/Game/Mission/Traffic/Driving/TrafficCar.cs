using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>A car that follows the lanes without physics. It slows down and stops for obstacles, and hoots at some of them.</summary>
public sealed class TrafficCar : VehicleContainer
{
    /// <summary>Factor of its speed for whoever takes it over: a little faster than it drove.</summary>
    private const float OnChangeVelocityModifier = 1.2f;

    private const float MinKlaxonDelay = 5, MaxKlaxonDelay = 13;

    /// <summary>Hoots in vain after which its driver waits longer for the next one, up to so many times as long.</summary>
    private const int HootsBeforeResigned = 2, MostResigned = 4;

    /// <summary>Seconds for which the others leave it at one hoot: at times the next one answers at once.</summary>
    private const float MinQuiet = 0.7f, MaxQuiet = 9;

    /// <summary>Steps from one look ahead to the next.</summary>
    private const int LookEvery = 5;

    /// <summary>Distance that it stays back from a junction, and the one beyond its gate within which its light stands, in metres.</summary>
    private const float GateGap = 0.6f, LightReach = 12;

    /// <summary>Seconds for which somebody who crosses its way may be before it.</summary>
    private const float PassingSeconds = 4;

    /// <summary>Seconds that it stands for people before those at the kerb let it go first.</summary>
    private const float CourteousSeconds = 0.5f;

    /// <summary>Seconds that it waits for somebody who stands so far beside its way that it can get past him, and metres that it then leaves him.</summary>
    private const float BesideSeconds = 4, LeastBeside = 0.05f;

    /// <summary>Seconds for which it then minds only who is closer than that, and its speed meanwhile in metres a second.</summary>
    private const float PastSeconds = 5, PastSpeed = 3;

    /// <summary>Seconds that it waits for room beyond a junction.</summary>
    private const float PatientSeconds = 8;

    /// <summary>Seconds for which it keeps a junction free for itself in which it has got stuck.</summary>
    private const float HeldSeconds = 12;

    /// <summary>Metres beyond a junction by which a driver sees where the street leads.</summary>
    private const float LeadsOn = 12;

    /// <summary>Seconds after which a driver goes round what blocks his lane, and leaves a queue that does not move; with somebody behind him he makes haste.</summary>
    private const float BlockedSeconds = 5, BlockedHaste = 2, QueueSeconds = 40, QueueHaste = 20;

    /// <summary>Seconds that he leaves another driver to sort himself out. If all went round each other at once, none would get anywhere.</summary>
    private const float DriverSeconds = 12;

    /// <summary>Seconds before light things that lie in its lane after which it pushes them aside, and the most that these weigh, in kilograms.</summary>
    private const float CarefulSeconds = 1.5f, Litter = 90;

    /// <summary>The share of its brakes that a driver plans with.</summary>
    private const float Ease = 0.5f;

    /// <summary>Seconds for which it waits before a fight of which it hears no more.</summary>
    private const float FightSeconds = 4;

    /// <summary>
    /// Metres by which it pulls aside for a chase, those that it drives meanwhile for each of them, and its speed then in metres a second.
    /// </summary>
    private const float MostAside = 0.8f, DriveAside = 8, SpeedAside = 5;

    /// <summary>Cosine between two ways from which on they are the same.</summary>
    private const float SameWay = 0.8f;

    /// <summary>
    /// Metres from which its driver sees somebody come towards him in his lane, and those beyond the mouth of a narrow one, which he then leaves free.
    /// </summary>
    private const float Oncoming = 50, OncomingInLane = 90;

    /// <summary>Metres that its driver leaves before him where there is another lane: nose to nose neither of them could turn into it.</summary>
    private const float RoomToTurn = 7;

    /// <summary>Metres from the middle of a narrow lane to its kerb.</summary>
    private const float ToKerb = 1.95f;

    /// <summary>Metres a second by which it slows down each second when its driver only lifts his foot.</summary>
    private const float Coasting = 2;

    /// <summary>Metres a second by which a driver is held up before he looks for another lane.</summary>
    private const float HeldUp = 1.5f;

    /// <summary>
    /// Metres before a change of lanes at which its driver looks over his shoulder, and his least speed for it in metres a second: in a queue he would only stand
    /// across both.
    /// </summary>
    private const float LooksBeside = 10, LeastToChange = 5;

    /// <summary>
    /// Metres that must be free in the next lane, the seconds that he gives to whoever comes faster or drives slower there, and by how much the former may have
    /// gained speed until then, in metres a second.
    /// </summary>
    private const float FreeBeside = 11, SecondsBeside = 3, Gain = 3;

    private const float CheckDistanceToGround = 0.5f;

    private readonly CarInfo info;
    private readonly CarPresenter car;
    private readonly RightOfWay rightOfWay;
    private readonly SirenChase chase;
    private readonly RightOfWay.Claim claim;
    private readonly LaneWay way;
    private readonly LaneSensor sensor;
    private readonly VehicleSensor[] sides, corners;
    private readonly float maxStopWaitingTime;
    private float stopWaitingTime, stopAt, limit, lastGate = float.NegativeInfinity;
    private Obstacle obstacle;
    private bool isBeforePeople, isHeldUp;
    private double nextKlaxon, wasFree, getsPastUntil = double.NegativeInfinity;

    /// <summary>A fight that its driver has heard of, until when he minds it, and where on his way he stops for it.</summary>
    private (Vector3 Place, double Until, float StopAt) fight = (default, double.NegativeInfinity, 0);

    private int steps, hootsInVain;

    /// <summary>
    /// Whether it makes room for a chase, that comes from behind, or else for the hero who comes towards it, and by how many metres to the right of its lane it
    /// wants to be and is.
    /// </summary>
    private bool givesWay, isFollowed, isMet;
    private float wantedAside, aside;

    public TrafficCar(VehicleDepot depot, CarStatus status, LaneWay way, RightOfWay rightOfWay, SirenChase chase, RandomSource random)
        : base(depot, status, SimpleCarPresenter.Template)
    {
        (info, car, this.way, this.rightOfWay, this.chase) = (status.CarInfo, (CarPresenter)Presenter, way, rightOfWay, chase);
        (claim, sensor) = (rightOfWay.Join(way), new(this, way));
        var people = MissionLayers.Living(depot.World.Layers);
        sides = [new(Transform, info.FullStopLeftSensor, people), new(Transform, info.FullStopRightSensor, people)];
        corners = [new(Transform, Narrowed(info.FullStopLeftSensor), people), new(Transform, Narrowed(info.FullStopRightSensor), people)];
        stopWaitingTime = maxStopWaitingTime = info.AfterStopWaitingTime.Random(random);
        Velocity = status.LastVelocity.Length();
        // Where it appears it is, whatever the others think of that.
        claim.HeldUntil = way.StretchAt(Nose).End;
        car.CloseDoors(withAnimation: false);
        StartEngine(isHeros: false);
    }

    /// <summary>Speed in metres a second.</summary>
    public float Velocity { get; private set; }

    /// <summary>Speed with which its driver is content, in metres a second. He slows down to it without his brakes.</summary>
    public float Pace { get; set; } = float.PositiveInfinity;

    /// <summary>Seconds since it last moved.</summary>
    public float StuckTime { get; private set; }

    /// <summary>
    /// Seconds that its driver waits. In a queue only the first loses patience soon: the others would get nowhere by it. He sees what will not go by itself.
    /// </summary>
    public float Patience => obstacle switch
    {
        Obstacle.Block => HoldsUpHero || isMet ? BlockedHaste : BlockedSeconds,
        Obstacle.Driver => HoldsUpHero || isMet ? BlockedHaste : DriverSeconds,
        Obstacle.Queue => HoldsUpHero ? QueueHaste : QueueSeconds,
        _ => MovingTraffic.MaxStuckTime,
    };

    /// <summary>Whether the hero stands behind it and wants to go on.</summary>
    public bool HoldsUpHero { get; set; }

    /// <summary>Whether something else than a red light or people keeps it.</summary>
    public bool IsJammed => obstacle >= Obstacle.Queue;

    /// <summary>Whether it has stood for a while with nothing but people before it.</summary>
    public bool IsHeldUpByPeople => StuckTime > CourteousSeconds && isBeforePeople;

    /// <summary>Whether it stands at the side of its lane for the hero who comes towards it, so that he can get past.</summary>
    public bool IsAside => isMet && aside > MostAside / 2;

    /// <summary>Whether there is no road below it, as when a bridge has gone.</summary>
    public bool IsFalling => MathF.Abs(Transform.Position.Y - way.At(way.PlaceOf(Transform.Position)).Y) > CheckDistanceToGround
        && !Depot.World.Physics.Ray(Transform.Position + Vector3.UnitY * CheckDistanceToGround, -Vector3.UnitY, CheckDistanceToGround * 2,
            new(MissionLayers.WheelGround(Depot.World.Layers), Except: Presenter.Object)).Found;

    /// <summary>Whether somebody pushes it who means it: on its lane it would stand like a wall.</summary>
    public bool IsPushedAway => car.YieldsToPush;

    private RandomSource Horns => Depot.World.RandomFor("Horns");

    private float Nose => way.PlaceOf(Transform.Position) + info.VehicleDimensions.Z / 2;

    /// <summary>Metres that it needs to stop with the whole force of its brakes.</summary>
    private float BrakingDistance => Velocity * Velocity / (2 * info.DecelerationRate);

    private float StopGap => info.FullStopForwardSensor.Offset.Z + info.FullStopForwardSensor.HalfExtends.Z - info.VehicleDimensions.Z / 2;

    /// <summary>The part of a sensor at its side that the vehicle itself would sweep.</summary>
    private SensorBox Narrowed(SensorBox side)
    {
        float inner = MathF.Abs(side.Offset.X) - side.HalfExtends.X, outer = info.VehicleDimensions.X / 2 + LeastBeside;
        return new(side.Offset with { X = MathF.CopySign((inner + outer) / 2, side.Offset.X) }, side.HalfExtends with { X = (outer - inner) / 2 });
    }

    /// <summary>Where it will be so many metres later.</summary>
    public Vector3 PlaceAfter(float metres) => way.At(way.PlaceOf(Transform.Position) + metres);

    /// <summary>Makes its driver brake for a fight ahead. Whoever has passed it already drives on.</summary>
    public void StopBefore(Vector3 place)
    {
        double now = Depot.Clock.Now;
        float stop = now < fight.Until ? fight.StopAt : Nose + BrakingDistance;
        fight = (place, now + FightSeconds, stop);
    }

    /// <param name="isNear">Whether the hero is near. Only then are its wheels seen to turn, and does its driver mind his steps.</param>
    public void Step(float step, bool isNear)
    {
        if (steps++ == 0 || (steps + ID) % LookEvery == 0) Look(isNear);
        float free = stopAt - Nose;
        if (free <= 0) stopWaitingTime = 0;
        float steering = 0, coasting = Velocity - Coasting * step;
        if (stopWaitingTime < maxStopWaitingTime) (Velocity, stopWaitingTime, StuckTime) = (0, stopWaitingTime + step, StuckTime + step);
        else
        {
            float wanted = MathF.Min(MathF.Min(limit, MathF.Max(Pace, coasting)), MathF.Sqrt(2 * Ease * info.DecelerationRate * free));
            Velocity = MathF.Max(info.VelocityTrafficMin, Math.Clamp(wanted, Velocity - info.DecelerationRate * step, Velocity + info.AccelerationRate * step));
            (steering, StuckTime) = (Move(step), 0);
        }
        if (isNear) car.Vehicle.UpdateProcessFake(Velocity, steering, compression: null, step);
        car.Car.Lights!.IsBraking = Velocity == 0 || Velocity < coasting;
        ((CarStatus)Status).CarSoundController?.SetRpmPercentage(Velocity / info.VelocityTrafficMax * Ease);
    }

    public override VehicleStatus PutAway()
    {
        rightOfWay.Leave(claim);
        car.SwitchLights(false);
        (Status.LastVelocity, Status.LastAngularVelocity) = (Transform.Forward * (Velocity * OnChangeVelocityModifier), Vector3.Zero);
        return base.PutAway();
    }

    private void Look(bool isNear)
    {
        float nose = Nose, length = info.VehicleDimensions.Z, shortest = BrakingDistance;
        float reach = MathF.Max(info.DecelerationForwardSensor.HalfExtends.Z * 2, shortest / Ease + StopGap + Velocity * LookEvery * Clock.Step);
        way.ForgetBefore(nose - length);
        claim.Nose = nose;
        limit = MathF.Min(info.VelocityTrafficMax, MathF.Min(way.NextNode.SpeedLimit, way.StretchAt(nose + shortest).Link.To.SpeedLimit));
        givesWay = chase.ComesTo(Transform.Position, out var room, out var their);
        isFollowed = Vector3.Dot(Transform.Forward, their) > SameWay;
        float toRight = Vector3.Dot(Transform.Right, room);
        // Whoever only crosses its way stays in the lane.
        wantedAside = MathF.Abs(toRight) > 0.7f ? MathF.CopySign(MostAside, toRight) : 0;
        // The hero could not get past one that keeps to the middle.
        isMet = !givesWay && chase.ComesAgainst(way, nose, Oncoming);
        if (isMet) wantedAside = LaneWay.IsNarrow(way.NextNode) ? ToKerb - info.VehicleDimensions.X / 2 : MostAside;
        if (givesWay || isMet) limit = MathF.Min(limit, SpeedAside);
        if (Velocity == 0 && nose < lastGate - GateGap * 2 + 1 && stopAt <= nose)
        {
            claim.GiveBack();
            lastGate = float.NegativeInfinity;
        }
        // Else two could wait for each other for good: one for the junction, the other, who holds it, for the first to drive on.
        if (StuckTime > HeldSeconds && stopAt <= nose) claim.GiveBackBeyond(way.StretchAt(nose).End);
        // Whoever drives behind somebody slower passes him where he can.
        if (isHeldUp) way.LeaveLane(MathF.Max(nose, claim.HeldUntil), nose + reach);
        bool hasPassage = way.FindPassage(claim.HeldUntil, nose + reach, length + StopGap + 1, out float gate, out float exit);
        float clear = exit - nose + length + StopGap;
        sensor.LightestObstacle = StuckTime > CarefulSeconds ? Litter : 0;
        var sight = sensor.Look(nose, hasPassage ? MathF.Max(reach, clear) : reach, shortest, hasPassage ? gate - nose + LightReach : reach, isNear);
        float stopInSight = nose + sight.Anything - (isMet && sight.Obstacle == Obstacle.Block && !LaneWay.IsNarrow(way.NextNode) ? RoomToTurn : StopGap);
        (stopAt, obstacle) = (stopInSight, sight.Obstacle);
        if (hasPassage && !TryEnter(gate, exit, isFirst: sight.Anything > gate - nose, hasRoom: sight.Standing > clear))
            stopAt = MathF.Min(stopAt, gate - GateGap);
        if (Depot.Clock.Now < fight.Until && Vector3.Dot(fight.Place - Transform.Position, Transform.Forward) > 0) stopAt = MathF.Min(stopAt, fight.StopAt);
        stopAt = MathF.Min(stopAt, nose + chase.FreeUntilStop(Transform.Position, Transform.Forward));
        isHeldUp = sight.Anything < sight.Standing && Velocity >= LeastToChange
            && MathF.Sqrt(2 * Ease * info.DecelerationRate * MathF.Max(0, stopInSight - nose)) < limit - HeldUp;
        bool hasPeopleBeside = Array.Exists(sides, static side => side.IsBlocked);
        // Whoever stands at the kerb for long would hold up the whole street.
        if (hasPeopleBeside && StuckTime > BesideSeconds) getsPastUntil = Depot.Clock.Now + PastSeconds;
        if (hasPeopleBeside && Depot.Clock.Now < getsPastUntil)
            (hasPeopleBeside, limit) = (Array.Exists(corners, static corner => corner.IsBlocked), MathF.Min(limit, PastSpeed));
        // Whoever waits for his turn at a junction, or for a fight, would wait without them as well.
        isBeforePeople = obstacle == Obstacle.None && (hasPeopleBeside || (sight.Nuisance <= sight.Anything && stopAt == stopInSight));
        if (hasPeopleBeside) stopAt = nose;
        if (sight.Nuisance <= sight.Anything && sight.Nuisance < info.DecelerationForwardSensor.HalfExtends.Z * 2) Honk();
    }

    /// <param name="gate">Where the passage begins.</param>
    /// <param name="exit">Where it ends.</param>
    /// <param name="isFirst">Nobody is before it in the queue, and its light is green.</param>
    /// <param name="hasRoom">Nobody stands on the far side.</param>
    private bool TryEnter(float gate, float exit, bool isFirst, bool hasRoom)
    {
        if (way.StretchAt(gate).ChangesLanes) return ChangeLanes(gate, exit, isFirst && hasRoom && !givesWay);
        double now = Depot.Clock.Now;
        if (Velocity < LeastToChange && chase.LeadsToStop(way.At(gate), way.At(exit + LeadsOn)) && way.TurnElsewhere(gate))
        {
            claim.Withdraw();
            return false;
        }
        // Whoever waits at the mouth of a narrow lane lets the hero out.
        if (LaneWay.IsNarrow(way.StretchAt(exit + 1).Link.To) && chase.ComesAgainst(way, exit, OncomingInLane)
            && (way.TurnElsewhere(gate) || StuckTime < PatientSeconds))
        {
            claim.Withdraw();
            return false;
        }
        // Also at green, unless he would stand in the way there.
        if ((givesWay && !isFollowed) || chase.CrossesConvoy(Transform.Position, Transform.Forward))
        {
            claim.Withdraw();
            return false;
        }
        if (isFirst && hasRoom) wasFree = now;
        // Whoever waits for a queue beyond the junction turns off elsewhere, or a ring of such queues would last for good.
        else if (isFirst && StuckTime > PatientSeconds && way.TurnElsewhere(gate))
        {
            claim.Withdraw();
            return false;
        }
        // Somebody who only crosses its way does not cost it its turn.
        else if (now - wasFree > PassingSeconds) claim.Withdraw();
        if (!isFirst || !hasRoom || !rightOfWay.Ask(claim, exit, now)) return false;
        lastGate = gate;
        return true;
    }

    /// <summary>Moves over to the next lane if that is free, and else stays in its own. Nobody has to stop for that.</summary>
    private bool ChangeLanes(float gate, float exit, bool isClear)
    {
        if (gate - Nose > LooksBeside) return true;
        if (!isClear || Velocity < LeastToChange || !IsFreeBeside(way.StretchAt(gate).Link) || !rightOfWay.Ask(claim, exit, Depot.Clock.Now))
        {
            claim.Withdraw();
            way.TurnElsewhere(gate);
        }
        return true;
    }

    private bool IsFreeBeside(LaneLink change)
    {
        var (place, ahead, right) = (Transform.Position, Transform.Forward, Transform.Right);
        float lane = Vector3.Dot(change.To.Point - change.From.Point, right);
        foreach (var other in Depot.Shown)
        {
            var off = other.Transform.Position - place;
            if (other == this || MathF.Abs(Vector3.Dot(off, right) - lane) > MathF.Abs(lane) / 2) continue;
            float along = Vector3.Dot(off, ahead), haste = Vector3.Dot(other.Body.Velocity, ahead) - Velocity;
            float needed = FreeBeside + SecondsBeside * MathF.Max(0, along < 0 ? haste + Gain : -haste);
            if (MathF.Abs(along) < needed) return false;
        }
        return true;
    }

    private void Honk()
    {
        double now = Depot.Clock.Now;
        if (info.KlaxonSound == "None" || now < Math.Max(nextKlaxon, rightOfWay.QuietUntil)) return;
        hootsInVain = StuckTime > 0 ? hootsInVain + 1 : 0;
        float pause = Horns.Range(MinKlaxonDelay, MaxKlaxonDelay) * Math.Clamp(hootsInVain - HootsBeforeResigned + 1, 1, MostResigned);
        (nextKlaxon, rightOfWay.QuietUntil) = (now + pause, now + Horns.Range(MinQuiet, MaxQuiet));
        Hoot();
        // The horn alone did not help.
        if (Honks % 2 == 0 && Crew is { IsDrivenByMan: true }) Depot.Sounds.Play("NPC/Vocalize/FromCar/Man", Transform.Position, 0);
    }

    /// <summary>Turns about the rear axle towards the next node, and goes ahead. Answers the steering, from -1 to 1.</summary>
    private float Move(float step)
    {
        aside += Math.Clamp(wantedAside - aside, -Velocity * step / DriveAside, Velocity * step / DriveAside);
        var (target, rear) = (way.NextNode.Point + Transform.Right * aside, Transform.Position - Transform.Forward * info.RearOffset);
        float steering = Transform.ToLocal(target).Unit().X;
        var rotation = Quaternion.Slerp(Transform.Rotation, Rotations.Look(target - rear),
            (Velocity / info.VelocityTrafficMax * info.RotationSpeed * step).Clamp01());
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var position = rear + forward * (info.RearOffset + Velocity * step);
        Body.MoveRotation(rotation);
        Body.MovePosition(position);
        if (Vector3.Distance(position, target) < info.CheckPointDetectionRadius) way.Advance();
        return steering;
    }
}
