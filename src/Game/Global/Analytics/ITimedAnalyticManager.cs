using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

/// <summary>Sends analytics events with the total play time as their parameter "time".</summary>
public interface ITimedAnalyticManager : IBean
{
    void SendEvent(AnalyticsEventType type, string eventValue = "", params ReadOnlySpan<KeyValuePair<string, object>> parameters);
}
