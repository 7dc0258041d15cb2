/*
 * Answers which pedestrian or car may appear at a position, and how busy it is there. PostResolved
 * has Take read the district points of each location. The queries go through DistrictAt, which
 * finds the sector, looks for a kept mixture and otherwise has Mix blend one from the nearest
 * points. Mixtures move between districts, while they are in use, and spare, where they wait to be
 * filled again. A preference set through the ChangeNPCSpawnChance methods takes effect in
 * ChanceOf, while a mixture is blended.
 */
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
    private const float NightStart = 22, NightEnd = 7;

    /// <summary>
    /// Sectors whose mixture is kept, more than there ever are round the hero. PERF: a fast drive meets some five new ones in each second, which take the place of
    /// the oldest.
    /// </summary>
    private const int MostMixtures = 96;

    /// <summary>
    /// Day and night have separate entries, so nightfall needs no clearing: another key is looked
    /// up from then on.
    /// </summary>
    private readonly Dictionary<(int Sector, bool IsNight), RuntimeDistrict> districts = new(MostMixtures);
    private readonly Queue<(int Sector, bool IsNight)> oldest = new(MostMixtures);

    /// <summary>Mixtures for sectors to come. PERF: they are made behind the loading screen, not in the middle of a drive.</summary>
    private readonly Stack<RuntimeDistrict> spare = new(MostMixtures);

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
        // The kept mixtures were blended from the earlier points. Forget returns them to the stack
        // first, so that the loop below fills it up to 96 and not beyond.
        Forget();
        while (points.Length > 0 && spare.Count < MostMixtures) spare.Push(new());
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
        if (!isOn) Forget();
        (preferred, preferredChance) = isOn ? (names, chance) : ([], 0);
    }

    private void Forget()
    {
        foreach (var mixture in districts.Values) spare.Push(mixture);
        districts.Clear();
        oldest.Clear();
    }

    private RuntimeDistrict? DistrictAt(Vector3 position)
    {
        int sector = sectorManager.GetSector(position, out bool isOutside);
        if (isOutside || points.Length == 0) return null;
        // The hour is read once, so that the key and the mixture made for it agree.
        var now = (sector, IsNight);
        if (districts.TryGetValue(now, out var known)) return known;
        // Queue and dictionary hold the same keys. At 96 the first one entered makes room, however
        // recently it was used, and its mixture goes back to the stack. Kept and spare mixtures
        // add up to 96, so the Pop below finds one.
        if (oldest.Count == MostMixtures && districts.Remove(oldest.Dequeue(), out var left)) spare.Push(left);
        oldest.Enqueue(now);
        var district = districts[now] = spare.Pop();
        Mix(district, sectorManager.GetSectorCenter(sector), now.IsNight);
        return district;
    }

    /// <summary>Mixes the people of a place. The nearest points count in full, those further away less with the square of their distance.</summary>
    private void Mix(RuntimeDistrict mixture, Vector3 place, bool isNight)
    {
        // A mixture from the stack may still hold the weights of another sector.
        mixture.People.Clear();
        mixture.Cars.Clear();
        float bustle = 0, shares = 0;
        nearest.Clear();
        for (int i = 0; i < points.Length; i++) nearest.Add((Vector3.DistanceSquared(points[i].Position, place), i));
        nearest.Sort();
        for (int i = 0; i < Math.Min(nearest.Count, PointsInMixture); i++)
        {
            var (distance, point) = nearest[i];
            // The distances are squared already: with the nearest point 100 m away and another at
            // 200 m, the shares are 1 and 10000 / 40000 = 0.25. Within 0.1 m the share is set to
            // 1, which avoids 0 / 0 at the very centre.
            float share = distance < 0.01f ? 1 : nearest[0].Distance / distance;
            var district = databaseManager.GetInfo(points[point].Type);
            // One step only: a ByNight of the night district itself is not followed.
            if (isNight && !district.ByNight.IsNone) district = databaseManager.GetInfo(district.ByNight);
            (bustle, shares) = (bustle + share * district.Bustle, shares + share);
            foreach (var (name, chance) in district.NpcProbabilities) mixture.People.Add(name, share * ChanceOf(name, chance));
            foreach (var (car, chance) in district.CarProbabilities) mixture.Cars.Add(car, share * chance);
        }
        // DistrictAt ends early without points, and the nearest one has share 1, so shares is not
        // 0 here.
        mixture.Bustle = bustle / shares;
    }

    /// <summary>
    /// With two preferred names, anybody else of chance 10 gets 10 * 0.05 * 2 = 1. A preferred name
    /// gets preferredChance only where a district in the mixture lists it.
    /// </summary>
    private float ChanceOf(Key<NPCInfo> name, float chance)
        => preferred.Count == 0 ? chance : preferred.Contains(name) ? preferredChance : chance * DecreaseOtherNpcMultiplier * preferred.Count;
}
