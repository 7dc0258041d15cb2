using System.Collections;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// Drives the hero to a position, with stick and triggers: along the lanes, through bends as fast as the tyres allow, and behind others. In a hurry
/// he passes them, and in a race he does not brake for his goal: one that drives on is rammed.
/// </summary>
/// <param name="hasTracks">The triggers of a tank are guns, so the stick drives it. People get out of its way.</param>
internal sealed class ScriptDriver(VehicleContainer vehicle, IRoadManager roads, bool hasTracks, Haste haste)
{
    /// <summary>
    /// Distances in metres: at the first he has arrived; within the second he leaves the road for his goal, or within the third once he was stuck.
    /// </summary>
    private const float ArrivalDistance = 4, OffRoadDistance = 40, DetourDistance = 15;

    /// <summary>
    /// Distances between the places where a moving goal has been, that he stays behind it, and from which he hurries to catch up, in metres.
    /// </summary>
    private const float TrailStep = 5, FollowDistance = 12, FallenBehind = 45;

    /// <summary>Metres that lead a racer straight to his goal.</summary>
    private const float LastLeg = 15;

    /// <summary>How many times longer a way may be that keeps to the direction of one-way streets.</summary>
    private const float LongestDetour = 2;

    /// <summary>Distance by which a goal moves when it is the next one, as the checkpoint of a race, in metres.</summary>
    private const float NextGoal = 10;

    /// <summary>Speeds on a straight road, in metres a second: usually, in a hurry and in a race.</summary>
    private const float CruisingSpeed = 18, HurryingSpeed = 26, RacingSpeed = 38;

    /// <summary>How many times as fast as others a racer takes a bend.</summary>
    private const float RacersNerve = 1.4f;

    /// <summary>Rate at which he brakes for his goal, in metres a second squared.</summary>
    private const float Braking = 5;

    /// <summary>Seconds without moving after which he backs off for as long, and each further time for longer, up to the second.</summary>
    private const float StuckSeconds = 1.2f, MostBackingSeconds = 4;

    /// <summary>
    /// Seconds that he waits behind others, as at a red light, behind what nobody drives and in a hurry, and the metres that he leaves to them.
    /// </summary>
    private const float Patience = 10, ParkedPatience = 3, ShortPatience = 1, Gap = 2;

    /// <summary>Seconds of free road after which somebody who has waited too long no longer passes others, and within which a goal counts as driving on.</summary>
    private const float Impatience = 6, Pause = 15;

    /// <summary>Distance to the side at which he passes somebody on his way to whom he follows, and on two wheels in a lane, in metres.</summary>
    private const float PassingWidth = 3, SqueezeWidth = 2;

    /// <summary>Metres by which he thinks himself wider than he is, since the corners of those whom he passes are cut off.</summary>
    private const float Clearance = 0.5f;

    /// <summary>Metres that he needs before him to swing out from a stand, and the seconds for which he backs off for them at most.</summary>
    private const float SwingRoom = 5, SwingSeconds = 3;

    /// <summary>Distance from the middle of his lane to that of the next, in metres, and the speed at which a racer moves over.</summary>
    private const float LaneWidth = 3.6f, LaneChange = 3.2f;

    /// <summary>Speed that another lane must be worth to him, and up to which he counts as standing, in metres a second.</summary>
    private const float Gain = 2.5f, Crawl = 1;

    /// <summary>Speed at which he makes his way through people who have kept him waiting, in metres a second.</summary>
    private const float WalkingPace = 2.5f;

    /// <summary>Speeds in metres a second: from the first he changes lanes, and at the second he rides past cars in theirs.</summary>
    private const float LeastRacingSpeed = 5, SqueezingSpeed = 12;

    /// <summary>Angle off his way at which he turns the wheel fully, in degrees.</summary>
    private const float FullLock = 25;

    private readonly bool stops = haste < Haste.Fast;
    private readonly float fastest = haste == Haste.Race ? RacingSpeed : HurryingSpeed;
    private readonly WayPoints way = haste == Haste.Race ? new() { SpeedAtEnd = RacingSpeed, Nerve = RacersNerve } : new() { SpeedAtEnd = HurryingSpeed };
    private readonly Vector3 half = vehicle.Info.VehicleDimensions / 2;
    private int side = 1;

    /// <summary>Whether he passes others: he was told to, has fallen behind, or has waited long enough.</summary>
    private bool hurries;

    /// <summary>Whether a vehicle is before him in which nobody sits: it would stand there for ever.</summary>
    private bool isBehindParked;

    /// <summary>Whether his way keeps to the direction of one-way streets.</summary>
    private bool isLawful;

    /// <summary>Distances to the right of his way, in metres: where a racer wants to be, and where he is by now.</summary>
    private float lane, aside;

    /// <summary>Where the goal was when the way was last led there.</summary>
    private Vector3 trail;

    /// <summary>Times at which he last moved, had nobody before him and saw his goal move, and the time until which he backs off.</summary>
    private double movedAt, freeAt, goalMovedAt, backsUntil;

    /// <summary>Time until which he passes others because one kept him waiting, and when he last began to make room for that.</summary>
    private double impatientUntil, swungAt;

    /// <summary>Seconds for which he backs off the next time, and the side to which he turns his nose meanwhile.</summary>
    private float backing, swing;

    private World World => vehicle.Body.World;

    private Clock Clock => World.Clock;

    private bool IsNarrow => vehicle.Info.Kind.IsRidden;

    private Vector3 Nose => vehicle.Transform.ToWorld(new(0, 1, half.Z));

    private float Speed => Vector3.Dot(vehicle.Body.Velocity, vehicle.Transform.Forward);

    /// <summary>Drives to a goal, which may move, and yields once for each frame while he may.</summary>
    public IEnumerable Drive(Func<Vector3> goal, Func<bool> isAtTheWheel)
    {
        (movedAt, freeAt, goalMovedAt, backsUntil, impatientUntil, swungAt, backing)
            = (Clock.Now, Clock.Now, double.MinValue, 0, 0, double.MinValue, StuckSeconds);
        PlanWay(goal());
        try
        {
            while (isAtTheWheel())
            {
                var place = goal();
                float speed = Speed, left = (place - vehicle.Transform.Position).Flat().Length() - (haste == Haste.Quick ? half.Z : 0);
                bool hunts = goalMovedAt > double.MinValue, follows = Clock.Now - goalMovedAt < Pause;
                if (left < ArrivalDistance && !follows && (!stops || speed < 1)) break;
                KeepUpWith(place);
                hurries = haste != Haste.None || Clock.Now < impatientUntil || (follows && left > FallenBehind);

                float quarry = follows ? left - 2 * half.Z - 2 * Gap : float.PositiveInfinity;
                var (turn, room) = Look(way.IsPassed ? place : way.Aim(Nose, speed), speed, hunts, quarry);
                float target = MathF.Min(RoadSpeed(turn, speed), SpeedBehindOthers(room, speed, hunts));
                if (IsStuck(speed))
                {
                    // Something stands before what he was to stop at.
                    if (haste == Haste.Quick && left < 2 * ArrivalDistance) break;
                    BackOff(place, left, turn);
                }
                if (stops) target = MathF.Min(target, StoppingSpeed(left, follows ? FollowDistance : ArrivalDistance));
                if (Clock.Now < backsUntil) Hold(-swing, hasTracks || IsFreeBehind || backing >= MostBackingSeconds ? -2 : 0);
                else Hold(turn / FullLock, target - speed);
                yield return null;
            }
        }
        finally
        {
            Hold(0, 0);
        }
    }

    private void PlanWay(Vector3 goal, float offRoad = OffRoadDistance) => way.Set(Route(trail = goal, offRoad), Nose);

    /// <summary>Leads the way on behind a goal that drives, and plans a new one for a goal that is somewhere else.</summary>
    private void KeepUpWith(Vector3 goal)
    {
        float moved = (goal - trail).Flat().Length();
        if (moved > NextGoal) PlanWay(goal);
        else if (moved > TrailStep)
        {
            goalMovedAt = Clock.Now;
            // Whoever drives away is followed at once, not by a lawful way round.
            if (isLawful) PlanWay(goal);
            else way.Add(trail = goal);
        }
        way.Step(Nose, Clock.Delta, hurries);
    }

    /// <summary>The speed that the road and its bends allow, in metres a second.</summary>
    private float RoadSpeed(float turn, float speed)
    {
        float bend = way.Nerve * WayPoints.BendSpeed(MathF.Sin(float.DegreesToRadians(turn)), 8 + speed * 0.35f);
        return way.SafeSpeed(Nose, MathF.Min(hurries ? fastest : CruisingSpeed, bend));
    }

    /// <summary>
    /// The speed that others leave to him; endless where nobody is close. Whoever has kept him waiting is passed. Where there is no room for that he
    /// stops, counts as stuck and backs off, and only if that has not helped either does he push.
    /// </summary>
    private float SpeedBehindOthers(float room, float speed, bool hunts)
    {
        bool isBehind = float.IsFinite(room), isPatient = Clock.Now - freeAt < (hurries ? ShortPatience : isBehindParked ? ParkedPatience : Patience);
        // Whoever still rolls behind the others does not wait. To somebody who hunts in a hurry that is no comfort.
        if (!isBehind || (isPatient && speed > Crawl && !(hurries && hunts))) freeAt = Clock.Now;
        if (!isBehind) return float.PositiveInfinity;
        if (isPatient) movedAt = Clock.Now;
        if (!isPatient || Clock.Now < impatientUntil) impatientUntil = Clock.Now + Impatience;
        return isPatient || backing < MostBackingSeconds ? room : float.PositiveInfinity;
    }

    /// <summary>Whether he wants to drive and has not moved for a while.</summary>
    private bool IsStuck(float speed)
    {
        if (MathF.Abs(speed) > 0.5f) movedAt = Clock.Now;
        if (speed > LeastRacingSpeed) backing = StuckSeconds;
        return Clock.Now - movedAt > StuckSeconds;
    }

    private void BackOff(Vector3 goal, float left, float turn)
    {
        swing = MathF.Abs(turn) > FullLock || hasTracks ? MathF.Sign(turn) : FindFreerSide();
        // What he does until then says nothing about the way ahead.
        backsUntil = movedAt = Clock.Now + backing;
        backing = MathF.Min(backing * 1.5f, MostBackingSeconds);
        // Something solid lies on the straight way.
        if (left > DetourDistance) PlanWay(goal, DetourDistance);
    }

    /// <summary>The side to which somebody turns who has something right before him: 1 to the right, -1 to the left.</summary>
    private int FindFreerSide()
    {
        const float aside = 35, reach = 8;
        return RoomTo(aside) >= RoomTo(-aside) ? 1 : -1;

        float RoomTo(float degrees)
        {
            var way = Vector3.Transform(vehicle.Transform.Forward, Rotations.About(Vector3.UnitY, degrees));
            return MathF.Min(reach, Room(Vector3.Zero, way, reach, MissionLayers.Obstructions(World.Layers)));
        }
    }

    /// <summary>The speed from which he can still stop at a distance from his goal, in metres a second.</summary>
    private static float StoppingSpeed(float left, float distance)
        => left < ArrivalDistance ? 0 : 1 + MathF.Sqrt(2 * Braking * MathF.Max(0, left - distance));

    private List<Vector3> Route(Vector3 goal, float offRoad)
    {
        var route = new List<Vector3>();
        isLawful = false;
        if ((goal - Nose).Flat().Length() > offRoad)
        {
            var map = roads.GetGroundedVehicleMap();
            map.Drives.CalculateDrive(Nose, vehicle.Transform.Forward, goal, route);
            if (stops && goalMovedAt == double.MinValue)
            {
                // Whoever goes somewhere keeps to the traffic's direction, unless that is a long way round: in a one-way street all others would meet him.
                var lawful = new List<Vector3>();
                map.Routes.CalculateDrive(Nose, vehicle.Transform.Forward, goal, lawful, GpsCalculator.LaneReach);
                isLawful = lawful.Count > 0 && LengthOf(lawful) < LongestDetour * LengthOf(route);
                if (isLawful) route = lawful;
            }
        }
        // A short last leg would be a bend.
        if (haste == Haste.Race) route.RemoveAll(point => Vector3.Distance(point, goal) < LastLeg);
        route.Add(goal);
        return route;

        float LengthOf(List<Vector3> way) => way.Zip(way.Skip(1), Vector3.Distance).Sum() + (way.Count > 0 ? Vector3.Distance(Nose, way[0]) : 0);
    }

    /// <summary>The angle to the right by which he turns, in degrees, and the metres that are free there; endless where nobody is close.</summary>
    /// <param name="hunts">His goal drives, or did so: he does not race for it.</param>
    /// <param name="quarry">Metres up to the vehicle that he follows, which he does not pass, but rams in a hurry; endless without one.</param>
    private (float Turn, float Room) Look(Vector3 aim, float speed, bool hunts, float quarry)
    {
        // People get out of a tank's way, not the other way round.
        if (hasTracks) return (TurnTo(aim), float.PositiveInfinity);
        bool isNear = stops && (way.End - Nose).Flat().Length() < OffRoadDistance;
        if (hurries && speed > LeastRacingSpeed && (!hunts || (quarry > FallenBehind && float.IsFinite(quarry))) && !way.IsPassed && !isNear)
            return Race(aim, speed);
        var ahead = (aim - Nose).Flat().Unit();
        float width = IsNarrow ? SqueezeWidth : PassingWidth;
        var aside = Vector3.Cross(Vector3.UnitY, ahead) * width;
        var next = Feel(Vector3.Zero, ahead, speed, MissionLayers.Moving(World.Layers));
        float room = RoomBefore(next);
        isBehindParked = next.Found && vehicle.Depot.Find(RuntimeIDUtils.OwnerOf(next.Collider!)) is { Status.HasDriver: false };
        // Whoever lies or stands in the road does so for ever. Those who can get out of the way of somebody who comes slowly.
        if (room < WalkingPace && Clock.Now < impatientUntil)
            room = MathF.Min(WalkingPace, Room(Vector3.Zero, ahead, speed, World.Layers.Mask(MissionLayers.Vehicle)));
        if (hurries && room > quarry) return (TurnTo(aim), float.PositiveInfinity);
        if (!hurries || !float.IsFinite(room)) return (TurnTo(aim), room);
        var all = MissionLayers.Obstructions(World.Layers);
        float here = Room(aside * side, ahead, speed, all), there = Room(aside * -side, ahead, speed, all);
        if (there > here) (side, here) = (-side, there);
        // Beside whoever is in the way, not only beside the goal behind them.
        if ((aim - Nose).Flat().Length() > room + width) aim = Nose + ahead * (room + width);
        if (here <= room) return (TurnTo(aim), room);
        if (room < SwingRoom && speed < Crawl) MakeRoom();
        return (TurnTo(aim + aside * side), here);
    }

    /// <summary>Backs off from whoever stands too close before him to be passed, though not for ever.</summary>
    private void MakeRoom()
    {
        if (Clock.Now > swungAt + 3 * SwingSeconds) (swungAt, swing) = (Clock.Now, side);
        if (Clock.Now < swungAt + SwingSeconds) backsUntil = Clock.Now + Clock.Delta;
    }

    private bool IsFreeBehind
    {
        get
        {
            var tail = Probe.Box(vehicle.Transform.ToWorld(new(0, 1, -half.Z)), new(2 * half.X, 0.5f, 0.2f), vehicle.Transform.Rotation);
            var others = MissionLayers.Obstructions(World.Layers);
            return !World.Physics.Sweep(tail, -vehicle.Transform.Forward, Gap, new(others, Except: vehicle.Transform.Object)).Found;
        }
    }

    private float Room(Vector3 aside, Vector3 ahead, float speed, LayerMask mask)
    {
        // Behind the wall of a tunnel nobody would be in the way.
        return World.Physics.IsBlocked(Nose, Nose + aside, MissionLayers.Structures(World.Layers)) ? 0 : RoomBefore(Feel(aside, ahead, speed, mask));
    }

    private static float RoomBefore(in Hit hit) => hit.Found ? MathF.Max(0, hit.Distance - Gap) : float.PositiveInfinity;

    private Hit Feel(Vector3 aside, Vector3 ahead, float speed, LayerMask mask)
    {
        var nose = Probe.Box(Nose + aside, new(2 * half.X + Clearance, 0.5f, 0.2f), Rotations.Look(ahead));
        return World.Physics.Sweep(nose, ahead, 4 + MathF.Max(speed, 0) * 1.4f, new(mask, Except: vehicle.Transform.Object));
    }

    /// <summary>
    /// The angle to the right by which a racer turns, in degrees, and the speed that others leave to him. He changes lanes for them, a little at a
    /// time.
    /// </summary>
    private (float Turn, float Speed) Race(Vector3 aim, float speed)
    {
        var far = way.Ahead(Nose, 40 + speed);
        var ahead = (far - aim).Flat().Unit();
        if (ahead == Vector3.Zero) ahead = (aim - Nose).Flat().Unit();
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        float free = Pace(aim, ahead, right * lane, speed);
        // Two wheels get past cars also where there is no other lane.
        float step = IsNarrow ? SqueezeWidth : LaneWidth;
        foreach (float other in (float[])[0, step, -step])
        {
            if (other == lane || MathF.Abs(other - lane) > 1.5f * step
                || other != 0 && (free + Gain >= fastest || !(IsNarrow || (IsLane(aim + right * other) && IsLane(far + right * other))))) continue;
            float pace = Pace(aim, ahead, right * other, speed);
            if (pace > free + (other == 0 ? -0.1f : Gain)) (lane, free) = (other, pace);
        }
        if (IsNarrow && lane != 0) free = MathF.Min(free, SqueezingSpeed);
        aside = Numbers.Toward(aside, lane, LaneChange * Clock.Delta);
        return (TurnTo(aim + right * aside), free < fastest ? free : float.PositiveInfinity);
    }

    /// <summary>Whether cars drive there, in whatever direction.</summary>
    private bool IsLane(Vector3 place)
    {
        for (int i = 0; i < roads.GetCountRoadPoints(RoadMapType.CAR); i++)
        {
            var point = roads.GetRoadPoint(i, RoadMapType.CAR)!;
            foreach (int next in point.LinkedPointIndexes)
                if (VelmorUtils.DistancePointLine(place, point.Point, roads.GetRoadPoint(next, RoadMapType.CAR)!.Point) < LaneWidth / 2) return true;
        }
        return false;
    }

    /// <summary>The speed at which a racer can drive on so far beside his way, in metres a second, as whoever is next there lets him.</summary>
    private float Pace(Vector3 aim, Vector3 ahead, Vector3 beside, float speed)
    {
        const float seconds = 2.5f, least = 12;
        // Beside himself, so that nobody is there when he moves over.
        var middle = vehicle.Transform.Position + Vector3.UnitY;
        var start = aim + beside - ahead * Vector3.Dot(aim - middle, ahead);
        var body = Probe.Box(start with { Y = middle.Y }, new(2 * half.X, 0.5f, 2 * half.Z), Rotations.Look(ahead));
        var hit = World.Physics.Sweep(body, ahead, least + MathF.Max(speed, 0) * seconds,
            new(beside == Vector3.Zero ? MissionLayers.Moving(World.Layers) : MissionLayers.Obstructions(World.Layers), Except: vehicle.Transform.Object));
        if (!hit.Found) return fastest;
        float theirs = hit.Body is { } other ? Vector3.Dot(other.Velocity, ahead) : 0;
        return Math.Clamp(theirs + hit.Distance - Gap - MathF.Max(0, speed - theirs) / 2, 0, fastest);
    }

    private float TurnTo(Vector3 place) => Vectors.SignedAngle(vehicle.Transform.Forward.Flat(), (place - vehicle.Transform.Position).Flat(), Vector3.UnitY);

    private void Hold(float steer, float pedal)
    {
        var input = World.Input;
        float throttle = hasTracks ? 0 : pedal;
        input.Set(Axis.PadLeftX, Math.Clamp(steer, -1, 1));
        input.Set(Axis.PadLeftY, Math.Clamp(pedal - throttle, -1, 1));
        input.Set(Axis.PadRightTrigger, Math.Clamp(throttle, 0, 1));
        input.Set(Axis.PadLeftTrigger, Math.Clamp(-throttle / 2, 0, 1));
    }
}
