/*
 * Declares how the game reports events, user properties and the player's death, with an
 * implementation whose reporting methods are empty. Callers can therefore report at any time
 * without asking whether somebody listens. The same component also answers the condition about the
 * first session.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.GameConditions;

namespace Halyard.Game.Global.StandIns;

public enum AnalyticsEventType
{
    /// <summary>
    /// The numbers are set by hand and leave gaps, so a new member needs its own number.
    /// </summary>
    Disabled = 0, FNormal020 = 40, FNormal20p = 50, FPS = 55, FNormal35p = 56, AudienceNumber = 60, SkillUpdate = 450,
}

public interface IAnalyticsManager : IBean
{
    void SetAnalyticsEnabled(bool enabled);

    void SendEvent(AnalyticsEventType type, string value = "");

    void SendEvent(AnalyticsEventType type, string parameter, object value);

    void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters);

    void SetUserProperty(string name, string value);
}

public interface IGameplayTrackingManager : IBean
{
    void PlayerDied();
}

/// <summary>Nothing is sent anywhere.</summary>
public sealed class NoAnalytics : Component, IAnalyticsManager, IGameplayTrackingManager, ISessionCondition
{
    public void SetAnalyticsEnabled(bool enabled) { }

    public void SendEvent(AnalyticsEventType type, string value = "") { }

    public void SendEvent(AnalyticsEventType type, string parameter, object value) { }

    public void SendEventParams(AnalyticsEventType type, IReadOnlyDictionary<string, object> parameters) { }

    public void SetUserProperty(string name, string value) { }

    public void PlayerDied() { }

    /// <summary>
    /// The answer is fixed, so whatever depends on a first session never sees one here.
    /// </summary>
    public bool isFirstSession() => false;
}
