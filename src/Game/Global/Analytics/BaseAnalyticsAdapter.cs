using Halyard.Engine.Objects;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>The base of adapters for clients that take one name for an event: the three parts are joined by underscores.</summary>
public abstract class BaseAnalyticsAdapter : Component, IAnalyticsAdapter
{
    private const string Separator = "_";

    public abstract void Init(IRemoteServicesManager remoteServices);

    public abstract void SetUserProperty(string propName, string value);

    public void SendEvent(string eventName) => LogEvent(eventName, []);

    public void SendEvent(string eventName, string valueName, string value) => LogEvent(ConcatEventName(eventName, valueName, value), []);

    public void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> parameters)
        => LogEvent(ConcatEventName(eventName, valueName, value), [.. parameters.Where(pair => pair.Value is string or int or long or float or double)]);

    /// <param name="parameters">A copy, which may be kept.</param>
    protected abstract void LogEvent(string name, KeyValuePair<string, object>[] parameters);

    private static string ConcatEventName(string eventName, string valueName, string value)
        => eventName + (valueName == "" ? "" : Separator + valueName) + (value == "" ? "" : Separator + value);
}
