using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Crowd;

public enum PedestrianManagerState
{
    Inactive = 0,
    Prepare = 2,
    ReadSectors = 3,
    SpawnPedestrian = 4,
    FindOldPedestrian = 5,
    RemoveOldPedestrian = 6,
    SpawnGuard = 7,
}

/// <summary>
/// Keeps the streets round the hero populated. It does one small piece of work in each physics step: a round posts guards, adds one walker and
/// removes one. Nobody is spawned or removed where the player would notice.
/// </summary>
[Singleton]
public sealed class PedestrianSpawner : Component, IBean, IPostResolved
{
    /// <summary>Speed limit in metres a second for new walkers who head towards the hero.</summary>
    private const float MaxRunSpeed = 9;

    /// <summary>Distance in metres from which somebody may fade in within view.</summary>
    private const float FadeInDistance = 80;

    /// <summary>Distance in metres beyond which walkers out of sight are removed from a full crowd; sooner where houses hide them.</summary>
    private const float KeepDistance = 42, KeepHiddenDistance = 30;

    /// <summary>Distance factor of a point that houses hide from the hero: the few people are spent on his own street.</summary>
    private const float HiddenPenalty = 1.6f;

    /// <summary>Distance in metres from the hero within which a constable would find him.</summary>
    private const float PoliceReach = 55;

    /// <summary>Movement in metres in one step that counts as a teleport, and the radius that is filled at once after it.</summary>
    private const float CutDistance = 60, ArrivalNearest = 5, ArrivalFarthest = 95;

    /// <summary>Metres before him round which most people are then.</summary>
    private const float ArrivalLead = 25;

    /// <summary>How likely each way from a point gets somebody then, and each bench or stall.</summary>
    private const float ArrivalShare = 0.8f, ArrivalStandingShare = 0.5f;

    /// <summary>Fraction of people who may stand or sit; the larger one where nobody can walk, as on the terraces of an arena.</summary>
    private const float StandingShare = 0.45f, SpectatorShare = 0.8f;

    /// <summary>Distance in metres within which somebody has company.</summary>
    private const float CompanyDistance = 3.5f;

    /// <summary>Distance in metres that two standing people keep.</summary>
    private const float Elbow = 0.6f;

    /// <summary>Number of random points, of which the one nearest to the focus is used.</summary>
    private const int Candidates = 8;

    /// <summary>Position of the focus: metres ahead in the view, from where the hero will be in so many seconds.</summary>
    private const float LeadMetres = 15, LeadSeconds = 7;

    /// <summary>Metres a second.</summary>
    private const float WalkingSpeed = 1.3f;

    private static readonly Vector3 Head = new(0, Person.Height, 0);

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private CrowdCasting casting = null!;
    [Inject] private Pavements pavements = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private readonly List<int> currentActiveSectors = [];
    private readonly List<RoadPoint> priorityGuardPoints = [], standardGuardPoints = [];
    private readonly Dictionary<RoadPoint, double> validateTimes = [];
    private PedestrianManagerState currentState;
    private int currentTrySpawn, prioritySpawnCounter, standardSpawnCounter, removeId;
    private Vector3 hero = new(float.PositiveInfinity), lastStandingPlace;

    /// <summary>Metres from the hero at which people appear. Beyond the range they are removed.</summary>
    public RangedFloat SpawnNPCRange { get; init; } = new(30, 150);

    public float MinDistanceBetweenNPCSpawn { get; init; } = 6;
    public float CheckSpawnCollisionRadius { get; init; } = 1.2f;

    /// <summary>Seconds for which a priority post stays empty after its guard came.</summary>
    public float PrioritySpawnTimeout { get; init; } = 30;

    public int MaxTrySpawnCount { get; init; } = 5;

    /// <summary>False lets nobody come.</summary>
    public bool IsSpawning { get; set; } = true;

    private RandomSource Random => field ??= World.RandomFor("Crowd");
    private Vector3 HeroVelocity => playerManager.GetPlayerVelocity().Flat();
    private bool IsFull => gameConditionManager.MaxNpcInGameReached();

    private bool DoEnoughStand
    {
        get
        {
            int standing = 0;
            foreach (var pedestrian in crowd.Held) standing += pedestrian.IsStanding ? 1 : 0;
            return standing >= qualityManager.GetMaxNpcCount() * (pavements.HasWays ? StandingShare : SpectatorShare);
        }
    }

    /// <summary>The police want him and know where he is.</summary>
    private bool IsHunted => policeManager.PlayerInSearchRadius();

    public void PostResolved()
    {
        if (loadSceneManager.IsAnyLocationSceneLoaded()) Restart();
        loadSceneManager.OnLocation(_ => Restart());
        playerManager.AddListener<PlayerResurrectEvent>(_ => validateTimes.Clear(), EventContextType.Scene);
    }

    /// <summary>Reads the road graph in the next step, and fills the streets anew.</summary>
    public void Restart() => (currentState, hero) = (PedestrianManagerState.Prepare, new(float.PositiveInfinity));

    protected override void OnStep()
    {
        if (!IsSpawning || currentState == PedestrianManagerState.Inactive) return;
        NoticeArrival();
        currentState = currentState switch
        {
            PedestrianManagerState.ReadSectors => ReadSectors(),
            PedestrianManagerState.SpawnGuard => ProcessSpawnGuard(),
            PedestrianManagerState.SpawnPedestrian => ProcessSpawnPedestrian(),
            PedestrianManagerState.FindOldPedestrian => FindOldPedestrian(),
            _ => RemoveOldPedestrian(),
        };
    }

    /// <summary>The loading screen pauses the game; the first crowd is made behind it.</summary>
    protected override void OnFrame()
    {
        if (IsSpawning && Clock.Scale == 0 && currentState != PedestrianManagerState.Inactive) NoticeArrival();
    }

    private void NoticeArrival()
    {
        if (currentState == PedestrianManagerState.Prepare)
        {
            pavements.Prepare();
            currentState = PedestrianManagerState.ReadSectors;
        }
        var before = hero;
        hero = playerManager.GetPlayerPosition();
        pavements.Focus = hero + HeroVelocity * LeadSeconds + cameraManager.GetLookDirection().Flat().Unit() * LeadMetres;
        if (Vector3.Distance(before, hero) <= CutDistance) return;
        // The camera has not followed him yet, but it will look where he looks.
        pavements.Focus = hero + playerManager.GetPlayerTransform().Forward * ArrivalLead;
        Populate();
    }

    /// <summary>Fills the place at once after a cut, also nearby and in view, since the player has not seen it empty.</summary>
    private void Populate()
    {
        for (int i = crowd.Held.Length - 1; i >= 0; i--)
            if (crowd.Held[i] is var left && (crowd.AskLogicForDelete(left) ?? IsLeftBehind(left))) crowd.Dismiss(left.GetInstanceID());

        List<int> around = [];
        sectorManager.NonAllocCalculateSectorsAround(hero, ArrivalFarthest, around);
        var points = around.Select(pavements.In).SelectMany(sector => sector.GuardPoints.Concat(sector.SpawnPoints))
            .Where(point => DistanceTo(point.Point) is > ArrivalNearest and < ArrivalFarthest && !IsRelieved(point))
            .OrderBy(point => point.IsGuard ? 0 : Remoteness(point.Point, pavements.Focus) * Random.Range(0.6f, 1));
        foreach (var place in around.SelectMany(sector => pavements.In(sector).StandingPlaces)
            .Where(place => DistanceTo(place.Point) is > ArrivalNearest and < ArrivalFarthest).OrderBy(Farness))
        {
            if (DoEnoughStand) break;
            if ((HasCompany(place) || Random.Chance(ArrivalStandingShare)) && !IsSomebodyWithin(Elbow, place.Point)) Settle(place);
        }
        foreach (var point in points)
        {
            if (IsFull) return;
            if (!IsClear(point)) continue;
            if (point.IsGuard) PostGuard(point);
            else Fill(point);
        }

        // One for each way from the point, somewhere along its first half, so that they do not stand at even distances.
        void Fill(RoadPoint point)
        {
            foreach (var next in point.LinkedPointIndexes.Select(pavements.PointAt))
            {
                var place = Vector3.Lerp(point.Point, next.Point, Random.Range(0.05f, 0.45f));
                if (!IsFull && Random.Chance(ArrivalShare) && DistanceTo(place) > ArrivalNearest && DrawWalker(point) is { } status)
                    SendOut(status, place, point, next);
            }
        }

        // Nobody may sit down before his eyes later on, so those behind him are there for when he turns round.
        float Farness(StandingPlace place) => MathF.Min(Remoteness(place.Point, pavements.Focus), Remoteness(place.Point, hero));

        bool IsLeftBehind(PedestrianContainer pedestrian)
            => DistanceTo(pedestrian.GetInstancePosition()) >= (pedestrian.Status.IsGuard ? SpawnNPCRange.MaxValue : ArrivalFarthest);
    }

    // Guards.

    private PedestrianManagerState ReadSectors()
    {
        sectorManager.GetActiveSectors(currentActiveSectors);
        priorityGuardPoints.Clear();
        standardGuardPoints.Clear();
        foreach (int sector in currentActiveSectors)
            foreach (var point in pavements.In(sector).GuardPoints)
            {
                if (IsRelieved(point)) continue;
                if (point.Priority == SpawnPriority.Standard) standardGuardPoints.Add(point);
                else if (validateTimes.GetValueOrDefault(point) < Clock.Now)
                    (DistanceTo(point.Point) < point.PriorityDistance ? priorityGuardPoints : standardGuardPoints).Add(point);
            }
        (prioritySpawnCounter, standardSpawnCounter) = (Random.Range(0, priorityGuardPoints.Count), Random.Range(0, standardGuardPoints.Count));
        return PedestrianManagerState.SpawnGuard;
    }

    private PedestrianManagerState ProcessSpawnGuard()
    {
        if (currentTrySpawn >= MaxTrySpawnCount || priorityGuardPoints.Count + standardGuardPoints.Count == 0)
            return Next(PedestrianManagerState.SpawnPedestrian);
        currentTrySpawn++;
        var point = FindPointForGuardSpawn(priorityGuardPoints, ref prioritySpawnCounter, out bool hasLooked);
        if (!hasLooked) point = FindPointForGuardSpawn(standardGuardPoints, ref standardSpawnCounter, out _);
        if (point == null || (IsFull && gameConditionManager.MinGuardNPCInGameReached() && !MakeRoom())) return PedestrianManagerState.SpawnGuard;
        if (IsSeen(point.Point)) PostGuard(point).Opacity = 0;
        else PostGuard(point);
        return Next(PedestrianManagerState.SpawnGuard);
    }

    /// <summary>Goes on round the list from where it stopped, and asks the physics about one post at most.</summary>
    private RoadPoint? FindPointForGuardSpawn(List<RoadPoint> points, ref int counter, out bool hasLooked)
    {
        hasLooked = false;
        for (int i = 0; i < points.Count && !hasLooked; i++, counter++)
        {
            var point = points[counter %= points.Count];
            hasLooked = SpawnNPCRange.InRange(DistanceTo(point.Point));
            if (!hasLooked || !IsClear(point) || WouldBeNoticed(point.Point)) continue;
            points.RemoveAt(counter);
            return point;
        }
        return null;
    }

    private bool IsRelieved(RoadPoint point)
        => point.IsGuard && crowd.IsRelieved(databaseManager.GetInfo(new Key<NPCInfo>(point.NPCsTypes[0])).Fraction, point.Point);

    private PedestrianContainer PostGuard(RoadPoint point)
    {
        validateTimes[point] = Clock.Now + PrioritySpawnTimeout;
        var status = npcManager.CreateStatus(Random.Pick(point.NPCsTypes));
        status.IsGuard = true;
        return crowd.AddNewPedestrian(status, point.Point, point.Rotation);
    }

    // Walkers.

    private PedestrianManagerState ProcessSpawnPedestrian()
    {
        bool isFull = IsFull;
        // A full street must not keep the police out.
        if ((isFull && policeManager.CurrentCriminalStars() == 0) || currentActiveSectors.Count == 0 || currentTrySpawn++ >= MaxTrySpawnCount)
            return Next(PedestrianManagerState.FindOldPedestrian);
        if (!isFull && DrawStandingPlace() is { } place && Settle(place)) return Next(PedestrianManagerState.FindOldPedestrian);
        if (DrawPoint() is not { } point || !IsClear(point)) return currentState;
        if ((isFull ? DrawPoliceman(point) : DrawWalker(point)) is not { } status) return currentState;
        if (isFull) MakeRoom();
        var walker = SendOut(status, point, towardsHero: HeroVelocity.Length() < MaxRunSpeed);
        if (IsSeen(point.Point)) walker.Opacity = 0;
        return Next(PedestrianManagerState.FindOldPedestrian);
    }

    /// <summary>
    /// Draws a place beside whoever settled last, so that people have company, else the one of several that is nearest to the focus.
    /// </summary>
    private StandingPlace? DrawStandingPlace()
    {
        if (DoEnoughStand) return null;
        foreach (var place in pavements.In(sectorManager.GetSector(lastStandingPlace)).StandingPlaces)
            if (HasCompany(place) && IsVacant(place)) return place;
        (StandingPlace? Place, float Remoteness) best = (null, float.MaxValue);
        for (int i = 0; i < Candidates; i++)
        {
            var places = pavements.In(sectorManager.RandomPrioritySector()).StandingPlaces;
            if (places.Count == 0 || Random.Pick(places) is not { } place) continue;
            float remoteness = Remoteness(place.Point, pavements.Focus);
            if (remoteness < best.Remoteness && IsVacant(place)) best = (place, remoteness);
        }
        return best.Place;

        bool IsVacant(StandingPlace place)
            => SpawnNPCRange.InRange(DistanceTo(place.Point)) && !IsSomebodyWithin(Elbow, place.Point) && !WouldBeNoticed(place.Point);
    }

    private bool HasCompany(StandingPlace place) => Vector3.Distance(place.Point, lastStandingPlace) < CompanyDistance;

    private bool Settle(StandingPlace place)
    {
        lastStandingPlace = place.Point;
        if (casting.DrawCivilian(place.Point) is not { } status) return false;
        var person = crowd.AddNewPedestrian(status, place.Point, place.Rotation, place.Doings);
        if (IsSeen(place.Point)) person.Opacity = 0;
        return true;
    }

    private RoadPoint? DrawPoint()
    {
        (RoadPoint? Point, float Remoteness) best = (null, float.MaxValue);
        for (int i = 0; i < Candidates; i++)
        {
            var points = pavements.In(sectorManager.RandomPrioritySector()).SpawnPoints;
            if (points.Count == 0 || Random.Pick(points) is not { } point || !SpawnNPCRange.InRange(DistanceTo(point.Point))) continue;
            float remoteness = Remoteness(point.Point, pavements.Focus);
            if (remoteness < best.Remoteness && !IsSomebodyWithin(MinDistanceBetweenNPCSpawn, point.Point) && !WouldBeNoticed(point.Point))
                best = (point, remoteness);
        }
        return best.Point;
    }

    private NPCStatus? DrawPoliceman(RoadPoint point) => !IsHunted || IsWithinCall(point.Point) ? casting.DrawPoliceman() : null;

    private NPCStatus? DrawWalker(RoadPoint point) => DrawPoliceman(point) ?? casting.DrawPasserBy(point.Point);

    private PedestrianContainer SendOut(NPCStatus status, RoadPoint point, bool towardsHero)
    {
        int[] links = point.LinkedPointIndexes;
        if (links.Length == 0) return crowd.AddNewPedestrian(status, point.Point, Quaternion.Identity);
        var next = pavements.PointAt(Random.Pick(links));
        foreach (int link in links)
            if (towardsHero && pavements.PointAt(link) is var other && DistanceTo(other.Point) < DistanceTo(next.Point)) next = other;
        return SendOut(status, point.Point, point, next);
    }

    private PedestrianContainer SendOut(NPCStatus status, Vector3 place, RoadPoint from, RoadPoint to)
    {
        var walker = crowd.AddNewPedestrian(status, place, Rotations.Look((to.Point - from.Point).Flat()));
        walker.Controller.SetOut(from, to);
        return walker;
    }

    // Leaving.

    private PedestrianManagerState FindOldPedestrian()
    {
        bool isFull = IsFull;
        float farthest = -1;
        removeId = RuntimeIDUtils.UndefinedID;
        foreach (var pedestrian in crowd.Held)
        {
            float distance = DistanceTo(pedestrian.GetInstancePosition());
            if (distance > farthest && (crowd.AskLogicForDelete(pedestrian) ?? IsRemoveByDefaultLogic(pedestrian, isFull)))
                (removeId, farthest) = (pedestrian.GetInstanceID(), distance);
        }
        return PedestrianManagerState.RemoveOldPedestrian;
    }

    private PedestrianManagerState RemoveOldPedestrian()
    {
        crowd.Dismiss(removeId);
        return PedestrianManagerState.ReadSectors;
    }

    private bool IsRemoveByDefaultLogic(PedestrianContainer pedestrian, bool isFull)
    {
        var place = pedestrian.GetInstancePosition();
        float distance = DistanceTo(place);
        if (distance >= SpawnNPCRange.MaxValue) return true;
        if (isFull && !sectorManager.IsInActiveSector(place) && !cameraManager.IsInCameraFrustum(place + Vector3.UnitY)) return true;
        if (pedestrian.Status.IsGuard) return false;
        // Only a few constables may walk the streets, and one who is too far to be called keeps out one who could be.
        if (pedestrian.IsPoliceman && IsHunted) return !IsWithinCall(place) && !IsSeen(place);
        var velocity = pedestrian.IsStanding ? Vector3.Zero : pedestrian.Presenter.Transform.Forward * WalkingSpeed;
        bool isParting = Vector3.Dot(velocity - HeroVelocity, place - hero) > 0;
        if (!isFull || distance < KeepHiddenDistance || !isParting) return false;
        return (distance > KeepDistance || IsHidden(place)) && !IsSeen(place);
    }

    /// <summary>Removes the farthest walker who is out of sight.</summary>
    private bool MakeRoom()
    {
        (int Id, float Distance) farthest = (RuntimeIDUtils.UndefinedID, 0);
        foreach (var pedestrian in crowd.Held)
        {
            var place = pedestrian.GetInstancePosition();
            if (pedestrian.Status.IsGuard || pedestrian.IsPoliceman || crowd.AskLogicForDelete(pedestrian) != null) continue;
            if (DistanceTo(place) > farthest.Distance && !IsSeen(place)) farthest = (pedestrian.GetInstanceID(), DistanceTo(place));
        }
        crowd.Dismiss(farthest.Id);
        return farthest.Id != RuntimeIDUtils.UndefinedID;
    }

    // Questions about a place.

    private float DistanceTo(Vector3 place) => Vector3.Distance(place, hero);

    private float Remoteness(Vector3 place, Vector3 from) => Vector3.Distance(place, from) * (IsHidden(place) ? HiddenPenalty : 1);

    /// <summary>The hero would not see somebody there, wherever he looked.</summary>
    private bool IsHidden(Vector3 feet) => World.Physics.IsBlocked(hero + Head, feet + Head, crowd.GroundLayerMask);

    private bool IsWithinCall(Vector3 place) => DistanceTo(place) < PoliceReach && policeManager.IsInSearchRadius(place);

    private bool IsSomebodyWithin(float metres, Vector3 place)
    {
        foreach (var pedestrian in crowd.Held)
            if (Vector3.Distance(pedestrian.GetInstancePosition(), place) < metres) return true;
        return false;
    }

    private bool IsClear(RoadPoint point)
        => !World.Physics.Touches(Probe.Sphere(point.Point + Vector3.UnitY, CheckSpawnCollisionRadius), MissionLayers.Moving(World.Layers));

    private bool WouldBeNoticed(Vector3 feet) => DistanceTo(feet) < FadeInDistance && IsSeen(feet);

    /// <summary>The player would see a shoulder of somebody who stood there.</summary>
    private bool IsSeen(Vector3 feet)
    {
        var aside = cameraManager.GetGameCameraTransform().Right * 0.6f;
        return cameraManager.Sees(feet + Head + aside) || cameraManager.Sees(feet + Head - aside);
    }

    private PedestrianManagerState Next(PedestrianManagerState state)
    {
        currentTrySpawn = 0;
        return state;
    }
}
