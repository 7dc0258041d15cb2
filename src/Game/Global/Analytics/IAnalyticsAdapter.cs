using System.Globalization;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>Sends finished events to a client. The analytics service uses all adapters on its own object.</summary>
public interface IAnalyticsAdapter
{
    void Init(IRemoteServicesManager remoteServices);

    void SetUserProperty(string propName, string value);

    void SendEvent(string eventName);

    void SendEvent(string eventName, string valueName, string value);

    void SendEvent(string eventName, string valueName, int value) => SendEvent(eventName, valueName, value.ToString(CultureInfo.InvariantCulture));

    void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> parameters);
}
