using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Roads;

/// <summary>The points of the car roads by sector, to find spawn positions, parking places and neighbours.</summary>
public sealed class GroundedVehicleMap : ISubBean
{
    private const float BoxHalfSizeForAroundSearch = 150, FrontSearchAngle = 30;

    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnMovedPoints = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToSpawnParkingPoints = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToMovedPoints = [];
    private readonly Dictionary<int, List<RoadPoint>> sectorsToAllRoadPoints = [];
    private readonly List<int> sectorsForNonAllocSearch = [];
    private readonly List<int> inactiveSectors = [];

    [Inject] private readonly ISectorManager sectorManager = null!;

    private RoadMap map = new([]);
    private Task<GpsCalculator> drives = Task.FromResult(new GpsCalculator(GpsMap.ForChases(new([])))),
        routes = Task.FromResult(new GpsCalculator(GpsMap.ForRoutes(new([]))));

    public LaneConflicts Conflicts { get; private set; } = null!;

    public RoadLevels Levels { get; private set; } = new();

    /// <summary>The lanes' points at which cars may appear, in one list for each sector that has any.</summary>
    public IReadOnlyCollection<IReadOnlyList<RoadPoint>> SpawnPoints => sectorsToSpawnMovedPoints.Values;

    /// <summary>Finds the ways of cars that are in a chase.</summary>
    public GpsCalculator Drives => drives.Result;

    /// <summary>Finds the ways of drivers who keep to the traffic's direction.</summary>
    public GpsCalculator Routes => routes.Result;

    private RandomSource Random => field ??= World.Running!.RandomFor("Roads");

    /// <summary>Takes the roads of a location.</summary>
    public void SetMap(RoadMap roadMap, Failures failures, RoadLevels? levels = null)
    {
        (map, Conflicts, Levels) = (roadMap, new(roadMap, failures), levels ?? new());
        drives = GpsCalculator.Prepare(roadMap, Levels, GpsMap.ForChases, failures);
        routes = GpsCalculator.Prepare(roadMap, Levels, GpsMap.ForRoutes, failures);
        foreach (var index in (Dictionary<int, List<RoadPoint>>[])[sectorsToSpawnMovedPoints, sectorsToSpawnParkingPoints, sectorsToMovedPoints, sectorsToAllRoadPoints])
            index.Clear();
        for (int i = 0; i < map.Count; i++)
        {
            var point = map[i];
            int sector = sectorManager.GetSector(point.Point);
            Add(sectorsToAllRoadPoints, sector, point);
            if (!point.Parking) Add(sectorsToMovedPoints, sector, point);
            if (point.Spawner) Add(point.Parking ? sectorsToSpawnParkingPoints : sectorsToSpawnMovedPoints, sector, point);
        }
    }

    /// <summary>The next point of a car's way. One car always takes the same branch, while different cars spread over all of them.</summary>
    public RoadPoint GetNextRandomPoint(RoadPoint point, int seed)
        => point.LinkedPointIndexes.Length == 0 ? point : map[point.LinkedPointIndexes[seed % point.LinkedPointIndexes.Length]];

    /// <summary>The same, with a new seed after every fork. One that stayed the same would lead a car round and round a ring for good.</summary>
    public RoadPoint GetNextRandomPoint(RoadPoint point, ref int seed)
    {
        var next = GetNextRandomPoint(point, seed);
        if (point.LinkedPointIndexes.Length > 1) seed = (int)(((uint)seed + 1) * 2654435761 >> 5);
        return next;
    }

    public RoadPoint? GetRandomRoadPointInactiveSector()
    {
        FindActiveSectors();
        inactiveSectors.Clear();
        foreach (int sector in sectorsToAllRoadPoints.Keys)
            if (!sectorsForNonAllocSearch.Contains(sector)) inactiveSectors.Add(sector);
        return inactiveSectors.Count == 0 ? null : Random.Pick(sectorsToAllRoadPoints[Random.Pick(inactiveSectors)]);
    }

    /// <summary>Finds the nearest point of a road within reach of a place, in the active sectors, then in all within 150 metres.</summary>
    public bool TryGetNearestRoadPoint(Vector3 position, out RoadPoint? roadPoint)
    {
        FindActiveSectors();
        if (TryGetNearestRoadPoint(position, sectorsForNonAllocSearch, out roadPoint)) return true;
        sectorsForNonAllocSearch.Clear();
        sectorManager.NonAllocCalculateSectorsAround(position, BoxHalfSizeForAroundSearch, sectorsForNonAllocSearch);
        return TryGetNearestRoadPoint(position, sectorsForNonAllocSearch, out roadPoint);
    }

    public bool TryGetNearestRoadPoint(Vector3 position, IReadOnlyList<int> checkSectors, out RoadPoint? roadPoint)
    {
        roadPoint = FindNearest(sectorsToMovedPoints, checkSectors, position, (Levels, position),
            static (point, _, asked) => asked.Levels.IsWithinReach(point.Point, asked.position));
        return roadPoint != null;
    }

    public void GetActiveParkingRoadPoints(List<RoadPoint> listForFill)
    {
        FindActiveSectors();
        foreach (int sector in sectorsForNonAllocSearch)
            if (sectorsToSpawnParkingPoints.TryGetValue(sector, out var points)) listForFill.AddRange(points);
    }

    /// <param name="listForFill">Gets every point that is at least so far away.</param>
    /// <param name="position">From where the distance counts.</param>
    /// <param name="sqrMinimumDistance">The square of the distance.</param>
    public void GetActivePointsByDistance(List<RoadPoint> listForFill, Vector3 position, float sqrMinimumDistance)
    {
        FindActiveSectors();
        foreach (int sector in sectorsForNonAllocSearch)
        {
            if (!sectorsToAllRoadPoints.TryGetValue(sector, out var points)) continue;
            foreach (var point in points)
                if (Vector3.DistanceSquared(point.Point, position) >= sqrMinimumDistance) listForFill.Add(point);
        }
    }

    /// <summary>The nearest place with room for a vehicle of this size, on a road within reach of the point.</summary>
    public RoadPoint? FindFreeRoadPoint(Vector3 point, Quaternion rotation, Vector3 halfExtents)
    {
        FindActiveSectors();
        return FindNearest(sectorsToAllRoadPoints, sectorsForNonAllocSearch, point, (Levels, point, rotation, halfExtents), static (place, _, asked)
            => (place.Spawner || place.Parking) && asked.Levels.IsWithinReach(place.Point, asked.point)
                && VehicleUtils.IsSpaceFree(place.Point, asked.rotation, asked.halfExtents));
    }

    public bool TryGetNearestRoadPointInFront(IReadOnlyList<int> checkSectors, out RoadPoint? roadPoint, Vector3 carPosition, Quaternion carRotation,
        float minDistance, float maxDistance, float angle = FrontSearchAngle)
    {
        roadPoint = FindNearest(sectorsToMovedPoints, checkSectors, carPosition, (carPosition, carRotation, minDistance, maxDistance, angle),
            static (point, distance, car)
            => distance >= car.minDistance * car.minDistance && distance <= car.maxDistance * car.maxDistance
                && NextPointIsInFront(point, car.carRotation, car.carPosition, car.angle));
        return roadPoint != null;
    }

    /// <summary>The point at which a car finds itself again in the lane that it drives on, or null beside all lanes that lead its way.</summary>
    public RoadPoint? FindLaneAhead(Vector3 position, Vector3 forward)
    {
        const float least = 4, most = 20, ahead = 0.8f;
        FindActiveSectors();
        return FindNearest(sectorsToMovedPoints, sectorsForNonAllocSearch, position, (position, forward),
            static (point, distance, car) => distance is > least * least and < most * most && Vector3.Dot((point.Point - car.position).Unit(), car.forward) > ahead
                && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, point.Rotation), car.forward) > ahead);
    }

    public static bool NextPointIsInFront(RoadPoint roadPoint, Quaternion carRotation, Vector3 carPosition, float frontSearchAngle)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, carRotation).Flat(), way = (roadPoint.Point - carPosition).Unit().Flat();
        return Vectors.Angle(forward, way) < frontSearchAngle;
    }

    public bool TryGetRandomActiveMovePointWithSpawn(out RoadPoint? point)
    {
        point = sectorsToSpawnMovedPoints.TryGetValue(sectorManager.RandomPrioritySector(), out var found) ? Random.Pick(found) : null;
        return point != null;
    }

    /// <summary>A random point at which cars may appear, of a random sector in a square round a position. None where that has no lane.</summary>
    public RoadPoint? DrawSpawnPointAround(Vector3 position, float halfSize)
    {
        sectorsForNonAllocSearch.Clear();
        sectorManager.NonAllocCalculateSectorsAround(position, halfSize, sectorsForNonAllocSearch);
        return sectorsToSpawnMovedPoints.TryGetValue(Random.Pick(sectorsForNonAllocSearch), out var points) ? Random.Pick(points) : null;
    }

    /// <param name="index">The points that count.</param>
    /// <param name="sectors">Where to look.</param>
    /// <param name="position">From where the distance counts.</param>
    /// <param name="asked">What the condition needs to know, so that it captures nothing.</param>
    /// <param name="fits">Gets a point and the square of its distance. Asked only of points that are nearer than the best so far.</param>
    private static RoadPoint? FindNearest<T>(Dictionary<int, List<RoadPoint>> index, IReadOnlyList<int> sectors, Vector3 position, T asked,
        Func<RoadPoint, float, T, bool> fits)
    {
        RoadPoint? best = null;
        float nearest = float.PositiveInfinity;
        for (int i = 0; i < sectors.Count; i++)
        {
            if (!index.TryGetValue(sectors[i], out var points)) continue;
            foreach (var point in points)
            {
                float distance = Vector3.DistanceSquared(point.Point, position);
                if (distance < nearest && fits(point, distance, asked)) (best, nearest) = (point, distance);
            }
        }
        return best;
    }

    private static void Add(Dictionary<int, List<RoadPoint>> index, int sector, RoadPoint point)
    {
        if (!index.TryGetValue(sector, out var points)) index[sector] = points = [];
        points.Add(point);
    }

    private void FindActiveSectors() => sectorManager.GetActiveSectors(sectorsForNonAllocSearch);
}
