/*
 * Fills the roles of the achievements view and manager without keeping any progress: both setters
 * drop what they get. The event controller does exist, so listeners have something to subscribe
 * to.
 */
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards;

public sealed class NoAchievements : AbsentView, IAchievementsView, IAchievementManager
{
    EventController<AchievementUpgradeEvent, AchievementEventParametrs> IEventController<AchievementUpgradeEvent, AchievementEventParametrs>.Events { get; } = new();

    public void SetAchievementRate(GameStatisticsType type, float value) { }

    public void SetAchievementRate(GameStatisticsType type, string id, float value) { }
}
