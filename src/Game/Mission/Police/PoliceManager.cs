using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// The wanted level and the search area. <see cref="PoliceForces"/> handles the active police, <see cref="Witnesses"/> decides who sees a crime, and
/// <see cref="GhostPoliceCars"/> simulates the cars that are still far away.
/// </summary>
[Singleton]
public sealed class PoliceManager : Component, IPoliceManager, IPostResolved, IFactReceiver<HelicopterSpawnedContainer>,
    IFactReceiver<DestroyedVehiclesManagerContainer>, IPoliceCondition, ISoundBehaviourHolder
{
    /// <summary>Metres within which a constable notices the hero.</summary>
    public const float NearCopsRadius = 40;

    public static readonly Colour SearchPlayerColor = new(110, 176, 255);

    /// <summary>Seconds of truce after a bribe.</summary>
    private const float PoliceSearchCooldown = 5;

    /// <summary>Factor for a crime that a constable sees.</summary>
    private const int CopSawCoeff = 2;

    /// <summary>
    /// Seconds for which they still follow him when none of them sees him any more: as a rule, and at the wheel, where he has to keep to the streets, if
    /// heavier police are after him, or for two stars as long as nobody has met him.
    /// </summary>
    private const float PursuitMemory = 3, DrivingPursuitMemory = 6;

    /// <summary>Seconds for which they have to see somebody on foot without a break before others cut him off.</summary>
    private const float UnbrokenSeconds = 15;

    /// <summary>
    /// The same at two and three stars, and the seconds out of their sight that break it then: they call to each other where he runs, so that he meets the
    /// next ones ahead. From heavier police he has more to fear than those.
    /// </summary>
    private const float UrgentUnbrokenSeconds = 4, CallMemory = 8;

    /// <summary>
    /// Seconds for which they then send others ahead of him, and those until they do so again: whoever has got past them can shake off all who are behind him.
    /// </summary>
    private const float AheadSeconds = 8, ShakeOffSeconds = 22;

    /// <summary>
    /// Seconds for which a crime brings others. They also come later, to somebody who stays around, until one of them sees the place from so near, in metres, or
    /// for so many seconds where no way leads there.
    /// </summary>
    private const float AlarmSeconds = 15, SceneRadius = 25, VainSeconds = 45;

    /// <summary>Seconds after a crime from which on the first who runs there takes the shortest way, and comes on foot if a car is late.</summary>
    private const float CallSeconds = 4;

    /// <summary>Largest number of stars at which policemen arrest him.</summary>
    private const int MostStarsForArrest = 2;

    /// <summary>
    /// Seconds after one whom he has beaten without a gun for which nobody else is called, while he has so few stars that they would arrest him: a fist fight
    /// with a patrol can be won, and leaves him time to get away.
    /// </summary>
    private const float Relief = 10;

    /// <summary>Metres within which one of them counts as somebody who may shoot at him.</summary>
    private const float FireDistance = 50;

    /// <summary>Seconds for which he has to stand, and to leave everybody alone, so that they see that he gives up, and the speed at which he stands.</summary>
    private const float StandingSeconds = 1.5f, PeaceSeconds = 4, Standing = 0.5f;

    /// <summary>Metres by which those who crowd round him may push him: that is no attempt to get away.</summary>
    private const float Jostling = 0.5f;

    /// <summary>Speed in metres a second from which on he runs from them.</summary>
    private const float Running = 3;

    /// <summary>Seconds after which somebody who runs before their eyes means to get away, and is not only stepping aside.</summary>
    private const float RunSeconds = 1;

    /// <summary>
    /// Seconds for which he has to run from more than a single constable, before their eyes, until they draw their guns. Heavier police have them in their hands.
    /// </summary>
    private const float ResistanceSeconds = 4;

    /// <summary>The same until they call at him that they will.</summary>
    private const float HaltSeconds = 1.5f;

    /// <summary>Metres from which they call at somebody on foot who stands there, and seconds for which they then leave him time to run.</summary>
    private const float CallDistance = 7, GraceSeconds = 3;

    /// <summary>Seconds after that call from which on he is under arrest if he still stands there, even if a railing keeps them from him.</summary>
    private const float ArrestSeconds = 9;

    /// <summary>Metres within which a constable's call is heard.</summary>
    private const float Earshot = 25;

    /// <summary>Seconds for which their first blow only holds him, so that he can still pull free.</summary>
    private const float HoldSeconds = 2.5f;

    /// <summary>
    /// Seconds after which they call somebody down who stands where they can't climb, after which they shoot, and after which he is wanted for a star more
    /// because he won't come. That happens once in a chase: to stand there is no further crime.
    /// </summary>
    private const float CallDownSeconds = 2, ClimbSeconds = 7, RefusalSeconds = 20;

    /// <summary>
    /// Seconds without a sight of him after which those who search go on to other streets, and the pace at which they do so, in metres a second: whoever
    /// hides well gets away in the end.
    /// </summary>
    private const float SearchSeconds = 15, SearchPace = 2.5f;

    /// <summary>
    /// Seconds for which they stand below somebody whom they don't see up there. For a single star nobody fetches a ladder: then they soon go, at this pace.
    /// </summary>
    private const float BelowSeconds = 6, LeavingPace = 8;

    /// <summary>Metres down an open street at which they keep seeing somebody on foot, and a car that flees.</summary>
    private const float OpenStreet = 60, OpenRoad = 80;

    /// <summary>
    /// Metres of lead with which a driver gets away: for a single star, once a patrol has long been behind him, and for two, while they have dropped back.
    /// </summary>
    private const float Lead = 30, LongLead = 60;

    /// <summary>
    /// Metres at which heavier police see somebody in the air or on the water, and the seconds for which the whole city then tells them where he is: nobody flies
    /// off before their eyes and is gone.
    /// </summary>
    private const float OpenSky = 110, WatchSeconds = 15;

    /// <summary>Metres from where they last saw him within which one of them looks round the corner behind which he has gone.</summary>
    private const float TrailLength = 16;

    /// <summary>Metres that a driver has to get away within so many seconds, or he is stuck, however he rocks to and fro.</summary>
    private const float JamRoom = 8, JamSeconds = 4;

    /// <summary>Seconds after a shot of his, or after he has run from them, for which they keep to their guns.</summary>
    private const float PatienceWithGuns = 12;

    /// <summary>
    /// Seconds for which they keep up with a driver at one star, from when they see him, and the speed in metres a second from which on he flees. For a single
    /// star they never stop him.
    /// </summary>
    private const float KeepUpSeconds = 10, Crawl = 3;

    /// <summary>
    /// Seconds for which they try to stop a driver at two stars, from when they see him, and those for which they then drop back: a beginner is slow, and needs
    /// that long to get round a corner.
    /// </summary>
    private const float PressSeconds = 26, LetUpSeconds = 22;

    /// <summary>
    /// Seconds from one warning that somebody is after the door of his car to the next, which keeps it in sight as long as it holds, and the speed at which he
    /// leaves them behind.
    /// </summary>
    private const float WarningPause = 1.2f, DrivingOff = 4;

    /// <summary>Seconds at the wheel for which they leave a driver with a single star alone who has got away from them.</summary>
    private const float SparedSeconds = 30;

    /// <summary>Metres within which somebody is about to do so. He may still turn back before that.</summary>
    private const float DoorDistance = 5;

    private const float UpdateSearchDelay = 0.5f, SendCopsActivationDelay = 1, CirclesDrawDelay = 0.1f;

    /// <summary>
    /// Seconds from the first star until somebody answers it. PERF: the frame of a first shot is long enough without the first policeman, who thinks and arms himself.
    /// </summary>
    private const float CallDelay = 0.05f;

    /// <summary>Metres and seconds, from no star to five.</summary>
    private static readonly float[] SearchRadiusByStars = [0, 50, 65, 80, 100, 120], ResetPointsDelayByStars = [10, 20, 30, 40, 45, 50];

    private static readonly float[] TrainingByStars = [0, 0, 0, 0.25f, 0.5f, 1];

    [Inject] private BindoraContext context = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor actors = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private INotification notification = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    private readonly EventController<PoliceEvent, PoliceEventParameters> eventController = new();
    private readonly HashSet<(int Victim, Criminal Crime)> crimeRegister = [];
    private Dictionary<Criminal, CriminalAction> criminalActions = [];
    private PoliceForces forces = null!;
    private Witnesses witnesses = null!;
    private GhostPoliceCars ghosts = null!;
    private SelfDefence selfDefence = null!;
    private Lenience lenience = null!;
    private RoofWatch roofWatch = null!;
    private ShortWay shortWay = null!;

    private int currentCriminalPoints;
    private Vector3 searchCriminalPosition, standingPlace, trailEnd;
    private int trackerId = RuntimeIDUtils.UndefinedID;
    private double resetCriminalTime, nextSearchTime, nextCopsActivationTime, nextDrawCirclesTime;
    private double spottedAt = double.NegativeInfinity, crimeAt = double.NegativeInfinity, stirredAt;
    private double offendedAt = double.NegativeInfinity, truceUntil = double.NegativeInfinity, warnedAt = double.NegativeInfinity;
    private double provokedAt = double.NegativeInfinity, firedAt = double.NegativeInfinity, beatenAt = double.NegativeInfinity, hiddenAt;
    private float zeroStarsCriminalPointDecreaseTimer;
    private double calledAt = double.NegativeInfinity, withinReachAt, belowAt, tailedAt;
    private double resistedAt = double.NegativeInfinity, walkedAt, watchedUntil;

    /// <summary>The warning that somebody is after the door of his car, while it holds.</summary>
    private string? doorWarning;

    /// <summary>What they last called on him to do, so that he never reads two such calls at a time.</summary>
    private string? demand;

    /// <summary>Seconds at the wheel for which they still leave him alone who has got away from them.</summary>
    private float spared;

    /// <summary>When one of them has taken hold of him, who has not moved since.</summary>
    private double? heldAt;

    /// <summary>What has been said since the last crimes were forgotten.</summary>
    private readonly HashSet<string> said = [];

    /// <summary>When one of them has come to where the last crime was.</summary>
    private double answeredAt = double.PositiveInfinity;

    private bool isFreezeCriminalPoints, playerInSearchRadius, hasBeenSeen, wasInTheOpen, knowsHowToEscape, isCalledAt, isCalledDown, isFireUntold;

    /// <summary>Whether he has got a star for staying up where they can't climb.</summary>
    private bool hasRefused;

    /// <summary>Stars by points, with a key for each star.</summary>
    public Curve CriminalCurve { get; init; } = Curve.Lines((0, 0), (10, 1), (40, 2), (100, 3), (200, 4), (340, 5));

    /// <summary>Metres round the hero in which people take notice of him, by stars.</summary>
    public Curve BattlefieldRangeCurve { get; init; } = Curve.Lines((0, 0), (5, 15));

    /// <summary>Points a second that are forgotten while he has no star.</summary>
    public float ZeroStarsCriminalPointDecreaseSpeed { get; init; } = 0.2f;

    EventController<PoliceEvent, PoliceEventParameters> IEventController<PoliceEvent, PoliceEventParameters>.Events => eventController;

    /// <summary>Whether a driver is wanted for so little that a single patrol has to do: a beginner can shake off that one.</summary>
    internal bool IsLeftToOnePatrol => CurrentCriminalStars() == 1 && playerManager.IsPlayerCarDrive();

    internal PoliceForces Forces => forces;
    internal Witnesses Witnesses => witnesses;
    internal GhostPoliceCars Ghosts => ghosts;
    private CopSpawnSetInfo CurrentSet => forces.SetOf(CurrentCriminalStars());
    private float SearchRadius => SearchRadiusByStars[CurrentCriminalStars()];

    /// <summary>
    /// Metres within which those who see him keep seeing him. From heavier police he would not get away so, and for a single star a lead is enough.
    /// </summary>
    private float FollowingRadius => IsPlayerInTheOpen() ? OpenSky : (CurrentCriminalStars(), playerManager.IsPlayerCarDrive()) switch
    {
        (> MostStarsForArrest, _) or (1, false) => NearCopsRadius,
        (1, true) when Clock.Now > tailedAt + KeepUpSeconds => Lead,
        (MostStarsForArrest, true) when OnlyTails() => LongLead,
        (1, true) or (_, false) => OpenStreet,
        _ => OpenRoad,
    };

    /// <summary>
    /// Whether he runs from them for so little that those who are there have to do: he can shake them off round some corners, unless they see him all the time.
    /// </summary>
    private bool IsLeftToPursuers => CurrentCriminalStars() <= MostStarsForArrest && !playerManager.IsPlayerCarDrive()
        && playerManager.GetPlayerVelocity().Length() > Running && !CutsOffRunner() && IsAnybodyChasing();

    private bool AreUrgent => CurrentCriminalStars() is MostStarsForArrest or MostStarsForArrest + 1;

    /// <summary>Whether they still tell each other where he runs, though nobody sees him at the moment.</summary>
    private bool IsCalledOut => AreUrgent && !playerManager.IsPlayerCarDrive() && Clock.Now < spottedAt + CallMemory;

    private bool IsCallAnswered => Clock.Now >= answeredAt;

    /// <summary>Whether he has given them no reason to shoot, on foot and within their reach.</summary>
    private bool AreGunsAway => Clock.Now > firedAt + PatienceWithGuns
        && (CurrentCriminalStars() == 1 || (CurrentCriminalStars() == MostStarsForArrest && Clock.Now > resistedAt + PatienceWithGuns));

    /// <summary>Whether he lies there, or they are still pulling him out of his car: he can run only once he is on his feet.</summary>
    private bool IsHelpless => playerManager.isPlayerRagDoll() || actors.GetCurrentActor() is IGetOutFromCarPlayerActor;

    /// <summary>Whether he has long stood where those below can't climb.</summary>
    private bool IsOutOfReach => Clock.Now > withinReachAt + ClimbSeconds;

    /// <summary>Whether he is a robot or monster on foot, who has to be beaten before anybody can arrest him.</summary>
    private bool IsGiant => playerManager.GetPlayerEffectSize() > EffectSize.Default && !playerManager.IsPlayerCarDrive();

    public void PostResolved()
    {
        criminalActions = databaseManager.GetAllInfoByType<CriminalAction>().ToDictionary(action => Enum.Parse<Criminal>(action.GetName()));
        var random = World.RandomFor("Police");
        forces = context.InjectDependenciesTo(new PoliceForces(this, random));
        witnesses = context.InjectDependenciesTo(new Witnesses(World, forces));
        ghosts = context.InjectDependenciesTo(new GhostPoliceCars(Clock, random, forces));
        roofWatch = context.InjectDependenciesTo(new RoofWatch(Clock, forces));
        shortWay = context.InjectDependenciesTo(new ShortWay(World));
        selfDefence = context.InjectDependenciesTo(new SelfDefence(Clock));
        lenience = context.InjectDependenciesTo(new Lenience(witnesses, selfDefence));
        gameConditionManager.AddCondition(this);
    }

    public bool IsPlayerWanted() => CurrentCriminalStars() > 0;

    public int CurrentCriminalStars() => Math.Clamp((int)CriminalCurve[currentCriminalPoints], 0, MaxCriminalStars());

    public int MaxCriminalStars() => (int)CriminalCurve.Keys[^1].Value;

    public float Training() => TrainingByStars[CurrentCriminalStars()];

    public int CurrentCriminalPoints() => currentCriminalPoints;

    public Vector3 SearchCriminalPosition() => searchCriminalPosition;

    public Vector3? FindTrail(int id) => id == trackerId ? trailEnd : null;

    public bool IsInSearchRadius(Vector3 position) => Vector3.Distance(position, searchCriminalPosition) < SearchRadius;

    public bool PlayerInSearchRadius() => IsInSearchRadius(playerManager.GetPlayerPosition());

    public bool IsPlayerSpotted()
    {
        bool isWantedBadly = CurrentCriminalStars() > (hasBeenSeen ? MostStarsForArrest : 1);
        return Clock.Now < spottedAt + (isWantedBadly && playerManager.IsPlayerCarDrive() ? DrivingPursuitMemory : PursuitMemory);
    }

    public bool IsPlayerInTheOpen()
        => CurrentCriminalStars() > MostStarsForArrest && actors.GetCurrentActor() is (HelicopterPlayerActor or AircraftPlayerActor or ShipPlayerActor);

    public bool IsPlayerInSight() => Clock.Now < spottedAt + 4 * UpdateSearchDelay;

    public bool WouldArrest(int id) => CurrentCriminalStars() is > 0 and <= MostStarsForArrest && IsIDCop(id);

    public bool WouldTalk(int id)
        => AreGunsAway && !playerManager.IsPlayerCarDrive() && !IsOutOfReach && IsIDCop(id);

    public bool IsOutranked(NPCInfo person) => forces.IsOutranked(person);

    public bool IsPlayerRunning() => Clock.Now > walkedAt + RunSeconds;

    public bool IsPlayerFleeing() => Clock.Now < resistedAt + RunSeconds && CurrentCriminalStars() >= MostStarsForArrest && !playerManager.IsPlayerCarDrive();

    public bool IsPlayerGivingUp()
        => Clock.Now > stirredAt + (playerManager.IsPlayerCarDrive() ? JamSeconds : StandingSeconds) && Clock.Now > offendedAt + PeaceSeconds && !IsOutOfReach
            && !IsGiant;

    public bool LeavesTimeToRun(int id)
        => (IsHelpless || (isCalledAt && Clock.Now < calledAt + GraceSeconds) || Clock.Now < heldAt + HoldSeconds) && WouldArrest(id);

    public void LetDriverGo() => spared = SparedSeconds;

    public bool SparesDriver(int id) => spared > 0 && CurrentCriminalStars() == 1 && playerManager.IsPlayerCarDrive() && IsIDCop(id);

    public bool TakeHold()
    {
        if (heldAt != null) return false;
        heldAt = Clock.Now;
        Demand("Wanted/Held");
        return true;
    }

    public IReadOnlyList<SoundPlaces> GetInfoForSoundBehaviours() => ghosts.FindSirens(playerManager.GetPlayerPosition(), IsTrailFresh());

    public bool IsTrailFresh() => !IsLeftToPursuers
        && (IsPlayerSpotted() || IsCalledOut || Clock.Now < crimeAt + AlarmSeconds || (!IsCallAnswered && PlayerInSearchRadius()));

    public bool CutsOffRunner()
    {
        // For a single star nobody takes that trouble.
        if (CurrentCriminalStars() == 1 || playerManager.IsPlayerCarDrive() || !(IsPlayerSpotted() || IsCalledOut)) return false;
        double since = Clock.Now - hiddenAt - (AreUrgent ? UrgentUnbrokenSeconds : UnbrokenSeconds);
        return since > 0 && since % (AheadSeconds + ShakeOffSeconds) < AheadSeconds;
    }

    public bool OnlyTails()
    {
        if (!playerManager.IsPlayerCarDrive() || CurrentCriminalStars() > MostStarsForArrest) return false;
        if (playerManager.GetPlayerVelocity().Length() <= Crawl) return false;
        return CurrentCriminalStars() == 1 || (Clock.Now - tailedAt) % (PressSeconds + LetUpSeconds) > PressSeconds;
    }

    public bool IsAnybodyChasing() => forces.Chasing > 0;

    public float GetResetCriminalPointsDelay() => ResetPointsDelayByStars[CurrentCriminalStars()];

    public float GetRemainingSearchTime() => (float)Math.Max(0, resetCriminalTime - Clock.Now);

    public bool IsIDCop(int id) => forces.IsIDCop(id);

    public void PlayerCreateCriminal(Criminal criminal, int injuredID, Vector3 positionCriminal)
    {
        if (isFreezeCriminalPoints) lenience.Explain(criminal, injuredID, positionCriminal, IsIDCop(injuredID));
        if (isFreezeCriminalPoints || Clock.Now < truceUntil || IsExcused(criminal, injuredID)) return;
        // Whoever is stuck between police cars can't help knocking against them.
        if (criminal != Criminal.KnockCarOnCar) offendedAt = Clock.Now;
        if (injuredID != RuntimeIDUtils.UndefinedID) provokedAt = Clock.Now;
        if (criminal is Criminal.RangeHitEmpty or Criminal.RangeHitNPC) firedAt = Clock.Now;
        if (criminal == Criminal.KillNPC && IsIDCop(injuredID))
        {
            forces.NoteLoss();
            if (Clock.Now > firedAt + PatienceWithGuns) beatenAt = Clock.Now;
        }
        var record = criminalActions.GetValueOrDefault(criminal) ?? throw new KeyNotFoundException("CriminalName not found");
        int stars = CurrentCriminalStars(), amount = record.Points;

        bool isSeen = IsIDCop(injuredID) || witnesses.IsNearCops(positionCriminal, isWanted: stars > 0)
            || criminal == Criminal.TrespassStrategicValueArea;
        // The first crime that they see brings the first star, however small it is.
        if (isSeen) amount = stars == 0 ? PointsFor(1) - currentCriminalPoints : amount * CopSawCoeff;
        if (amount >= 1 && ((isSeen && stars == 0) || record.CreateSearchRadius)) Report(positionCriminal);
        if (criminal == Criminal.RangeHitEmpty && stars > 0 && isSeen)
        {
            // Nobody hides who fires where one of them hears it.
            RestartSearchTime();
            Locate(positionCriminal);
        }

        if (stars > record.MaxStarsCount || (injuredID != RuntimeIDUtils.UndefinedID && !crimeRegister.Add((injuredID, criminal)))) return;
        int gained = SetPoints(currentCriminalPoints + amount);
        RestartSearchTime();
        if (gained <= 0) return;
        if (stars == 0) nextCopsActivationTime = Math.Max(nextCopsActivationTime, Clock.Now + CallDelay);
        Report(positionCriminal);
        if (stars == 0 && ReasonFor(criminal, record.TargetType, injuredID) is { } reason) Announce(reason);
    }

    public void ResetCriminalPoints(bool sendStatistics, bool setCooldown)
    {
        if (sendStatistics) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.ResetPoliceRate, CurrentCriminalStars());
        if (setCooldown) truceUntil = Clock.Now + PoliceSearchCooldown;
        (currentCriminalPoints, zeroStarsCriminalPointDecreaseTimer, hasBeenSeen, knowsHowToEscape) = (0, 0, false, false);
        (isFireUntold, hasRefused, heldAt, watchedUntil, wasInTheOpen, spared) = (false, false, null, 0, false, 0);
        brawlScoreManager.StopBrawl();
        ghosts.Clear();
        forces.ForgetLosses();
        crimeRegister.Clear();
        foreach (string message in said) commonGameUIController.ForgetUrgentLocalisationMessage(message);
        said.Clear();
        TellStars();
    }

    public void CallOff()
    {
        bool wasWanted = CurrentCriminalStars() > 0;
        ResetCriminalPoints(sendStatistics: false, setCooldown: false);
        // Not one of the messages that a reset withdraws: the next one may follow at once.
        if (wasWanted) commonGameUIController.CreateInGameLocalisationMessage("Wanted/CalledOff", MessageType.Chase);
    }

    public void ToggleFreezeCriminalPoints(bool status, bool resetCriminal)
    {
        if (resetCriminal) ResetCriminalPoints(sendStatistics: false, setCooldown: false);
        // Whoever attacked him for a quest has gone with it, and excuses no more shots.
        if (isFreezeCriminalPoints && !status) selfDefence.Forget();
        isFreezeCriminalPoints = status;
    }

    public bool NeedSpawnPoliceCar(int currentCarsCount, [NotNullWhen(true)] out CarForSpawn? carForSpawn)
        => (carForSpawn = forces.DrawCar(CurrentSet, currentCarsCount)) != null;

    public bool NeedSpawnPolicePedestrian(int currentPedestrianCount, out Key<NPCInfo> pedestrianId)
        => !(pedestrianId = forces.DrawPedestrian(CurrentSet, currentPedestrianCount)).IsNone;

    public bool NeedSpawnPoliceHelicopter([NotNullWhen(true)] out CarForSpawn? carForSpawn) => (carForSpawn = forces.DrawHelicopter(CurrentSet)) != null;

    public bool NeedSpawnPoliceTank([NotNullWhen(true)] out CarForSpawn? carForSpawn) => (carForSpawn = forces.DrawTank(CurrentSet)) != null;

    public bool NeedSpawnPoliceTransformer(out Key<TransformerInfo> transformerName) => !(transformerName = forces.DrawTransformer(CurrentSet)).IsNone;

    public void ReceiveEvent(HelicopterSpawnedContainer data)
    {
        if (data.IsPolice) forces.PutOff(VehiclePrototype.Heli, CurrentSet);
    }

    public void ReceiveEvent(DestroyedVehiclesManagerContainer data)
    {
        if (data.Fraction is Kindred.Police or Kindred.Army) forces.PutOff(data.Prototype, CurrentSet);
    }

    protected override void OnStep()
    {
        WarnDriver();
        if (CurrentCriminalStars() == 0)
        {
            selfDefence.Step(provokedAt);
            (withinReachAt, belowAt, hiddenAt, tailedAt, isCalledDown) = (Clock.Now, Clock.Now, Clock.Now, Clock.Now, false);
        }
        if (currentCriminalPoints == 0) return;
        if (playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive)
        {
            ResetCriminalPoints(sendStatistics: false, setCooldown: false);
            return;
        }
        if (playerManager.GetPlayerVelocity().Length() < Running || !IsPlayerInSight()) walkedAt = Clock.Now;
        else if (Clock.Now > walkedAt + (CurrentCriminalStars() > MostStarsForArrest ? RunSeconds : ResistanceSeconds)) resistedAt = Clock.Now;
        else if (Clock.Now > walkedAt + HaltSeconds) CallHalt();
        if (playerManager.IsPlayerCarDrive()) spared -= Clock.Delta;
        if (HasStirred()) (stirredAt, standingPlace) = (Clock.Now, playerManager.GetPlayerPosition());
        if (!IsPlayerGivingUp()) heldAt = null;
        ForgetSmallCrimes();
        Search();
        if (CurrentCriminalStars() > 0) Respond();
    }

    /// <summary>Whether nobody has come to the place of a crime yet, where he may be on foot.</summary>
    internal bool IsCallLate() => CurrentCriminalStars() > 0 && !IsCallAnswered && !playerManager.IsPlayerCarDrive() && Clock.Now > crimeAt + CallSeconds;

    /// <summary>Criminal points with which somebody has just reached a number of stars.</summary>
    private int PointsFor(int stars) => (int)CriminalCurve.Keys[stars].Time + 1;

    /// <summary>Sets the points after a crime, tells of the stars that they bring, and answers how many these are.</summary>
    private int SetPoints(int points)
    {
        int stars = CurrentCriminalStars();
        currentCriminalPoints = Math.Clamp(points, 0, (int)CriminalCurve.EndTime);
        int gained = CurrentCriminalStars() - stars;
        if (gained <= 0) return gained;
        TellStars();
        if (stars <= MostStarsForArrest && stars + gained > MostStarsForArrest) isFireUntold = true;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.GetPoliceStars, gained);
        return gained;
    }

    /// <summary>
    /// The message that tells why he is wanted: for a blow that went wrong he might not know it. None for a cash machine, which calls the police itself.
    /// </summary>
    private string? ReasonFor(Criminal crime, CriminalTargetType target, int victim) => (target, crime) switch
    {
        (CriminalTargetType.Npc, _) => $"Wanted/Npc{KindOf(victim)}",
        (CriminalTargetType.Vehicle, Criminal.EjectNPCFromVehicle) => "Wanted/Vehicle",
        (_, Criminal.KnockCarOnCar) => "Wanted/Patrol",
        (CriminalTargetType.Vehicle, _) => "Wanted/Damage",
        (_, Criminal.ATMHacking) => null,
        // A shot is a crime where the police hear it, even if it meets nobody.
        (_, Criminal.RangeHitEmpty) => "Wanted/Shot",
        _ => "Wanted/Area",
    };

    /// <summary>Whether he only defends himself. A police car may get into his line of fire like any other.</summary>
    private bool IsExcused(Criminal crime, int victim)
        => CurrentCriminalStars() == 0 && (selfDefence.Excuses(crime, victim) || selfDefence.ForgivesStray(crime, victim));

    /// <summary>What somebody whom he has hurt is called in the message; nothing where that would not help the player.</summary>
    private string KindOf(int victim)
        => npcManager.GetFraction(victim) is (FractionType.Civilian or FractionType.Gangster or FractionType.Police) and var kind ? $"{kind}" : "";

    private bool HasStirred() => playerManager.IsPlayerCarDrive()
        ? Vector3.Distance(playerManager.GetPlayerPosition(), standingPlace) > JamRoom
        : playerManager.GetPlayerVelocity().Length() > Standing && Vector3.Distance(playerManager.GetPlayerPosition(), standingPlace) > Jostling;

    private void ForgetSmallCrimes()
    {
        ref float timer = ref zeroStarsCriminalPointDecreaseTimer;
        timer = CurrentCriminalStars() == 0 ? timer + Clock.Delta * ZeroStarsCriminalPointDecreaseSpeed : 0;
        if (timer >= 1) (currentCriminalPoints, timer) = (currentCriminalPoints - 1, 0);
    }

    private void Search()
    {
        if (PlayerInSearchRadius() != playerInSearchRadius)
        {
            playerInSearchRadius = !playerInSearchRadius;
            eventController.RaiseEvent<PolicePlayerInSearchRadiusEvent>(new() { PlayerInSearchRadius = playerInSearchRadius });
        }
        if (playerInSearchRadius) RestartSearchTime();
        else if (Clock.Now > resetCriminalTime && !isFreezeCriminalPoints)
        {
            bool wasWanted = CurrentCriminalStars() > 0;
            ResetCriminalPoints(sendStatistics: true, setCooldown: false);
            if (wasWanted) Announce("Wanted/Over");
        }
    }

    private void Respond()
    {
        var (hero, set) = (playerManager.GetPlayerPosition(), CurrentSet);
        bool isSearching = IsDue(ref nextSearchTime, UpdateSearchDelay);
        if (isSearching && !IsCallAnswered && (Clock.Now > crimeAt + VainSeconds || witnesses.Overlook(searchCriminalPosition, SceneRadius))) answeredAt = Clock.Now;
        if (isSearching && (IsPlayerSpotted() || CurrentCriminalStars() >= MostStarsForArrest || forces.FindBelow(hero) == null)) belowAt = Clock.Now;
        bool isWaitVain = Clock.Now > belowAt + BelowSeconds;
        if (isWaitVain) answeredAt = Math.Min(answeredAt, Clock.Now);
        bool isInTheOpen = IsPlayerInTheOpen();
        bool isSeen = isSearching && witnesses.IsSpotted(hero, isNew: !hasBeenSeen, CurrentCriminalStars(), UpdateSearchDelay, FollowingRadius, isInTheOpen);
        if (isSeen || (isInTheOpen && !wasInTheOpen && IsPlayerSpotted())) watchedUntil = isInTheOpen ? Clock.Now + WatchSeconds : 0;
        isSeen |= isSearching && isInTheOpen && Clock.Now < watchedUntil;
        wasInTheOpen = isInTheOpen;
        if (isSearching && !isSeen && !IsCalledOut) hiddenAt = Clock.Now;
        if (!playerManager.IsPlayerCarDrive() || !IsPlayerSpotted()) tailedAt = Clock.Now;
        if (isSeen)
        {
            Locate(hero);
            RestartSearchTime();
            hasBeenSeen = true;
        }
        else if (hasBeenSeen && !knowsHowToEscape && !isFreezeCriminalPoints && playerInSearchRadius && !IsPlayerSpotted())
        {
            knowsHowToEscape = true;
            Announce("Wanted/Lost");
        }
        WarnOfFire(isSearching, hero);
        // They still see where he turns, but not how far he then runs.
        if (IsPlayerSpotted()) trailEnd = searchCriminalPosition + (hero - searchCriminalPosition).ClampLength(TrailLength);
        if (isSearching) trackerId = FindTracker();
        if (isSearching && !isSeen && IsCallLate())
            shortWay.Shorten(forces.FindNearestWalker(searchCriminalPosition, SearchRadius), hero);
        CallOut(hero);
        CallDown(hero);
        if (Clock.Now > Math.Max(spottedAt, answeredAt) + SearchSeconds)
            searchCriminalPosition += AwayFrom(hero) * ((isWaitVain ? LeavingPace : SearchPace) * Clock.Delta);
        bool isRelieved = Clock.Now < beatenAt + Relief && CurrentCriminalStars() <= MostStarsForArrest;
        if (Clock.Now > nextCopsActivationTime && !isRelieved && forces.HasRoomForWalkers(set))
        {
            nextCopsActivationTime = Clock.Now + SendCopsActivationDelay;
            forces.ActivateOne(searchCriminalPosition, SearchRadius);
        }
        if (IsDue(ref nextDrawCirclesTime, CirclesDrawDelay)) DrawCircles();
        ghosts.Step(set, IsTrailFresh() && !isRelieved);
        float attention = BattlefieldRangeCurve[CurrentCriminalStars()];
        battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerPoliceAttention, hero, attention);
    }

    /// <summary>Tells him once that from now on they shoot, as soon as somebody is there who does.</summary>
    private void WarnOfFire(bool isSearching, Vector3 hero)
    {
        if (!isFireUntold || !isSearching || !IsPlayerInSight() || !forces.IsAnybodyNear(hero, FireDistance)) return;
        isFireUntold = false;
        if (CurrentCriminalStars() > MostStarsForArrest)
            Announce(playerManager.IsPlayerCarDrive() || actors.GetCurrentActor() is IGoToCarPlayerActor ? "Wanted/FireAtWheel" : "Wanted/Fire");
    }

    /// <summary>Warns him at the wheel while somebody runs for his door or stands at it, of the police or not, since he can still drive off.</summary>
    private void WarnDriver()
    {
        bool canDrive = playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive && playerManager.IsPlayerCarDrive()
            && actors.GetCurrentActor() is not IDrivingActor { IsEngineDrowned: true };
        if (!canDrive || playerManager.GetPlayerVelocity().Length() > DrivingOff)
        {
            ForgetDoor();
            return;
        }
        if (Clock.Now < warnedAt + WarningPause || notification.Current == SituationType.VehicleAblaze) return;
        int chaser = npcManager.IdChasingVehicleNPC;
        if (!npcManager.GetDistance(chaser, playerManager.GetPlayerPosition(), out float distance) || distance > DoorDistance)
        {
            ForgetDoor();
            return;
        }
        string warning = npcManager.GetFraction(chaser) switch
        {
            FractionType.Police => "Wanted/DoorPolice",
            FractionType.Gangster => "Wanted/DoorGangster",
            _ => "Wanted/Door",
        };
        // Another one has taken his place.
        if (doorWarning != warning) ForgetDoor();
        (warnedAt, doorWarning) = (Clock.Now, warning);
        Announce(warning, MessageType.Alarm);
        commonGameUIController.PulseAlarm(Palette.Amber);
    }

    private void ForgetDoor()
    {
        if (doorWarning != null) commonGameUIController.ForgetUrgentLocalisationMessage(doorWarning);
        doorWarning = null;
    }

    /// <summary>Tells him on foot that they are about to arrest him, each time that he stands there as one of them comes near.</summary>
    private void CallOut(Vector3 hero)
    {
        bool isWarned = isCalledAt;
        isCalledAt = IsPlayerGivingUp() && !playerManager.IsPlayerCarDrive() && !IsHelpless && CurrentCriminalStars() <= MostStarsForArrest
            && (isWarned || forces.IsAnybodyNear(hero, CallDistance));
        if (!isWarned) calledAt = Clock.Now;
        if (!isCalledAt) return;
        if (!isWarned) Call("Wanted/Stop", hero);
        else if (Clock.Now > calledAt + ArrestSeconds && !(Clock.Now < heldAt + HoldSeconds) && !playerManager.Immortal()
            && witnesses.Overlook(hero, CallDistance)) playerManager.Arrest();
    }

    /// <summary>Tells a runner once that they are about to draw their guns, and how he gets away from them.</summary>
    private void CallHalt()
    {
        if (CurrentCriminalStars() == MostStarsForArrest && AreGunsAway && !playerManager.IsPlayerCarDrive() && !said.Contains("Wanted/Halt"))
            Call("Wanted/Halt", playerManager.GetPlayerPosition());
    }

    /// <summary>Shows what the nearest constable shouts, and lets him shout.</summary>
    private void Call(string message, Vector3 hero)
    {
        Demand(message);
        npcManager.CallOut(forces.FindNearestWalker(hero, Earshot));
    }

    /// <summary>Tells him on a roof or an awning that they won't wait below for ever.</summary>
    private void CallDown(Vector3 hero)
    {
        bool isSurrounded = !playerManager.IsPlayerCarDrive() && Vector3.Distance(hero, searchCriminalPosition) < SceneRadius && roofWatch.IsOutOfReach(hero);
        if (!isSurrounded) (withinReachAt, isCalledDown) = (Clock.Now, false);
        if (Clock.Now < withinReachAt + CallDownSeconds) return;
        // Whoever has run up there is called at like any other. Where they shoot already, it would be no warning.
        if (!isCalledDown) resistedAt = double.NegativeInfinity;
        if (!isCalledDown && AreGunsAway) Demand("Wanted/Down");
        isCalledDown = true;
        // They know that he is up there, even if nobody sees him over the edge. For a single star they give up on somebody who keeps away from it.
        if (CurrentCriminalStars() >= MostStarsForArrest) Locate(hero);
        else if (!IsPlayerInSight()) return;
        if (hasRefused || CurrentCriminalStars() > MostStarsForArrest || Clock.Now < withinReachAt + RefusalSeconds || isFreezeCriminalPoints) return;
        hasRefused = true;
        SetPoints(PointsFor(CurrentCriminalStars() + 1));
        Announce("Wanted/Refusal");
    }

    private int FindTracker() => playerManager.IsPlayerCarDrive() || Clock.Now > spottedAt + SearchSeconds
        ? RuntimeIDUtils.UndefinedID : forces.FindNearestWalker(trailEnd, OpenStreet);

    private Vector3 AwayFrom(Vector3 hero)
    {
        var way = (searchCriminalPosition - hero).Flat().Unit();
        return way == Vector3.Zero ? Vector3.UnitX : way;
    }

    private void DrawCircles()
    {
        mapManager.SetMapIconCircle(playerManager.GetPlayerID(), searchCriminalPosition, SearchRadius, SearchPlayerColor, RenderOrder.Bottom, hasRim: true);
        foreach (var cop in forces.Find(onlyDetectors: true)) Draw(cop);
        foreach (var ghost in ghosts.All) Draw(new(ghost.ID, ghost.Pos, PolicemanType.Car) { Rotation = ghost.Rot });

        void Draw(in Policeman cop)
        {
            if (cop.Type is not (PolicemanType.Car or PolicemanType.Npc or PolicemanType.Helicopter or PolicemanType.Tank)) return;
            mapManager.SetMapIconCircle(cop.ID, cop.Position, NearCopsRadius, SearchPlayerColor, RenderOrder.Bottom);
            if (cop.Type == PolicemanType.Car) mapManager.SetMapIcon(cop.ID, MapIconType.PoliceCar, cop.Position, cop.Rotation);
        }
    }

    private bool IsDue(ref double time, float period)
    {
        if (Clock.Now < time) return false;
        time = Clock.Now + period;
        return true;
    }

    private void Report(Vector3 crime)
    {
        Locate(crime);
        (crimeAt, answeredAt) = (Clock.Now, double.PositiveInfinity);
    }

    private void Locate(Vector3 hero) => (searchCriminalPosition, spottedAt) = (hero, Clock.Now);

    private void RestartSearchTime() => resetCriminalTime = Clock.Now + GetResetCriminalPointsDelay();

    /// <summary>Tells him what to do at once, in place of what he was told before.</summary>
    private void Demand(string message)
    {
        if (demand != null && demand != message) commonGameUIController.ForgetUrgentLocalisationMessage(demand);
        Announce(demand = message);
    }

    private void Announce(string message, MessageType type = MessageType.Chase)
    {
        said.Add(message);
        commonGameUIController.CreateInGameLocalisationMessage(message, type);
    }

    private void TellStars() => eventController.RaiseEvent<PoliceStarsChangeEvent>(new() { CurrentStars = CurrentCriminalStars() });
}
