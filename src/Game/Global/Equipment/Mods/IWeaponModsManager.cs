using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment.Mods;

public abstract class ModsEvent : BaseEvent;

/// <summary>The installed levels of a weapon have changed.</summary>
public abstract class ModsChangedEvent : ModsEvent;

public readonly record struct ModsEventParameters(string ModdedObjectName);

/// <summary>The modifications installed in the hero's weapons. A key is a weapon's name; a grid of levels has the shape of its composition.</summary>
public interface IWeaponModsManager : IBean, IEventController<ModsEvent, ModsEventParameters>
{
    /// <summary>Applies levels, by default the installed ones, to the record as it stands. Begin with a fresh one each time.</summary>
    void GetModdedVersion(IModable source, int[][]? levelsToInstal = null);

    /// <summary>Raises one modification by a level, up to its highest.</summary>
    void UpgradeMode(string key, int line, int row);

    bool ItemIsModdable(string key);

    /// <summary>The grid that the service itself holds: change it only through the service.</summary>
    int[][] GetInstalledModLevels(string key);

    int[][] GetModMaxLevels(string key);

    string GetModIcon(string key, int line, int row, int level);

    string GetModName(string key, int line, int row);

    string GetModDescription(string key, int line, int row, int level);

    void ResetInstalledMods(string key);

    /// <summary>The points that can be bought beside those that levels give, so that every modification can reach its highest level.</summary>
    int GetAdditionalPointsLimit(string key);
}
