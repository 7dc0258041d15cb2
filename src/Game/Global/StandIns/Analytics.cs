using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public enum AnalyticsEventType { SkillUpdate = 450 }

public interface IAnalyticsManager : IBean
{
    void SendEvent(AnalyticsEventType type, string parameter, object value);
}

/// <summary>Nothing is sent anywhere.</summary>
public sealed class NoAnalytics : Component, IAnalyticsManager
{
    public void SendEvent(AnalyticsEventType type, string parameter, object value) { }
}
