using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment.Mods;

public abstract class ModsEvent : BaseEvent;

/// <summary>Raised when the installed levels of a weapon have changed.</summary>
public abstract class ModsChangedEvent : ModsEvent;

public readonly record struct ModsEventParameters(string ModdedObjectName);

/// <summary>Modifications installed in the hero's weapons. A key is a weapon's name; arrays of levels have the shape of its composition.</summary>
public interface IWeaponModsManager : IBean, IEventController<ModsEvent, ModsEventParameters>
{
    /// <summary>Applies levels, by default the installed ones, to the record's present values. Start with a fresh one each time.</summary>
    void GetModdedVersion(IModable source, int[][]? levelsToInstal = null);

    /// <summary>Raises one modification by a level, up to its highest.</summary>
    void UpgradeMode(string key, int line, int row);

    bool ItemIsModdable(string key);

    /// <summary>The service's own array: change it only through the service.</summary>
    int[][] GetInstalledModLevels(string key);

    int[][] GetModMaxLevels(string key);

    string GetModIcon(string key, int line, int row, int level);

    string GetModName(string key, int line, int row);

    string GetModDescription(string key, int line, int row, int level);

    void ResetInstalledMods(string key);

    /// <summary>
    /// Number of points that can be bought in addition to those from levels, so that every modification can reach its highest level.
    /// </summary>
    int GetAdditionalPointsLimit(string key);
}
