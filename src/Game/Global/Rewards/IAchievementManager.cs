using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards;

public interface IAchievementManager : IBean
{
    void SetAchievementRate(GameStatisticsType type, float value);

    void SetAchievementRate(GameStatisticsType type, string id, float value);
}
