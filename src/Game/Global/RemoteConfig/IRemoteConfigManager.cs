using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.RemoteConfig;

/// <summary>
/// Parameters that can be changed without a new version of the game. All have a default, so nobody has to wait for them; an event is raised when
/// newer ones have arrived.
/// </summary>
public interface IRemoteConfigManager : IBean, IEventController<OnLoadRemoteConfigEvent, OnLoadRemoteConfigEventParameters>
{
    long GetLongValue(RemoteConfigParameterName name);

    double GetDoubleValue(RemoteConfigParameterName name);

    string GetStringValue(RemoteConfigParameterName name);

    bool GetBoolValue(RemoteConfigParameterName name);
}
