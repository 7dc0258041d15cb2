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

    private readonly Dictionary<int, RuntimeDistrict> districts = [];

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    [Inject] private readonly ISectorManager sectorManager = null!;

    private readonly List<(float Distance, int Point)> nearest = [];
    private DistrictPoint[] points = [];
    private IReadOnlyList<Key<NPCInfo>> preferred = [];
    private float preferredChance;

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
        if (!districts.TryGetValue(sector, out var district)) districts[sector] = district = Mix(sectorManager.GetSectorCenter(sector));
        return district;
    }

    /// <summary>Mixes the people of a place. The nearest points count in full, those further away less with the square of their distance.</summary>
    private RuntimeDistrict Mix(Vector3 place)
    {
        var mixture = new RuntimeDistrict(new(), new());
        nearest.Clear();
        for (int i = 0; i < points.Length; i++) nearest.Add((Vector3.DistanceSquared(points[i].Position, place), i));
        nearest.Sort();
        for (int i = 0; i < Math.Min(nearest.Count, PointsInMixture); i++)
        {
            var (distance, point) = nearest[i];
            float share = distance < 0.01f ? 1 : nearest[0].Distance / distance;
            var district = databaseManager.GetInfo(points[point].Type);
            foreach (var (name, chance) in district.NpcProbabilities) mixture.People.Add(name, share * ChanceOf(name, chance));
            foreach (var (car, chance) in district.CarProbabilities) mixture.Cars.Add(car, share * chance);
        }
        return mixture;
    }

    private float ChanceOf(Key<NPCInfo> name, float chance)
        => preferred.Count == 0 ? chance : preferred.Contains(name) ? preferredChance : chance * DecreaseOtherNpcMultiplier * preferred.Count;
}
