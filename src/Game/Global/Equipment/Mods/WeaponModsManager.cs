/*
 * Keeps the installed level of each modification of each weapon, and applies those levels to
 * weapon records. A weapon's stat family leads to its composition, whose lines and rows give every
 * array here its shape. Levels are read from the preferences on first use and then served from
 * installedLevelsMap. Upgrades and resets both pass through SetInstalledModLevels, which updates
 * the map, saves and raises the event.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Equipment.Mods;

[Singleton]
public sealed class WeaponModsManager : Component, IWeaponModsManager
{
    private readonly EventController<ModsEvent, ModsEventParameters> eventController = new();
    private readonly Dictionary<string, int[][]> installedLevelsMap = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IWeaponProgressionTracker progressionTracker = null!;

    EventController<ModsEvent, ModsEventParameters> IEventController<ModsEvent, ModsEventParameters>.Events => eventController;

    public void GetModdedVersion(IModable source, int[][]? levelsToInstal = null)
    {
        string key = source.GetName();
        if (!ItemIsModdable(key)) return;
        var levels = levelsToInstal ?? GetInstalledModLevels(key);
        // Each modification changes the record in place, one after the other in the order of the
        // composition; those at level 0 are left out.
        for (int line = 0; line < levels.Length; line++)
            for (int row = 0; row < levels[line].Length; row++)
                if (levels[line][row] > 0) ModAt(key, line, row).Setup(source, levels[line][row]);
    }

    public void UpgradeMode(string key, int line, int row)
    {
        var levels = GetInstalledModLevels(key);
        // This changes the cached array itself, so arrays handed out earlier show the new level
        // too. At the highest level, 3 of 3 stays 3, though it is still saved and announced.
        levels[line][row] = Math.Min(levels[line][row] + 1, ModAt(key, line, row).MaxLevel());
        SetInstalledModLevels(key, levels);
    }

    public bool ItemIsModdable(string key) => GetModsComposition(key) is { Empty: false };

    public int[][] GetInstalledModLevels(string key)
    {
        // Saved levels are clamped to what the modification allows now: a stored 5 with a maximum
        // of 3 loads as 3, and a missing value as 0.
        if (!installedLevelsMap.TryGetValue(key, out var levels))
            installedLevelsMap.Add(key,
                levels = GridOf(key, mod => Math.Clamp(preferenceManager.LoadValue(GetSerializationKey(key, mod), 0), 0, mod.MaxLevel())));
        return levels;
    }

    public int[][] GetModMaxLevels(string key) => GridOf(key, mod => mod.MaxLevel());

    public string GetModIcon(string key, int line, int row, int level) => ModAt(key, line, row).Icon(level);

    public string GetModName(string key, int line, int row) => localizationManager.Translate(ModAt(key, line, row).NameKey());

    public string GetModDescription(string key, int line, int row, int level)
    {
        var mod = ModAt(key, line, row);
        object[] values = mod.DescriptionArguments(databaseManager.GetInfo<RangeWeaponInfo>(key), level);
        return localizationManager.Translate(new LocalizationManager.String(mod.GetDescriptionFormatKey(level), values));
    }

    public void ResetInstalledMods(string key) => SetInstalledModLevels(key, CompositionOf(key).GetDefaultLevels());

    /// <summary>
    /// With maximum levels that add up to 20, and 15 weapon levels of one point each, 5 points
    /// remain to be bought.
    /// </summary>
    public int GetAdditionalPointsLimit(string key)
        => GetModMaxLevels(key).Sum(line => line.Sum()) - progressionTracker.MaxAchievableLevel(key) * progressionTracker.PointsPerLevel();

    private void SetInstalledModLevels(string key, int[][] levels)
    {
        installedLevelsMap[key] = levels;
        for (int line = 0; line < levels.Length; line++)
            for (int row = 0; row < levels[line].Length; row++)
                preferenceManager.SaveValue(GetSerializationKey(key, ModAt(key, line, row)), levels[line][row]);
        // Raised after the map and the preferences are up to date, so a listener that asks for the
        // levels gets the new ones.
        eventController.RaiseEvent<ModsChangedEvent>(new(key));
    }

    private static string GetSerializationKey(string weaponKey, BaseMod mod) => weaponKey + mod.GetName();

    /// <summary>The modifications of a weapon; null for anything else.</summary>
    private ModsComposition? GetModsComposition(string key)
        => databaseManager.GetInfo<IInfo>(key) is WeaponInfo weapon
            ? databaseManager.FindInfo<ModsComposition>(databaseManager.GetInfo(weapon.StatFamily).ModsComposition.Name) : null;

    /// <summary>
    /// Callers that index the composition need one, so a missing one throws here; ItemIsModdable
    /// asks GetModsComposition instead and gets false.
    /// </summary>
    private ModsComposition CompositionOf(string key) => GetModsComposition(key) ?? throw new ArgumentException($"\"{key}\" is no weapon.", nameof(key));

    private BaseMod ModAt(string key, int line, int row) => databaseManager.GetInfo(CompositionOf(key).Lines[line][row]);

    private int[][] GridOf(string key, Func<BaseMod, int> value)
        => Array.ConvertAll(CompositionOf(key).Lines, line => Array.ConvertAll(line, mod => value(databaseManager.GetInfo(mod))));
}
