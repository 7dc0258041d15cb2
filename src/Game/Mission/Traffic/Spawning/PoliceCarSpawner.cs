using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Spawns the patrols that the police request: into the traffic, or right behind a hero who flees in a vehicle.</summary>
public sealed class PoliceCarSpawner : VehicleSpawner
{
    /// <summary>
    /// Seconds in a chase from one that may come to the next: where he stands, where he runs, and where he drives, so that he can leave one behind before the
    /// next. From three stars on he hardly can.
    /// </summary>
    private const float ChaseSeconds = 4, FlightSeconds = 18, DriveSeconds = 12, HuntSeconds = 8;

    /// <summary>Number of stars from which on they hunt a driver.</summary>
    private const int HuntStars = 3;

    /// <summary>The same as long as nobody gives chase, so that the first comes soon; from two stars on even sooner.</summary>
    private const float CallSeconds = 1, UrgentCallSeconds = 0.3f;

    /// <summary>Seconds from one try to send somebody after a hero who drives off to the next.</summary>
    private const float FollowSeconds = 0.25f;

    /// <summary>
    /// The hero's speed from which on he flees, that by which a pursuer is faster when it comes, and the most that it then drives, in metres a second.
    /// </summary>
    private const float Flight = 6, Gain = 8, Fastest = 42;

    /// <summary>
    /// Distance behind the hero within which a pursuer sets out, in metres, the one where others stand in all the nearer places, and the cosine up to which its
    /// lane leads his way.
    /// </summary>
    private const float Reach = 60, FarReach = 120, SameWay = 0.9f;

    /// <summary>
    /// Metres behind him at which one sets out on the way that he has come, nearer to somebody whom they hunt, and those beside it. The more there are, the more
    /// traffic is between them.
    /// </summary>
    private static readonly float[] Trail = [33, 40, 48], HuntTrail = [21, 26, 33, 40, 48], Lanes = [0, -3.6f, 3.6f];

    /// <summary>Metres from one place that is remembered of his way to the next, how many of them are, and the least metres back where one sets out.</summary>
    private const float TraceStep = 6, TraceBack = 33;
    private const int TraceLength = 14;

    /// <summary>Metres within which a driver whom they hunt feels a pursuer, and the seconds without one after which the next takes over.</summary>
    private const float Pressing = 26, LostSeconds = 2.5f;

    /// <summary>
    /// Metres of the longest way to a hero who stands there, for one that is to come at once: at first, and more for each second in which none has been found.
    /// </summary>
    private const float LongestCall = 70, LongerCall = 45;

    /// <summary>Seconds from one look for such a place to the next.</summary>
    private const double LookSeconds = 0.25;

    /// <summary>Number of points that are drawn for one that goes right to him.</summary>
    private const int Candidates = 20;

    /// <summary>Number of stars from which on they come from both sides of a hero on foot, and the seconds for which the next one seeks the other side.</summary>
    private const int PincerStars = 4;
    private const float PincerSeconds = 10;

    /// <summary>
    /// At the most stars they come to a hero on foot in waves of so many cars, which he is told of: the seconds from one car to the next, and to the next wave.
    /// </summary>
    private const int CarsOfWave = 2;
    private const float InWaveSeconds = 2, WaveSeconds = 20;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    private double nextInChase, nextLook, calledAt;

    /// <summary>Where the hero has driven, and which way he headed there, the latest place last.</summary>
    private readonly List<(Vector3 Place, Vector3 Way)> trace = new(TraceLength + 1);

    /// <summary>When somebody was last close behind him, or has set out for that.</summary>
    private double pressedAt;

    private int carsInWave;

    /// <summary>Whether one has come since the police last knew where he is. The next then gives him time to get away.</summary>
    private bool isCallAnswered;

    /// <summary>Whether he flees at the wheel. Whoever stops and then drives off before their eyes soon has somebody in his mirror.</summary>
    private bool isFleeing;

    /// <summary>From where the last one has come, seen from the hero, and when.</summary>
    private (Vector3 Way, double Time) last = (default, double.NegativeInfinity);

    /// <summary>The car that was asked for in a chase. It waits for a place out of sight; on a quiet day the next draw will do.</summary>
    private CarForSpawn? ordered;

    private bool IsHunt => policeManager.CurrentCriminalStars() >= HuntStars;

    private bool SendsWaves => policeManager.CurrentCriminalStars() == policeManager.MaxCriminalStars() && !playerManager.IsPlayerCarDrive();

    public override bool TrySpawn()
    {
        // Full streets must not keep them out of a chase. But once they have lost him they can't know where to send anybody.
        bool isChase = policeManager.CurrentCriminalStars() > 0, hasTrail = isChase && policeManager.IsTrailFresh();
        if (!hasTrail) (ordered, isCallAnswered, carsInWave) = (null, false, 0);
        if (isChase ? !hasTrail : TrafficManager.IsFull) return false;
        var velocity = playerManager.GetPlayerVelocity();
        bool drives = playerManager.IsPlayerCarDrive(), isFlight = isChase && drives && velocity.Length() > Flight;
        Trace(velocity);
        if (isFlight && !isFleeing) nextInChase = Depot.Clock.Now;
        bool isPressed = isFlight && smartCarManager.CountPoliceCars(playerManager.GetPlayerPosition(), Pressing) > 0;
        if (!isFlight || isPressed) pressedAt = Depot.Clock.Now;
        // Round a corner he shakes off those who are after him.
        if (isFlight && isCallAnswered && !IsHunt && !policeManager.IsPlayerInSight()) return false;
        // As long as they see him, another takes over from one that gets stuck.
        if (isFlight && isCallAnswered && policeManager.OnlyTails()) nextInChase = Math.Min(nextInChase, Depot.Clock.Now + FollowSeconds);
        if (isFlight && isCallAnswered && IsHunt) nextInChase = Math.Min(nextInChase, pressedAt + LostSeconds);
        isFleeing = isFlight || (isFleeing && drives && velocity.Length() > Run);
        if (isChase && (ordered == null || isFlight) && Depot.Clock.Now < nextInChase) return false;
        // The first one goes right to him: as a patrol it might drive the other way, and never meet him.
        bool isCall = isChase && (!policeManager.IsAnybodyChasing() || (drives && policeManager.CurrentCriminalStars() > 1 && !IsPatrolNear()));
        bool isPincer = (policeManager.CurrentCriminalStars() >= PincerStars || policeManager.CutsOffRunner()) && !isFlight;
        bool cutsOff = isPincer && Vector3.Dot(last.Way, velocity) <= 0;
        // Whoever has one on his bumper sees the next come toward him, or out of a side street.
        bool isHeadedOff = isPressed && IsHunt && isCallAnswered;
        var drawn = isHeadedOff ? DrawMovingPoint(side: 1)
            : isFlight ? DrawPointBehind(velocity) : isCall && drives ? DrawPointNear() : DrawMovingPoint(side: !isChase ? 0 : cutsOff ? 1 : -1);
        if (isFlight) nextInChase = Depot.Clock.Now + FollowSeconds;
        if (drawn is not { } start) return false;
        var way = start.Point.Point - playerManager.GetPlayerPosition();
        bool seeksOtherSide = isPincer && Depot.Clock.Now < last.Time + PincerSeconds;
        if (seeksOtherSide && Vector3.Dot(way, last.Way) > 0) return false;
        if (ordered == null)
        {
            if (!isFlight) nextInChase = Depot.Clock.Now + SecondsToNext(isCall, velocity.Length());
            // Patrols in the traffic, which he leaves behind, don't take the place of a pursuer.
            policeManager.NeedSpawnPoliceCar(isFlight || isCall ? 0 : TrafficManager.GetPoliceCarsCount(), out ordered);
        }
        // For a single star one of them is enough, who may have come while it waited.
        if (policeManager.CurrentCriminalStars() == 1 && policeManager.IsAnybodyChasing()) ordered = null;
        if (ordered == null || GenerateVehicleStatus(ordered, start) is not { } status) return false;
        (ordered, isCallAnswered, last, pressedAt) = (null, true, (way, Depot.Clock.Now), Depot.Clock.Now);
        if (SendsWaves) CountWave();
        else carsInWave = 0;
        // The first one is asked for again and again until it comes; the pause begins only now.
        if (isChase && !isPincer) nextInChase = Depot.Clock.Now + SecondsToNext(isCall: false, velocity.Length());
        if ((isFlight || isCall || isPincer) && smartCarManager.CanTake(status)) Pursue(status, isHeadedOff ? 0 : velocity.Length());
        else TrafficManager.AddVehicleControl(status);
        return true;
    }

    /// <summary>Whether one comes with its siren on.</summary>
    private bool IsPatrolNear()
    {
        foreach (var other in Depot.Shown)
            if (other.IsOnCall && Vector3.Distance(other.Transform.Position, playerManager.GetPlayerPosition()) < Reach) return true;
        return false;
    }

    private float SecondsToNext(bool isCall, float speed)
        => SendsWaves ? InWaveSeconds
            : !isCallAnswered || isCall ? policeManager.CurrentCriminalStars() > 1 ? UrgentCallSeconds : CallSeconds
            : speed <= Run ? ChaseSeconds
            : policeManager.CurrentCriminalStars() >= (isFleeing ? HuntStars : policeManager.MaxCriminalStars()) ? HuntSeconds
            : isFleeing ? DriveSeconds : FlightSeconds;

    /// <summary>Announces the first car of a wave, and puts off the next wave after the last one.</summary>
    private void CountWave()
    {
        if (carsInWave++ == 0) commonGameUIController.CreateInGameLocalisationMessage("Wanted/Wave", MessageType.Chase);
        if (carsInWave < CarsOfWave) return;
        (carsInWave, nextInChase) = (0, Depot.Clock.Now + WaveSeconds);
    }

    /// <summary>
    /// Answers a point from which a pursuer reaches a hero who drives there soon: on the way that he has come, or the nearest of some behind him, on a lane that
    /// leads his way.
    /// </summary>
    private LaneStart? DrawPointBehind(Vector3 velocity) => FindPointOnTrail(velocity) ?? FindPointOnTrace() ?? DrawPointBehind(velocity, Reach)
        ?? (policeManager.OnlyTails() ? null : DrawPointBehind(velocity, FarReach));

    private LaneStart? FindPointOnTrail(Vector3 velocity)
    {
        var (hero, way) = (playerManager.GetPlayerPosition(), velocity.Flat().Unit());
        var right = Vector3.Cross(Vector3.UnitY, way);
        foreach (float metres in IsHunt ? HuntTrail : Trail)
            foreach (float aside in Lanes)
                if (FindPointAt(hero - way * metres + right * aside) is { } start && Vector3.Dot(WayOf(start).Unit(), way) > SameWay) return start;
        return null;
    }

    /// <summary>Remembers the way of a hero who flees; whoever is suddenly somewhere else has come no way.</summary>
    private void Trace(Vector3 velocity)
    {
        var hero = playerManager.GetPlayerPosition();
        float away = trace.Count > 0 ? Vector3.Distance(trace[^1].Place, hero) : TraceStep;
        if (away > Reach) trace.Clear();
        if (away < TraceStep || velocity.Length() < Run) return;
        trace.Add((hero, velocity.Flat().Unit()));
        if (trace.Count > TraceLength) trace.RemoveAt(0);
    }

    /// <summary>
    /// Answers a point of the streets through which he has come, also where these have bends and corners, as long as they see him. Heavier police have more ways
    /// to get at him.
    /// </summary>
    private LaneStart? FindPointOnTrace()
    {
        if (IsHunt || !policeManager.IsPlayerInSight()) return null;
        float metres = 0;
        var last = playerManager.GetPlayerPosition();
        for (int i = trace.Count - 1; i >= 0; i--)
        {
            var (place, way) = trace[i];
            (metres, last) = (metres + Vector3.Distance(place, last), place);
            if (metres < TraceBack) continue;
            var right = Vector3.Cross(Vector3.UnitY, way);
            foreach (float aside in Lanes)
                if (FindPointAt(place + right * aside) is { } start && Vector3.Dot(WayOf(start).Unit(), way) > SameWay) return start;
        }
        return null;
    }

    private LaneStart? DrawPointBehind(Vector3 velocity, float reach)
    {
        var (hero, way) = (playerManager.GetPlayerPosition(), velocity.Flat().Unit());
        (LaneStart? Start, float Away) best = (null, reach);
        for (int i = 0; i < Candidates; i++)
        {
            if (DrawPointAround(hero - way * (reach / 2), reach / 2) is not { } start || Vector3.Dot(start.Point.Point - hero, way) > 0) continue;
            float away = Vector3.Distance(start.Point.Point, hero);
            if (away < best.Away && Vector3.Dot(WayOf(start).Unit(), way) > SameWay) best = (start, away);
        }
        return best.Start;
    }

    /// <summary>Draws some points, and answers the one from which the way to a hero who stands there is shortest.</summary>
    private LaneStart? DrawPointNear()
    {
        double now = Depot.Clock.Now;
        if (now < nextLook) return null;
        if (now > nextLook + 1) calledAt = now;
        nextLook = now + LookSeconds;
        var hero = playerManager.GetPlayerPosition();
        (LaneStart? Start, float Way) best = (null, LongestCall + LongerCall * (float)(now - calledAt));
        for (int i = 0; i < Candidates; i++)
            // No way is shorter than the straight line, which costs no search.
            if (DrawPointAround(hero, Surroundings) is { } start && Vector3.Distance(start.Point.Point, hero) < best.Way && WayToHero(start) is var way
                && way < best.Way) best = (start, way);
        return best.Start;
    }

    /// <summary>Sends a car after the hero at once and faster than he is: from the traffic's speed it would never catch up.</summary>
    private void Pursue(CarStatus status, float speed)
    {
        status.RoadPointForReturnToTraffic = null;
        status.LastVelocity = status.LastVelocity.Unit() * Math.Clamp(speed + Gain, status.LastVelocity.Length(), Fastest);
        smartCarManager.AddVehicleControl(status);
    }
}
