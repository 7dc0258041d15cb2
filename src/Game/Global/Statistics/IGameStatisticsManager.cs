using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Statistics;

/// <summary>Counts what the player does over his whole life, for achievements, daily tasks and the statistics screen.</summary>
public interface IGameStatisticsManager : IBean
{
    void SendSimpleEvent(GameStatisticsType type, int count);

    /// <summary>For ways and other amounts that come in small pieces.</summary>
    void SendSimpleEvent(GameStatisticsType type, float count);

    /// <summary>Keeps the greatest value.</summary>
    void SendRecordEvent(GameStatisticsType type, float value);

    /// <summary>For what is counted by item, such as the favourite car.</summary>
    void SendEventWithID(GameStatisticsType type, string id, float count);

    bool IsCollectionStatisticsType(GameStatisticsType type);

    float GetRate(GameStatisticsType type);

    /// <summary>By item id; empty for what is not counted by item.</summary>
    IReadOnlyDictionary<string, float> GetRates(GameStatisticsType type);

    /// <summary>What the statistics screen shows.</summary>
    IReadOnlyList<StatisticsData> GetInfos();
}
