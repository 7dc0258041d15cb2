using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Activity.Encounters;

/// <summary>A gang with one or two kinds of people.</summary>
public sealed record SkirmishGang(Key<NPCInfo> Member, Key<NPCInfo> OtherMember = default);

/// <summary>A fight between two gangs in a street near the hero.</summary>
public sealed class SkirmishRandomEncounterInfo : BaseRandomEncounterInfo
{
    public int NpcsInGang { get; init; } = 2;

    /// <summary>Metres between the hero and the point on a road round which they meet.</summary>
    public float MinDistanceToSpawnPoint { get; init; } = 20;

    /// <summary>Metres round that point.</summary>
    public float SkirmishRadius { get; init; } = 15;

    /// <summary>Gangs that may meet. Two of different fractions are drawn for each run.</summary>
    public required SkirmishGang[] GangPossibleMembers { get; init; }

    public override BaseRandomEncounterController CreateController() => new SkirmishRandomEncounterController(this);
}

/// <summary>Spawns one member in each physics step, and then makes each of them hostile to all of the others.</summary>
internal sealed class SkirmishRandomEncounterController(SkirmishRandomEncounterInfo info) : BaseRandomEncounterController
{
    private enum SkirmishState { Wait = 0, Spawn = 1, Process = 2 }

    private const float CheckSpawnAltitudeThreshold = 1, CheckSphereRadius = 0.5f, DistanceBetweenSpawnPoints = 0.5f;
    private const int MaxSpawnAttempts = 400, PointsToLookAt = 24;

    private readonly List<Vector3> spawnPointsList = [];
    private readonly List<int> gang1IDs = [], gang2IDs = [];

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private SkirmishGang gang1 = null!, gang2 = null!;
    private RoadPoint pickedRoadPoint = null!;
    private int spawnAttempt;
    private SkirmishState state;

    private bool SkirmishIsGoingOn => gang1IDs.Exists(npcManager.IsNPCAlive) && gang2IDs.Exists(npcManager.IsNPCAlive);

    public override void Init()
    {
        var hero = playerManager.GetPlayerPosition();
        var points = StreetsOnFoot.Find(World, roadManager, hero, info.MinDistanceToSpawnPoint).Take(PointsToLookAt).ToArray();
        if (points.Length == 0) return;
        // Round the corner if there is one: nobody shall see a gang come out of thin air.
        pickedRoadPoint = Array.Find(points, point => !cameraManager.Sees(point.Point + Vector3.UnitY)) ?? points[0];
        gang1 = Random.Pick(info.GangPossibleMembers);
        // People of one fraction never fight each other, whatever their coats say.
        var others = Array.FindAll(info.GangPossibleMembers, gang => FractionOf(gang) != FractionOf(gang1));
        if (others.Length > 0) (gang2, state) = (Random.Pick(others), SkirmishState.Spawn);
    }

    public override bool IsActual() => state switch
    {
        SkirmishState.Spawn => spawnAttempt < MaxSpawnAttempts,
        SkirmishState.Process => SkirmishIsGoingOn,
        _ => false,
    };

    public override void ProcessFixedUpdate()
    {
        if (state != SkirmishState.Spawn) return;
        if (spawnPointsList.Count < 2 * info.NpcsInGang) AddGangSpawnPoint();
        else if (gang1IDs.Count < info.NpcsInGang) SpawnGangster(gang1, gang1IDs);
        else if (gang2IDs.Count < info.NpcsInGang) SpawnGangster(gang2, gang2IDs);
        else StartFight();
    }

    /// <summary>Ends the fight: the winners go home, unless the player would see them vanish.</summary>
    public override void DeInit()
    {
        foreach (int id in (IEnumerable<int>)[.. gang1IDs, .. gang2IDs])
            if (npcManager.IsNPCAlive(id) && npcManager.GetTargetTransform(id) is { } body && !cameraManager.Sees(body.Position + Vector3.UnitY))
                npcManager.ForcedRemoveObjectByID(id);
    }

    private FractionType FractionOf(SkirmishGang gang) => databaseManager.GetInfo(gang.Member).Fraction;

    private void AddGangSpawnPoint()
    {
        var candidate = pickedRoadPoint.Point + Random.InSphere() * info.SkirmishRadius;
        var ground = MissionLayers.Obstacles(World.Layers);
        var floor = World.Physics.Ray(candidate, -Vector3.UnitY, CheckSpawnAltitudeThreshold, ground);
        bool isFree = floor.Found && !World.Physics.Touches(Probe.Sphere(candidate, CheckSphereRadius), ground)
            && !spawnPointsList.Exists(point => Vector3.Distance(point, floor.Point) <= DistanceBetweenSpawnPoints);
        if (isFree) spawnPointsList.Add(floor.Point);
        else spawnAttempt++;
    }

    private void SpawnGangster(SkirmishGang gang, List<int> ids)
    {
        var kind = gang.OtherMember.IsNone || Random.Next() < 0.5f ? gang.Member : gang.OtherMember;
        var place = spawnPointsList[gang1IDs.Count + gang2IDs.Count];
        ids.Add(npcManager.SpawnSmartNPC(kind.Name, NPCBehaviourType.CommonNPCBehavior, place, pickedRoadPoint.Rotation));
    }

    private void StartFight()
    {
        state = SkirmishState.Process;
        foreach (int a in gang1IDs)
            foreach (int b in gang2IDs)
            {
                Provoke(a, b);
                Provoke(b, a);
            }
    }

    private void Provoke(int target, int attacker)
        => universalDialer.Dial<IHitReceiverManager>(target).Hit(new() { OwnerId = target, OtherId = attacker, DamageType = DamageType.Blunt });
}
