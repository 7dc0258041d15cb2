using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Equipment.Mods;

/// <summary>Experience, level and points of each weapon. A key is a weapon's name. The caller checks limits.</summary>
public interface IWeaponProgressionTracker : IBean
{
    /// <summary>Raised when a weapon has reached a new level.</summary>
    event Action<string>? LevelGained;

    void AddExp(string key, int value);

    /// <summary>Adds the experience of a whole level, so what was gathered within the present one is kept.</summary>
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

    /// <summary>Number of points that were bought.</summary>
    int AdditionalProgressionPoints(string key);

    int MaxAchievableLevel(string key);

    int PointsPerLevel();
}
