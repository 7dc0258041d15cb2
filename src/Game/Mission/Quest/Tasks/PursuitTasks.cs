using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>The base of tasks about one vehicle that somebody else drives. Getting into it fails the quest.</summary>
internal abstract class PursuitTask(QuestData data, CarBehaviourType usualBehaviour) : AbstractTask(data)
{
    /// <summary>How many times the least distance it is when he is warned that the other vehicle is too close.</summary>
    protected const float MinAlertLevel = 1.5f;

    /// <summary>Seconds in which he reads that he has done it.</summary>
    protected const float EndSeconds = 2.5f;

    protected const string TooCloseStringTag = "Too Close!";

    private const float SettingOffSeconds = 10;

    private readonly VehicleSpawn car = new(data, VehicleGroup.Enemy, usualBehaviour);
    private readonly QuestPoint[] wayPoints = data.Points("wayPoints");
    private readonly float reachLastPointDistance = data.Span("reachLastPointDistance", 6);
    private Vector3[] route = [];

    [Inject] private IGpsManager gpsManager = null!;

    /// <summary>Whether the vehicle still waits, or has set off only seconds ago.</summary>
    protected bool IsSettingOff => World.Clock.Now < SetOffAt + SettingOffSeconds;

    public override bool NeedsFreeLanes => base.NeedsFreeLanes || IsSettingOff;

    protected double SetOffAt { get; set; }

    protected QuestVehicleStatus Car { get; private set; } = null!;

    protected bool IsAtItsGoal => route.Length > 0 && Vector3.Distance(Car.CurrentPosition, route[^1]) <= reachLastPointDistance;

    protected float DistanceToPlayer => Vector3.Distance(Car.CurrentPosition, PlayerPosition);

    /// <summary>Whether the vehicle is removed when the task ends; else it drives on as any other.</summary>
    protected virtual bool IsToRemoveCarInTheEnd => false;

    /// <summary>Whether he has to follow it.</summary>
    protected virtual bool IsFollowed => false;

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (idCar == Car.Id) FailQuest(QuestLoss.TheirCar);
    }

    protected override void SetUpTask()
    {
        SetOffAt = World.Clock.Now;
        route = [.. wayPoints.Select(point => Locate(point).Position)];
        Car = car.Spawn(Helpers, order => order with { WayPoints = route, IsFollowed = IsFollowed });
        gpsManager.IsPursuit = true;
    }

    protected override void ClearTask()
    {
        gpsManager.IsPursuit = false;
        if (!IsQuestOver) Helpers.VehicleHelper.RemoveVehicleFromQuest(Car.Id, IsToRemoveCarInTheEnd);
    }
}

/// <summary>Follow a vehicle to the end of its way, neither too close nor too far.</summary>
internal sealed class SpyingCarTask(QuestData data) : PursuitTask(data, data.Flag("waits") ? CarBehaviourType.QuestCar : CarBehaviourType.QuestWayPointsCar)
{
    private const float TimeBetweenMessages = 2.5f, MaxAlertLevel = 0.85f;

    /// <summary>Seconds for which nobody runs for his car, counted anew in each frame.</summary>
    private const float PeaceSeconds = 1;

    /// <summary>Metres that the hero drives before the vehicle sets off.</summary>
    private const float FirstMetres = 0.5f;

    /// <summary>Shares of the greatest distance between which it slows down, until it stands and waits, and its least speed in metres a second.</summary>
    private const float Behind = 0.35f, FarBehind = 0.75f, Crawl = 1;

    /// <summary>Metres within which it keeps ahead of him, by how much it is faster then, in metres a second, and how many times its usual speed at most.</summary>
    private const float OnItsTail = 16, Lead = 1.5f, MostHaste = 1.8f;

    /// <summary>
    /// Seconds for which it slows down for a hero who stands far behind and does not even try to follow; then those in which it drives out of his reach. As many
    /// he has on foot.
    /// </summary>
    private const float Patience = 4, Countdown = 10;

    /// <summary>Seconds for which it slows down in all for a hero who falls behind. He gains them back near it, so many in each.</summary>
    private const float MostWaiting = 30, Regained = 2;

    /// <summary>Seconds that its driver looks into his mirror until he is sure that somebody follows him.</summary>
    private const float MirrorSeconds = 3;

    /// <summary>Speed in metres a second below which he stands.</summary>
    private const float Standing = 1;

    /// <summary>Metres that it drives until the line on the road is led after it, and those by which that shows its way ahead of it: round the next corner.</summary>
    private const float LineStep = 10, LineAhead = 45;

    /// <summary>
    /// Metres from the stopped vehicle within which he has driven up to it, in whatever time he needs, and those within which he sees well what it does.
    /// </summary>
    private const float DrivenUp = 20, InSight = 34;

    private const string TooFarStringTag = "Too Far!", FollowedStringTag = "Followed!", DriveUpStringTag = "Followed!/Far";

    /// <summary>The same for somebody who had lost it by then.</summary>
    private const string FoundStringTag = "Followed!/Found", LuckyStringTag = "Followed!/Lucky";

    /// <summary>What happens once the seconds beside the distance have run out.</summary>
    private const string SeenSoonStringTag = "Too Close!/Seen", LostSoonStringTag = "Too Far!/Lost";

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private HeroCar heroCar = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private INPCManager npcManager = null!;

    private readonly RangedFloat targetDistance = new(data.Number("minDistance", 1), data.Span("maxDistance", 50));
    private readonly bool isToRemoveCarInTheEnd = data.Flag("isToRemoveCarInTheEnd");

    /// <summary>What somebody says on the way, and the seconds before each.</summary>
    private readonly string[] remarks = data.NameList("remarks", NameKind.Text);
    private readonly float remarkPause = data.Number("remarkPause", 12);

    /// <summary>Whether the vehicle sets off only when the hero does.</summary>
    private readonly bool waits = data.Flag("waits");

    /// <summary>Whether the vehicle is marked all the way, and not only while it sets off.</summary>
    private readonly bool staysMarked = data.Flag("staysMarked");

    /// <summary>Metres a second while it sets off, and from then on.</summary>
    private readonly float firstSpeed = data.Number("firstSpeed", -1), speedLimit = data.Number("speedLimit", -1);

    private Vector3 start;
    private bool isWaiting;
    private int remarked;
    private float warningTimerCounter, waited, watched;

    /// <summary>Seconds for which he has stood far behind it since he last followed it.</summary>
    private float idle;

    /// <summary>Key of the last warning, while it holds.</summary>
    private string? warning;

    /// <summary>Time at which somebody last said something about it.</summary>
    private double remarkedAt;

    /// <summary>Times at which he got out, and had driven up to it at its goal; null as long as he has not.</summary>
    private double? leftAt, seenAt;

    /// <summary>Whether it is at its goal, from where nobody loses it any more, and whether he was too far behind to see it stop.</summary>
    private bool hasStopped, isLucky;

    /// <summary>Where the vehicle was when the line on the road was last led after it, and the next point of its way from there.</summary>
    private Vector3 lineEnd;
    private int lineNext;

    /// <summary>Seconds until the vehicle is lost because he does not follow it; null while he does.</summary>
    private float? SecondsLeft
        => leftAt is { } left ? (float)(left + Countdown - World.Clock.Now) : idle > Patience ? Patience + Countdown - idle : null;

    /// <summary>Whether he stands in his car and lets it go. It no longer waits for him then.</summary>
    private bool Dawdles => leftAt == null && SecondsLeft != null;

    /// <summary>Whether there is something to see of it for whoever talks about it.</summary>
    private bool IsSeenNear => DistanceToPlayer < InSight && cameraManager.IsInCameraFrustum(Car.CurrentPosition);

    /// <summary>Metres within which he is warned; while it waits, he may stand as near as he likes.</summary>
    private float LeastFine => isWaiting ? float.NegativeInfinity : targetDistance.MinValue * MinAlertLevel;

    protected override bool IsToRemoveCarInTheEnd => isToRemoveCarInTheEnd;

    protected override bool IsFollowed => true;

    public override bool FailsOnFoot => !hasStopped;

    public override string Instruction => !hasStopped ? Description : isLucky ? LuckyStringTag : DriveUpStringTag;

    public override void UpdateProcess()
    {
        // Whoever swims or drifts in his car follows nobody.
        bool isInWater = waterManager.IsInWater(PlayerPosition + Vector3.UnitY) || Helpers.VehicleHelper.HasRideDrowned;
        if (playerManager.IsPlayerCarDrive()) leftAt = null;
        else if (isInWater) leftAt ??= World.Clock.Now;
        if (!hasStopped && leftAt == null && !isInWater && IsAtItsGoal) Stop();
        if (hasStopped)
        {
            DriveUp(isInWater);
            return;
        }
        // Whoever is angry with him, from before the quest, does not pull him out meanwhile.
        npcManager.SetTimeForbiddenToChasePlayersCar(PeaceSeconds);
        if (isWaiting) Wait();
        else if (remarked < remarks.Length && World.Clock.Now > remarkedAt + remarkPause && IsSeenNear) Remark();
        if (staysMarked || IsSettingOff) targetMarkManager.SetTarget(TargetMarkType.SpyVehicleTarget, Car.Id, Car.CurrentPosition);
        if (Vector3.Distance(Car.CurrentPosition, lineEnd) > LineStep) ShowWay();
        float distance = DistanceToPlayer;
        CountIdleness(distance);
        CountWaiting(distance);
        if (speedLimit > 0) smartCarManager.LimitSpeed(Car.Id, SpeedAt(distance));
        bool isTooClose = distance < LeastFine;
        watched = distance < targetDistance.MinValue && !IsSettingOff ? watched + World.Clock.Delta : 0;
        if (Car.IsGone || distance > targetDistance.MaxValue) FailQuest(QuestLoss.TooFar);
        else if (watched > MirrorSeconds) FailQuest(QuestLoss.TooNear);
        else if (SecondsLeft < 0) FailQuest(leftAt != null ? QuestLoss.LeftCar : QuestLoss.TooFar);
        else
        {
            // What was near enough before is too far once it has waited for him long enough, or he lets it go.
            float mostFine = targetDistance.MaxValue * (GetsAway(distance) || Dawdles ? Behind : MaxAlertLevel);
            string? due = leftAt != null ? ReturnStringTag : distance > mostFine ? TooFarStringTag : isTooClose ? TooCloseStringTag : null;
            questDataAdapter.UpdateQuestVehicleDistanceView(new(distance, targetDistance.MaxValue, targetDistance.MinValue)
            {
                Fine = new(LeastFine, mostFine),
                Warning = Dawdles ? LostSoonStringTag : leftAt == null && watched > 0 ? SeenSoonStringTag : due,
                SecondsLeft = SecondsLeft ?? (watched > 0 ? MirrorSeconds - watched : null),
            });
            Warn(due);
        }
    }

    public override void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP, DamageType damageType)
    {
        if (ownerID != Car.Id || hasStopped || (damageType != DamageType.Explosion && otherID != playerManager.GetPlayerID())) return;
        // Whoever only bumps into it is seen.
        FailQuest(currentHP > 0 ? QuestLoss.TooNear : QuestLoss.WreckedQuarry);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == Car.Id && !hasStopped) FailTask();
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        leftAt = null;
        if (!hasStopped) base.PlayerGetInVehicleQuestAction(idCar, carName);
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force) => leftAt = World.Clock.Now;

    protected override void SetUpTask()
    {
        (start, isWaiting, remarked, warning, warningTimerCounter) = (PlayerPosition, waits, 0, null, 0);
        (remarkedAt, leftAt, seenAt) = (World.Clock.Now, null, null);
        (idle, waited, watched, lineNext, hasStopped) = (0, 0, 0, 0, false);
        base.SetUpTask();
        ShowWay();
        // Whoever has just got in still looks at the side of his car.
        cameraManager.ResetCameraToDefaultPosition();
    }

    protected override void ClearTask()
    {
        ForgetWarnings();
        gpsManager.DeleteDestination(GpsLineType.QuestMark);
        base.ClearTask();
    }

    /// <summary>Ends the pursuit where the vehicle wanted to go. Warnings that are still shown would contradict that.</summary>
    private void Stop()
    {
        (hasStopped, isLucky) = (true, warning == TooFarStringTag);
        smartCarManager.LimitSpeed(Car.Id, 0);
        ForgetWarnings();
        ShowWay();
    }

    private void Remark()
    {
        remarkedAt = World.Clock.Now;
        commonGameUIController.CreateInGameLocalisationMessage(remarks[remarked++], MessageType.Undefined, "quest");
    }

    private void ForgetWarnings()
    {
        questDataAdapter.UpdateQuestVehicleDistanceView(null);
        foreach (string tag in (string[])[TooFarStringTag, TooCloseStringTag, ReturnStringTag]) commonGameUIController.ForgetUrgentLocalisationMessage(tag);
    }

    /// <summary>Waits until he has driven up to the vehicle, and has read that this was all.</summary>
    private void DriveUp(bool isInWater)
    {
        // Whoever backs off again has not driven up to it.
        if (DistanceToPlayer > InSight) seenAt = null;
        else if (seenAt == null && !isInWater && DistanceToPlayer < DrivenUp)
        {
            seenAt = World.Clock.Now;
            commonGameUIController.CreateInGameLocalisationMessage(isLucky ? FoundStringTag : FollowedStringTag, MessageType.Undefined, "quest");
        }
        if (seenAt == null || staysMarked) targetMarkManager.SetTarget(TargetMarkType.SpyVehicleTarget, Car.Id, Car.CurrentPosition);
        if (World.Clock.Now > seenAt + EndSeconds) FinishTask();
    }

    /// <summary>Leads the line on the road to the vehicle and on along its way, so that he sees in time round which corner it turns.</summary>
    private void ShowWay()
    {
        lineEnd = Car.CurrentPosition;
        var way = Car.Route;
        while (lineNext + 1 < way.Count && Vector3.Distance(way[lineNext + 1], lineEnd) < Vector3.Distance(way[lineNext], lineEnd)) lineNext++;
        var ahead = new List<Vector3>();
        float length = 0;
        for (int i = lineNext + 1; i < way.Count && length < LineAhead; i++)
        {
            length += Vector3.Distance(way[i], way[i - 1]);
            ahead.Add(way[i]);
        }
        gpsManager.SetNewDestination(lineEnd, GpsLineType.QuestMark, ahead);
    }

    /// <summary>Counts for how long it has slowed down for him. Its driver has somewhere to be.</summary>
    private void CountWaiting(float distance)
        => waited = Math.Clamp(waited + (distance > targetDistance.MaxValue * Behind ? 1 : -Regained) * World.Clock.Delta, 0, MostWaiting);

    /// <summary>Whether it no longer waits for him who has fallen behind.</summary>
    private bool GetsAway(float distance) => waited == MostWaiting && distance > targetDistance.MaxValue * Behind;

    /// <summary>
    /// Counts the seconds in which he lets it go. Near it he may stand as he likes, and whoever works the pedals to get free still follows it. While the traffic
    /// holds him up it waits again, but its driver's patience does not come back.
    /// </summary>
    private void CountIdleness(float distance)
    {
        bool follows = isWaiting || distance < targetDistance.MaxValue * Behind || !playerManager.IsPlayerCarDrive()
            || playerManager.GetPlayerVelocity().Length() > Standing || heroCar.Car is { IsResisting: true };
        idle = follows ? 0 : Helpers.VehicleHelper.IsHeldUp ? MathF.Min(idle, Patience) : idle + World.Clock.Delta;
    }

    /// <summary>
    /// The vehicle's speed. It slows down for a hero who falls behind, and waits for a while before it is out of his reach; from one who comes too close it
    /// drives away.
    /// </summary>
    private float SpeedAt(float distance)
    {
        float usual = IsSettingOff && firstSpeed > 0 ? firstSpeed : speedLimit;
        if (distance < OnItsTail) return Math.Clamp(playerManager.GetPlayerVelocity().Length() + Lead, usual, speedLimit * MostHaste);
        // It is out of his reach as the countdown ends.
        if (Dawdles && SecondsLeft is { } left) return Math.Clamp((targetDistance.MaxValue - distance) / MathF.Max(left, 1), MathF.Min(Crawl, usual), usual);
        if (GetsAway(distance)) return usual;
        float speed = MathF.Min(usual, speedLimit * (FarBehind - distance / targetDistance.MaxValue) / (FarBehind - Behind));
        return speed < Crawl ? 0 : speed;
    }

    /// <summary>Keeps the vehicle where it stands until the hero drives.</summary>
    private void Wait()
    {
        SetOffAt = remarkedAt = World.Clock.Now;
        // Whoever slides over to the wheel does not drive yet.
        if (playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() < Standing) start = PlayerPosition;
        if (Vector3.Distance(PlayerPosition, start) < FirstMetres) return;
        isWaiting = false;
        smartCarManager.SetCarBehaviour(Car.Id, CarBehaviourType.QuestWayPointsCar);
    }

    private void Warn(string? due)
    {
        if (warning != null && due != warning)
        {
            // It would contradict the gauge.
            commonGameUIController.ForgetUrgentLocalisationMessage(warning);
            (warning, warningTimerCounter) = (null, 0);
        }

        if (due == null || (warningTimerCounter -= World.Clock.Delta) > 0) return;
        commonGameUIController.CreateInGameLocalisationMessage(due, MessageType.Chase);
        (warning, warningTimerCounter) = (due, TimeBetweenMessages);
    }
}

/// <summary>A pursuit with an arrow over the other vehicle.</summary>
internal abstract class ArrowPursuitTask(QuestData data, CarBehaviourType usualBehaviour) : PursuitTask(data, usualBehaviour)
{
    private static readonly Vector3 AboveRoof = Vector3.UnitY * 2;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private SceneObject? redArrowInstance;

    public override void UpdateProcess()
    {
        redArrowInstance!.Transform.Position = Car.CurrentPosition + AboveRoof;
        // The arrow is no help while a corner hides it, or behind his back.
        targetMarkManager.SetTarget(TargetMarkType.EnemyTarget, Car.Id, Car.CurrentPosition, AboveRoof);
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        redArrowInstance = poolManager.GetFromPool(QuestMarkers.RedArrow, Car.CurrentPosition);
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        PutArrowAway();
    }

    protected void PutArrowAway()
    {
        poolManager.ReturnToPool(redArrowInstance);
        redArrowInstance = null;
    }
}

/// <summary>Wreck a vehicle from one's own before it reaches the end of its way.</summary>
internal sealed class DestroyMoveCarTask(QuestData data) : ArrowPursuitTask(data, CarBehaviourType.QuestWayPointsCar)
{
    /// <summary>Seconds from one loss of health by a lasting push to the next.</summary>
    private const float WearSeconds = 0.5f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private VehicleDepot vehicleDepot = null!;

    private ShoveMeter? shoves;
    private double wornAt;

    public override bool FailsOnFoot => true;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (IsAtItsGoal || Car.IsGone) FailQuest(QuestLoss.GotAway);
        else if (World.Clock.Now > wornAt + WearSeconds) Wear();
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == Car.Id) FinishTask();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force) => FailQuest(QuestLoss.LeftCar);

    protected override void SetUpTask()
    {
        base.SetUpTask();
        shoves = vehicleDepot.Find(Car.Id)?.Presenter.Object.Add(new ShoveMeter(playerManager));
    }

    protected override void ClearTask()
    {
        if (shoves is { IsAlive: true }) shoves.Object.Remove(shoves);
        base.ClearTask();
    }

    /// <summary>Harms it by what his bumper has done since the last time: a push costs it as much as a knock that gives it the same speed.</summary>
    private void Wear()
    {
        wornAt = World.Clock.Now;
        if (shoves?.Take() is not { Speed: > 0 } shove) return;
        universalDialer.Dial<IHitReceiverManager>(Car.Id).Hit(
            VehicleUtils.PlainHit(Car.Id, shove.Culprit, shove.Speed, DamageType.Collision, shove.Place, shove.Way));
    }
}

/// <summary>Get away from a vehicle that gives chase. Whoever stays close to it for too long is caught.</summary>
internal sealed class AvoidingChaseCarTask(QuestData data) : ArrowPursuitTask(data, CarBehaviourType.QuestChaseCar)
{
    private const float TimerResetCoef = 5;

    private const string ShakenOffStringTag = "Shaken Off!", CaughtSoonStringTag = "Too Close!/Caught";

    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    private readonly float avoidDistance = data.Number("avoidDistance", 200), minDistance = data.Number("minDistance", 15),
        maxFailTime = data.Span("maxFailTime", 10);
    private float failTimer;

    /// <summary>Time at which he was out of its reach; null as long as it is after him.</summary>
    private double? freeAt;

    public override string Instruction => freeAt == null ? Description : ShakenOffStringTag;

    public override void UpdateProcess()
    {
        if (freeAt != null)
        {
            if (World.Clock.Now > freeAt + EndSeconds) FinishTask();
            return;
        }
        base.UpdateProcess();
        float distance = DistanceToPlayer;
        float near = minDistance * MinAlertLevel;
        bool isCaughtSoon = distance <= minDistance;
        questDataAdapter.UpdateQuestVehicleDistanceView(new(distance, avoidDistance, minDistance)
        {
            Fine = new(near, avoidDistance), Warning = isCaughtSoon ? CaughtSoonStringTag : distance < near ? TooCloseStringTag : null, IsFarGood = true,
            SecondsLeft = isCaughtSoon ? failTimer : null,
        });
        if (Car.IsGone || distance >= avoidDistance) ShakeOff();
        else if (distance > minDistance) failTimer = MathF.Min(maxFailTime, failTimer + World.Clock.Delta * TimerResetCoef);
        else if ((failTimer -= World.Clock.Delta) < 0) FailQuest(QuestLoss.Caught);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (vehicleID == Car.Id && freeAt == null) FailQuest(QuestLoss.WreckedPursuer);
    }

    protected override void SetUpTask()
    {
        (failTimer, freeAt) = (maxFailTime, null);
        base.SetUpTask();
        commonGameView.ActivateTip(TipType.Chase);
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        questDataAdapter.UpdateQuestVehicleDistanceView(null);
    }

    /// <summary>Calls off the chase, and tells him so.</summary>
    private void ShakeOff()
    {
        freeAt = World.Clock.Now;
        PutArrowAway();
        questDataAdapter.UpdateQuestVehicleDistanceView(null);
        Helpers.VehicleHelper.RemoveVehicleFromQuest(Car.Id, forcedRemoveObject: false);
        commonGameUIController.CreateInGameLocalisationMessage(ShakenOffStringTag, MessageType.Undefined, "quest");
    }
}
