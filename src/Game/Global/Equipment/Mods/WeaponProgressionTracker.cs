/*
 * Keeps the experience, level and progression points of weapons by weapon name. A qualifying kill
 * or a direct call goes through AddExp, which finds the level on the weapon's threshold curve,
 * stores it and announces a rise. Records are immutable values, so each change builds a new one
 * and passes through Save, which updates the cache and writes the whole dictionary to the
 * preferences. The queries compute their answers from the cache and the curve.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Saving;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Equipment.Mods;

[SavedAs("weapon-progress")]
public readonly record struct WeaponProgressionInfo(int TotalExp, int AchievedLevel, int AdditionalPoints, int SpendPoints);

[Singleton]
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class WeaponProgressionTracker : Component, IWeaponProgressionTracker, IFactReceiver<HitNPCContainer>, IPostResolved
{
    private const int PointsPerLevelGain = 1, ExpPerKill = 5;
    private const string SavedKey = "Weapon_Progression_Info";

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private Dictionary<string, WeaponProgressionInfo> progressionInfoCache = [];

    public event Action<string>? LevelGained;

    public void PostResolved() => progressionInfoCache = preferenceManager.LoadValue(SavedKey, progressionInfoCache);

    public void ReceiveEvent(HitNPCContainer data)
    {
        // The lookup keeps names that are no weapon away from AddExp, which needs a weapon record
        // to reach its curve.
        if (data is { NPCWasDie: true, IsPlayerKill: true, PlayerVehicleKill: false } && databaseManager.FindInfo<WeaponInfo>(data.WeaponName) != null)
            AddExp(data.WeaponName, ExpPerKill);
    }

    public void AddExp(string key, int value)
    {
        var before = InfoOf(key);
        var thresholds = ThresholdsOf(key);
        int total = before.TotalExp + value, level = 0;
        // The index of the last threshold reached is the level, so thresholds must ascend. With
        // thresholds 0, 100 and 250 and a total of 120, index 1 passes and index 2 stops the loop,
        // giving level 1.
        for (int i = 0; i < thresholds.Keys.Count && thresholds.At(i) <= total; i++) level = i;
        Save(key, before with { TotalExp = total, AchievedLevel = level });
        // Raised after saving, so listeners read the new level, and once even if several levels
        // were gained.
        if (level > before.AchievedLevel) LevelGained?.Invoke(key);
    }

    /// <summary>
    /// Adds the full width of the current level, so progress inside it carries over; at the top
    /// level it adds 0.
    /// </summary>
    public void ForcedLevelUp(string key) => AddExp(key, ExpForLevelUp(key));

    public void AddProgressionPoint(string key) => Save(key, InfoOf(key) with { AdditionalPoints = InfoOf(key).AdditionalPoints + 1 });

    public void SpendProgressionPoint(string key) => Save(key, InfoOf(key) with { SpendPoints = InfoOf(key).SpendPoints + 1 });

    public void ResetSpendProgressionPoints(string key) => Save(key, InfoOf(key) with { SpendPoints = 0 });

    public int CurrentExp(string key) => InfoOf(key).TotalExp - (int)ThresholdsOf(key).At(CurrentLevel(key));

    public int CurrentLevel(string key) => InfoOf(key).AchievedLevel;

    public int ExpForLevelUp(string key)
    {
        int level = CurrentLevel(key);
        return level >= MaxAchievableLevel(key) ? 0 : (int)(ThresholdsOf(key).At(level + 1) - ThresholdsOf(key).At(level));
    }

    public int FreeProgressionPoints(string key) => CurrentLevel(key) * PointsPerLevelGain + InfoOf(key).AdditionalPoints - InfoOf(key).SpendPoints;

    public int AdditionalProgressionPoints(string key) => InfoOf(key).AdditionalPoints;

    public int MaxAchievableLevel(string key) => ThresholdsOf(key).Keys.Count - 1;

    public int PointsPerLevel() => PointsPerLevelGain;

    /// <summary>
    /// A weapon without progress yields the default record, all zeros, and is not stored by the
    /// lookup.
    /// </summary>
    private WeaponProgressionInfo InfoOf(string key) => progressionInfoCache.GetValueOrDefault(key);

    private Curve ThresholdsOf(string key)
        => databaseManager.GetInfo(databaseManager.GetInfo(databaseManager.GetInfo<WeaponInfo>(key).StatFamily).ProgressionCurve).Thresholds;

    private void Save(string key, WeaponProgressionInfo info)
    {
        progressionInfoCache[key] = info;
        preferenceManager.SaveValue(SavedKey, progressionInfoCache);
    }
}
