/*
 * Keeps the hero's experience as one growing total and derives his level from it through
 * ExpToLevelCurve. PostResolved must run first, as it loads the curve and the saved state. A deed
 * is turned into an amount by one AddExperience, and the other stores that amount, grants levels
 * and raises the events. LackFor reads the curve backwards.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Experience;

/// <summary>The hero's experience and level, with skill points for each level.</summary>
[Singleton]
public sealed class ExpManager : Component, IExpManager, IPostResolved
{
    private readonly EventController<PlayerEvent, PlayerEventParameters> eventController = new();

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private ExperienceInfo info = null!;
    private int currentLevel;
    private float currentExp;

    EventController<PlayerEvent, PlayerEventParameters> IEventController<PlayerEvent, PlayerEventParameters>.Events => eventController;

    public void PostResolved()
    {
        info = databaseManager.GetInfo<ExperienceInfo>(ExperienceInfo.Hero);
        currentLevel = storageManager.Lvl;
        currentExp = preferenceManager.LoadValue(ExperienceInfo.SavedKey, 0f);
        // With nothing saved, the level comes from the start of the curve, without skill points or
        // a level-up event.
        if (currentLevel == 0 && currentExp == 0) storageManager.Lvl = currentLevel = (int)info.ExpToLevelCurve[0];
    }

    public int GetCurrentLevel() => currentLevel;

    public float GetLevelProgress() => info.GetLevelProgress(currentLevel, currentExp);

    /// <summary>The experience that is still needed for a level; none beyond the highest.</summary>
    internal float? LackFor(int level)
    {
        // Halves the range until the least sufficient whole number is left, which needs a curve
        // that never falls. The sum of both bounds stays below 2^31, so it fits an int.
        int least = 0, enough = 1 << 30;
        if (info.ExpToLevelCurve[currentExp + enough] < level) return null;
        while (least < enough)
        {
            int middle = (least + enough) / 2;
            if (info.ExpToLevelCurve[currentExp + middle] >= level) enough = middle;
            else least = middle + 1;
        }
        return enough;
    }

    public void AddExperience(ExperienceGainEventType expEventType)
    {
        ExperienceGainEventInfo? best = null;
        foreach (var gain in info.ExpGainInfos)
        {
            // The highest requirement that he meets wins: of 1, 5 and 10, level 7 takes 5. Between
            // equals the first stays.
            if (gain.EventType != expEventType || gain.PlayerLevelRequirement > currentLevel) continue;
            if (best == null || gain.PlayerLevelRequirement > best.Value.PlayerLevelRequirement) best = gain;
        }
        // The bonus grows with the level: a base of 100 and a percent of 0.1 give 150 at level 5.
        if (best is { } found) AddExperience(found.BaseExperience * (1 + found.AdditionalExperiencePercent * currentLevel));
        else World.Log.Error($"Can not find experience gain info: '{expEventType}' for player level: '{currentLevel}'.");
    }

    public void AddExperience(float value)
    {
        currentExp += value;
        preferenceManager.SaveValue(ExperienceInfo.SavedKey, currentExp);
        // The cast drops the fraction, so 3.9 on the curve is still level 3.
        int level = (int)info.ExpToLevelCurve[currentExp], gained = level - currentLevel;
        if (gained > 0)
        {
            storageManager.SkillPoints += gained * info.SkillPointsPerLevel;
            // The event needs the old level, so currentLevel changes only afterwards; until then
            // GetCurrentLevel returns the old one.
            eventController.RaiseEvent<PlayerLevelUpEvent>(new() { LevelParameters = new(currentLevel, level) });
            storageManager.Lvl = currentLevel = level;
            gameStatisticsManager.SendSimpleEvent(GameStatisticsType.LevelUp, gained);
        }
        // Comes after the level is updated, so that the progress is measured within the new level.
        eventController.RaiseEvent<PlayerAddExpEvent>(new() { ExpParameters = new(GetLevelProgress()) });
    }
}
