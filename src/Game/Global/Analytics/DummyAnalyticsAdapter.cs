/*
 * Turns each event or property call into one text entry of a list in memory, kept in call order
 * until a reset.
 */
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.RemoteConfig;

namespace Halyard.Game.Global.Analytics;

/// <summary>Records calls in memory for developers and tests. Nothing leaves the program.</summary>
public sealed class DummyAnalyticsAdapter : Component, IAnalyticsAdapter, IBean
{
    private readonly List<string> logList = [];

    /// <summary>
    /// This is a live view, so later calls show up in it and a reset empties it.
    /// </summary>
    public IReadOnlyList<string> LogList => logList;

    /// <summary>
    /// Whatever was recorded before Init is dropped.
    /// </summary>
    public void Init(IRemoteServicesManager remoteServices) => ResetLog();

    public void ResetLog() => logList.Clear();

    public void SetUserProperty(string propName, string value) => Write($"SetUserProperty {propName} = {value}");

    public void SendEvent(string eventName) => Write(eventName);

    public void SendEvent(string eventName, string valueName, string value) => Write($"{eventName}, {valueName}, {value}");

    /// <summary>
    /// Event a with b, c and a parameter x of 0.5 gives one entry of two lines, "a, b, c" after the
    /// prefix and then "x = 0.5", whatever the culture.
    /// </summary>
    public void SendEventParam(string eventName, string valueName, string value, IReadOnlyDictionary<string, object> parameters)
        => Write($"{eventName}, {valueName}, {value}\n"
            + string.Concat(parameters.Select(pair => string.Create(CultureInfo.InvariantCulture, $"{pair.Key} = {pair.Value}\n"))));

    private void Write(string text) => logList.Add($"{nameof(DummyAnalyticsAdapter)}: {text}");
}
