/*
 * Counts what the player does over his lifetime, saves the totals and passes them on to
 * achievements and daily tasks. PostResolved loads the saved values and gives each statistic an
 * entry in exactly one of two dictionaries: a single number, or numbers by item id. The Send
 * methods ignore a type that their dictionary lacks, so a call before PostResolved or with the
 * wrong kind of statistic changes nothing. Facts from missions arrive at the ReceiveEvent
 * overloads, which turn them into steps of one through Count.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyTasks;

namespace Halyard.Game.Global.Statistics;

/// <summary>Tracks statistics. Most follow from the facts of all missions; the others are sent by their subjects.</summary>
[Singleton]
[PostResolveDependency(typeof(IPreferenceManager), typeof(IDatabaseManager))]
public sealed class GameStatisticsManager : Component, IGameStatisticsManager, IPostResolved,
    IFactReceiver<HitNPCContainer>, IFactReceiver<TrafficManagerContainer>, IFactReceiver<VehicleDestroyedContainer>,
    IFactReceiver<KillPassengerContainer>, IFactReceiver<DestroyedVehiclesManagerContainer>, IFactReceiver<TheftVehicleContainer>
{
    /// <summary>
    /// Prefixes of the saved keys, followed by the name of the type. Renaming a prefix or an enum
    /// member loses touch with the values saved before.
    /// </summary>
    public const string RateKey = "GameStatisticsRate", FewRatesKey = "GameStatisticsFewRates";

    private const float SaveIntervalTime = 2;
    private const string WeaponMeleeFist = "Weapon/Melee/Fist";

    /// <summary>Statistics that are counted by item id.</summary>
    private static readonly HashSet<GameStatisticsType> StatsContainerTypes =
    [
        GameStatisticsType.KillNPCWithGun, GameStatisticsType.PreferredArchetype,
        GameStatisticsType.FavoriteCar, GameStatisticsType.FavoritePistol, GameStatisticsType.FavoriteSMG, GameStatisticsType.FavoriteShotgun,
        GameStatisticsType.FavoriteHeavy, GameStatisticsType.FavoriteRPG, GameStatisticsType.FavoriteMelee, GameStatisticsType.FavoriteRifle,
        GameStatisticsType.FavoriteThrow,
        GameStatisticsType.DropCopCollection, GameStatisticsType.DropCopStarCollection, GameStatisticsType.BicepsCollection,
        GameStatisticsType.RopeCollection, GameStatisticsType.HookCollection,
    ];

    private readonly Dictionary<GameStatisticsType, float> statsByType = [];
    private readonly Dictionary<GameStatisticsType, Dictionary<string, float>> containersByType = [];

    /// <summary>Keys under which the statistics are saved. Cached, since every shot and every hit is counted.</summary>
    private readonly Dictionary<GameStatisticsType, string> keys = [];

    // Ways change in every step, so they are saved now and then, and the tasks of the day hear of whole metres.
    private readonly HashSet<GameStatisticsType> changedByPieces = [];
    /// <summary>
    /// The fraction left over for each type after its whole units were reported to the daily tasks.
    /// </summary>
    private readonly Dictionary<GameStatisticsType, float> untoldPieces = [];
    private readonly SlowUpdateProc slowSave;

    [Inject] private readonly IAchievementManager achievementManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly IDailyTaskManager dailyTaskManager = null!;
    [Inject] private readonly ISlotsManager slotsManager = null!;
    private IReadOnlyList<StatisticsData> infos = [];

    public GameStatisticsManager() => slowSave = new(SavePieces, SaveIntervalTime);

    /// <summary>
    /// Reads from the two managers that the class names as dependencies. Every enum value gets a
    /// key and an entry, with 0 or an empty dictionary where nothing was saved.
    /// </summary>
    public void PostResolved()
    {
        infos = databaseManager.GetAllInfoByType<StatisticsData>();
        foreach (var type in Enum.GetValues<GameStatisticsType>())
        {
            bool isByItem = IsCollectionStatisticsType(type);
            string key = keys[type] = (isByItem ? FewRatesKey : RateKey) + type;
            if (isByItem) containersByType[type] = preferenceManager.LoadValue(key, new Dictionary<string, float>());
            else statsByType[type] = preferenceManager.LoadValue(key, 0f);
        }
    }

    /// <summary>
    /// Takes whole counts and saves at once. The daily tasks hear of the step, the achievements of
    /// the new total. Counts of 0 or less are dropped, so a total never falls.
    /// </summary>
    public void SendSimpleEvent(GameStatisticsType type, int count)
    {
        if (count <= 0 || !statsByType.ContainsKey(type)) return;
        statsByType[type] += count;
        Save(type);
        dailyTaskManager.OnStatisticsUpdate(type, count);
        achievementManager.SetAchievementRate(type, statsByType[type]);
    }

    /// <summary>
    /// Leaves the saving to SavePieces. The negated comparison also turns away NaN, which would
    /// otherwise spoil the total for good.
    /// </summary>
    public void SendSimpleEvent(GameStatisticsType type, float count)
    {
        if (!(count > 0) || !statsByType.ContainsKey(type)) return;
        statsByType[type] += count;
        changedByPieces.Add(type);
        // With steps of 0.6 and 0.7, the first reports nothing and leaves 0.6; the second makes
        // 1.3, reports 1 and leaves 0.3.
        float untold = untoldPieces.GetValueOrDefault(type) + count;
        int whole = (int)untold;
        untoldPieces[type] = untold - whole;
        if (whole > 0) dailyTaskManager.OnStatisticsUpdate(type, whole);
        achievementManager.SetAchievementRate(type, statsByType[type]);
    }

    /// <summary>
    /// Replaces instead of adding: with a record of 40, another 40 is dropped and 41 is stored.
    /// Daily tasks are not told of records.
    /// </summary>
    public void SendRecordEvent(GameStatisticsType type, float value)
    {
        if (!statsByType.TryGetValue(type, out float record) || !(value > record)) return;
        statsByType[type] = value;
        Save(type);
        achievementManager.SetAchievementRate(type, value);
    }

    /// <summary>
    /// Lets a count of 0 through, unlike the simple events, which creates an entry for the id. The
    /// achievement gets the total of this id and not of the whole type.
    /// </summary>
    public void SendEventWithID(GameStatisticsType type, string id, float count)
    {
        if (!(count >= 0) || string.IsNullOrEmpty(id) || !containersByType.TryGetValue(type, out var rates)) return;
        rates[id] = rates.GetValueOrDefault(id) + count;
        preferenceManager.SaveValue(keys[type], rates);
        achievementManager.SetAchievementRate(type, id, rates[id]);
    }

    public bool IsCollectionStatisticsType(GameStatisticsType type) => StatsContainerTypes.Contains(type);

    public float GetRate(GameStatisticsType type) => statsByType.GetValueOrDefault(type);

    /// <summary>
    /// For a statistic with items this is the live dictionary and not a copy, so later events show
    /// up in it.
    /// </summary>
    public IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type)
        => containersByType.TryGetValue(type, out var rates) ? rates : new Dictionary<string, float>();

    public IReadOnlyList<StatisticsData> GetInfos() => infos;

    /// <summary>
    /// Only deaths caused by the player count, and one kill can raise several statistics. Shooting
    /// a policeman on foot raises KillPeople, KillCops, KillPeopleWithGun and, under the gun's id,
    /// KillNPCWithGun.
    /// </summary>
    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data is not { NPCWasDie: true, IsPlayerKill: true }) return;
        Count(GameStatisticsType.KillPeople);
        if (data.NPCisCop) Count(GameStatisticsType.KillCops);
        // Returns early, so that the laser's kill is not credited to the equipped archetype or a
        // weapon as well.
        if (data.DamageType == DamageType.EyeLaser)
        {
            Count(GameStatisticsType.KillPeopleWithEyeLaser);
            return;
        }
        if (slotsManager.GetEquippedArchetype() is { KillStatistic: not GameStatisticsType.None } archetype) Count(archetype.KillStatistic);
        if (data.IsPlayerImpactLanding) Count(GameStatisticsType.JumpKillNpcs);
        // The vehicle is asked first, so running somebody over does not count as a kill by gun or
        // explosion, whatever the weapon type says.
        if (data.PlayerVehicleKill) Count(GameStatisticsType.KillPeopleOnVehicle);
        else if (data.WeaponType == WeaponType.Range) Count(GameStatisticsType.KillPeopleWithGun);
        else if (data.WeaponType is WeaponType.Grenade or WeaponType.Projectile) Count(GameStatisticsType.KillPeopleWithExplosion);
        CountWeapon(data.WeaponName);
    }

    /// <summary>
    /// A police vehicle raises both statistics, so the police count is contained in the total.
    /// </summary>
    public void ReceiveEvent(TrafficManagerContainer data)
    {
        if (!data.IsPlayerKill) return;
        Count(GameStatisticsType.DestroyVehicles);
        if (data.IsCopVehicle) Count(GameStatisticsType.DestroyPoliceVehicles);
    }

    public void ReceiveEvent(VehicleDestroyedContainer data)
    {
        Count(GameStatisticsType.DestroyVehicles);
        if (data.IsPoliceVehicle) Count(GameStatisticsType.DestroyPoliceVehicles);
    }

    public void ReceiveEvent(KillPassengerContainer data)
    {
        if (!data.IsPlayerKill) return;
        Count(GameStatisticsType.KillPeople);
        Count(GameStatisticsType.KillDriverOrPassenger);
        if (data.IsCop) Count(GameStatisticsType.KillCops);
    }

    /// <summary>
    /// A police helicopter has a statistic of its own; DestroyVehicles is left alone here.
    /// </summary>
    public void ReceiveEvent(DestroyedVehiclesManagerContainer data)
    {
        if (data is { Prototype: VehiclePrototype.Heli, Fraction: Kindred.Police }) Count(GameStatisticsType.DestroyPoliceHelicopters);
    }

    public void ReceiveEvent(TheftVehicleContainer data) => Count(GameStatisticsType.TheftVehicle);

    /// <summary>
    /// Drives slowSave; without this call SavePieces would never run.
    /// </summary>
    protected override void OnStep() => slowSave.ProceedOnFixedUpdate();

    private void Count(GameStatisticsType type) => SendSimpleEvent(type, 1);

    /// <summary>
    /// An empty name means that no weapon is to be credited. Fists are recognised by their id
    /// before the database is asked.
    /// </summary>
    private void CountWeapon(string weaponName)
    {
        if (weaponName == "") return;
        if (weaponName == WeaponMeleeFist) Count(GameStatisticsType.KillPeopleHandToHand);
        else if (databaseManager.GetInfo<WeaponInfo>(weaponName) is RangeWeaponInfo) SendEventWithID(GameStatisticsType.KillNPCWithGun, weaponName, 1);
        else Count(GameStatisticsType.KillPeopleWithMeleeWeapon);
    }

    private void Save(GameStatisticsType type) => preferenceManager.SaveValue(keys[type], statsByType[type]);

    /// <summary>
    /// Clearing the set keeps statistics that have not moved since from being written again next
    /// time.
    /// </summary>
    private void SavePieces()
    {
        foreach (var type in changedByPieces) Save(type);
        changedByPieces.Clear();
    }
}
