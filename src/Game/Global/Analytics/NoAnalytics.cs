/*
 * Fills the roles of event service, play-time tracker and session condition with methods that do
 * nothing, so callers can use them without a check.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.GameConditions;

namespace Halyard.Game.Global.Analytics;

/// <summary>Nothing is sent anywhere.</summary>
public sealed class NoAnalytics : Component, IStandIn, IAnalyticsManager, IGameplayTrackingManager, ISessionCondition
{
    public void SetAnalyticsEnabled(bool enabled) { }

    public void SendEvent(AnalyticsEventType type, string value = "") { }

    public void SendEvent(AnalyticsEventType type, string parameter, object value) { }

    public void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters) { }

    public void SetUserProperty(string name, string value) { }

    public void PlayerDied() { }

    /// <summary>
    /// A condition that asks for the first session does not hold here, not even in the first run.
    /// </summary>
    public bool isFirstSession() => false;
}
