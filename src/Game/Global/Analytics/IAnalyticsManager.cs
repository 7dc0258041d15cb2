using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

public interface IAnalyticsManager : IBean
{
    void SetAnalyticsEnabled(bool enabled);

    void SendEvent(AnalyticsEventType type, string value = "");

    void SendEvent(AnalyticsEventType type, string parameter, object value);

    void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters);

    void SetUserProperty(string name, string value);
}
