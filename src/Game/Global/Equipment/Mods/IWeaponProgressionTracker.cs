using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>The experience, level and points of each weapon. A key is a weapon's name. Limits are the caller's to check.</summary>
public interface IWeaponProgressionTracker : IBean
{
    /// <summary>A weapon has reached a new level.</summary>
    event Action<string>? LevelGained;

    void AddExp(string key, int value);

    /// <summary>Adds all that the present level takes, so what was gathered within it carries over.</summary>
    void ForcedLevelUp(string key);

    void AddProgressionPoint(string key);

    void SpendProgressionPoint(string key);

    void ResetSpendProgressionPoints(string key);

    /// <summary>Experience within the present level.</summary>
    int CurrentExp(string key);

    int CurrentLevel(string key);

    /// <summary>Experience from the present level to the next; 0 at the last.</summary>
    int ExpForLevelUp(string key);

    int FreeProgressionPoints(string key);

    /// <summary>The points that were bought.</summary>
    int AdditionalProgressionPoints(string key);

    int MaxAchievableLevel(string key);

    int PointsPerLevel();
}
