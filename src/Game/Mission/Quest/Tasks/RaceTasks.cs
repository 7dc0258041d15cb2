using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.Races;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Pass checkpoints in their order, after a countdown during which the hero's vehicle stands. If the quest has lent him one, only what he passes in it counts.
/// </summary>
internal abstract class CheckpointTask(QuestData data) : AbstractTask(data)
{
    private const string GoTag = "GORACE";
    private const int Countdown = 3;

    /// <summary>Metres from the middle of a ring of its usual size within which it counts as flown through.</summary>
    private const float ReachOfRing = 6;

    /// <summary>Metres from the last point within which nobody is put back there.</summary>
    private const float LeastWayBack = 3;

    /// <summary>Seconds from one look for the flag to the next, and the height from which he looks.</summary>
    private const float LookSeconds = 0.2f, EyeHeight = 2;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IGpsManager gpsManager = null!;

    private readonly List<QuestTaskArrow> arrows = [];
    private readonly QuestPoint[] wayPoints = data.Points("wayPoints");
    private readonly float reachPointDistance = data.Span("reachPointDistance", 6);
    private readonly bool isInTheAir = data.Flag("isInTheAir"), needTargetArrow = data.Flag("needTargetArrow");
    private readonly Vector3 arrowShift = data.Vector("arrowShift");
    private SceneObject? reachPointGo;
    private RaceWay? way;
    private float currentTime, lookedFor;
    private int timerCountdown;
    private Vector3 corner, seenAt;

    public Vector3[] WayPoints { get; private set; } = [];

    /// <summary>The checkpoint that comes next; their number once all are passed.</summary>
    protected int CurrentPointIndex { get; private set; }

    /// <summary>While the hero waits for the start, he can't get out of the traffic's way.</summary>
    public override bool NeedsFreeLanes => base.NeedsFreeLanes || (NeedCountdown && !IsRaceActive);

    protected bool IsRaceActive { get; private set; }

    /// <summary>Seconds since the start.</summary>
    protected float RaceTime { get; private set; }

    protected virtual bool NeedCountdown => true;

    /// <summary>Whoever has left his vehicle is told to return to it, for which he has the time of the race.</summary>
    public override string Instruction => IsRaceActive && Helpers.VehicleHelper.Left != null ? ReturnStringTag : Description;

    public override string GetTaskStopwatchTimer() => IsRaceActive ? Durations.Short((int)RaceTime) : "";

    public override void UpdateProcess()
    {
        if (!IsRaceActive) Count();
        else RaceTime += World.Clock.Delta;
        if (CurrentPointIndex == WayPoints.Length) return;
        if (IsRaceActive && Helpers.VehicleHelper.Left is { } left)
        {
            targetMarkManager.UpdateSetDefaultTargetPoint(left.CurrentPosition + Vector3.UnitY);
            return;
        }
        targetMarkManager.UpdateSetDefaultTargetPoint(WayPoints[CurrentPointIndex] + Vector3.UnitY, FindSeen());
        if (IsRaceActive && Helpers.PlayerHelper.IsWedged) PutBack();
        if (!IsRaceActive || !IsReached(PlayerPosition, CurrentPointIndex)) return;
        CurrentPointIndex++;
        ShowPoint();
        if (CurrentPointIndex < WayPoints.Length) OnCheckpoint();
        else OnFinish();
    }

    protected override void SetUpTask()
    {
        WayPoints = [.. wayPoints.Select(point => Locate(point).Position)];
        (CurrentPointIndex, IsRaceActive, RaceTime, currentTime, timerCountdown) = (0, false, 0, Countdown, Countdown);
        Helpers.PlayerHelper.IsCarAccelerationAllowed = !NeedCountdown;
        if (!isInTheAir) way = new(roadManager.GetGroundedVehicleMap().Drives, new(PlayerPosition, playerManager.GetPlayerTransform().Rotation), WayPoints);
        (lookedFor, corner, seenAt) = (LookSeconds, WayPoints[0], WayPoints[0]);
        ShowPoint();
    }

    protected override void ClearTask()
    {
        poolManager.ReturnToPool(reachPointGo);
        reachPointGo = null;
        ReturnArrows();
        if (way != null) gpsManager.DeleteDestination(GpsLineType.QuestMark);
        targetMarkManager.ClearDefaultTarget();
        Helpers.PlayerHelper.IsCarAccelerationAllowed = true;
        IsRaceActive = false;
    }

    protected bool IsReached(Vector3 place, int point) => Vector3.Distance(place, WayPoints[point]) <= reachPointDistance;

    /// <param name="second">3, 2 and 1 before the start.</param>
    protected virtual void OnCount(int second) { }

    protected virtual void OnStart() { }

    protected abstract void OnCheckpoint();

    /// <summary>Called when the last point has been passed.</summary>
    protected abstract void OnFinish();

    /// <summary>Where the flag shows in the picture: at the corner of the street that leads to it, while a house hides it.</summary>
    private Vector3? FindSeen()
    {
        if (way == null) return null;
        if ((lookedFor += World.Clock.Delta) >= LookSeconds)
        {
            var (up, eye) = (Vector3.UnitY * EyeHeight, PlayerPosition + Vector3.UnitY * EyeHeight);
            var houses = MissionLayers.Structures(World.Layers) & ~MissionLayers.Land(World.Layers);
            (lookedFor, corner) = (0, way.FindSeen(CurrentPointIndex, place => !World.Physics.IsBlocked(eye, place + up, houses)));
        }
        seenAt += (corner + Vector3.UnitY - seenAt) * Numbers.Approach(LookSeconds, World.Clock.Delta);
        return seenAt;
    }

    private void Count()
    {
        if (NeedCountdown && (currentTime -= World.Clock.Delta) >= timerCountdown) return;
        if (NeedCountdown && timerCountdown > 0)
        {
            commonGameUIController.CreateInGameMessage($"{timerCountdown}", MessageType.Undefined);
            OnCount(timerCountdown--);
            return;
        }
        commonGameUIController.CreateInGameLocalisationMessage(GoTag, MessageType.Undefined);
        (IsRaceActive, Helpers.PlayerHelper.IsCarAccelerationAllowed) = (true, true);
        OnStart();
    }

    private void ShowPoint()
    {
        poolManager.ReturnToPool(reachPointGo);
        bool isLast = CurrentPointIndex == WayPoints.Length - 1;
        var template = isInTheAir ? isLast ? QuestMarkers.FinishRing : QuestMarkers.Ring : isLast ? QuestMarkers.Finish : QuestMarkers.Drive;
        reachPointGo = CurrentPointIndex == WayPoints.Length ? null : poolManager.GetFromPool(template, WayPoints[CurrentPointIndex]);
        if (isInTheAir) reachPointGo?.Transform.LocalScale = new(reachPointDistance / ReachOfRing);
        ReturnArrows();
        if (way != null && reachPointGo != null)
            gpsManager.SetNewDestination(WayPoints[CurrentPointIndex], GpsLineType.QuestMark, way.Onwards(CurrentPointIndex));
        if (!needTargetArrow || way == null || reachPointGo == null) return;
        foreach (var (place, rotation) in way.SignsInSightOf(CurrentPointIndex))
        {
            arrows.Add(poolManager.GetFromPool<QuestTaskArrow>(QuestMarkers.TaskArrow));
            arrows[^1].SetArrowPosition(place + arrowShift, rotation);
        }
    }

    /// <summary>Puts a hero who is stuck back on the road at the last point: nobody loses a race to a gap between two trees.</summary>
    private void PutBack()
    {
        if (way?.BeginOf(CurrentPointIndex) is { } place && Vector3.Distance(place.Position, PlayerPosition) > LeastWayBack)
            Helpers.PlayerHelper.TeleportPlayer(place, isForceTeleport: true);
    }

    private void ReturnArrows()
    {
        foreach (var arrow in arrows) poolManager.ReturnToPool(arrow);
        arrows.Clear();
    }
}

/// <summary>A time trial: each checkpoint gives more seconds, and those left at the finish score.</summary>
internal sealed class RideWaypointsTask(QuestData data) : CheckpointTask(data)
{
    private readonly float startTime = data.Span("startTime", 20), additionalTime = data.Number("additionalTime", 5);
    private readonly bool needShowResults = data.Flag("needShowResults", true), needCountdown = data.Flag("needCountdown", true);

    protected override bool NeedCountdown => needCountdown;

    protected override void ClearTask()
    {
        base.ClearTask();
        if (needShowResults) Helpers.TimerHelper.StopTimer();
    }

    protected override void OnStart() => AddTime(startTime);

    protected override void OnCheckpoint() => AddTime(additionalTime);

    protected override void OnFinish()
    {
        AddTime(additionalTime);
        if (needShowResults && Helpers.TimerHelper.GetQuestTimer(out float left)) Helpers.ScoreHelper.AddScore((int)left);
        FinishTask();
    }

    private void AddTime(float seconds)
        => Helpers.TimerHelper.SetQuestTime((Helpers.TimerHelper.GetQuestTimer(out float left) ? left : 0) + seconds, true, true);
}

/// <summary>A race against others. Only the winner goes on; who gets out of his vehicle has lost.</summary>
internal sealed class RaceTask : CheckpointTask
{
    /// <summary>Points on the first straight.</summary>
    private const int SprintPoints = 2;

    /// <summary>
    /// The share by which a rival drives better or worse from race to race, and from one point to the next; and the least nerve that still is a racer's.
    /// </summary>
    private const float Form = 0.02f, Waver = 0.045f, LeastNerve = 1.01f;

    /// <summary>Chance that he gets a bend wrong, the seconds that this takes him, and the share of his speed that is left meanwhile.</summary>
    private const float Mistakes = 0.11f, MistakeSeconds = 2.2f, MistakeShare = 0.45f;

    /// <summary>
    /// Metres between him and the hero from which on he takes it a little easier, or tries a little harder, those at which he does most, and the share. It keeps
    /// the field in one street, and decides no race.
    /// </summary>
    private const float InSight = 60, OutOfSight = 200, Company = 0.04f;

    /// <summary>Metres a second at which rivals roll up to the line until the start signal.</summary>
    private const float RollingSpeed = 1.2f;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IRaceResultsUIController raceResultsUiController = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    /// <summary>Whether the quest's own clock starts with the race, for a quest that is scored by time.</summary>
    private readonly bool isTimed;

    /// <summary>
    /// Metres a second at which rivals race over the first straight, whatever their limit is afterwards: a field that crawls off is no race. Below 0 they
    /// don't.
    /// </summary>
    private readonly float sprintSpeed;

    private readonly Racer[] racers;
    private readonly QuestPoint startPosition;

    /// <summary>Middle of the line across the street that nobody crosses before the signal.</summary>
    private readonly QuestPoint? startLine;

    private readonly List<SpeedRacer> ranking = [];
    private readonly SpeedRacer playerSpeedRacer = new(TaskDialogLocalizedReplica.HeroName);
    private float[] distancesBetweenPointAndFinish = [];
    private object?[] progress = [];
    private int finished, playerPlace, laps, lap;
    private SceneObject? startLineGo;

    public RaceTask(QuestData data) : base(data)
    {
        float usualNerve = data.Number("nerve", 1);
        racers = data.List("racers", racer =>
            new Racer(new(racer, VehicleGroup.Enemy, CarBehaviourType.QuestCar), racer.Name("driverName", NameKind.Text), racer.Number("speedLimit", -1),
                racer.Number("nerve", usualNerve)));
        startPosition = data.Point("startPosition");
        startLine = data.FindPoint("startLine");
        isTimed = data.Flag("isTimed");
        sprintSpeed = data.Number("sprintSpeed", -1);
    }

    /// <param name="SpeedLimit">Metres a second; below 0 for that of the vehicle.</param>
    /// <param name="Nerve">How many times as fast as others he takes a bend. Above 1 he also drives round whoever is in his way.</param>
    private sealed record Racer(VehicleSpawn Car, string DriverName, float SpeedLimit, float Nerve);

    private sealed class SpeedRacer(string driverName)
    {
        public string DriverName => driverName;
        public QuestVehicleStatus? Car { get; init; }
        public float SpeedLimit { get; init; }
        public float Nerve { get; init; }
        public SceneObject? RedArrowInstance { get; init; }
        public int CurrentPointIndex { get; set; }

        /// <summary>How well he drives just now, as a share of his usual speed, and the time of the race until which he makes up for a mistake.</summary>
        public float Form { get; set; } = 1;
        public float LateUntil { get; set; }

        public float DistanceToFinish { get; set; }

        /// <summary>Seconds from the start to each point that he has passed.</summary>
        public float?[] PassedAt { get; init; } = [];

        /// <summary>Rank at the finish, from 1; 0 for whoever still races.</summary>
        public int Place { get; private set; }

        /// <summary>Seconds from the start to the finish.</summary>
        public float Time { get; private set; }

        public void Arrive(int place, float time) => (Place, Time) = (place, time);
    }

    public override bool FailsOnFoot => true;

    /// <summary>Once a rival has finished, nobody is told to be the first any more.</summary>
    public override string Instruction
        => IsRaceActive && finished > 0 && playerSpeedRacer.Place == 0 && Helpers.VehicleHelper.Left == null ? "Race/TooLate" : base.Instruction;

    private RandomSource Random => field ??= World.RandomFor(nameof(RaceTask));

    /// <summary>The roads stay closed until the finish: nobody queues at a red light across the way.</summary>
    public override bool NeedsFreeLanes => true;

    public override object?[] GetTaskProgress() => progress;

    public override string GetTaskLocalizationKey() => laps > 1 ? "RaceProgressKey" : base.GetTaskLocalizationKey();

    public override void UpdateProcess()
    {
        foreach (var racer in ranking)
            if (racer.Car is { } car) Follow(racer, car);
        if (ranking.Exists(racer => racer is { Place: 0, Car.IsGone: true }))
        {
            FailQuest();
            return;
        }
        base.UpdateProcess();
        if (!IsRaceActive) return;
        Follow(playerSpeedRacer, PlayerPosition, CurrentPointIndex);
        Rank();
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (ranking.Exists(racer => racer.Place == 0 && racer.Car?.Id == vehicleID)) FailTask();
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (ranking.Exists(racer => racer.Car?.Id == idCar)) FailQuest(QuestLoss.TheirCar);
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force) => FailQuest(QuestLoss.LeftCar);

    protected override void SetUpTask()
    {
        base.SetUpTask();
        laps = WayPoints.Count(point => point == WayPoints[0]);
        distancesBetweenPointAndFinish = new float[WayPoints.Length];
        for (int i = WayPoints.Length - 2; i >= 0; i--)
            distancesBetweenPointAndFinish[i] = distancesBetweenPointAndFinish[i + 1] + Vector3.Distance(WayPoints[i], WayPoints[i + 1]);
        foreach (var (car, driverName, speedLimit, nerve) in racers)
        {
            float form = 1 + Random.Range(-Form, Form);
            var status = car.Spawn(Helpers, order => order with { WayPoints = WayPoints, SpeedLimit = speedLimit });
            ranking.Add(new(driverName)
            {
                Car = status, SpeedLimit = speedLimit * form, Nerve = nerve > 1 ? MathF.Max(nerve * form, LeastNerve) : nerve,
                PassedAt = new float?[WayPoints.Length],
                RedArrowInstance = poolManager.GetFromPool(QuestMarkers.RivalArrow, status.CurrentPosition),
            });
            smartCarManager.SetNerve(status.Id, ranking[^1].Nerve);
            Follow(ranking[^1], status.CurrentPosition, 0);
        }
        playerSpeedRacer.Arrive(place: 0, time: 0);
        finished = 0;
        ranking.Add(playerSpeedRacer);
        Follow(playerSpeedRacer, PlayerPosition, 0);
        Rank();
        if (startLine != null) PaintStartLine(Locate(startLine));
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        foreach (var racer in ranking)
        {
            if (racer.Car is { } car)
            {
                smartCarManager.SetNerve(car.Id, 1);
                if (!IsQuestOver) Helpers.VehicleHelper.RemoveVehicleFromQuest(car.Id, forcedRemoveObject: false);
            }
            poolManager.ReturnToPool(racer.RedArrowInstance);
        }
        ranking.Clear();
        poolManager.ReturnToPool(startLineGo);
        startLineGo = null;
    }

    protected override void OnCount(int second)
    {
        if (second != 2) return;
        foreach (var racer in ranking)
            if (racer.Car is { } car) smartCarManager.SetCarBehaviour(car.Id, CarBehaviourType.QuestWayPointsCar);
    }

    protected override void OnStart()
    {
        if (isTimed) Helpers.TimerHelper.SetQuestTime(0, failQuestIfOver: false, isCountdown: false);
    }

    /// <summary>Tells the hero how late he is behind the next one before him.</summary>
    protected override void OnCheckpoint()
    {
        float last = float.NegativeInfinity;
        foreach (var racer in ranking)
            if (racer.Car != null && racer.PassedAt[CurrentPointIndex - 1] is { } time) last = MathF.Max(last, time);
        if (last >= 0) commonGameUIController.CreateInGameMessage($"+{Durations.Short((int)MathF.Ceiling(RaceTime - last))}", MessageType.Item);
    }

    protected override void OnFinish()
    {
        playerSpeedRacer.Arrive(++finished, RaceTime);
        Rank();
        raceResultsUiController.ShowResults(questDataAdapter.GetQuestInfo().QuestTitle, [.. ranking.Select(Result)], playerPlace - 1, AfterResults);
    }

    private void PaintStartLine(Standpoint place)
    {
        var road = World.Physics.Ray(place.Position + Vector3.UnitY, -Vector3.UnitY, 2, MissionLayers.Land(World.Layers));
        var (ahead, up) = (Vector3.Transform(Vector3.UnitZ, place.Rotation), road.Found ? road.Normal : Vector3.UnitY);
        startLineGo = poolManager.GetFromPool(QuestMarkers.StartLine, road.Found ? road.Point : place.Position, Rotations.Look(ahead.Along(up), up));
    }

    /// <summary>Whoever is still on the way has no time yet.</summary>
    private RaceResult Result(SpeedRacer racer)
        => new(localizationManager.Translate(racer.DriverName), racer.Place > 0 ? Durations.Short((int)racer.Time) : "");

    private void AfterResults()
    {
        if (playerPlace == 1)
        {
            FinishTask();
            return;
        }
        Helpers.PlayerHelper.TeleportOnFoot(Locate(startPosition));
        FailQuest(QuestLoss.NotFirst);
    }

    private void Follow(SpeedRacer racer, QuestVehicleStatus car)
    {
        racer.RedArrowInstance!.Transform.Position = car.CurrentPosition + Vector3.UnitY * 2;
        if (racer.Place > 0) return;
        int next = racer.CurrentPointIndex + (IsReached(car.CurrentPosition, racer.CurrentPointIndex) ? 1 : 0);
        if (next > racer.CurrentPointIndex)
        {
            racer.PassedAt[racer.CurrentPointIndex] = RaceTime;
            racer.Form = 1 + Random.Range(-Waver, Waver);
            if (next > SprintPoints && Random.Range(0f, 1) < Mistakes) racer.LateUntil = RaceTime + MistakeSeconds;
        }
        if (IsRaceActive) Race(racer, car.Id, isSprint: sprintSpeed > 0 && next < SprintPoints);
        else smartCarManager.LimitSpeed(car.Id, RollingSpeed);
        if (next < WayPoints.Length) Follow(racer, car.CurrentPosition, next);
        else
        {
            racer.Arrive(++finished, RaceTime);
            // Nobody stands in the way of those who are still coming.
            smartCarManager.SetNerve(car.Id, 1);
            smartCarManager.SetCarBehaviour(car.Id, CarBehaviourType.CowardCar);
        }
    }

    /// <summary>Lets a rival drive his own race: each has good and bad stretches, and gets a bend wrong now and then.</summary>
    private void Race(SpeedRacer racer, int car, bool isSprint)
    {
        float lead = playerSpeedRacer.DistanceToFinish - racer.DistanceToFinish;
        float company = Numbers.InverseLerp(InSight, OutOfSight, -lead) - Numbers.InverseLerp(InSight, OutOfSight, lead);
        float share = racer.Form * (1 + Company * company) * (RaceTime < racer.LateUntil ? MistakeShare : 1);
        float limit = isSprint ? sprintSpeed : racer.SpeedLimit;
        smartCarManager.LimitSpeed(car, limit > 0 ? limit * share : -1);
        if (racer.Nerve > 1) smartCarManager.SetNerve(car, MathF.Max(racer.Nerve * share, LeastNerve));
    }

    private void Follow(SpeedRacer racer, Vector3 place, int next)
    {
        if (next == WayPoints.Length) return;
        (racer.CurrentPointIndex, racer.DistanceToFinish) = (next, distancesBetweenPointAndFinish[next] + Vector3.Distance(place, WayPoints[next]));
    }

    /// <summary>Ranks those who have finished in that order, and the others by the distance that is left.</summary>
    private void Rank()
    {
        ranking.Sort(static (one, other) => (one.Place, other.Place) switch
        {
            (0, 0) => one.CurrentPointIndex != other.CurrentPointIndex ? other.CurrentPointIndex.CompareTo(one.CurrentPointIndex)
                : one.DistanceToFinish.CompareTo(other.DistanceToFinish),
            (0, _) => 1,
            (_, 0) => -1,
            var (place, otherPlace) => place.CompareTo(otherPlace),
        });
        int newPlace = ranking.IndexOf(playerSpeedRacer) + 1, newLap = Math.Min(CurrentPointIndex * laps / WayPoints.Length + 1, laps);
        if ((newPlace, newLap) != (playerPlace, lap) || progress.Length == 0)
            progress = [playerPlace = newPlace, ranking.Count, lap = newLap, laps];
    }
}
