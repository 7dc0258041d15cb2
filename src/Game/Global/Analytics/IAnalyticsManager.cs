using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

/// <summary>Sends analytics events. Sending never fails, whatever the kind and whether or not anybody listens.</summary>
public interface IAnalyticsManager : IBean
{
    void SendEvent(AnalyticsEventType type, string eventValue = "");

    /// <param name="parameters">Texts and numbers. Read during the call only.</param>
    void SendEventParams(AnalyticsEventType type, string eventValue, IReadOnlyDictionary<string, object> parameters);

    void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters);

    void SendEventParams(AnalyticsEventType type, string paramName, object paramValue);

    void SetUserProperty(string propName, string value);

    void SetAnalyticsEnabled(bool isEnabled);

    bool AnalyticsEnable();

    /// <summary>Runs an action on the main thread once the service has started. Any thread may call it.</summary>
    void SendAfterInit(Action action);
}
