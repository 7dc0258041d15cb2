/*
 * Lets game code report progress towards achievements by statistic, with or without an id, and
 * gives listeners an event controller for upgrades, whose event data is an icon.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

public abstract class AchievementUpgradeEvent : BaseEvent;

public readonly record struct AchievementEventParametrs(string Icon);

public interface IAchievementManager : IBean, IEventController<AchievementUpgradeEvent, AchievementEventParametrs>
{
    void SetAchievementRate(GameStatisticsType type, float value);

    void SetAchievementRate(GameStatisticsType type, string id, float value);
}
