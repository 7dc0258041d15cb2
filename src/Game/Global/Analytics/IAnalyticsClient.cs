using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Analytics;

/// <summary>The client of an analytics service. Any thread may call it.</summary>
public interface IAnalyticsClient : IBean
{
    const string SignUpMethodProperty = "sign_up_method";

    void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters);

    void SetUserProperty(string name, string value);

    void SetUserId(string id);
}
