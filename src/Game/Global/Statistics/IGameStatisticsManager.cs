using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Statistics;

/// <summary>Lifetime statistics of the player, for achievements, daily tasks and the statistics screen.</summary>
public interface IGameStatisticsManager : IBean
{
    void SendSimpleEvent(GameStatisticsType type, int count);

    /// <summary>Adds to a statistic that grows in small steps, such as a distance.</summary>
    void SendSimpleEvent(GameStatisticsType type, float count);

    /// <summary>Keeps the largest value.</summary>
    void SendRecordEvent(GameStatisticsType type, float value);

    /// <summary>Adds to a statistic that is counted by item, such as the favourite car.</summary>
    void SendEventWithID(GameStatisticsType type, string id, float count);

    bool IsCollectionStatisticsType(GameStatisticsType type);

    float GetRate(GameStatisticsType type);

    /// <summary>The values by item id; empty for a statistic without items.</summary>
    IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type);

    /// <summary>The rows of the statistics screen.</summary>
    IReadOnlyList<StatisticsData> GetInfos();
}
