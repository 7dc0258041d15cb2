using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Sounds;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Police;

/// <summary>A simulated police car without a body: a point on the lanes and a marker on the map.</summary>
internal sealed class GhostPoliceCar
{
    public required int ID { get; init; }
    public required Key<VehicleInfo> CarName { get; init; }
    public required Key<NPCInfo>[] NpcNames { get; init; }
    public Vector3 Pos { get; set; }
    public Quaternion Rot { get; set; }

    /// <summary>Next point of its way; without one it stands.</summary>
    public RoadPoint? NextRoadPoint { get; set; }
}

/// <summary>
/// Simulates the police cars that cruise outside the active sectors during a search. One that comes near the hero becomes a real car.
/// </summary>
internal sealed class GhostPoliceCars(Clock clock, RandomSource random, PoliceForces forces) : ISubBean
{
    private const int MinGhostCops = 2;
    private const float SpawnGhostCopsDelay = 5, MinDistanceBetweenGhostSpawn = 50, ReachDistance = 0.5f;

    /// <summary>Metres a second as a ghost. As a car it cruises like any other, and hurries when it gives chase.</summary>
    private const float MoveSpeedGhost = 2;

    /// <summary>Metres within which a real siren is loud enough.</summary>
    private const float SirenReach = 130;

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;

    private readonly List<IReadOnlyList<RoadPoint>> sectors = [];
    private readonly List<Vector3> sirens = [];
    private SoundPlaces[]? sirenPlaces;
    private double nextSpawnGhostCopsTime;

    public List<GhostPoliceCar> All { get; } = new(10);

    public void Clear() => All.Clear();

    /// <summary>
    /// Where the sirens of those are that the hero hears from some streets away, long before one of them comes round the corner. One that is there already
    /// drowns them.
    /// </summary>
    /// <param name="isTrailFresh">Whether they know where to go. Else they cruise without a sound.</param>
    public IReadOnlyList<SoundPlaces> FindSirens(Vector3 hero, bool isTrailFresh)
    {
        sirens.Clear();
        if (isTrailFresh && smartCarManager.CountPoliceCars(hero, SirenReach) == 0)
            foreach (var ghost in All) sirens.Add(ghost.Pos);
        return sirenPlaces ??= [new(VehicleSounds.DistantSiren, SoundBehaviourType.Closest, sirens)];
    }

    /// <param name="set">Who may come at his stars.</param>
    /// <param name="isTrailFresh">Whether they know where to send anybody. Else those who come near pass by unseen, or he could never shake them off.</param>
    public void Step(CopSpawnSetInfo set, bool isTrailFresh)
    {
        if (clock.Now > nextSpawnGhostCopsTime && set.SpawnCars.Length > 0 && All.Count < Math.Max(set.SmartCopMaxCount - forces.SmartCops, MinGhostCops))
        {
            nextSpawnGhostCopsTime = clock.Now + SpawnGhostCopsDelay;
            Create(set);
        }
        for (int i = All.Count - 1; i >= 0; i--)
        {
            var ghost = All[i];
            if (!sectorManager.IsInActiveSector(ghost.Pos))
            {
                Move(ghost);
                continue;
            }
            All.RemoveAt(i);
            if (isTrailFresh && forces.HasRoomForSmartCops(set)) smartCarManager.SpawnSmartCar(ghost.CarName, ghost.NpcNames, ghost.Pos, ghost.Rot);
        }
    }

    private void Create(CopSpawnSetInfo set)
    {
        var all = roadManager.GetGroundedVehicleMap().SpawnPoints;
        sectors.EnsureCapacity(all.Count);
        sectors.Clear();
        foreach (var points in all)
            if (!sectorManager.IsInActiveSector(points[0].Point)) sectors.Add(points);
        if (sectors.Count == 0) return;
        var point = random.Pick(random.Pick(sectors));
        if (All.Exists(other => Vector3.Distance(other.Pos, point.Point) < MinDistanceBetweenGhostSpawn)) return;
        var car = databaseManager.GetInfo(random.Pick(set.SpawnCars));
        All.Add(new()
        {
            ID = runtimeGeneratorID.GetUniqueID(),
            CarName = car.VehicleName,
            NpcNames = car.GetRandomNpcNames(qualityManager.GetMaxNpcInCar(), random),
            Pos = point.Point,
            Rot = point.Rotation,
            NextRoadPoint = point.LinkedPointIndexes is [var first, ..] ? PointAt(first) : null,
        });
    }

    private void Move(GhostPoliceCar ghost)
    {
        if (ghost.NextRoadPoint is not { } next) return;
        ghost.Rot = Rotations.Look(next.Point - ghost.Pos);
        ghost.Pos = Vectors.Toward(ghost.Pos, next.Point, MoveSpeedGhost * clock.Delta);
        if (Vector3.Distance(ghost.Pos, next.Point) < ReachDistance)
            ghost.NextRoadPoint = next.LinkedPointIndexes.Length > 0 ? PointAt(random.Pick(next.LinkedPointIndexes)) : null;
    }

    private RoadPoint PointAt(int index) => roadManager.GetRoadPoint(index, RoadMapType.CAR)!;
}
