using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>Blends the districts round each sector, once.</summary>
[Singleton]
public sealed class DistrictManager : Component, IDistrictManager, IPostResolved
{
    /// <summary>Share that is left of the others' chance while somebody is preferred, for each who is.</summary>
    private const float DecreaseOtherNpcMultiplier = 0.05f;

    private const int PointsInMixture = 5;

    /// <summary>Hours between which it is late at night.</summary>
    private const float NightStart = 22, NightEnd = 5.5f;

    private readonly Dictionary<(int Sector, bool IsNight), RuntimeDistrict> districts = [];

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    [Inject] private readonly ISectorManager sectorManager = null!;

    private readonly List<(float Distance, int Point)> nearest = [];
    private DistrictPoint[] points = [];
    private IReadOnlyList<Key<NPCInfo>> preferred = [];
    private float preferredChance;

    private bool IsNight => World.Picture.Hour is >= NightStart or < NightEnd;

    private RandomSource Random => field ??= World.RandomFor("Districts");

    public void PostResolved() => loadSceneManager.OnLocation(location => Take(location.Find<LocationDistricts>()));

    public void Take(LocationDistricts? location)
    {
        points = location?.DistrictPoints ?? [];
        districts.Clear();
    }

    public bool TryGetPedestrianForPosition(Vector3 position, out Key<NPCInfo> pedestrianName)
    {
        pedestrianName = default;
        return DistrictAt(position) is { } district && district.People.TryDraw(Random, out pedestrianName);
    }

    public bool TryGetCarForPosition(Vector3 position, out Key<CarForSpawn> carForSpawn)
    {
        carForSpawn = default;
        return DistrictAt(position) is { } district && district.Cars.TryDraw(Random, out carForSpawn);
    }

    public float BustleAt(Vector3 position) => DistrictAt(position)?.Bustle ?? 1;

    public void ChangeNPCSpawnChanceByName(bool needChangeSpawnChance, Key<NPCInfo> npcName, float npcSpawnChance)
        => Prefer(needChangeSpawnChance, [npcName], npcSpawnChance);

    public void ChangeNPCSpawnChanceByFraction(bool needChangeSpawnChance, FractionType fraction, float fractionSpawnChance)
    {
        var ofFraction = databaseManager.GetAllInfoByType<NPCInfo>().Where(info => info.Fraction == fraction && info.CanBeSpawnedAsPedestrian);
        Prefer(needChangeSpawnChance, [.. ofFraction.Select(info => new Key<NPCInfo>(info.GetName()))], fractionSpawnChance);
    }

    private void Prefer(bool isOn, IReadOnlyList<Key<NPCInfo>> names, float chance)
    {
        if (!isOn) districts.Clear();
        (preferred, preferredChance) = isOn ? (names, chance) : ([], 0);
    }

    private RuntimeDistrict? DistrictAt(Vector3 position)
    {
        int sector = sectorManager.GetSector(position, out bool isOutside);
        if (isOutside || points.Length == 0) return null;
        var now = (sector, IsNight);
        if (!districts.TryGetValue(now, out var district)) districts[now] = district = Mix(sectorManager.GetSectorCenter(sector), now.IsNight);
        return district;
    }

    /// <summary>Mixes the people of a place. The nearest points count in full, those further away less with the square of their distance.</summary>
    private RuntimeDistrict Mix(Vector3 place, bool isNight)
    {
        var (people, cars) = (new Chances<Key<NPCInfo>>(), new Chances<Key<CarForSpawn>>());
        float bustle = 0, shares = 0;
        nearest.Clear();
        for (int i = 0; i < points.Length; i++) nearest.Add((Vector3.DistanceSquared(points[i].Position, place), i));
        nearest.Sort();
        for (int i = 0; i < Math.Min(nearest.Count, PointsInMixture); i++)
        {
            var (distance, point) = nearest[i];
            float share = distance < 0.01f ? 1 : nearest[0].Distance / distance;
            var district = databaseManager.GetInfo(points[point].Type);
            if (isNight && !district.ByNight.IsNone) district = databaseManager.GetInfo(district.ByNight);
            (bustle, shares) = (bustle + share * district.Bustle, shares + share);
            foreach (var (name, chance) in district.NpcProbabilities) people.Add(name, share * ChanceOf(name, chance));
            foreach (var (car, chance) in district.CarProbabilities) cars.Add(car, share * chance);
        }
        return new(people, cars, bustle / shares);
    }

    private float ChanceOf(Key<NPCInfo> name, float chance)
        => preferred.Count == 0 ? chance : preferred.Contains(name) ? preferredChance : chance * DecreaseOtherNpcMultiplier * preferred.Count;
}
